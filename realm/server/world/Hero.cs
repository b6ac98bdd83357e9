using Proto;

namespace Server;

/// <summary>A role in the world, with the player who leads it; without him for a while, when his line broke.</summary>
public sealed class Hero : Fighter
{
    private readonly Row _career;
    private readonly string _name;
    private readonly int _careerId;
    private readonly int _sex;

    public Hero(Role role, Row careers) : base(role.Id)
    {
        _name = role.Name;
        _careerId = role.Career;
        _sex = role.Sex;
        _career = careers[role.Career];
        Level = role.Level;
        Speed = _career.Int("speed");
        MostLife = _career.Int("life") + ((Level - 1) * _career.Int("life_level"));
        Life = role.Life > 0 ? Math.Min(role.Life, MostLife) : MostLife;
        Toward = role.Toward;
    }

    public Player? Player { get; set; }

    /// <summary>When his line broke, if he has no player.</summary>
    public long LeftAt { get; set; }

    public HashSet<Being> Seen { get; } = [];

    public void Send(ProtoMessage message, int error = 0) => Player?.Send(message, error);

    public void Send(byte[] frame) => Player?.Send(frame);

    /// <summary>As it is stored.</summary>
    public Role ToRole() => new()
    {
        Id = Id,
        Name = _name,
        Career = _careerId,
        Sex = _sex,
        Level = Level,
        Life = Life,
        Map = Land.Id,
        X = (int)Place.X,
        Y = (int)Place.Y,
        Z = (int)Place.Z,
        Toward = (int)Toward,
    };

    /// <summary>What the player himself is told when he comes to a map.</summary>
    public IEnumerable<ProtoMessage> Introduction()
    {
        yield return new Proto80400101
        {
            role_id = Id,
            name = _name,
            level = Level,
            sex = _sex,
            career = _careerId,
            scene_id = Land.Id,
            coord = Ground.Coord(Place),
            toward = (int)Toward,
            blood = Life,
            max_blood = MostLife,
            speed = Speed,
            cur_tick = Land.World.Tick,
            shape_info = Shape(),
        };
        var skills = new Proto50400701();
        skills.skill_list.AddRange(_career["skills"].Items
            .Where(skill => skill.Int("level") <= Level)
            .Select(static skill => new ProtoSkill { skill_id = skill.Int("id"), skill_level = 1 }));
        yield return skills;
    }

    protected override ProtoMessage Look() => new Proto80400102
    {
        role_id = Id,
        name = _name,
        level = Level,
        sex = _sex,
        career = _careerId,
        scene_id = Land.Id,
        coord = Ground.Coord(Place),
        toward = (int)Toward,
        blood = Life,
        max_blood = MostLife,
        speed = Speed,
        shape_info = Shape(),
    };

    private ProtoRoleShape Shape() => new() { role_id = Id, career = _careerId, sex = _sex };
}
