/*
 * Describes how a humanoid looks as plain data set at creation, with ready-made figures for heroes
 * and for the people and creatures around them. Code that builds shapes, such as Head, reads the
 * values and branches on sex, outfit, headgear, beard and the goblin flag. Hero picks by career
 * and sex, and a pair without an arm of its own ends at the male swordsman. The named figures are
 * built once and shared, and whatever they leave out keeps the defaults set on the properties.
 */
using Engine;

namespace Art;

/// <summary>
/// The numbers matter, because Hero casts an int to this type without a check. Hero(2, 2) finds the
/// female mage, while Hero(2, 3) matches no arm and ends at the male swordsman.
/// </summary>
public enum Sex
{
    Male = 1,
    Female = 2,
}

public enum Outfit
{
    /// <summary>
    /// Zero, so a figure that names no outfit gets this one, as those from Figure.Plain do.
    /// </summary>
    Plain = 0,
    Swordsman = 1,
    Mage = 2,
    Archer = 3,
    Villager = 4,
    Wild = 5,
}

public enum Headgear
{
    /// <summary>As it belongs to the outfit: only mages wear a hat.</summary>
    Usual = 0,
    /// <summary>
    /// Turns off the hat that the mage outfit would bring, as Elder does.
    /// </summary>
    None = 1,
    Straw = 2,
    Mushroom = 3,
}

/// <summary>What a humanoid looks like. All of them share one skeleton and are made by <see cref="Humanoid"/>.</summary>
public sealed record Figure
{
    public Sex Sex { get; init; } = Sex.Male;

    public Outfit Outfit { get; init; }

    public Color Skin { get; init; } = Palette.Skin;

    public Color Hair { get; init; } = Palette.Chestnut;

    public Color Eyes { get; init; } = Palette.Sky;

    /// <summary>Of the clothes; each outfit uses them in its own way.</summary>
    public Color Main { get; init; } = Palette.Blue;

    public Color Second { get; init; } = Palette.Cream;

    public Color Trim { get; init; } = Palette.Gold;

    /// <summary>Width of body and limbs; 1 for heroes.</summary>
    public float Bulk { get; init; } = 1;

    /// <summary>
    /// Head.Skin scales by it and lifts the head as well, so that the growth goes mostly upwards.
    /// At 1.15 the lowest point sinks by about 0.006 and the top rises by about 0.057.
    /// </summary>
    public float HeadSize { get; init; } = 1;

    public bool HasBeard { get; init; }

    /// <summary>Over the clothes of people who work.</summary>
    public Color? Apron { get; init; }

    public Headgear Headgear { get; init; }

    /// <summary>Long pointed ears, and tusks with them.</summary>
    public bool IsGoblin { get; init; }

    /// <summary>The figure of a role by its career (1 to 3) and sex (1 or 2).</summary>
    public static Figure Hero(int career, int sex) => (career, (Sex)sex) switch
    {
        (1, Sex.Female) => new Figure
        {
            Sex = Sex.Female, Outfit = Outfit.Swordsman, Hair = Palette.Copper, Eyes = Palette.Leaf,
            Main = Palette.Crimson, Second = Palette.Cream, Trim = Palette.Steel,
        },
        (2, Sex.Male) => new Figure
        {
            Outfit = Outfit.Mage, Hair = Palette.Silver, Eyes = Palette.Violet,
            Main = Palette.Indigo, Second = Palette.Lilac, Trim = Palette.Gold,
        },
        (2, Sex.Female) => new Figure
        {
            Sex = Sex.Female, Outfit = Outfit.Mage, Hair = Palette.Rose, Eyes = Palette.Violet,
            Main = Palette.Plum, Second = Palette.Cream, Trim = Palette.Gold,
        },
        (3, Sex.Male) => new Figure
        {
            Outfit = Outfit.Archer, Hair = Palette.Straw, Eyes = Palette.Leaf,
            Main = Palette.Moss, Second = Palette.Leather, Trim = Palette.Cream,
        },
        (3, Sex.Female) => new Figure
        {
            Sex = Sex.Female, Outfit = Outfit.Archer, Hair = Palette.Ink, Eyes = Palette.Amber,
            Main = Palette.Teal, Second = Palette.Leather, Trim = Palette.Cream,
        },
        _ => new Figure
        {
            Outfit = Outfit.Swordsman, Main = Palette.Blue, Second = Palette.Cream, Trim = Palette.Steel,
        },
    };

