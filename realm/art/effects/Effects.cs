/*
 * Builds small scene trees of particle systems, and one plain mesh, and returns the root with its
 * settings made. The methods put a root on Particles.Layer; all but Barrier then hang named
 * systems under it with Particles.Add and overwrite settings on the system they get back. No state
 * is kept between calls. Sparks is the shared layer: Glow, TapMarker and Portal call it, and the
 * first two change its settings afterwards. In steady effects rate times life tells roughly how
 * many particles are alive at once, while one-shot effects turn Loops off and lean on Burst.
 */
using System.Numerics;
using Engine;

namespace Art;

/// <summary>Smoke and light in the air.</summary>
public static class Effects
{
    /// <summary>A soft light around something, with a few sparks.</summary>
    public static SceneObject Glow(SceneObject parent, Color color, float radius)
    {
        var glow = new SceneObject("glow", parent) { Layer = Particles.Layer };
        // At 3 a second and at most 1.4 seconds of life, about four lights overlap, which keeps
        // the glow even and stays under the cap of 6. If Rate or Life goes up, Most has to follow.
        var light = Particles.Add(glow, "light", "Particles/Additive", Particles.Dot);
        (light.Rate, light.Life, light.Speed, light.Size, light.Most, light.InWorld) = (3, new Spread(1, 1.4f), 0, radius * 3, 6, false);
        // The alpha of the colour passed in is replaced, so it has no say in how strong the light
        // is. Both ends are clear, so no light pops in or out.
        light.Colors = [color with { A = 0 }, color with { A = 0.2f }, color with { A = 0 }];
        // Overrides the rate of 8 that Sparks has just set, so it must come after the call.
        Sparks(glow, color.Lighter(0.4f), radius).Rate = 4;
        return glow;
    }

    /// <summary>Smoke that drifts from a chimney.</summary>
    public static SceneObject Chimney(string name)
    {
        var chimney = new SceneObject(name) { Layer = Particles.Layer };
        // Four puffs a second that live up to 5.5 seconds make about 22 at once. Each grows from
        // 0.5 to 3 times its size while its alpha falls from 0.62 to 0, so the plume widens as it
        // thins out.
        var smoke = Particles.Add(chimney, "smoke", "Particles/Alpha Blended", Particles.Dot);
        (smoke.Rate, smoke.Shape, smoke.Radius, smoke.Life, smoke.Speed, smoke.Size) = (4, ParticleShape.Disc, 0.14f, new Spread(4, 5.5f), new Spread(0.7f, 1), new Spread(0.7f, 1));
        (smoke.Colors, smoke.SizeOverLife) = ([Color.Hex(0xc9c4be, 0), Color.Hex(0xd6d2cd, 0.62f), Color.Hex(0xe6e3e0, 0.36f), Color.Hex(0xf4f2f0, 0)], new Curve(new(0, 0.5f), new(1, 3)));
        (smoke.Force, smoke.Angle, smoke.Turn) = (new Vector3(0.16f, 0.02f, 0.05f), new Spread(0, 360), new Spread(-20, 20));
        return chimney;
    }

    /// <summary>Small lights over water and under trees.</summary>
    public static SceneObject Fireflies(string name)
    {
        var swarm = new SceneObject(name) { Layer = Particles.Layer };
        var lights = Particles.Add(swarm, "lights", "Particles/Additive", Particles.Dot);
        (lights.Rate, lights.Shape, lights.Radius, lights.Life, lights.Speed, lights.Size) = (5, ParticleShape.Sphere, 4.5f, new Spread(3, 5), new Spread(0.1f, 0.3f), new Spread(0.07f, 0.12f));
        // Alpha rises, drops to 0.1, rises again and goes out, so each light blinks twice in its
        // life of 3 to 5 seconds.
        lights.Colors = [Color.Hex(0xe8ff90, 0), Color.Hex(0xe8ff90, 0.9f), Color.Hex(0xd0f060, 0.1f), Color.Hex(0xe8ff90, 0.9f), Color.Hex(0xe8ff90, 0)];
        return swarm;
    }

