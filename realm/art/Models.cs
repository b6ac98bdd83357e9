/*
 * Lists each asset as a file path, the name inside that file and a function that builds it. All is
 * an iterator, so walking it only hands out these entries, and a mesh, animator or effect is built
 * when its function is called. Model, MapEffect and Mount put the right folder before a name and
 * pass the same name to the maker. Person and Armed finish a body by putting something in its
 * fist, while CameraMoves gets its clips from Jolt. File and name belong together as a key: a
 * horse exists under two folders, and one shader file holds two materials.
 */
using System.Numerics;
using Engine;

namespace Art;

/// <summary>
/// All models and effects of the realm, by the files that the client asks for. Names like "u_animator_11" (career, sex) and "s_101100"
/// are the client's; the others stand in the realm's tables.
/// </summary>
public static class Models
{
    /// <summary>What the files hold, made when it is asked for.</summary>
    public static IEnumerable<(string File, string Name, Func<EngineObject> Make)> All()
    {
        // The numbers go into the names and are also cast to Sex, so they have to match that enum.
        // Sex 2 gives the file model/u2.ab with s_102100 in it. Each pass has its own loop
        // variable, so a function called long afterwards still builds the right sex.
        foreach (var sex in new[] { 1, 2 })
        {
            // No controller is passed, so the body's Animator starts with none. The controllers
            // are entries of their own, u_animator_ with career and sex.
            yield return ($"model/u{sex}.ab", $"s_10{sex}100", () => Humanoid.Create(Figure.Plain((Sex)sex), $"s_10{sex}100"));
            yield return ($"model/u_head{sex}.ab", "head", () => Humanoid.CreateHead(Figure.Plain((Sex)sex), "head"));
            // A career's number is also cast to Moves.Weapon, so the order of that enum decides
            // how a hero moves. Career 3 with sex 1 gives clothes_31 and u_animator_31; the two
            // loops make six such pairs.
            foreach (var career in new[] { 1, 2, 3 })
            {
                yield return ($"model/clothes_{career}{sex}.ab", $"clothes_{career}{sex}", () => Humanoid.Create(Figure.Hero(career, sex), $"clothes_{career}{sex}"));
                yield return ($"model/u_animator_{career}{sex}.ab", $"u_animator_{career}{sex}", () => Moves.Controller($"u_animator_{career}{sex}", (Moves.Weapon)career, (Sex)sex));
            }
        }
        // The weapons' makers don't use the name they are given; it only forms the path and the
        // entry's name.
        yield return Model("sword", static name => Weapons.Create(Weapons.Sword()));
        yield return Model("staff", static name => Weapons.Create(Weapons.Staff()));
        yield return Model("bow", static name => Weapons.Create(Weapons.Bow()));
        yield return Model("sword_forged", static name => Weapons.Create(Weapons.Sword(isForged: true)));
        yield return Model("staff_ash", static name => Weapons.Create(Weapons.Staff(isAsh: true)));
        yield return Model("bow_yew", static name => Weapons.Create(Weapons.Bow(isYew: true)));
        // The controller is made anew for each goblin and bears the model's name. Armed then adds
        // the club and returns the same body.
        yield return Model("goblin", static name => Armed(Humanoid.Create(Figure.Goblin, name, Moves.Controller(name, Moves.Weapon.Claws))));
        yield return Model("villager", static name => Humanoid.Create(Figure.Villager, name, Moves.Controller(name, Moves.Weapon.Sword)));
        yield return Model("elder", static name => Person(Figure.Elder, name, Moves.Weapon.Staff, Weapons.Staff()));
        yield return Model("smith", static name => Person(Figure.Smith, name, Moves.Weapon.Sword, Weapons.Hammer()));
        // Without a mesh for the hand, Person leaves the fist empty, though the moves are still
        // those of the sword.
        yield return Model("stablegirl", static name => Person(Figure.StableGirl, name, Moves.Weapon.Sword));
        yield return Model("merchant", static name => Person(Figure.Merchant, name, Moves.Weapon.Sword));
        // The 2.2 takes the place of Person's usual speed of 4.8, which goes on to
        // Moves.Controller.
        yield return Model("mushroomwitch", static name => Person(Figure.MushroomWitch, name, Moves.Weapon.Staff, Weapons.Staff(), 2.2f));
        yield return Model("wolf", static name => Beast.Wolf.Create(name));
        yield return Model("thornhide", static name => Beast.Thornhide.Create(name));
        yield return Model("fox", static name => Beast.Fox.Create(name));
        yield return Model("dragon", static name => Beast.Dragon.Create(name));
        yield return Model("herb", Gear.Herb);
        yield return Model("chest", Gear.Chest);
        yield return Model("spirit", Gear.Spirit);
        yield return Model("cart", Gear.DrivingCart);
        // The same maker serves the mount of this name below. The two differ in their folder,
        // model or mounts, and each call builds a horse of its own.
        yield return Model("horse", static name => Beast.Horse.Create(name));
        // Riders sit on "Saddle", which lies in the bone "Body" of the horse and in the "plate" of the disc.
        yield return Mount("horse", static name => Beast.Horse.Create(name));
        yield return Mount("disc", Gear.FlyingDisc);
        yield return Mount("drake", static name => Beast.Drake.Create(name));
        // Worn on "Back" (wings, cloaks), on the bone "Head" (helmet) and on "LeftWeapon" (shield).
        yield return Mount("wings_white", static name => Gear.FeatherWings(name, Color.White, Color.Hex(0xbfe3ff)));
        yield return Mount("wings_ember", static name => Gear.FeatherWings(name, Palette.Gold, Palette.Crimson));
        yield return Model("cloak_blue", static name => Gear.Cloak(name, Palette.Blue, Palette.Gold));
        yield return Model("cloak_green", static name => Gear.Cloak(name, Palette.Moss, Palette.Cream));
        yield return Model("helmet", Gear.Helmet);
        yield return Model("shield", Gear.Shield);
        yield return Model("runes", Gear.Runes);
        yield return Model("task_new", static name => Marks.Call(name, Palette.Gold));
        yield return Model("task_open", static name => Marks.Question(name, Palette.Silver));
        yield return Model("task_done", static name => Marks.Question(name, Palette.Gold));
        yield return Model("butterfly", Gear.Butterfly);
        yield return Model("spring", Gear.SpringRing);
        yield return Model("banner", Gear.Banner);
        yield return Model("boots_dust", Gear.BootsDust);
        yield return Model("boots_glitter", Gear.BootsGlitter);
        yield return MapEffect("chimney", Effects.Chimney);
        yield return MapEffect("fireflies", Effects.Fireflies);
        yield return Model("loading_model", LoadingRunner);
        yield return Model("fire", static _ => Fire.Create());
        yield return Model("dimiantexiao", Effects.TapMarker);
        yield return Model("chuansong", static name => Effects.Portal(name, Color.Hex(0x60b0ff)));
        yield return Model("jump_point", static name => Effects.Portal(name, Color.Hex(0xffc860)));
        yield return Model("light_screen", Effects.Barrier);
        yield return Model("drop_box", static name => Scenery.Create(Scenery.Chest(), Vector3.Zero));
        yield return ("effects/scsEffects/safe_area.ab", "safe_area", static () => Effects.Circle("safe_area", Color.Hex(0x80ffb0)));
        // The skill effects are read from their own list when the walk gets here. They share the
        // folder with appearance and fury, so a skill effect with one of those names would yield
        // the same path and name twice.
        foreach (var (name, make) in SkillEffects.All())
            yield return ($"effects/{name}.ab", name, () => make(name));
        yield return ("effects/appearance.ab", "appearance", static () => Effects.Appearance("appearance"));
        yield return ("effects/fury.ab", "fury", static () => Effects.Fury("fury"));
        // The path is in lower case but the name inside has capitals, so neither can be derived
        // from the other by copying.
        yield return ("shader/maincameraaction.ab", "mainCameraAction", CameraMoves);
        // This material and the next lie in one file, so the path alone doesn't tell them apart.
        yield return ("shader/shader.ab", "wireframe", static () => new Material("Wireframe") { Name = "wireframe" });
        yield return ("shader/shader.ab", "mask", static () => new Material("Mask") { Name = "mask" });
    }

