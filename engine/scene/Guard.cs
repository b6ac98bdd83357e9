/*
 * Runs a callback and turns what it throws into a log entry through Log.Exception, so the caller
 * goes on with its next one.
 */
namespace Engine;

/// <summary>Keeps one failing callback from taking the others of its step with it.</summary>
public static class Guard
{
    /// <returns>Whether it went well.</returns>
    public static bool Call(Action call, string name)
    {
        try
        {
            call();
            return true;
        }
        catch (Exception problem)
        {
            Log.Exception(problem, name);
            return false;
        }
    }

    public static void Call(Component component, Action<Component> call, string name)
    {
        try
        {
            call(component);
        }
        catch (Exception problem)
        {
            // The component's text is part of the key by which Log counts repeats, so components
            // with different texts are counted apart.
            Log.Exception(problem, $"{component}.{name}");
        }
    }

    /// <summary>
    /// The value travels as an argument, so the delegate need not capture it.
    /// </summary>
    public static void Call<T>(Component component, T value, Action<Component, T> call, string name)
    {
        try
        {
            call(component, value);
        }
        catch (Exception problem)
        {
            Log.Exception(problem, $"{component}.{name}");
        }
    }
}
