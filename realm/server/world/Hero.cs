using Proto;

namespace Server;

/// <summary>A role in the world, with the player who leads it; without him for a while, when his line broke.</summary>
public sealed class Hero : Fighter
{
    private const int MostAnger = 100;
    private const int MostSkillLevel = 5;
    private const int LevelsBetweenSkillLevels = 3;

    // Of his walk, in seconds; and how much faster he goes then.
    private const float MostBehind = 0.6f;
    private const int CatchUp = 3;

    // He turns a little between two reports.
    private const float StopSlack = 20;

    private readonly World _world;
    private readonly Row _career;

    public Hero(Role role, World world) : base(role.Id)
    {
        Role = role;
        _world = world;
        _career = world.Files.Table("career")[role.Career];
        Bag = new Bag(this, role.Things);
        Tasks = new Tasks(this, world.Files.Table("task"), role.Tasks, role.TasksDone);
        Volume = world.Files.Table("common")["player_volume"].Int("value");
        Toward = role.Toward;
        Level = role.Level;
        UpdateValues();
        Life = role.Life > 0 ? Math.Min(role.Life, MostLife) : MostLife;
        Magic = MostMagic;
    }

    /// <summary>
    /// What is stored of him, and what he plays with: a new stored value stands there alone. Only what every fighter has, such as his place and
    /// his life, is brought there by <see cref="ToStore"/>.
    /// </summary>
    public Role Role { get; }

    /// <summary>Whose hero he is.</summary>
    public string? Account { get; init; }

    public Player? Player { get; set; }

    /// <summary>When his line broke, if he has no player.</summary>
    public long LeftAt { get; set; }

    /// <summary>When he was taken to the map on which he is.</summary>
    public long CameAt { get; set; } = -1000;

    public HashSet<Being> Seen { get; } = [];

    public string Name => Role.Name;

    public int Career => Role.Career;

    // ---- what he has

    public Bag Bag { get; }

    /// <summary>Items by the place where they are worn.</summary>
    public Dictionary<string, int> Worn => Role.Worn;

    public Tasks Tasks { get; }

    /// <summary>What he has begun to gather, and when.</summary>
    public (Monster? What, long Since) Gathers { get; set; }

    // ---- how he moves

    /// <summary>The row of the mount that he has put on.</summary>
    public Row Mount => Worn.TryGetValue("mount", out var item) ? _world.Files.Table("item")[item] : Row.Empty;

    /// <summary>Whose mount carries him: his own, or that of somebody before him. Null on foot.</summary>
    public Hero? Carrier { get; set; }

    public override void Step(float seconds)
    {
        // After a line that held his reports back he is not yet where his player sees him.
        base.Step(LeftToWalk > Speed * MostBehind ? seconds * CatchUp : seconds);
        if (Carrier == null || Carrier == this || Carrier.Land != Land)
            return;
        Place = Carrier.Place;
        Toward = Carrier.Toward;
    }

    /// <summary>His player sees him at the end of the way that he has told, and jumps, rushes and strikes from there.</summary>
    /// <param name="stop">The stick tells where it will have led, and a blow may end that earlier: here.</param>
    public void Arrive(ProtoCoord? stop = null)
    {
        if (!IsWalking)
            return;
        if (stop != null && Land.Ground.At(Ground.PlaceOf(stop)) is { } place && Ground.Distance(Place, place) + Ground.Distance(place, Goal) < LeftToWalk + StopSlack)
            Follow([place]);
        Land.Tell(this, WalkNotice(), except: this);
        Place = Goal;
        Follow([]);
    }

    protected override void Halt() => Arrive();

    public override IEnumerable<ProtoMessage> Appearance() => Riding.SeatOf(this) is { } seat ? base.Appearance().Append(seat) : base.Appearance();

    // ---- what he has for the fight

    public int Magic { get; private set; }

    public int MostMagic { get; private set; }

    public int Anger { get; private set; }

    /// <summary>He holds his weapon in his hand, and so can't be seen riding.</summary>
    public bool IsReadyToFight { get; private set; }

    public void TakeStance(bool isReadyToFight)
    {
        if (isReadyToFight == IsReadyToFight)
            return;
        IsReadyToFight = isReadyToFight;
        TellStance();
    }

    /// <summary>His client draws the weapon before it asks, and puts it away only when it hears that there is no fight.</summary>
    public void TellStance() => Change(FightChange.Stance, IsReadyToFight ? 1 : 0);

    /// <summary>When he last struck; long before he came into the world.</summary>
    public long LastBlow { get; set; } = -1000;

    /// <summary>When each skill has rested.</summary>
    public Dictionary<int, long> ReadyAt { get; } = [];

    /// <summary>When any skill of his career may follow the last one.</summary>
    public long CareerReadyAt { get; set; }

    /// <summary>The skill whose blow will end his rush; 0 for none.</summary>
    public int RushesWith { get; set; }

    public override bool IsFoe(Fighter other) => other is Monster { IsGathered: false, IsDead: false };

    /// <summary>0 for a skill that he does not have yet.</summary>
    public int LevelOf(int skill)
    {
        var learnt = _career["skills"].Items.FirstOrDefault(entry => entry.Int("id") == skill)?.Int("level") ?? int.MaxValue;
        return Level < learnt ? 0 : Math.Min(MostSkillLevel, 1 + ((Level - learnt) / LevelsBetweenSkillLevels));
    }

    public void SpendMagic(int amount)
    {
        var left = Math.Clamp(Magic - amount, 0, MostMagic);
        if (left == Magic)
            return;
        Magic = left;
        Change(FightChange.Magic, -amount, first: Magic);
    }

