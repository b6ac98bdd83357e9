/*
 * Builds the whole scene of one map in the constructor; ToBundle only writes what is then there.
 * Things that stand still are merged first, because the light is baked from them and the land
 * together, and that light then shades the things, the lawn and the ground's lightmaps. Water,
 * fires and sails follow, and last the colliders under "ground". What the shader needs to know of
 * a single thing travels in its vertices, so merged things can share one material. The look goes
 * into static SceneLook, so building a second scene overwrites that of the first.
 */
using System.Numerics;
using Art;
using Engine;

namespace Builder;

/// <summary>
/// The scene of a map: "model" with all that is drawn, and "ground" with all that rays meet, so what one walks on and what the
/// camera has to look over.
/// </summary>
public sealed class MapScene
{
    /// <summary>
    /// Both colliders, what one walks on and what rises around it, are in this layer.
    /// </summary>
    public const int GroundLayer = 8;

    // Mirrors leave it out.
    private const int NoMirrorLayer = 4;

    // Textures that the map opens with, and those that come later.
    private const int FirstPixels = 64;
    /// <summary>
    /// Eight times the side of the first texture, so 64 times its pixels; that is why it goes into
    /// the bundle that follows.
    /// </summary>
    private const int LatePixels = 512;

    // Metres around the map's square that share its fine lightmap; a coarse one covers all the land.
    private const float FineMargin = 12;
    /// <summary>
    /// For a map of 128 metres the fine lightmap spans 152, about 7.6 pixels a metre; the coarse
    /// one spans 256 with 2 pixels a metre.
    /// </summary>
    private const int FinePixels = 1152;
    private const int CoarsePixels = 512;

    // How dark shade makes things, and how much of what is above a point belongs to the thing itself.
    private const float ThingShade = 0.42f;
    private const float ThingSize = 1.3f;

    // Nobody is hidden by less.
    private const float Low = 1.4f;

    // Behind the edge haze hides such shades soon.
    private const float ShadedBeyond = 26;

    private readonly MapSource _source;
    private readonly Land _land;
    private readonly GroundShape _shape;
    /// <summary>
    /// Shared by merged things and windmill sails. Settings for one thing alone cannot go here;
    /// they belong in its vertices, as Merge does it.
    /// </summary>
    private readonly Material _things = new("Plant") { Name = "things" };
    /// <summary>
    /// Painted when the first pond asks for it and then shared by the others; a map without water
    /// never pays for it.
    /// </summary>
    private readonly Lazy<Texture[]> _caustics = new(static () => Caustics.Paint(10, 128));
    private readonly SceneObject _model = new("model");
    private readonly SceneObject _ground = new("ground") { Layer = GroundLayer };

    public MapScene(MapSource source)
    {
        _source = source;
        _land = source.Land;
        _shape = new GroundShape(_land, source.Values["land"]);
        SetLook(source.Values["look"]);
        // Lawn is left out of what the light is baked from, so it throws no shade, though it is
        // shaded below like the rest.
        var still = MergeThings(lawn: false);
        var light = Light(still);
        foreach (var (mesh, isLawn) in still.Select(static mesh => (mesh, false)).Concat(MergeThings(lawn: true).Select(static mesh => (mesh, true))))
        {
            // Shade writes into this copy, and a new mesh is made of it; the merged mesh stays as
            // it was.
            var shaded = mesh.Vertices.ToArray();
            // Decided once for a merged mesh, by the middle of its bounds: a group centred 30
            // metres beyond the edge stays unshaded, even where single things in it stand nearer.
            if (_land.Edge.Distance(new Vector2(mesh.Bounds.Center.X, mesh.Bounds.Center.Z)) < ShadedBeyond)
                light.Shade(shaded, ThingShade, ThingSize);
            Draw(new Mesh(shaded, [.. mesh.Indices]) { Name = mesh.Name }, _things, isLawn ? NoMirrorLayer : 0).IsExtra = isLawn;
        }
        DrawGround(light);
        DrawWater();
        Enliven();
        _ground.Add<MeshCollider>().Mesh = _shape.Walkable();
        new SceneObject("heights", _ground) { Layer = GroundLayer }.Add<MeshCollider>().Mesh = _shape.Heights();
    }

    public byte[] ToBundle()
    {
        var writer = new BundleWriter();
        writer.AddScene(_source.Name, [_model, _ground]);
        return writer.ToBytes();
    }