    /// <summary>
    /// Model("sword", …) gives model/sword.ab, the name sword and a function that calls the maker
    /// with that name. The maker runs again at each call, as nothing is kept here.
    /// </summary>
    private static (string, string, Func<EngineObject>) Model(string name, Func<string, SceneObject> make) => ($"model/{name}.ab", name, () => make(name));

    private static (string, string, Func<EngineObject>) MapEffect(string name, Func<string, SceneObject> make) => ($"effects/scsEffects/{name}.ab", name, () => make(name));

    private static (string, string, Func<EngineObject>) Mount(string name, Func<string, SceneObject> make) => ($"mounts/{name}.ab", name, () => make(name));

    /// <summary>
    /// Builds the body first, because Skeleton.Fist looks for the hand in a finished person. The
    /// sex for the moves comes from the figure, so the two can't disagree.
    /// </summary>
    private static SceneObject Person(Figure figure, string name, Moves.Weapon moves, Mesh? inHand = null, float speed = 4.8f)
    {
        var person = Humanoid.Create(figure, name, Moves.Controller(name, moves, figure.Sex, speed));
        if (inHand != null)
            Weapons.Create(inHand, Skeleton.Fist(person));
        return person;
    }

    /// <summary>Runs along the loading bar, in the units of widgets.</summary>
    private static SceneObject LoadingRunner(string name)
    {
        // The holder carries the asset's name and the runner hangs below it with its own shift,
        // turn and size. Whoever places the holder therefore doesn't overwrite these.
        var holder = new SceneObject(name);
        var runner = Humanoid.Create(Figure.Hero(1, 1), "runner", Moves.Runner("runner"));
        runner.SetParent(holder, keepWorld: false);
        // The framework puts it a little above the middle of the bar, on which it should run.
        runner.SetLocal(new Vector3(0, -19, 0), Rotation.FromEuler(0, 118, 0), new Vector3(46));
        return holder;
    }

