/*
 * Keeps the ids that Hide has added until Release takes them out, so code that brings a thing in
 * later can ask Has and leave it unseen. Both methods end in ShowAll, which switches the roots of
 * those present. The list is its own, separate from ThingUtil's hideList.
 */
using Engine;

namespace Client;

/// <summary>Players whom the scripts hide, with all who accompany them, also if they come only later.</summary>
internal static class HiddenThings
{
    private static readonly List<long> Ids = [];

    public static bool Has(long id) => Ids.Contains(id);

    public static void Hide(long id)
    {
        if (!Ids.Contains(id))
            Ids.Add(id);
        ShowAll(id, false);
    }

    public static void Release(long id)
    {
        Ids.Remove(id);
        ShowAll(id, true);
        // His state is set anew only after ShowAll has made his root active again.
        if (Things.Find(id) is UserPlayer { usData: { } data } player)
            player.setState(data.curState, true);
    }

    private static void ShowAll(long id, bool value)
    {
        if (Things.Find(id) is not { } thing)
            return;
        if (thing.data is UsData player)
        {
            Show(Things.Find(player.pet_id), value);
            Show(Things.Find(JingLingAddData.SpiritOf(id)), value);
            Show(Things.Find(player.pet_zhushou_id), value);
        }
        Show(thing, value);
    }

    /// <summary>This one alone, and only now.</summary>
    public static void Show(ThingPlayer? thing, bool value)
    {
        if (thing?.root is { } root && root.Exists())
            root.Active = value;
    }
}