    /// <summary>The textures that follow the scene.</summary>
    public static byte[] Textures()
    {
        var writer = new BundleWriter();
        // The name has to match the one that DrawGround gives to SceneModels.
        writer.Add(GroundPatterns.Paint(LatePixels), "land");
        return writer.ToBytes();
    }

    private static void SetLook(Table look)
    {
        // Fixed for all maps, unlike the colours. It points the way the light falls, about 51
        // degrees steep, so a post of 1 metre throws a shade of about 0.8 on level ground.
        SceneLook.SunDirection = Vector3.Normalize(new Vector3(0.62f, -1, 0.5f));
        SceneLook.SunColor = Color.Hex((uint)look.Number("sun", 0xfff0cf));
        SceneLook.SkyTop = Color.Hex((uint)look.Number("sky", 0x5aa4e6));
        SceneLook.SkyHorizon = Color.Hex((uint)look.Number("horizon", 0xe4f1f2));
        (SceneLook.Fog, SceneLook.FogMode, SceneLook.FogColor) = (true, FogMode.Linear, Color.Hex((uint)look.Number("haze", 0xd6eaf0)));
        (SceneLook.FogStart, SceneLook.FogEnd) = (look.Number("clear", 24), look.Number("far", MapSource.SeenTo));
    }

    /// <summary>Sun and shade of everything that stands on the map, the ground included.</summary>
    private BakedLight Light(List<Mesh> still)
    {
        var (vertices, indices) = (new List<Vertex>(), new List<uint>());
        // The land comes in as its lowered relief, not as the drawn pieces; terraces add their
        // tops, which Relief lacks.
        foreach (var mesh in still.Append(_shape.Relief()).Concat(_land.Terraces.Select(_shape.TerraceTop)))
        {
            // Indices of a mesh count from its own first vertex. After 100 vertices of earlier
            // meshes its index 0 becomes 100.
            var first = (uint)vertices.Count;
            vertices.AddRange(mesh.Vertices);
            foreach (var index in mesh.Indices)
                indices.Add(first + index);
        }
        return new BakedLight([.. vertices], [.. indices]);
    }

    private void DrawGround(BakedLight light)
    {
        var fine = (_land.Size / 2) + FineMargin;
        // The order counts: renderers below choose 0 for the fine map and 1 for the coarse one.
        SceneLook.Lightmaps = [new(Map(FinePixels, fine)), new(Map(CoarsePixels, _land.Reach))];

        var material = new Material("Terrain") { Name = "land", MainTexture = GroundPatterns.Paint(FirstPixels) };
        var ground = _shape.Pieces().Concat(_land.Terraces.Select(_shape.TerraceTop)).Select(mesh => Draw(mesh, material, 0)).ToList();
        foreach (var renderer in ground)
        {
            // The farthest corner from the map's middle decides, as a piece must lie wholly within
            // the fine map to use it. With a fine reach of 76 a piece from 48 to 64 fits, and one
            // from 64 to 80 takes the coarse map.
            var corner = Vector3.Max(Vector3.Abs(renderer.Mesh!.Bounds.Min), Vector3.Abs(renderer.Mesh.Bounds.Max));
            // Scaling works around the middle, 0.5. With a reach of 128 and a fine one of 76 the
            // scale is 1.684 and the offset -0.342: a corner at 76 has the coarse place 0.797,
            // which becomes 1, the fine map's rim.
            var isFine = MathF.Max(corner.X, corner.Z) <= fine;
            // The corners' places are those in the coarse one.
            var scale = isFine ? _land.Reach / fine : 1;
            (renderer.Lightmap, renderer.LightmapPlace) = (isFine ? 0 : 1, new Vector4(scale, scale, (1 - scale) / 2, (1 - scale) / 2));
        }
        // The lists belong together, entry by entry. One renderer is named, the first piece, whose
        // material the other pieces and terrace tops share.
        var late = _model.Add<SceneModels>();
        late.mListRenderer = [ground[0]];
        late.mListMaterialIndex = ["0"];
        late.mListProperty = ["_MainTex"];
        late.mListTextureName = ["land"];

        Texture Map(int pixels, float reach) => light.Map(pixels, place =>
        {
            // Turns a place from 0 to 1 back into metres: with a reach of 76, (1, 0) is (76, -76).
            // This must stay the inverse of the places that the ground's corners carry.
            var at = (place - new Vector2(0.5f)) * 2 * reach;
            var height = _land.Height(at);
            var top = _land.Top(at);
            // Where the top is above the land there is a terrace, which is flat; elsewhere the
            // slope counts.
            return (new Vector3(at.X, top, at.Y), top > height ? Vector3.UnitY : _land.Normal(at));
        });
    }