    /// <summary>
    /// Changes the goblin it is given and returns that same object, so that it fits into a single
    /// expression in the list.
    /// </summary>
    private static SceneObject Armed(SceneObject goblin)
    {
        Weapons.Create(Weapons.Club(), Skeleton.Fist(goblin));
        return goblin;
    }

    /// <summary>The camera at rest, and jolts for heavy blows.</summary>
    private static AnimatorController CameraMoves() => new(
        "mainCameraAction",
        new AnimatorState("fs_skill_normal_cam_ani", Jolt("rest", 0.1f, 0)),
        new AnimatorState("jolt", Jolt("jolt", 0.35f, 0.12f)),
        new AnimatorState("quake", Jolt("quake", 0.9f, 0.2f)));

    /// <summary>
    /// Samples a fading shake into poses. A strength of 0 makes every pose still, which is how the
    /// camera's rest state gets its clip.
    /// </summary>
    private static AnimationClip Jolt(string name, float seconds, float strength)
    {
        // Thirty steps need 31 poses, with both ends included. The number is fixed, so longer
        // clips are sampled more coarsely: every 0.03 seconds in the quake of 0.9, about every
        // 0.012 in the jolt of 0.35.
        const int Steps = 30;
        var poses = Enumerable.Range(0, Steps + 1).Select(step =>
        {
            // What is left of the strength falls with the square of the remaining time. Halfway
            // through the quake it is 0.2 · 0.25 = 0.05, and at the end 0.
            var (part, left) = ((float)step / Steps, strength * MathF.Pow(1 - ((float)step / Steps), 2));
            // Part times seconds is the time since the start, so short and long clips shake
            // equally fast. The two axes have different rates, which keeps the path from being a
            // plain circle. At time 0 the sine is 0 and the cosine 1: the blow starts at full
            // strength, straight up.
            var offset = new Vector3(MathF.Sin(part * seconds * 70), MathF.Cos(part * seconds * 90), 0) * left;
            // The roll follows the sideways shift, 6 for each unit, so both die away together and
            // the clip ends with the camera exactly at rest.
            return new BonePose(step == Steps ? Vector3.Zero : offset, Rotation.FromEuler(0, 0, offset.X * 6), Vector3.One);
        });
        return new AnimationClip(name, [""], [.. poses], seconds, loops: false);
    }
}
