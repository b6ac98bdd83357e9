using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Engine;

/// <summary>OpenGL functions that do nothing but give out names, so that a benchmark times our own code and no driver.</summary>
internal static unsafe class SilentOpenGl
{
    private static uint _names;

    public static void Open() => Graphics.Open(static name => name switch
    {
        "glGetString" or "glGetStringi" => (nint)(delegate* unmanaged[Cdecl]<nint>)&Nothing,
        _ when name.StartsWith("glGen", StringComparison.Ordinal) && name != "glGenerateMipmap" => (nint)(delegate* unmanaged[Cdecl]<int, uint*, void>)&Generate,
        _ => (nint)(delegate* unmanaged[Cdecl]<nint>)&Name,
    });

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static nint Nothing() => 0;

    /// <summary>Shaders, programs, places of their values: anything but 0.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static nint Name() => (nint)(++_names);

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Generate(int count, uint* names)
    {
        for (var i = 0; i < count; i++)
            names[i] = ++_names;
    }
}