    /// <summary>
    /// Groups by squares of 16 metres, counted from the map's middle. Rounding down keeps -0.5 and
    /// 0.5 in different squares, where a plain cast would put both into 0.
    /// </summary>
    private List<Mesh> MergeThings(bool lawn) =>
    [
        .. _source.Furniture.Things
            .Where(thing => thing.Kind.IsLawn == lawn)
            .GroupBy(static thing => ((int)MathF.Floor(thing.Place.X / GroundShape.Piece), (int)MathF.Floor(thing.Place.Z / GroundShape.Piece)))
            .Select(group => Merge($"{(lawn ? "lawn" : "things")} {group.Key}", group)),
    ];

    /// <summary>Fires burn where there is wood for them, and windmills turn.</summary>
    private void Enliven()
    {
        foreach (var thing in _source.Furniture.Things)
        {
            if (thing.Name == "campfire")
                Fire.Create(_model).LocalPosition = thing.Place + new Vector3(0, 0.12f, 0);
            else if (thing.Name == "windmill")
            {
                // Merged corners are fixed in world places, so what turns needs objects of its
                // own, placed at the tower's hub.
                var sails = Village.Sails(_model, _things);
                sails.SetLocal(Vector3.Transform(Village.Hub, thing.World), Rotation.FromEuler(0, thing.Turn, 0), thing.Size);
                // They give way together with their tower.
                foreach (var cloth in sails.GetAll<MeshRenderer>())
                    cloth.Mesh = new Mesh([.. cloth.Mesh!.Vertices.ToArray().Select(corner => corner with { Uv = Middle(thing), Uv2 = Hides(thing) })], [.. cloth.Mesh.Indices]) { Name = cloth.Mesh.Name };
            }
        }
    }

    private void DrawWater()
    {
        foreach (var (shore, level) in _land.Waters)
        {
            var shape = new MeshShape();
            // A margin of 1 metre takes the sheet under the banks, and keeps the size above zero,
            // by which AddCaustics divides.
            var (min, max) = (shore.Points.Aggregate(Vector2.Min) - Vector2.One, shore.Points.Aggregate(Vector2.Max) + Vector2.One);
            // The added one covers what the cast cuts off: a width of 10.4 gets 11 columns of 1
            // metre.
            var (columns, rows) = ((int)(max.X - min.X) + 1, (int)(max.Y - min.Y) + 1);
            for (var z = 0; z <= rows; z++)
            {
                for (var x = 0; x <= columns; x++)
                {
                    var at = min + new Vector2(x, z);
                    // Becomes the alpha: 0 where the land reaches the surface or rises above it,
                    // 0.5 at 0.6 metres and 1 from 1.2 metres down. So the square sheet fades out
                    // along the shore.
                    var depth = Math.Clamp((level - _land.Height(at)) / 1.2f, 0, 1);
                    shape.Vertices.Add(new Vertex(new Vector3(at.X, 0, at.Y), Vector3.UnitY, at, Vertex.Pack(new Color(1, 1, 1, depth))));
                    if (x == columns || z == rows)
                        continue;
                    var first = (uint)((z * (columns + 1)) + x);
                    var next = first + (uint)columns + 1;
                    shape.Indices.AddRange([first, next, next + 1, first, next + 1, first + 1]);
                }
            }
            var mesh = shape.ToMesh();
            mesh.Name = "water";
            var surface = Draw(mesh, new Material("Water") { Name = "water" }, 0).Object;
            // The corners were left at height 0; the object alone carries the level, so adding it
            // to them as well would count it twice.
            surface.LocalPosition = new Vector3(0, level, 0);
            surface.Add<Client.MirrorReflection>();
            AddCaustics((min + max) / 2, max - min, level);
            AddMist(shore, level);
        }
    }

    private void AddCaustics(Vector2 middle, Vector2 size, float level)
    {
        const float Above = 1;
        const float Deepest = 3;
        var slides = new SceneObject("caustics", _model) { Layer = NoMirrorLayer, LocalPosition = new Vector3(middle.X, level + Above, middle.Y), LocalEuler = new Vector3(90, 0, 0) };
        // Looks straight down from 1 metre above the water and ends 3 metres below it, at the same
        // depth as UnderWaterCut. The orthographic size is half the depth in z: a box of 12 by 8
        // gives 4, with an aspect of 1.5.
        var projector = slides.Add<Projector>();
        (projector.Orthographic, projector.OrthographicSize, projector.Aspect, projector.Far) = (true, size.Y / 2, size.X / size.Y, Above + Deepest);
        var light = slides.Add<Client.causticsProjector>();
        (light.images, light.Delay, light.CausticsSize, light.CausticIntensity) = (_caustics.Value, 0.09f, 0.3f, 0.5f);
        (light.HeightCut, light.UnderWaterCut) = (level, level - Deepest);
    }

