using System.Numerics;
using Proto;

namespace Server;

/// <summary>
/// Commands that spare tests and makers of the realm the long way: a level, a place, things. Only a server that was started with
/// --master obeys them.
/// </summary>
public sealed class GameMaster
{
    private readonly World _world;

    public GameMaster(World world)
    {
        _world = world;
        world.On<Proto11499999>(Obey);
    }

    private void Obey(Hero hero, Proto11499999 command)
    {
        switch (command.cmd_name)
        {
            case "level":
                var needed = _world.Files.Table("common")["level_experience"]["arr"];
                while (hero.Level < command.param1 && hero.Level <= needed.Length)
                    hero.Gain(needed.Int(hero.Level) - hero.Role.Experience);
                break;
            // Map, x and z in metres, as the map's source counts.
            case "place":
                var land = _world.Land(command.param1);
                var place = land.Ground.At(100 * new Vector3(command.param2, 0, command.param3)) ?? land.Arrival;
                _world.Travels.Take(hero, land, place, hero.Toward);
                break;
            case "item":
                hero.Bag.Add(command.param1, Math.Max(1, command.param2));
                break;
            case "harm":
                hero.Hurt(hero, command.param1, 0, 1, HitText.Plain);
                break;
            // A row of the table "tb_buff", for so many milliseconds.
            case "spell":
                hero.Add(command.param1, command.param2, hero);
                break;
            case "anger":
                hero.SetAnger(command.param1);
                break;
        }
    }
}
