/*
 * Checks that a widget taken from its pool again looks like a new one. The state of a new widget
 * is written down as text; the widget is then closed, taken again and changed in many ways, both
 * while its owner holds it and after its window has closed. State and Spoil find public members
 * through the same reflection helpers, so a new member of a plain type takes part without further
 * code. At the end the two states are compared key by key, and the handlers of former owners must
 * stay silent.
 */
using System.Numerics;
using System.Reflection;
using Engine;

namespace Client.Tests;

/// <summary>Widgets are used again and again; nobody may see what the last owner has made of his.</summary>
[Fresh]
public class PoolTests
{
    /// <summary>
    /// Its constructor sets the clock source, the load timeout and an open window, so it must exist
    /// before Make is called.
    /// </summary>
    private readonly Stage _stage = new();
    /// <summary>
    /// Counts calls of the handlers that Spoil attaches; the count matters only between its reset
    /// and the click that follows.
    /// </summary>
    private int _heard;

    /// <summary>As scripts make them.</summary>
    private UIComponent Make(string kind)
    {
        var window = _stage.Window;
        UIComponent made = kind switch
        {
            "label" => UICreate.createLabel(window, "text", 10, 20, 200, 30, 24),
            "sprite" => UICreate.createUIAtlasImage(window, "iconantlas1", "dikuang", 10, 20, 200, 100),
            "number" => UICreate.createFlyNumSp(window, "iconantlas1", "dikuang", 10, 20, 200, 100),
            "picture" => UICreate.createImage(window, null, 10, 20, 200, 100),
            "button" => UICreate.createButton(window, "text", 10, 20, 200, 60),
            _ => UICreate.createCheckBox(window, "text", 10, 20, 200, 60),
        };
        // Waits for the atlas pictures under the widget, so that State sees finished widgets and
        // not the progress of a load. With no such picture the array is empty and Load only runs
        // its two closing frames.
        _stage.Load([.. made.content!.GetAll<PoolConnect>().Select(static marker => marker.poolTarget).OfType<AtlasImage>()]);
        return made;
    }

    // What a used widget keeps by design: how a label takes a press, and one name.
    private static bool IsKept(string kind, string member) =>
        (kind == "label" && member.EndsWith("clickScale", StringComparison.Ordinal)) || (kind == "number" && member.EndsWith("ame", StringComparison.Ordinal));

    [TestCase("label")]
    [TestCase("sprite")]
    [TestCase("number")]
    [TestCase("picture")]
    [TestCase("button")]
    [TestCase("check box")]
    public void A_used_widget_is_like_a_new_one(string kind)
    {
        var fresh = Make(kind);
        // Has to be text taken now: the widget comes back as the same object, so a kept reference
        // would show the later changes too.
        var expected = State(fresh);
        _stage.CloseWindow();
        var used = Make(kind);
        // Without this the comparison could pass for a poor reason, by setting one new widget
        // against another.
        Assert.That(used, Is.SameAs(fresh));
        // The second round starts from a widget that has already been spoiled and reused once.
        for (var round = 0; round < 2; round++)
        {
            Spoil(used);
            _stage.CloseWindow();
            // Its last owner has not noticed yet.
            Spoil(used);
            // The late owner even asks for it to be shown, yet it must stay out of sight until the
            // pool hands it out again.
            used.setEnable(true);
            Assert.That(used.content!.ActiveInWorld, Is.False);
            Assert.That(Make(kind), Is.SameAs(used));
        }
        // Whatever the calls in Spoil may have counted is dropped, so the click alone is measured.
        _heard = 0;
        used.callUIItemClick();
        Assert.That(_heard, Is.Zero, "the last owner's handlers");
        // The click has just ticked the box, which would otherwise show up as a difference.
        if (used is CheckBox box)
            box.seleted = false;
        var found = State(used);
        // The union also finds keys that one side lacks, such as those of a child or component
        // left behind. A missing key gives null and an empty value gives "", so the two count as
        // different.
        var differences = expected.Keys.Union(found.Keys).Where(key => !IsKept(kind, key) && expected.GetValueOrDefault(key) != found.GetValueOrDefault(key))
            .Select(key => $"{key}: {expected.GetValueOrDefault(key)} -> {found.GetValueOrDefault(key)}");
        Assert.That(string.Join('\n', differences), Is.Empty);
        Assert.That(_stage.Errors, Is.Empty);
    }

    // ---- everything that can be read and set

    private static IEnumerable<MemberInfo> Members(Type type) => type.GetMembers(BindingFlags.Public | BindingFlags.Instance)
        .Where(static member => member is FieldInfo or PropertyInfo { CanRead: true } && member.Name is not ("Id" or "uses" or "Geometry"));

    private static Type TypeOf(MemberInfo member) => member is FieldInfo field ? field.FieldType : ((PropertyInfo)member).PropertyType;

    private static object? Get(object thing, MemberInfo member) => member is FieldInfo field ? field.GetValue(thing) : ((PropertyInfo)member).GetValue(thing);

    /// <summary>
    /// A property without a public setter is passed over silently, so callers may offer any member.
    /// </summary>
    private static void Set(object thing, MemberInfo member, object? value)
    {
        if (member is FieldInfo field)
            field.SetValue(thing, value);
        else if (((PropertyInfo)member).SetMethod is { IsPublic: true })
            ((PropertyInfo)member).SetValue(thing, value);
    }

