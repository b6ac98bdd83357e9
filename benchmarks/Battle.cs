/*
 * Builds a crowded 3D scene straight on the engine and then leaves it to run. Build lays the
 * ground, sets up the camera and the shadow, and adds scenery, people, effects and widgets; from
 * then on the engine calls Mover and Counter, which keep the scene changing. One height function
 * shapes the ground mesh and places the scenery and effects, so they fit together. Build has to
 * come before the first frame, since Mover needs the ground's collider under its rays and a main
 * camera to turn the name plates to.
 */
using System.Numerics;
using Art;
using Engine;

/// <summary>
/// The worst that a player meets: 150 characters with name plates, 60 effects, 2,000 pieces of map and 500 widgets, by nothing but
/// the engine.
/// </summary>
internal static class Battle
{
    private const float Land = 120;
    private const int People = 150;

    // Live shadows are for characters only; those of the land are part of its picture.
    private const int ShadowLayer = 11;

    /// <summary>
    /// The fixed seed scatters the scenery alike in each run, which keeps timings comparable.
    /// </summary>
    private static readonly Random Dice = new(5);

    public static void Build()
    {
        SceneLook.Fog = true;
        SceneLook.FogStart = 25;
        SceneLook.FogEnd = 110;
        var ground = Ground.Create(Land, 0.5f, Height, static at => Color.Lerp(Color.Hex(0x9ccb5f), Color.Hex(0x74ad52), 0.5f + (Ground.Noise(at * 0.28f) * 0.5f)));
        // The collider takes the very mesh that is drawn, so that Mover's rays can end on the
        // visible surface.
        ground.Add<MeshCollider>().Mesh = ground.Get<MeshRenderer>()!.Mesh;
        var camera = new SceneObject("Main Camera").Add<Camera>();
        camera.FieldOfView = 45;
        // Further than the end of the fog at 110, so that things vanish in the fog before the far
        // plane could cut them off.
        camera.Far = 150;
        camera.CullingMask = ~(1 << UiRoot.LayerNumber);
        // The camera stands 29 away from the point (0, 1, 0) and 25 degrees above it: 1 + 29 *
        // 0.423 = 13.3 high and 29 * 0.906 = 26.3 back.
        var (sin, cos) = MathF.SinCos(25 * MathF.PI / 180);
        camera.Object.Position = new Vector3(0, 1 + (29 * sin), -29 * cos);
        camera.Object.LookAt(Vector3.UnitY);
        new SceneObject("shadow").Add<SunShadow>().Casters = 1 << ShadowLayer;
        BuildMap();
        BuildPeople();
        BuildEffects();
        BuildScreen();
    }

    private static float Height(Vector2 at) => Ground.Noise(at * 0.1f) * 0.8f;

    private static Vector3 OnGround(float x, float z) => new(x, Height(new Vector2(x, z)), z);

    private static void BuildMap()
    {
        Mesh[] tall = [Plants.Tree(1), Plants.Tree(2), Plants.Pine(1), Plants.Pine(2)];
        Mesh[] low = [Scenery.Rock(1), Plants.Bush(1), Plants.Bush(2), .. Enumerable.Range(0, 5).Select(static seed => Plants.Grass(seed))];
        for (var i = 0; i < 2000; i++)
        {
            var (x, z) = ((Dice.NextSingle() - 0.5f) * Land, (Dice.NextSingle() - 0.5f) * Land);
            // Nothing tall where the fight is.
            var kinds = i % 10 == 0 && new Vector2(x, z).Length() > 13 ? tall : low;
            // Ten neighbours share i / 10: number 20 takes tall[2], a pine, if it fell outside the
            // circle, and 21 to 29 take low[2], a bush.
            Scenery.Create(kinds[i / 10 % kinds.Length], OnGround(x, z), i * 37);
        }
    }

    private static void BuildPeople()
    {
        // One armed figure is made and copied for each person; it goes once the copies exist, or
        // it would stand there as one more.
        var template = Humanoid.Create(Figure.Hero(1, 1), "hero", Moves.Controller("hero", Moves.Weapon.Sword));
        Weapons.Create(Weapons.Sword(), Skeleton.Fist(template));
        var root = new SceneObject("Thing");
        root.Add<UiPanel>().StartingQueue = 3500;
        for (var i = 0; i < People; i++)
        {
            var thing = new SceneObject($"{i}", root);
            var hero = template.Copy(thing);
            var walks = i % 2 == 0;
            // Over i % 4 the actions are 1, 4000, 1 and 2, so half of the people walk, and only
            // they get a speed below.
            hero.Get<Animator>()!.SetInteger("action", walks ? 1 : i % 4 == 1 ? 4000 : 2);
            hero.Get<Animator>()!.Speed = 0.9f + (i % 7 * 0.03f);

            // The scale turns widget units into those of the world: the bar of 80 becomes 0.96
            // wide.
            var plate = new SceneObject("head", thing) { LocalPosition = new Vector3(0, 2.1f, 0), LocalScale = new Vector3(0.012f) };
            AddSprite(plate, 0, 0, 80, 8, 1);
            AddSprite(plate, 0, 0, 60, 6, 2);
            AddLabel(plate, new Vector3(0, 14, 0), $"Hero {i}", 120, 3);

            var mover = thing.Add<Mover>();
            mover.Turn = i * 0.42f;
            // Radii run from 2 to about 11.7, inside the 13 that BuildMap keeps free of tall
            // things.
            mover.Radius = 2 + (i * 0.065f);
            mover.Speed = walks ? 2 : 0;
            mover.Plate = plate;
        }
        template.DestroyNow();
        // This waits until all copies exist, so that one pass reaches them; SunShadow takes its
        // casters from this layer alone.
        foreach (var body in root.GetAll<Renderer>())
            body.Object.Layer = ShadowLayer;
    }