    /// <summary>Two rings that open on the ground where somebody has tapped, and a few sparks.</summary>
    public static SceneObject TapMarker(string name)
    {
        var marker = new SceneObject(name) { Layer = Particles.Layer };
        // The burst gives the first ring at once. Rate 3 over a Duration of half a second leaves
        // room for one more, after about a third of a second, and with Loops off no others follow.
        var rings = Particles.Add(marker, "rings", "Particles/Alpha Blended", EffectPictures.Ring);
        (rings.Rate, rings.Burst, rings.Loops, rings.Duration, rings.Life, rings.Speed, rings.Size) = (3, 1, false, 0.5f, 0.6f, 0, 0.9f);
        (rings.Facing, rings.SizeOverLife, rings.Colors) = (ParticleFacing.Ground, new Curve(new(0, 0.15f, 0, 2.5f), new(1, 1)), [Color.White, Color.Hex(0xc8ffe4, 0.9f), Color.Hex(0x80ffc8, 0)]);
        // Lifted a little, since a flat picture at the very height of the ground would flicker
        // against it.
        rings.Object.LocalPosition = new Vector3(0, 0.04f, 0);
        rings.IsWarm = false;
        // Turns the steady stream from Sparks into one burst of 8. Rate has to go to 0 as well, or
        // more sparks would trickle out after the burst.
        var sparks = Sparks(marker, Color.Hex(0xa0ffd0), 0.3f);
        (sparks.Rate, sparks.Burst, sparks.Loops, sparks.IsWarm) = (0, 8, false, false);
        return marker;
    }

    /// <summary>A slow whirl of light that asks to be entered.</summary>
    public static SceneObject Portal(string name, Color color)
    {
        var portal = new SceneObject(name) { Layer = Particles.Layer };
        // About four rings are alive at a time (1.6 a second for 2.4 seconds), each shrinking from
        // 2.1 to about 1.16 as it moves.
        var rings = Particles.Add(portal, "rings", "Particles/Alpha Blended", EffectPictures.Ring);
        (rings.Rate, rings.Life, rings.Speed, rings.Size, rings.Facing) = (1.6f, 2.4f, new Spread(0.55f, 0.6f), 2.1f, ParticleFacing.Ground);
        (rings.Colors, rings.SizeOverLife) = ([color with { A = 0 }, color with { A = 0.9f }, color with { A = 0.4f }, color with { A = 0 }], new Curve(new(0, 1), new(1, 0.55f)));
        // Two a second for two seconds gives four overlapping discs, under the cap of 6, so the
        // floor shines without a visible beat.
        var floor = Particles.Add(portal, "floor", "Particles/Alpha Blended", Particles.Dot);
        (floor.Rate, floor.Life, floor.Speed, floor.Size, floor.Facing, floor.Most) = (2, 2, 0, 2.6f, ParticleFacing.Ground, 6);
        floor.Colors = [color with { A = 0 }, color with { A = 0.3f }, color with { A = 0 }];
        floor.Object.LocalPosition = new Vector3(0, 0.05f, 0);
        var column = Particles.Add(portal, "column", "Particles/Additive", Particles.Dot);
        (column.Rate, column.Life, column.Speed, column.Size, column.Shape, column.Radius) = (10, new Spread(1, 1.6f), new Spread(0.5f, 1), new Spread(0.12f, 0.2f), ParticleShape.Ring, 0.85f);
        (column.Facing, column.Stretch, column.Colors) = (ParticleFacing.Flight, 7, [color with { A = 0 }, color with { A = 0.5f }, color with { A = 0 }]);
        Sparks(portal, color.Lighter(0.5f), 0.9f);
        return portal;
    }

