using Engine;

namespace Client;

public static class ShakeUtil
{
    [NotBuilt] public static void initShake() => NotBuilt.Note();
}