    /// <summary>Before anybody has chosen clothes.</summary>
    public static Figure Plain(Sex sex) => sex == Sex.Female
        ? new Figure { Sex = sex, Hair = Palette.Copper, Eyes = Palette.Leaf, Main = Palette.Teal, Second = Palette.Cream }
        : new Figure { Main = Palette.Blue, Second = Palette.Cream };

    /// <summary>
    /// Male, since no sex is given. IsGoblin makes Head leave out the cap of hair and the fringe
    /// and grow two locks instead.
    /// </summary>
    public static Figure Goblin { get; } = new()
    {
        Outfit = Outfit.Wild, IsGoblin = true, Skin = Palette.GoblinGreen, Hair = Palette.Ink, Eyes = Palette.Amber,
        Main = Palette.Leather, Second = Palette.Bark, Trim = Palette.Bone, HeadSize = 1.15f, Bulk = 0.95f,
    };

    /// <summary>
    /// Headgear.None makes Head.WearsHat false in spite of the mage outfit, so the upper hair
    /// spikes are made too. The same outfit gives the beard its long form, 0.3 instead of 0.13.
    /// </summary>
    public static Figure Elder { get; } = new()
    {
        Outfit = Outfit.Mage, Headgear = Headgear.None, HasBeard = true, Hair = Palette.Silver, Eyes = Palette.Sky,
        Main = Palette.Moss.Darker(0.15f), Second = Palette.Cream, Trim = Palette.Gold,
    };

    public static Figure Smith { get; } = new()
    {
        Outfit = Outfit.Villager, HasBeard = true, Hair = Palette.Copper, Eyes = Palette.Leaf, Apron = Palette.Leather,
        Main = Palette.Stone.Darker(0.25f), Second = Palette.DarkLeather, Trim = Palette.Cream, Bulk = 1.28f,
    };

    public static Figure StableGirl { get; } = new()
    {
        Sex = Sex.Female, Outfit = Outfit.Villager, Hair = Palette.Straw, Eyes = Palette.Sky, Apron = Palette.Cream,
        Main = Palette.Teal, Second = Palette.Leather, Trim = Palette.Cream,
    };

    public static Figure Merchant { get; } = new()
    {
        Outfit = Outfit.Mage, Headgear = Headgear.Straw, Hair = Palette.Chestnut, Eyes = Palette.Amber,
        Main = Palette.Crimson.Darker(0.15f), Second = Palette.Ochre, Trim = Palette.Gold, Bulk = 1.22f,
    };

    /// <summary>
    /// The hat does not change her hair in Head: WearsHat is asked in ShortHair, and women go
    /// through LongHair.
    /// </summary>
    public static Figure MushroomWitch { get; } = new()
    {
        Sex = Sex.Female, Outfit = Outfit.Mage, Headgear = Headgear.Mushroom, Skin = Color.Hex(0xc9d6b4), Hair = Palette.Lilac, Eyes = Palette.Crimson,
        Main = Palette.Violet.Darker(0.25f), Second = Palette.Moss, Trim = Palette.Bone, HeadSize = 1.08f,
    };

    public static Figure Villager { get; } = new()
    {
        Outfit = Outfit.Villager, Hair = Palette.Straw, Eyes = Palette.Sky,
        Main = Palette.Ochre, Second = Palette.Bark, Trim = Palette.Cream, Bulk = 1.1f,
    };
}
