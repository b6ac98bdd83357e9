namespace Client;

/// <summary>The word that a hit's number carries.</summary>
internal enum HitWord
{
    None,

    /// <summary>"Critical" and the like, before the number.</summary>
    Lead,

    /// <summary>"Dodged" and the like, which mostly stands alone.</summary>
    Special,
}

/// <summary>
/// What the server can say of a change of somebody's life, and what is seen of it: one row for each kind. Any other kind changes the
/// life without a sign. The scripts may take kinds over (<see cref="TextTweenDefine"/>).
/// </summary>
/// <param name="Source">Which set of numbers in <see cref="TextTweenDefine"/> shows it, or one of the two below.</param>
/// <param name="Flinches">It hurts.</param>
/// <param name="Motion">How the number moves, as <see cref="TextTweenDelay.beginTween"/> counts.</param>
/// <param name="WordOf">The only set that has the word; -1 when all have it.</param>
internal sealed record HitKind(int Source = HitKind.Unseen, bool Flinches = false, int Motion = 1, HitWord Word = HitWord.None, int WordOf = -1)
{
    public const int Unseen = -2;

    /// <summary>The set depends on who struck whom.</summary>
    public const int ByAttacker = -1;

    public const int Plain = 1;
    public const int Critical = 2;

    /// <summary>Life that comes or goes without a blow; its number looks like that of a plain one.</summary>
    public const int Cure = 4;

    /// <summary>A death for which no revival is offered.</summary>
    public const int LastDeath = 15;

    /// <summary>Always shown, and as small as what others take.</summary>
    public const int Small = 16;
    public const int Beheading = 17;
    public const int BossHurt = 18;

    private static readonly HitKind Other = new();
    private static readonly HitKind PetBlow = new(Motion: 103, Word: HitWord.Lead);

    private static readonly Dictionary<int, HitKind> Rows = new()
    {
        [Plain] = new(ByAttacker, Flinches: true),
        [Critical] = new(ByAttacker, Flinches: true, Motion: 100, HitWord.Lead, TextTweenDefine.CRIT_SOURCE),
        [3] = new(TextTweenDefine.DOGE_SOURCE, Word: HitWord.Special),
        [Cure] = new(ByAttacker),
        [5] = new(TextTweenDefine.MYRECOVERY_SOURCE, Flinches: true),
        [6] = new(TextTweenDefine.MYRECOVERY_SOURCE, Flinches: true),
        [10] = new(TextTweenDefine.HUDUN_SOURCE, Flinches: true, Word: HitWord.Special),
        [11] = new(TextTweenDefine.JUMPDOGE_SOURCE, Word: HitWord.Special),
        [12] = new(TextTweenDefine.MYRECOVERY_SOURCE, Flinches: true),
        [Small] = new(ByAttacker, Flinches: true),
        [Beheading] = new(ByAttacker, Flinches: true, Motion: 101, HitWord.Lead, TextTweenDefine.BEHEADING_SOURCE),
        [BossHurt] = new(ByAttacker, Flinches: true, Motion: 7, HitWord.Lead, TextTweenDefine.BOSS_HURT_SOURCE),
        [19] = new(TextTweenDefine.PETRIFACTION_SOURCE, Motion: 102, Word: HitWord.Special),
        [20] = new(TextTweenDefine.FROZEN_SOURCE, Motion: 6, Word: HitWord.Special),
        [21] = new(ByAttacker, Flinches: true, Motion: 104, HitWord.Lead),
        [22] = new(ByAttacker, Flinches: true, Motion: 5),
        [23] = new(TextTweenDefine.PETPOMO_SOURCE, Word: HitWord.Lead),
        [24] = new(TextTweenDefine.AVOIDE_HURT, Word: HitWord.Special),
    };

    public static HitKind Of(int kind) => Rows.GetValueOrDefault(kind, Other);

    /// <summary>The same for a number, whose set is known.</summary>
    public static HitKind Of(int kind, int source) => (kind, source) == (Plain, TextTweenDefine.PET_SOURCE) ? PetBlow : Of(kind);

    public HitWord WordIn(int source) => WordOf == -1 || WordOf == source ? Word : HitWord.None;
}
