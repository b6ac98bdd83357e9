using System.Reflection;

namespace Engine;

/// <summary>What went wrong in a call, told in the words in which the script's author wrote it.</summary>
public readonly unsafe ref partial struct LuaCall
{
    /// <summary>Leaves the failure to the Lua side, which raises it with the script's file and line after this function has returned.</summary>
    /// <param name="member">What was called, to be named when an argument does not fit.</param>
    /// <param name="first">The place of its first argument; 0 when it is a property that gets a value.</param>
    public int Fail(Exception problem, string? member = null, int first = 1)
    {
        if (problem is UnfitArgument { Place: 1 } && State.IsGone(_pointer, 1))
        {
            // An answer that comes after its window has closed; the rest of what it does may still be wanted.
            State.Tell($"{member} is used on an object that was given back");
            return 0;
        }
        // An error that comes from a script further in says already where it was.
        var isLocated = problem is LuaException;
        State.PushFailure(_pointer, problem, isLocated || member == null ? problem.Message : Explain(problem, member, first), isLocated);
        Lua.ToClose(_pointer, -1);
        return 0;
    }

    private UnfitArgument Unfit(int index, Type wanted) => new(index, LuaText.Wanted(wanted), Describe(index));

    /// <summary>Nil stands where there must be something.</summary>
    public Exception NoValue(int index, Type wanted) => Unfit(index, wanted);

    /// <summary>No overload takes these arguments.</summary>
    public Exception NoOverload() => new UnfitArgument(0, "", "");

    private string Explain(Exception problem, string member, int first)
    {
        var (owner, method) = member.Split('.') is [var name, var called] ? (ScriptClass.Find(name), called) : (ScriptClass.Find(member), ScriptClass.Constructor);
        switch (problem)
        {
            case UnfitArgument when first == 2 && method != ScriptClass.Constructor && owner?.Type.IsInstanceOfType(State.ObjectAt(_pointer, 1)) == false:
                return $"{member} wants its object first: write object:{method}(...)";
            case UnfitArgument { Place: 0 }:
                return $"{member} takes {string.Join(" or ", owner?.FormsOf(method) ?? [])}, not ({string.Join(", ", GivenFrom(first))})";
            case UnfitArgument unfit:
                return $"{member}{(first == 0 ? "" : $": argument {unfit.Place - first + 1}")} should be {unfit.Wanted}, not {unfit.Given}";
            case ArgumentNullException or NullReferenceException when Missing(owner, method, first) is { } missing:
                return $"{member}: {missing} is nil";
            default:
                return $"{member}: {problem.Message}";
        }
    }

    /// <summary>The argument that the framework can't do without, and did not get.</summary>
    private string? Missing(ScriptClass? owner, string method, int first)
    {
        foreach (var parameters in owner?.MethodsOf(method).Select(ScriptClass.ParametersOf) ?? [])
        {
            for (var i = 0; i < parameters.Length; i++)
            {
                if (IsMissing(first + i) && new NullabilityInfoContext().Create(parameters[i]).WriteState == NullabilityState.NotNull)
                    return $"argument {i + 1}, {parameters[i].Name},";
            }
        }
        return null;
    }

    private List<string> GivenFrom(int first)
    {
        var given = new List<string>();
        for (var i = first; i <= Lua.Top(_pointer); i++)
            given.Add(Describe(i));
        return given;
    }

    private string Describe(int index)
    {
        if (State.ObjectAt(_pointer, index) is { } held)
            return held.GetType().Name;
        if (IsTable(index))
        {
            // Tool:open() gives the class itself as the first argument of what belongs to no object.
            Lua.PushText(_pointer, "__class");
            Lua.RawGet(_pointer, index);
            var name = State.TextAt(-1);
            Lua.Pop(_pointer);
            if (name != null)
                return $"the class {name}";
        }
        return IsMissing(index) ? "nil" : Lua.TypeOf(_pointer, index).ToString().ToLowerInvariant();
    }

    /// <summary>A value of the wrong kind. Places count as Lua passes them: an object that the member belongs to is the first.</summary>
    private sealed class UnfitArgument(int place, string wanted, string given) : ArgumentException($"argument {place} should be {wanted}, not {given}")
    {
        public int Place => place;

        public string Wanted => wanted;

        public string Given => given;
    }
}