    private static void BuildEffects()
    {
        for (var i = 0; i < 60; i++)
        {
            var effect = (i % 6) switch
            {
                0 => Fire.Create(),
                1 => CommonEffects.Hit("hit", Color.Hex(0xffd060), Color.Hex(0xff8a20)),
                2 => Effects.Portal("portal", Color.Hex(0x60b0ff)),
                3 => Effects.TapMarker("tap"),
                4 => Effects.Appearance("appearance"),
                _ => Effects.Circle("circle", Color.Hex(0x80ffb0)),
            };
            // Ten columns by six rows: number 17 stands at x = (7 - 4.5) * 2 = 5 and z = (1 - 3) *
            // 2.5 = -5.
            effect.Position = OnGround((i % 10 - 4.5f) * 2, (i / 10 - 3) * 2.5f) + new Vector3(0, 0.1f, 0);
            // Looping keeps short effects such as hits alive, so that later frames carry the same
            // load as the first.
            foreach (var particles in effect.GetAll<ParticleSystem>())
                particles.Loops = true;
        }
    }

    private static void BuildScreen()
    {
        var root = new SceneObject("UI Root") { Layer = UiRoot.LayerNumber };
        root.Add<UiRoot>();
        var camera = new SceneObject("Camera", root).Add<Camera>();
        camera.Orthographic = true;
        camera.OrthographicSize = 1;
        camera.Near = -10;
        camera.Far = 10;
        // Clearing only the depth leaves the picture of the world behind the widgets.
        camera.ClearMode = CameraClear.Depth;
        camera.CullingMask = 1 << UiRoot.LayerNumber;
        camera.Depth = 1;
        UiRoot.Camera = camera;
        // Each panel is a block of 10 by 10, set 250 further right than the last; even ones start
        // at y = -340, odd ones at 160.
        for (var panel = 0; panel < 5; panel++)
        {
            var holder = new SceneObject("panel", root);
            holder.Add<UiPanel>().Depth = panel;
            for (var i = 0; i < 100; i++)
            {
                // A frame round the picture, as a real screen has it.
                var (x, y) = ((i % 10 * 36) - 600 + (panel * 250), (i / 10 * 20) - (panel % 2 == 0 ? 340 : -160));
                // The pattern "is var" matches whatever comes and stands before the test of i, so
                // each odd i gets its label, but only 1 and 3 get a Counter: ten in all.
                if (i % 2 == 0)
                    AddSprite(holder, x, y, 34, 18, i);
                else if (AddLabel(holder, new Vector3(x, y, 0), $"{i}", 34, i) is var label && i < 4)
                    label.Object.Add<Counter>();
            }
        }
    }

    private static readonly UiAtlas Atlas = new(MakePicture(), [new UiSpriteData("tile", new Rect(0, 0, 64, 64), 16, 16, 16, 16)]);

    private static Texture MakePicture()
    {
        var picture = new Texture(64, 64);
        for (var i = 0; i < 64 * 64; i++)
            picture.SetPixel(i % 64, i / 64, new Color(0.9f, 0.3f, 0.3f));
        return picture;
    }

    private static void AddSprite(SceneObject parent, float x, float y, int width, int height, int depth)
    {
        var sprite = new SceneObject("sprite", parent) { LocalPosition = new Vector3(x, y, 0) }.Add<UiSprite>();
        sprite.Atlas = Atlas;
        sprite.Sprite = "tile";
        sprite.Kind = UiSpriteKind.Sliced;
        sprite.Depth = depth;
        sprite.SetSize(width, height);
    }

    private static UiLabel AddLabel(SceneObject parent, Vector3 place, string text, int width, int depth)
    {
        var label = new SceneObject("label", parent) { LocalPosition = place }.Add<UiLabel>();
        label.Font = UiFont.BuiltIn;
        label.Text = text;
        label.FontSize = 20;
        label.Depth = depth;
        label.SetSize(width, 24);
        return label;
    }

    /// <summary>Numbers that change ten times a second.</summary>
    public sealed class Counter : Component
    {
        private int _frames;

        protected override void Frame()
        {
            // Six frames make a tenth of a second only at 60 frames a second. The label must sit
            // on the same object.
            if (++_frames % 6 == 0)
                Object.Get<UiLabel>()!.Text = $"{_frames}";
        }
    }

    /// <summary>Walks in a circle and asks for the ground under its feet, as the client's things do.</summary>
    public sealed class Mover : Component
    {
        private const int GroundMask = 1 << 8;
        private bool _stands;

        public float Turn { get; set; }

        public float Radius { get; set; }

        public float Speed { get; set; }

        public SceneObject? Plate { get; set; }

        protected override void FixedStep()
        {
            // Whoever has no speed is placed once, in the first step, and afterwards costs no more
            // than this test.
            if (_stands)
                return;
            _stands = Speed == 0;
            // Dividing by the radius turns a distance into an angle, so that people on wide and
            // narrow circles walk equally fast. Radius must not be 0.
            Turn += Speed * Clock.FixedSeconds / Radius;
            var (sin, cos) = MathF.SinCos(Turn);
            Physics.Raycast(new Ray(new Vector3(cos * Radius, 1000, sin * Radius), -Vector3.UnitY), 10000, GroundMask, out var hit);
            Object.LocalPosition = hit.Point;
            // The walk heads for (-sin, cos), hence the negative angle, here in degrees.
            Object.LocalEuler = new Vector3(0, -Turn * 180 / MathF.PI, 0);
            // This comes after the turn of the body, which would otherwise carry the plate round
            // with it.
            Plate!.Rotation = Camera.Main!.Object.Rotation;
        }
    }
}