    /// <summary>
    /// Types whose text tells their value. Members of other types enter the state only when they
    /// hold a null, material, texture or delegate, or a part that Read can enter.
    /// </summary>
    private static bool IsPlain(Type type) =>
        type.IsPrimitive || type.IsEnum || type == typeof(string) || type == typeof(Color) || type == typeof(Vector2) || type == typeof(Vector3) || type == typeof(Quaternion);

    /// <summary>The widget, its parts, and all objects and components that it is made of.</summary>
    private static Dictionary<string, string> State(UIComponent widget)
    {
        var state = new Dictionary<string, string>();
        Read("", widget);
        foreach (var thing in widget.content!.Descendants().Prepend(widget.content!))
        {
            // An object with a pooled widget is filed under the widget's type, which stays the
            // same when a former owner has renamed the object; others go by their name.
            var path = thing == widget.content ? "" : thing.Get<PoolConnect>()?.poolTarget?.GetType().Name ?? thing.Name;
            state[path + ".Active"] = $"{thing.Active} {thing.Layer}";
            state[path + ".Name"] = thing.Name;
            state[path + ".Place"] = $"{thing.LocalPosition} {thing.LocalRotation} {thing.LocalScale}";
            // Nobody hears of one that is off.
            foreach (var component in thing.Components.Where(static component => component.Enabled))
                Read($"{path}/{component.GetType().Name}.", component);
        }
        return state;

        // Goes down into parts and joins their names with dots. It keeps no list of visited parts,
        // so it relies on no public member leading back to an owner.
        void Read(string path, object thing)
        {
            foreach (var member in Members(thing.GetType()))
            {
                var value = Get(thing, member);
                // Decided by the value held, not by the declared type. A delegate prints as its
                // type name, so a handler left behind shows, but not which one it is.
                if (value is SimpleComponent part)
                    Read($"{path}{member.Name}.", part);
                else if (IsPlain(TypeOf(member)) || value is null or Material or Texture or Delegate)
                    state[path + member.Name] = $"{value}";
            }
        }
    }

    /// <summary>
    /// Works on open and on pooled widgets alike. The general members come first, so the explicit
    /// calls after them have the last word on place, size and style.
    /// </summary>
    private void Spoil(UIComponent widget)
    {
        widget.setGray(true);
        SpoilMembers(widget);
        widget.addAnchor(null, 4, Vector2.One, Vector2.One);
        UICreate.AddAnchorToSceneObject(widget.mainContent!, null, 4, Vector2.One, Vector2.One);
        // The array is a snapshot: the loop adds children to the very tree it walks.
        foreach (var thing in widget.mainContent!.Descendants().Prepend(widget.mainContent!).ToArray())
        {
            _ = UICreate.createSceneObject(thing, 1, 2, 3);
            _ = thing.Add<UiPanel>();
            UiListener.On(thing).Drag = (_, _) => _heard++;
        }
        widget.setRot(0, 0, 1, 0);
        widget.setScale(2, 3, 4);
        widget.setLocation(5, 6, 7);
        widget.setDepth(8);
        widget.SetDimensions(9, 10);
        switch (widget)
        {
            case Button button:
                button.addClickFuntion(Hear);
                button.txt.addClickFuntion(Hear);
                button.setStyle(2);
                button.setDisableTime(10, 1);
                break;
            case CheckBox box:
                box.addBoxChange(_ => _heard++);
                box.txt.addClickFuntion(Hear);
                box.setStateSize(Vector2.One, Vector2.One);
                box.setStyle(1);
                box.setBoxEnable(false);
                box.seleted = true;
                break;
            case AtlasImage sprite:
                sprite.addClickFuntion(Hear);
                sprite.setBoxClliderSize(1, 2, 3);
                sprite.setDefault("iconantlas1", "dot");
                sprite.setAltas("iconantlas1", "card");
                break;
            case Image picture:
                picture.addClickFuntion(Hear);
                picture.setUVRect(new Vector4(0.5f));
                picture.setUrl("/images/loading/login_bg.jpg");
                picture.setRoundSize(1, 0.5f, 0.5f, 0.5f);
                break;
            case TextField label:
                label.addUrlClickFuntion(_ => _heard++);
                label.setEffectDistance(3, 4);
                break;
        }
    }

    private void Hear(SceneObject thing) => _heard++;

    /// <summary>
    /// Parts are changed before the member that holds them is looked at. As in Read, there is no
    /// guard against circles.
    /// </summary>
    private static void SpoilMembers(object widget)
    {
        foreach (var member in Members(widget.GetType()))
        {
            var now = Get(widget, member);
            if (now is SimpleComponent or UiWidget)
                SpoilMembers(now);
            // The Action case looks at the declared type, since an unset handler is null and has
            // no type of its own. Booleans are turned round, so a second pass turns them back
            // unless they were reset between; the other kinds get fixed values.
            object? other = now switch
            {
                _ when TypeOf(member) == typeof(Action) => () => { },
                Enum => Enum.ToObject(now.GetType(), 2),
                int => 2,
                float => 0.4f,
                bool value => !value,
                Color => Color.Hex(0xff0000, 0.5f),
                string when member.Name.Contains("olorStr") || member.Name.StartsWith("gradient", StringComparison.Ordinal) => "4283519313",
                string => "Button_pressed",
                _ => null,
            };
            // Null means that there is no substitute, so null strings and members of unlisted
            // types stay as they are.
            if (other != null)
                Set(widget, member, other);
        }
    }
}
