/*
 * Accepts a message, but show only calls NotBuilt.Note with it unused.
 */
using Engine;

namespace Client;

public static class OperateAlert
{
    [NotBuilt] public static void show(string? msg) => NotBuilt.Note();
}
