using System.Collections;

namespace Engine;

public sealed partial class SceneObject
{
    /// <summary>
    /// A copy of the object with all that hangs below it. Components get the data of the originals; references inside the
    /// tree point into the copy, all others (textures, meshes, objects elsewhere) are shared.
    /// </summary>
    public SceneObject Copy(SceneObject? parent = null)
    {
        var copies = new Dictionary<EngineObject, EngineObject>();
        SceneObject? top = null;
        var copy = CopyTree(parent, copies, ref top);
        foreach (var (original, made) in copies)
        {
            if (original is not Component component)
                continue;
            foreach (var member in ComponentType.Of(component).Data)
                member.Set(made, Aim(member.Get(component), copies));
        }
        copy.WakeTree();
        return copy;
    }

    /// <summary>Runs the creation callbacks of a tree whose components got their data first.</summary>
    internal void WakeTree()
    {
        Wake();
        using var children = new Snapshot<SceneObject>(_children);
        foreach (var child in children)
            child.WakeTree();
    }

    internal void Wake()
    {
        using var components = new Snapshot<Component>(_components);
        foreach (var component in components)
            component.Wake();
    }

    /// <param name="top">The whole copy. It may hang in the original, which does not make it a part of that.</param>
    private SceneObject CopyTree(SceneObject? parent, Dictionary<EngineObject, EngineObject> copies, ref SceneObject? top)
    {
        var copy = new SceneObject(Name, parent) { Tag = Tag, Layer = Layer, Active = _active };
        top ??= copy;
        copy.SetLocal(_localPosition, _localRotation, _localScale);
        copies[this] = copy;
        foreach (var component in _components)
            copies[component] = copy.Attach((Component)Activator.CreateInstance(component.GetType())!, wake: false);
        foreach (var child in _children)
        {
            if (child != top)
                child.CopyTree(copy, copies, ref top);
        }
        return copy;
    }

    private static object? Aim(object? value, Dictionary<EngineObject, EngineObject> copies)
    {
        switch (value)
        {
            case EngineObject reference:
                return copies.GetValueOrDefault(reference, reference);
            case Array array:
                var copiedArray = (Array)array.Clone();
                if (!array.GetType().GetElementType()!.IsValueType)
                {
                    for (var i = 0; i < copiedArray.Length; i++)
                        copiedArray.SetValue(Aim(copiedArray.GetValue(i), copies), i);
                }
                return copiedArray;
            case IList { IsFixedSize: false } list:
                var copiedList = (IList)Activator.CreateInstance(list.GetType())!;
                foreach (var item in list)
                    copiedList.Add(Aim(item, copies));
                return copiedList;
            case null or string or ValueType:
                return value;
            default:
                // A plain class that holds some of the component's data.
                var members = DataMember.Of(value.GetType());
                if (members.Count == 0)
                    return value;
                var copied = DataMember.Make(value.GetType());
                foreach (var member in members)
                    member.Set(copied, Aim(member.Get(value), copies));
                return copied;
        }
    }
}
