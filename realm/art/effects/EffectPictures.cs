using System.Numerics;
using Engine;

namespace Art;

/// <summary>What particles look like: white shapes that an effect gives its colours. Up in the picture is forwards on the ground.</summary>
internal static class EffectPictures
{
    public static readonly Texture Ring = Particles.Paint("ring", 128, static at =>
    {
        var distance = at.Length();
        return distance > 0.86f ? 1 - ((distance - 0.86f) / 0.12f) : MathF.Pow(distance / 0.86f, 9);
    });

    /// <summary>Four rays, as bright things have them in a photograph.</summary>
    public static readonly Texture Star = Particles.Paint("star", 64, static at =>
    {
        var rays = Left(MathF.Pow(MathF.Sqrt(MathF.Abs(at.X)) + MathF.Sqrt(MathF.Abs(at.Y)), 2));
        return (rays * 1.6f) + MathF.Pow(Left(at.Length() * 2.2f), 2);
    });

    /// <summary>Eight pointed rays of two lengths, for the moment of a blow.</summary>
    public static readonly Texture Impact = Particles.Paint("impact", 128, static at =>
    {
        var turn = MathF.Atan2(at.Y, at.X) * 4 / MathF.PI;
        var ray = MathF.Round(turn);
        var reach = (int)ray % 2 == 0 ? 0.95f : 0.6f;
        var distance = at.Length();
        return MathF.Min((Left(distance / reach) * 1.5f) - (MathF.Abs(turn - ray) * 5.5f * distance), 1) * 3;
    });

    /// <summary>The way of a blade, its sharp edge outside and its head at the right.</summary>
    public static readonly Texture Slash = Particles.Paint("slash", 256, static at =>
    {
        var part = (MathF.Atan2(at.X, at.Y) + 2) / 3.6f;
        if (part is <= 0 or >= 1)
            return 0;
        var width = 0.4f * MathF.Pow(MathF.Sin(MathF.PI * MathF.Pow(part, 1.5f)), 0.7f);
        var depth = (0.95f - at.Length()) / MathF.Max(width, 0.01f);
        return depth < 0 ? 0 : MathF.Min(depth * 9, 1) * MathF.Pow(Left(depth), 1.3f) * MathF.Min(part * 1.6f, 1);
    });

    /// <summary>A cloud, darker in places.</summary>
    public static readonly Texture Puff = Particles.Paint("puff", 128, static at =>
        Left(at.Length() + (Ground.Noise((at * 2.6f) + new Vector2(7)) * 0.22f)) * 1.9f * (0.8f + (Ground.Noise(at * 5) * 0.2f)));

    /// <summary>A tongue of fire that stands upright.</summary>
    public static readonly Texture Flame = Particles.Paint("flame", 128, static at =>
    {
        var height = (at.Y + 1) / 2;
        var half = 0.62f * MathF.Sqrt(height) * (1 - height) * 2.3f;
        var bend = MathF.Sin(height * 5) * 0.12f * height;
        return MathF.Min(Left(MathF.Abs(at.X - bend) / MathF.Max(half, 0.01f)) * 2, 1) * MathF.Min(height * 6, 1);
    });

    /// <summary>Thin and bright in the middle, for whatever flies fast.</summary>
    public static readonly Texture Streak = Particles.Paint("streak", 64, static at => MathF.Pow(Left(MathF.Abs(at.X)), 2) * MathF.Pow(Left(MathF.Abs(at.Y)), 0.7f));

    /// <summary>Soft at both sides all along, for ribbons.</summary>
    public static readonly Texture Band = Particles.Paint("band", 64, static at => Left(MathF.Abs(at.Y)) * 1.6f);

    public static readonly Texture Plus = Particles.Paint("plus", 64, static at =>
    {
        var (long_, short_) = (MathF.Max(MathF.Abs(at.X), MathF.Abs(at.Y)), MathF.Min(MathF.Abs(at.X), MathF.Abs(at.Y)));
        return MathF.Min((0.85f - long_) * 8, (0.3f - short_) * 8);
    });

    public static readonly Texture Leaf = Particles.Paint("leaf", 64, static at => (0.5f * (1 - (at.Y * at.Y)) - MathF.Abs(at.X)) * 9 * (MathF.Abs(at.X) < 0.05f ? 0.6f : 1));

    /// <summary>A splinter of ice or glass: bright on one side.</summary>
    public static readonly Texture Shard = Particles.Paint("shard", 64, static at =>
        MathF.Min((0.42f * (1 - MathF.Abs(at.Y)) - MathF.Abs(at.X)) * 12, at.X > 0 ? 1 : 0.6f));

    /// <summary>Three scratches.</summary>
    public static readonly Texture Claws = Particles.Paint("claws", 128, static at =>
    {
        var strongest = 0f;
        for (var i = -1; i <= 1; i++)
        {
            var middle = (i * 0.42f) + (at.Y * at.Y * 0.22f) - 0.1f;
            var half = 0.13f * (1 - MathF.Pow(MathF.Abs(at.Y + (i * 0.06f)) / 0.92f, 2));
            strongest = MathF.Max(strongest, (half - MathF.Abs(at.X - middle)) * 24);
        }
        return strongest;
    });

    /// <summary>A circle of spells: two rims, a star of six points between them, signs around it.</summary>
    public static readonly Texture Circle = Particles.Paint("circle", 256, static at =>
    {
        var distance = at.Length();
        var line = MathF.Max(Line(distance - 0.94f, 0.02f), Line(distance - 0.74f, 0.013f));
        for (var i = 0; i < 6; i++)
        {
            var (sin, cos) = MathF.SinCos((i * MathF.PI / 3) + 0.2618f);
            var side = (at.X * cos) + (at.Y * sin);
            var along = (at.Y * cos) - (at.X * sin);
            if (MathF.Abs(along) < 0.65f)
                line = MathF.Max(line, Line(side - 0.37f, 0.012f));
        }
        var turn = MathF.Atan2(at.Y, at.X) * 12 / MathF.PI;
        var sign = turn - MathF.Round(turn);
        if (distance is > 0.79f and < 0.89f)
            line = MathF.Max(line, (0.22f - MathF.Abs(sign)) * 10 * ((int)MathF.Round(turn) % 3 == 0 ? 1 : 0.6f));
        return MathF.Max(line, MathF.Pow(distance, 3) * Left(distance) * 0.7f);

        static float Line(float away, float half) => 1 - MathF.Max((MathF.Abs(away) - half) / 0.012f, 0);
    });

    /// <summary>Broken ground: jagged lines that run out from the middle.</summary>
    public static readonly Texture Cracks = Particles.Paint("cracks", 256, static at =>
    {
        var distance = at.Length();
        var turn = (MathF.Atan2(at.Y, at.X) * 6 / MathF.PI) + (Ground.Noise(at * 9) * 0.3f);
        var crack = MathF.Abs(turn - MathF.Round(turn)) * distance * 2;
        var reach = 0.75f + (Ground.Noise(new Vector2(MathF.Round(turn) * 3.7f, 2.3f)) * 0.22f);
        return ((0.075f * Left(distance / reach)) - (crack * 0.22f)) * 40;
    });

    private static float Left(float part) => MathF.Max(1 - part, 0);
}
