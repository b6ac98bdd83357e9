namespace Engine;

/// <summary>Keeps one failing callback from taking the others of its step with it.</summary>
internal static class Guard
{
    public static void Call(Action call, string name)
    {
        try
        {
            call();
        }
        catch (Exception problem)
        {
            Log.Exception(problem, name);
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
            Log.Exception(problem, $"{component}.{name}");
        }
    }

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
