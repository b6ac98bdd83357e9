/*
 * Adds nothing to Component, so it can be attached without effect.
 */
using Engine;

namespace Client;

[NotBuilt]
public sealed class HUDFPS : Component;
