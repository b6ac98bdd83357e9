using Engine;

namespace Client;

/// <summary>A short text from the web interface, asked for every five seconds until it comes or the tries are used up.</summary>
internal sealed class Inquiry : Operation
{
    private const int AnswerSeconds = 20;
    private const int PauseSeconds = 5;

    private Inquiry()
    {
    }

    public string Text { get; private set; } = "";

    /// <param name="problem">What the log says when a try fails.</param>
    /// <param name="place">Stands before the address in a line of its own, where the log has not named it yet.</param>
    public static Inquiry Start(Component owner, string url, int tries, string problem, string? place = null)
    {
        var inquiry = new Inquiry();
        owner.Run(inquiry.Ask(url, tries, problem, place));
        return inquiry;
    }

    private IEnumerator<Wait> Ask(string url, int tries, string problem, string? place)
    {
        string? error = null;
        for (var i = 0; i < tries; i++)
        {
            using (var request = WebRequest.Get(url, AnswerSeconds))
            {
                yield return Wait.For(request);
                (error, Text) = (request.Error, request.Error == null ? request.Text : "");
            }
            if (error == null)
                break;
            if (place != null)
                Log.Info(place + url);
            Log.Info($"@@@@@subpackage_mgr =============== {problem} {i}次 ：{error}");
            yield return Wait.Seconds(PauseSeconds);
        }
        Finish(error);
    }
}