    /// <summary>Low banks of it, here and there over the water.</summary>
    private void AddMist(Outline shore, float level)
    {
        var material = new Material("Volume fog") { Name = "mist" };
        material.Set("_Density", 0.2f);
        foreach (var (at, along) in shore.Walk(11))
        {
            // A quarter turn of the shore's direction: (1, 0) becomes (0, 1), so the bank moves
            // sideways off the shoreline. Its centre is then sunk below the surface, which leaves
            // a low dome.
            var middle = at + (new Vector2(-along.Y, along.X) * 2.5f);
            var bank = new SceneObject("mist", _model) { Layer = NoMirrorLayer, LocalPosition = new Vector3(middle.X, level - 1.6f, middle.Y), LocalScale = new Vector3(7) };
            bank.Add<MeshRenderer>().Mesh = Primitive.Mesh(PrimitiveKind.Sphere);
            bank.Add<Client.WaterFog>().FogMaterial = material;
        }
    }

    /// <summary>
    /// The object takes its name from the mesh, so that has to be set before. Callers set
    /// layer-independent extras on the renderer they get back.
    /// </summary>
    private MeshRenderer Draw(Mesh mesh, Material material, int layer)
    {
        var renderer = new SceneObject(mesh.Name, _model) { Layer = layer }.Add<MeshRenderer>();
        renderer.Mesh = mesh;
        renderer.SharedMaterials = [material];
        return renderer;
    }

    /// <summary>One mesh of many, so that they cost one call to the graphics card.</summary>
    private Mesh Merge(string name, IEnumerable<Thing> things)
    {
        var (vertices, indices) = (new List<Vertex>(), new List<uint>());
        foreach (var thing in things)
        {
            var first = (uint)vertices.Count;
            // Lawn takes the colour of the ground at its foot, one for the whole thing, so that it
            // blends in; white leaves other colours as they are.
            var tint = thing.Kind.IsLawn ? _shape.Grass(new Vector2(thing.Place.X, thing.Place.Z)) : Color.White;
            var (middle, hides) = (Middle(thing), Hides(thing));
            foreach (var vertex in thing.Mesh.Vertices)
            {
                // The wind moves corners as far as they are transparent: tops most, feet not at all.
                var part = Math.Clamp(vertex.Position.Y / thing.Mesh.Bounds.Max.Y, 0, 1);
                // The square keeps the lower part stiff: with a sway of 0.5 the alpha is 1 at the
                // foot, 0.875 at half height and 0.5 at the top. Both texture coordinates of the
                // thing's own mesh are replaced, so only its vertex colours can paint it.
                vertices.Add(vertex with
                {
                    Position = Vector3.Transform(vertex.Position, thing.World),
                    Normal = Vector3.Normalize(Vector3.TransformNormal(vertex.Normal, thing.World)),
                    Color = Vertex.Pack((Vertex.Unpack(vertex.Color) * tint) with { A = 1 - (thing.Kind.Sways * part * part) }),
                    Uv = middle,
                    Uv2 = hides,
                });
            }
            foreach (var index in thing.Mesh.Indices)
                indices.Add(first + index);
        }
        return new Mesh([.. vertices], [.. indices]) { Name = name };
    }

    // Where a thing stands, how wide and how high it is: what the shader has to know to make it thin where it hides the hero.
    private static Vector2 Middle(Thing thing) => new(thing.Place.X, thing.Place.Z);

    private static Vector2 Hides(Thing thing)
    {
        // The wider side counts, so the result holds however the thing is turned. A mesh of 2 by 5
        // by 3 at size 1.2, standing at height 0.5, gives a half width of 1.8 and a top at 6.5.
        // Zero marks what does not give way.
        var size = thing.Mesh.Bounds.Size * thing.Size;
        return thing.Kind.GivesWay && size.Y > Low ? new Vector2(MathF.Max(size.X, size.Z) / 2, thing.Place.Y + size.Y) : Vector2.Zero;
    }
}
