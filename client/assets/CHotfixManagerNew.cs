/*
 * Answers a request for a hotfix with a single progress report, made before BeginHotfix returns;
 * onError is not called.
 */
using Engine;

namespace Client;

public sealed class CHotfixManagerNew
{
    private static readonly CHotfixManagerNew _instance = new();

    public static CHotfixManagerNew getInstance() => _instance;

    [NotBuilt]
    public void BeginHotfix(EVENT_ELEMENT_HOTFIX_PROGRESS onProgress, EVENT_ELEMENT_HOTFIX_ERROR onError)
    {
        NotBuilt.Note();
        onProgress(1, 0, 0, 0);
    }
}
