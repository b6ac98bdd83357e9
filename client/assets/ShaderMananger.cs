/*
 * Takes the call that sets up shaders and only notes it through NotBuilt.
 */
using Engine;

namespace Client;

public static class ShaderMananger
{
    [NotBuilt] public static void init() => NotBuilt.Note();
}

[NotBuilt]
public sealed class ShaderLoadParam : BundleLoadParam;
