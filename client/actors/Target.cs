using System.Globalization;

namespace Client;

/// <summary>Whom the player has chosen, and whom he may attack. Which target is the right one, only the scripts know.</summary>
internal static class Target
{
    /// <summary>The chosen one; 0 for nobody. His body shows it.</summary>
    public static long Id
    {
        get;
        set
        {
            if (value == field)
                return;
            if (field != 0 && Things.Find(field) is { } before)
                before.selected = false;
            field = value;
            if (Things.Find(value) is { } selected)
                selected.selected = true;
        }
    }

    /// <param name="isAuto">The role fights by itself.</param>
    public static long Find(bool isAuto) =>
        long.TryParse(Scripts.Ask<string>("c_findTarget", isAuto), NumberStyles.Integer, CultureInfo.InvariantCulture, out var id) ? id : 0;

    public static bool MayAttack(long id, bool isAuto) => Scripts.Ask<bool>("c_isTargetSuit", id.ToString(CultureInfo.InvariantCulture), isAuto);
}
