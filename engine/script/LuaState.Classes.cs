using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>What scripts see of our classes and modules. The tables are put together in binding.lua.</summary>
public sealed unsafe partial class LuaState
{
    private readonly Dictionary<Type, int> _metatables = [];
    private readonly int _define;

    // For objects of classes that scripts don't know.
    private readonly int _opaque;

    private void Define(ScriptClass scriptClass)
    {
        var metatable = MakeMetatable();
        _metatables[scriptClass.Type] = metatable;
        var start = BeginCall(4);
        PushReference(_define);
        Lua.PushText(_main, scriptClass.Name);
        Push(scriptClass.Base?.Name);
        PushMembers(scriptClass.Members);
        PushReference(metatable);
        FinishCall(start, 4, 1);
        var table = Read<LuaTable>(-1)!;
        EndCall(start);
        SetGlobal(scriptClass.Name, table);
        table.Release();
    }

    private void PushMembers(IReadOnlyList<ScriptMember> members)
    {
        Lua.NewTable(_main, members.Count, 0);
        for (var i = 0; i < members.Count; i++)
        {
            var member = members[i];
            Lua.NewTable(_main, 3, 0);
            Lua.PushText(_main, member.Name);
            Lua.RawSetIndex(_main, -2, 1);
            Lua.PushText(_main, ((char)member.Kind).ToString());
            Lua.RawSetIndex(_main, -2, 2);
            Lua.PushFunction(_main, member.Function, 0);
            Lua.RawSetIndex(_main, -2, 3);
            Lua.RawSetIndex(_main, -2, i + 1);
        }
    }

    private Func<object, string, object?>? _getField;
    private Action<object, string, object?>? _setField;

    /// <summary>
    /// Lets scripts reach the members of a kind of object by functions of ours, for classes that are too many for wrappers.
    /// There is one such kind.
    /// </summary>
    public void OpenFields(Type type, Func<object, string, object?> get, Action<object, string, object?> set)
    {
        (_getField, _setField) = (get, set);
        PushReference(_metatables[type] = MakeMetatable());
        SetFunction("__index", (nint)(delegate* unmanaged[Cdecl]<nint, int>)&GetAnyField);
        SetFunction("__newindex", (nint)(delegate* unmanaged[Cdecl]<nint, int>)&SetAnyField);
        Lua.Pop(_main);
    }

    /// <summary>Puts a function into the table at the top of the stack.</summary>
    private void SetFunction(string name, nint function)
    {
        Lua.PushText(_main, name);
        Lua.PushFunction(_main, function, 0);
        Lua.RawSet(_main, -3);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static int GetAnyField(nint pointer)
    {
        var call = new LuaCall(pointer);
        try
        {
            return call.Give(call.State._getField!(call.Self<object>(), call.Text(2)!));
        }
        catch (Exception problem)
        {
            return call.Fail(problem);
        }
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static int SetAnyField(nint pointer)
    {
        var call = new LuaCall(pointer);
        try
        {
            call.State._setField!(call.Self<object>(), call.Text(2)!, call.Any(3));
            return call.Give();
        }
        catch (Exception problem)
        {
            return call.Fail(problem);
        }
    }

    /// <summary>Gives <c>require</c> a module made of functions. A following piece of Lua may finish the table that it gets.</summary>
    public void Preload(string module, ScriptMember[] functions, string? finish = null)
    {
        Lua.NewTable(_main, 0, functions.Length);
        foreach (var function in functions)
            SetFunction(function.Name, function.Function);
        using var table = new LuaTable(this, Keep());
        // It counts as part of the glue, so that errors name the script that uses the module.
        using var install = Load("=binding", System.Text.Encoding.UTF8.GetBytes(
            $"local name, module, null = ... package.preload[name] = function()\n{finish}\nreturn module end"));
        var start = BeginCall(3);
        PushReference(install.Key);
        Lua.PushText(_main, module);
        PushReference(table.Key);
        // A value of its own that stands for "nothing" where nil can't.
        Lua.PushMark(_main, 0);
        FinishCall(start, 3, 0);
        EndCall(start);
    }

    private int MetatableOf(Type type)
    {
        if (_metatables.TryGetValue(type, out var known))
            return known;
        var parent = type.BaseType;
        return _metatables[type] = parent == null ? _opaque : MetatableOf(parent);
    }

    private int MakeMetatable()
    {
        Lua.NewTable(_main, 0, 4);
        SetFunction("__gc", (nint)(delegate* unmanaged[Cdecl]<nint, int>)&Collected);
        SetFunction("__tostring", (nint)(delegate* unmanaged[Cdecl]<nint, int>)&Describe);
        SetFunction("__eq", (nint)(delegate* unmanaged[Cdecl]<nint, int>)&AreEqual);
        Lua.PushText(_main, "__metatable");
        Lua.PushBoolean(_main, 0);
        Lua.RawSet(_main, -3);
        return Lua.Reference(_main, Lua.Registry);
    }

    /// <summary>Asked only about two different userdata: they may still be the same vector.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static int AreEqual(nint pointer)
    {
        var call = new LuaCall(pointer);
        try
        {
            return call.Give(call.State.ObjectAt(pointer, 1) is ValueType first && first.Equals(call.State.ObjectAt(pointer, 2)));
        }
        catch (Exception problem)
        {
            return call.Fail(problem);
        }
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static int Describe(nint pointer)
    {
        var call = new LuaCall(pointer);
        try
        {
            return call.Give(call.State.ObjectAt(pointer, 1)?.ToString() ?? "");
        }
        catch (Exception)
        {
            return call.Give("?");
        }
    }
}