    /// <summary>A wall of light, four metres long along x.</summary>
    public static SceneObject Barrier(string name)
    {
        var barrier = new SceneObject(name) { Layer = Particles.Layer };
        // The wall is a still mesh of two sheets, at z -0.05 and 0.05, each made of 16 strips.
        var clay = new MeshShape();
        const int Columns = 16;
        for (var side = -1; side <= 1; side += 2)
        {
            for (var i = 0; i < Columns; i++)
            {
                // Left and right foot of the strip. Strip 0 runs from x = -2 to -1.75, and strip
                // 15 ends at x = 2.
                var (a, b) = (At(i), At(i + 1));
                // Has to be read before the corners are added, as the indices below count from it.
                var first = (uint)clay.Vertices.Count;
                // Corners 0 to 2 climb the left edge and 3 to 5 the right one, at heights 0, 0.9
                // and 2.4, with alpha falling to 0 at the top. Strips share no corners because
                // neighbours differ in strength: even ones get 0.8 of it and odd ones all, so 0.4
                // and 0.5 at the foot.
                foreach (var (place, strength) in new[] { (a, 0.5f), (a + (Vector3.UnitY * 0.9f), 0.2f), (a + (Vector3.UnitY * 2.4f), 0f), (b, 0.5f), (b + (Vector3.UnitY * 0.9f), 0.2f), (b + (Vector3.UnitY * 2.4f), 0f) })
                    clay.Vertices.Add(new Vertex(place, Vector3.UnitZ, default, Vertex.Pack(Color.Hex(0x58b8ff, strength * (0.8f + (0.2f * (i % 2)))))));
                // Two triangles for the lower part (0, 1, 4 and 0, 4, 3) and two for the upper (1,
                // 2, 5 and 1, 5, 4). They hold only for the corner order above.
                clay.Indices.AddRange([first, first + 1, first + 4, first, first + 4, first + 3, first + 1, first + 2, first + 5, first + 1, first + 5, first + 4]);
            }

            // Without the cast, whole-number division would put columns 0 to 15 all at x = -2.
            Vector3 At(int column) => new(((float)column / Columns * 4) - 2, 0, side * 0.05f);
        }
        var renderer = barrier.Add<MeshRenderer>();
        (renderer.Mesh, renderer.SharedMaterials) = (clay.ToMesh(), [new Material("Particles/Alpha Blended") { Name = name }]);
        return barrier;
    }

    /// <summary>A circle of light on the ground, one metre in radius, for areas of any size.</summary>
    public static SceneObject Circle(string name, Color color)
    {
        var circle = new SceneObject(name) { Layer = Particles.Layer };
        // A ring starts each second and lives for two, so one brightens while the one before it
        // fades and the circle never goes dark. The middle colour is used as given, so here the
        // caller's alpha does set the strength.
        var ring = Particles.Add(circle, "ring", "Particles/Alpha Blended", EffectPictures.Ring);
        (ring.Rate, ring.Life, ring.Speed, ring.Size, ring.Facing, ring.Most) = (1, 2, 0, 2.15f, ParticleFacing.Ground, 4);
        (ring.Colors, ring.InWorld) = ([color with { A = 0 }, color, color with { A = 0 }], false);
        ring.Object.LocalPosition = new Vector3(0, 0.05f, 0);
        return circle;
    }

