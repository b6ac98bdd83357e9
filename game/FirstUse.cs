using System.Reflection;
using System.Runtime.CompilerServices;
using Client;
using Engine;

namespace Game;

/// <summary>
/// Compiles code ahead, on a thread of its own, while the player logs in and chooses a hero. What the world needs would otherwise be
/// compiled when the first map opens, most of it within one frame.
/// </summary>
internal static class FirstUse
{
    private const BindingFlags Own = BindingFlags.DeclaredOnly | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Static | BindingFlags.Instance;

    /// <summary>Begins when the login is there; before that it would only hold up the start.</summary>
    public static void CompileDuringLogin() => MsgUtil.addEventListener(EventsDefine.GAME_INIT_COMPLETE, static _ =>
        new Thread(Compile) { IsBackground = true, Name = "Compiling ahead" }.Start());

    private static void Compile()
    {
        try
        {
            // Last the functions for scripts, which call few of them.
            Type[] types = [.. typeof(GameEnter).Assembly.GetTypes(), .. typeof(Loop).Assembly.GetTypes()];
            foreach (var type in types.OrderBy(static type => type.Namespace == "Engine.Wrappers"))
                Compile(type);
        }
        catch (Exception problem)
        {
            // The game runs without it.
            Log.Warning($"Not all code could be compiled ahead: {problem}");
        }
    }

    private static void Compile(Type type)
    {
        if (type.ContainsGenericParameters || type.IsSubclassOf(typeof(Delegate)))
            return;
        foreach (var method in type.GetMembers(Own).OfType<MethodBase>())
        {
            if (!method.IsAbstract && !method.ContainsGenericParameters)
                RuntimeHelpers.PrepareMethod(method.MethodHandle);
        }
    }
}
