/*
 * Declares a component, marked NotBuilt, that adds no members to Component.
 */
using Engine;

namespace Client;

[NotBuilt]
public sealed class EnterBackTexture : Component;