    /// <summary>For windows, where the view is flat: a ring of light opens and stars fly off, as something new appears.</summary>
    public static SceneObject Appearance(string name)
    {
        var appearance = new SceneObject(name) { Layer = Particles.Layer };
        var glow = Particles.Add(appearance, "glow", "Particles/Additive", Particles.Dot);
        (glow.Life, glow.Size, glow.SizeOverLife) = (0.5f, 2.6f, new Curve(new(0, 0.5f), new(1, 1)));
        glow.Colors = [Color.Hex(0xffe8b0, 0.75f), Color.Hex(0xffc870, 0.35f), Color.Hex(0xffa850, 0)];
        var ring = Particles.Add(appearance, "ring", "Particles/Additive", EffectPictures.Ring);
        (ring.Life, ring.Size, ring.SizeOverLife) = (0.55f, 2.5f, new Curve(new(0, 0.15f, 0, 2.5f), new(1, 1)));
        ring.Colors = [Color.Hex(0xfff6d8, 0.9f), Color.Hex(0xffd880, 0.55f), Color.Hex(0xffb060, 0)];
        var stars = Particles.Add(appearance, "stars", "Particles/Additive", EffectPictures.Star);
        (stars.Shape, stars.Radius, stars.Speed, stars.Drag) = (ParticleShape.Sphere, 0.35f, new Spread(0.8f, 3.2f), 3);
        (stars.Life, stars.Size, stars.Angle, stars.Turn) = (new Spread(0.5f, 1.1f), new Spread(0.08f, 0.26f), new Spread(0, 90), new Spread(-60, 60));
        stars.SizeOverLife = new Curve(new(0, 0.3f), new(0.2f, 1), new(1, 0));
        stars.Colors = [Color.White, Color.Hex(0xffeaa8), Color.Hex(0xffc060, 0.8f), Color.Hex(0xff9840, 0)];
        // What makes the three layers a single shot is set in one place: no steady rate, no loop,
        // and one particle each for glow and ring against 34 stars.
        foreach (var part in new[] { glow, ring, stars })
            (part.Rate, part.Burst, part.Loops, part.IsWarm, part.Duration) = (0, part == stars ? 34 : 1, false, false, 1);
        // Only these two stand still; the stars keep the speed set above.
        glow.Speed = ring.Speed = 0;
        return appearance;
    }

    /// <summary>For windows: fills a round button of radius 1 with fire.</summary>
    public static SceneObject Fury(string name)
    {
        var fury = new SceneObject(name) { Layer = Particles.Layer };
        var flames = Particles.Add(fury, "flames", "Particles/Additive", EffectPictures.Flame);
        (flames.Rate, flames.Shape, flames.Radius, flames.Life, flames.Speed, flames.Size) = (16, ParticleShape.Disc, 0.55f, new Spread(0.6f, 1), new Spread(0.5f, 0.9f), new Spread(0.8f, 1.2f));
        (flames.Colors, flames.SizeOverLife) = ([Color.Hex(0xffc050, 0), Color.Hex(0xff9a28, 0.45f), Color.Hex(0xff6614, 0.4f), Color.Hex(0xd03010, 0)], new Curve(new(0, 0.6f), new(0.3f, 1), new(1, 0.4f)));
        // The flames are born about halfway between the middle of the button and its lower edge.
        flames.Object.LocalPosition = new Vector3(0, -0.55f, 0);
        // At 2.4 to 2.8 across, each dot reaches past the button, which is 2 wide, so the soft
        // edge of the picture falls outside it.
        var glow = Particles.Add(fury, "glow", "Particles/Additive", Particles.Dot);
        (glow.Rate, glow.Life, glow.Speed, glow.Size, glow.Most) = (4, new Spread(0.6f, 0.9f), 0, new Spread(2.4f, 2.8f), 6);
        glow.Colors = [Color.Hex(0xff9a30, 0), Color.Hex(0xff9a30, 0.35f), Color.Hex(0xff7a20, 0)];
        flames.InWorld = glow.InWorld = false;
        return fury;
    }

    /// <summary>
    /// Returns the system and not its object, so that a caller can change the settings made here.
    /// The radius widens the disc where sparks are born but changes neither their number nor their
    /// size, so a wide disc looks sparser.
    /// </summary>
    internal static ParticleSystem Sparks(SceneObject parent, Color color, float radius)
    {
        var sparks = Particles.Add(parent, "sparks", "Particles/Additive", Particles.Dot);
        (sparks.Rate, sparks.Life, sparks.Speed, sparks.Size, sparks.Shape, sparks.Radius) = (8, new Spread(0.6f, 1.2f), new Spread(0.5f, 1.1f), new Spread(0.04f, 0.08f), ParticleShape.Disc, radius);
        sparks.Colors = [color with { A = 0 }, color, color with { A = 0 }];
        return sparks;
    }
}
