using Engine;

namespace Client;

[NotBuilt]
public sealed class MptLoadParam : LoadParam;