    public void SetAnger(int anger)
    {
        anger = Math.Min(anger, MostAnger);
        if (anger == Anger)
            return;
        Anger = anger;
        TellAnger();
    }

    public void TellAnger() => Send(new Proto80400202 { fighter_id = Id, fight_info = new ProtoFightInfo { type = (int)FightChange.Anger, value = Anger } });

    public void Gain(int experience)
    {
        var needed = _world.Files.Table("common")["level_experience"]["arr"];
        Role.Experience += experience;
        while (Level <= needed.Length && Role.Experience >= needed.Int(Level))
        {
            Role.Experience -= needed.Int(Level);
            Rise();
        }
        Send(new Proto80400117 { exp = Role.Experience });
    }

    private void Rise()
    {
        var before = _career["skills"].Items.ToDictionary(static skill => skill.Int("id"), skill => LevelOf(skill.Int("id")));
        Level++;
        UpdateValues();
        Life = MostLife;
        Magic = MostMagic;
        Change(FightChange.Level, Level);
        SendValues();
        foreach (var (skill, level) in before)
        {
            if (LevelOf(skill) != level)
                TellSkill(skill);
        }
    }

    /// <summary>What he is able to, by his level and what he wears.</summary>
    public void UpdateValues()
    {
        var items = _world.Files.Table("item");
        MostLife = Grown("life");
        MostMagic = Grown("magic");
        Attack = Grown("attack");
        Defence = Grown("defence");
        Life = Math.Min(Life, MostLife);
        // A mount is fast only for whoever sits on it.
        var faster = Worn.Where(worn => worn.Key != "mount" || Carrier == this).Sum(worn => items[worn.Value].Int("speed"));
        Speed = _career.Int("speed") * (100 + faster) / 100;

        int Grown(string key) => _career.Int(key) + ((Level - 1) * _career.Int(key + "_level")) + Worn.Values.Sum(item => items[item].Int(key));
    }

    public void SendValues()
    {
        Send(Values());
        Change(FightChange.Life, 0, Id, first: Life);
        Change(FightChange.Magic, 0, first: Magic);
    }

    private Proto80400206 Values() => new()
    {
        level = Level,
        attack = Attack,
        attack_lower = Attack * 9 / 10,
        attack_upper = Attack * 11 / 10,
        defence = Defence,
        max_blood = MostLife,
        max_magic = MostMagic,
    };

    /// <summary>What level a skill has now, and when it is ready.</summary>
    public void TellSkill(int skill) => Send(new Proto80400109 { skill = SkillEntry(skill) });

    private ProtoSkill SkillEntry(int skill) => new()
    {
        skill_id = skill,
        skill_level = LevelOf(skill),
        // Clocks differ by up to a second: one that is ready must not seem to rest.
        use_sec = ReadyAt.GetValueOrDefault(skill) - _world.Now is > 0 and var left ? (int)(_world.Tick + (left / 1000) + 1) : 0,
    };

    // He lies where he fell until his player decides.
    protected override void Die(Fighter killer)
    {
    }

    // ---- messages

    public void Send(ProtoMessage message, int error = 0) => Player?.Send(message, error);

    public void Send(byte[] frame) => Player?.Send(frame);

    /// <summary>What is stored of him, as it is now: he plays on while it is written.</summary>
    public Role ToStore()
    {
        (Role.Level, Role.Life, Role.Map, Role.Toward) = (Level, Life, Land.Id, (int)Toward);
        (Role.X, Role.Y, Role.Z) = ((int)Place.X, (int)Place.Y, (int)Place.Z);
        return Role.Copy();
    }

    /// <summary>What the player himself is told when he comes into the world. Of another map he hears by <see cref="Travels.Take"/>.</summary>
    public IEnumerable<ProtoMessage> Introduction()
    {
        yield return new Proto80400101
        {
            role_id = Id,
            name = Name,
            level = Level,
            sex = Role.Sex,
            career = Career,
            scene_id = Land.Id,
            space_id = Land.Space,
            coord = Ground.Coord(Place),
            toward = (int)Toward,
            blood = Life,
            max_blood = MostLife,
            magic = Magic,
            max_magic = MostMagic,
            angry = Anger,
            experience = Role.Experience,
            speed = (int)Pace,
            cur_tick = _world.Tick,
            shape_info = _world.Wardrobe.Looks(this),
            main_act = _world.Scenes.FirstOf(this),
        };
        yield return Values();
        var skills = new Proto50400701();
        skills.skill_list.AddRange(_career["skills"].Items.Select(static skill => skill.Int("id")).Where(skill => LevelOf(skill) > 0).Select(SkillEntry));
        yield return skills;
        // The list says only what he has.
        foreach (var (skill, _) in ReadyAt.Where(ready => ready.Value > _world.Now))
            yield return new Proto80400109 { skill = SkillEntry(skill) };
        yield return Bag.Contents();
        yield return Wardrobe.WornBy(this);
        yield return Tasks.List();
        yield return Buffs();
        if (Riding.SeatOf(this) is { } seat)
            yield return seat;
    }

    protected override ProtoMessage LookNotice() => new Proto80400102
    {
        role_id = Id,
        name = Name,
        level = Level,
        sex = Role.Sex,
        career = Career,
        scene_id = Land.Id,
        coord = Ground.Coord(Place),
        toward = (int)Toward,
        blood = Life,
        max_blood = MostLife,
        fight_state = IsReadyToFight ? 1 : 0,
        speed = (int)Pace,
        shape_info = _world.Wardrobe.Looks(this),
    };
}
