/*
 * Draws the pictures of the user interface in code and groups them into named atlases. All returns
 * functions rather than atlases, so a picture is drawn only when its atlas is asked for, and drawn
 * anew each time. Each drawing method fills a new canvas from back to front, usually shadow, body,
 * then rim and highlights, so the order of the chained calls decides what stays visible. The
 * numbers after a picture in a Sprite are the borders that keep their size when it is stretched;
 * they have to be checked when a corner radius or margin changes.
 */
using System.Numerics;
using Engine;
using static Art.Shapes;

namespace Art;

/// <summary>The pictures of windows, buttons and the like: night blue panels with a golden rim, buttons like warm glass.</summary>
public static class Interface
{
    /// <summary>
    /// Night is the lower and Dusk the upper colour of panels; in the same way RimShade is the
    /// lower and Rim the upper end of the golden edges.
    /// </summary>
    private static readonly Color Night = Color.Hex(0x232a4b);
    private static readonly Color Dusk = Color.Hex(0x39436f);
    private static readonly Color Rim = Color.Hex(0xe8b85a);
    private static readonly Color RimShade = Color.Hex(0x9a6a34);
    /// <summary>
    /// Each use sets its own alpha, so this colour only gives the tone of shadows and dark grounds.
    /// </summary>
    private static readonly Color Shade = Color.Hex(0x0d1024);

    /// <summary>All atlases by name.</summary>
    public static Dictionary<string, Func<UiAtlas>> All() => new()
    {
        ["iconantlas1"] = () => AtlasMaker.Make(
        [
            new Sprite("dikuang", Panel(160, 160, 26), 48),
            new Sprite("close_btn", Close(67, 61)),
            new Sprite("black_bg", Plain(Color.Black)),
            new Sprite("white_bg", Plain(Color.White)),
            new Sprite("xxpzdi", Pill(96, 44, Shade with { A = 0.72f }), 20),
            new Sprite("Button1_defaultImage", Button(140, 64, Color.Hex(0xe89a3c), Color.Hex(0xb25a1e)), 28),
            new Sprite("Button2_defaultImage", Button(140, 64, Color.Hex(0x5c93d8), Color.Hex(0x2f5aa6)), 28),
            new Sprite("Button_pressed", Button(140, 64, Color.Hex(0xa8602a), Color.Hex(0x84401a)), 28),
            new Sprite("CheckBox_defaultImage", Box(32, false)),
            new Sprite("CheckBox_selectedImage", Box(40, true)),
            new Sprite("card", Card(Dusk.Lighter(0.06f), Color.Hex(0x5a689c)), 24),
            new Sprite("card_on", Card(Color.Hex(0x4b5d9e), Rim), 24),
            new Sprite("field", Field(), 20),
            new Sprite("title_band", Band(420, 64), 90, 0, 90, 0),
            new Sprite("dot", Dot()),
            new Sprite("dice", Dice(40)),
            new Sprite("icon_chat", Bubble(64)),
            new Sprite("icon_settings", Gear(64)),
            new Sprite("glow", Glow(256)),
            new Sprite("line", Separator(256, 8)),
            new Sprite("spinner", Spinner(96)),
            new Sprite("shadow_spot", Blot(80)),
            new Sprite("round", Round(128, Color.Hex(0x2f4a86), Color.Hex(0x5f8fd0))),
            new Sprite("round_warm", Round(128, Color.Hex(0xa04a1c), Color.Hex(0xf0a040))),
        ]),
        ["iconantlas2"] = () => AtlasMaker.Make(
        [
            new Sprite("xxpzdi", Pill(96, 44, Shade with { A = 0.72f }), 20),
            new Sprite("get_tip", Tip(280, 48), 100, 0, 100, 0),
            new Sprite("shadow", Blot(80)),
            new Sprite("black_bg", Plain(Color.Black)),
            new Sprite("joystick_still", Ring(190)),
            new Sprite("joystick_touch", Round(84, Color.Hex(0x6a7ab8, 0.8f), Color.Hex(0xc0ccf4, 0.8f))),
            // Rings on the ground that warn of a blow: the rim stays, the other one fills it again and again.
            new Sprite("warn_out", Warning(256, 0.12f)),
            new Sprite("warn_in", Warning(256, 0.4f)),
        ]),
        ["autoUpdate"] = () => AtlasMaker.Make(
        [
            new Sprite("Button_defaultImage", Button(140, 64, Color.Hex(0xe89a3c), Color.Hex(0xb25a1e)), 28),
            new Sprite("login_widget_03", Fade(64, 110), 8, 0, 8, 0),
            new Sprite("progressBar_bg4", Pill(32, 10, Shade with { A = 0.8f }), 5, 4, 5, 4),
            new Sprite("progressBar_fg4", Bar(32, 8), 4, 3, 4, 3),
            new Sprite("progressBar_eff4", Comet(378, 27)),
            new Sprite("neikuangBg", Inset(96, 96), 24),
        ]),
        ["bigimage2"] = () => AtlasMaker.Make([new Sprite("common_win_3", Dialog(622, 392))]),
        ["skillicons"] = static () => AtlasMaker.Make([.. SkillIcons.All()]),
        ["thingicons"] = static () => AtlasMaker.Make([.. ThingIcons.All()]),
        ["number"] = () => AtlasMaker.Make(CombatNumbers.All()),
    };

    private static Canvas Plain(Color color)
    {
        var canvas = new Canvas(8, 8);
        // A distance of -1 everywhere counts as inside, and Fill clamps 0.5 + 1 to full cover, so
        // the whole canvas is painted without a soft edge. Other methods here use the same
        // constant to paint by colour alone.
        return canvas.Fill(static _ => -1, color);
    }

    /// <summary>A round button.</summary>
    private static Canvas Round(int size, Color low, Color high)
    {
        var middle = new Vector2(size / 2f);
        // The 6 pixels left around the disc are what the shadow needs at the bottom: it is moved
        // down by 2 and its blur reaches 4 beyond the edge.
        var body = Shapes.Circle(middle, (size / 2f) - 6);
        return new Canvas(size, size)
            .Fill(Moved(body, new Vector2(0, -2)), Shade with { A = 0.45f }, 4)
            .Fill(body, UpAndDown(low, high, size))
            .Line(body, size / 26f, UpAndDown(RimShade, Rim, size));
    }

    /// <summary>Where the stick stands: little more than its edge, since the world goes on behind it.</summary>
    private static Canvas Ring(int size)
    {
        var body = Shapes.Circle(new Vector2(size / 2f), (size / 2f) - 4);
        return new Canvas(size, size).Fill(body, Shade with { A = 0.22f }).Line(body, 3, Color.Hex(0xc0ccf4, 0.6f));
    }

    private static Canvas Panel(int width, int height, float radius)
    {
        // Leaves space around the plate for its shadow, which would otherwise be cut off at the
        // edge of the picture.
        const float Margin = 8;
        return Plate(new Canvas(width, height), new Rect(Margin, Margin, width - (Margin * 2), height - (Margin * 2)), radius, Night, Dusk);
    }

    /// <summary>A surface with a golden rim and a soft shadow.</summary>
    private static Canvas Plate(Canvas canvas, Rect place, float radius, Color low, Color high)
    {
        // Draws into the canvas it is given and returns that same canvas, so that plates can be
        // stacked. The colours run over the height of the canvas, not of the place: a plate near
        // the top gets mostly the high colour.
        var body = Shapes.Box(place, radius);
        return canvas
            .Fill(Moved(body, new Vector2(0, -3)), Shade with { A = 0.55f }, 7)
            .Fill(body, UpAndDown(low, high, canvas.Height))
            .Line(body, 5, UpAndDown(RimShade, Rim, canvas.Height))
            .Line(Inner(5), 1.5f, Shade with { A = 0.5f })
            .Line(Inner(1), 1.2f, UpAndDown(Rim with { A = 0 }, Color.Hex(0xfff2c8, 0.9f), canvas.Height));

        // Shrinks the box on all sides and takes the same amount off the radius, so that the
        // corners stay concentric: 5 inside a radius of 26 gives 21. The radius must not be
        // smaller than the inset.
        Shape Inner(float by) => Shapes.Box(new Rect(place.X + by, place.Y + by, place.Width - (by * 2), place.Height - (by * 2)), radius - by);
    }

    /// <summary>A panel whose title stands on a plate across its upper edge.</summary>
    private static Canvas Dialog(int width, int height)
    {
        const float Edge = 26;
        // The big plate ends at height - 26, which is 366 of 392. The title plate is 44 high and
        // starts 22 below that, so its middle lies exactly on the edge. It must be drawn second to
        // cover the rim there.
        var canvas = Plate(new Canvas(width, height), new Rect(8, 8, width - 16, height - 8 - Edge), 28, Night, Dusk);
        return Plate(canvas, new Rect((width - 270) / 2f, height - Edge - 22, 270, 44), 20, Color.Hex(0x4e5f9f), Color.Hex(0x6577b8));
    }

    private static Canvas Inset(int width, int height)
    {
        var canvas = new Canvas(width, height);
        var body = Shapes.Box(canvas, 2, 16);
        return canvas.Fill(body, Shade with { A = 0.38f }).Line(body, 1.5f, Color.Hex(0x8090c8, 0.35f));
    }

    /// <summary>
    /// Takes the high colour before the low one, the other way round from Round and Plate.
    /// </summary>
    private static Canvas Button(int width, int height, Color high, Color low)
    {
        const float Radius = 24;
        var canvas = new Canvas(width, height);
        // The body starts at 7 because its shadow is moved down by 2 and blurred over 5.
        var body = Shapes.Box(new Rect(5, 7, width - 10, height - 12), Radius);
        // The face leaves 3 pixels of the dark body at the sides and top but 5 at the bottom, so
        // the button seems to have thickness. Its radius is smaller by the same 3 to follow the
        // body's corners.
        var face = Shapes.Box(new Rect(8, 12, width - 16, height - 20), Radius - 3);
        return canvas
            .Fill(Moved(body, new Vector2(0, -2)), Shade with { A = 0.45f }, 5)
            .Fill(body, low.Darker(0.45f))
            .Fill(face, UpAndDown(low, high, height))
            .Fill(Inside(Shapes.Box(new Rect(13, (height / 2f) + 3, width - 26, (height / 2f) - 15), 14), face), Color.White with { A = 0.16f })
            .Line(face, 1.5f, high.Lighter(0.5f) with { A = 0.7f });
    }

    private static Canvas Close(int width, int height)
    {
        var canvas = new Canvas(width, height);
        var middle = new Vector2(width, height) / 2;
        // Follows the height alone, so a wider picture only gets more empty space at its sides: at
        // 67 by 61 the radius is 25.5. The red disc is 4 smaller than the golden one below it, and
        // what it leaves uncovered is the rim.
        var radius = (height / 2f) - 5;
        var cross = Both(
            Stroke(middle + new Vector2(-9), middle + new Vector2(9), 6.5f),
            Stroke(middle + new Vector2(-9, 9), middle + new Vector2(9, -9), 6.5f));
        return canvas
            .Fill(Circle(middle + new Vector2(0, -2), radius), Shade with { A = 0.5f }, 4)
            .Fill(Circle(middle, radius), UpAndDown(RimShade, Rim, height))
            .Fill(Circle(middle, radius - 4), UpAndDown(Color.Hex(0xb93a3f), Color.Hex(0xf27a68), height))
            .Fill(Moved(cross, new Vector2(0, -1.5f)), Color.Hex(0x7d1f2c, 0.7f))
            .Fill(cross, Color.Hex(0xfff4e0));
    }

    private static Canvas Box(int size, bool ticked)
    {
        var canvas = new Canvas(size, size);
        // The larger box gets a wider margin, so that the frames come out nearly alike: 40 - 10 =
        // 30 pixels against 32 - 4 = 28.
        var body = Shapes.Box(canvas, size > 32 ? 5 : 2, 8);
        canvas.Fill(body, Shade with { A = 0.75f }).Line(body, 3, UpAndDown(RimShade, Rim, size));
        if (!ticked)
            return canvas;
        // Pixels of a 40 pixel box, not scaled by size, so a ticked box of another size needs
        // other points. The y axis points up: b is the low corner of the tick and c its high end.
        var (a, b, c) = (new Vector2(11, 21), new Vector2(18, 13), new Vector2(32, 31));
        return canvas
            .Fill(Moved(Both(Stroke(a, b, 6.5f), Stroke(b, c, 6.5f)), new Vector2(0, -1.5f)), Shade with { A = 0.6f })
            .Fill(Both(Stroke(a, b, 6), Stroke(b, c, 6)), Color.Hex(0x9df27a));
    }

    private static Canvas Pill(int width, int height, Color color)
    {
        var canvas = new Canvas(width, height);
        // The half pixel around the shape holds the outer half of its smooth edge, since cover
        // falls from 1 to 0 between half a pixel inside and half a pixel outside. The radius makes
        // the ends full half circles.
        return canvas.Fill(Shapes.Box(canvas, 0.5f, (height / 2f) - 0.5f), color);
    }

    private static Canvas Card(Color color, Color edge)
    {
        var canvas = new Canvas(96, 96);
        var body = Shapes.Box(canvas, 4, 18);
        return canvas
            .Fill(Moved(body, new Vector2(0, -2)), Shade with { A = 0.4f }, 4)
            .Fill(body, UpAndDown(color.Darker(0.18f), color, 96))
            .Line(body, 2.5f, edge);
    }

    private static Canvas Field()
    {
        var canvas = new Canvas(80, 56);
        var body = Shapes.Box(canvas, 2, 16);
        // Darker at the top than at the bottom, unlike the raised buttons and cards, so that the
        // field looks sunk. The 56 repeats the height of the canvas and must change with it.
        return canvas
            .Fill(body, UpAndDown(Color.Hex(0x1a2040), Color.Hex(0x11152c), 56))
            .Line(body, 2, Color.Hex(0x7283bd));
    }

    private static Canvas Band(int width, int height)
    {
        var canvas = new Canvas(width, height);
        // Ground and lines take their alpha from Ends, so they fade out together. The lines mirror
        // each other, from 2 to 4.5 pixels above the bottom and as far below the top.
        return canvas
            .Fill(static _ => -1, point => Color.Hex(0x4e5f9f) with { A = Ends(point, width) * 0.9f })
            .Fill(Shapes.Box(new Rect(0, 2, width, 2.5f), 1), point => Rim with { A = Ends(point, width) })
            .Fill(Shapes.Box(new Rect(0, height - 4.5f, width, 2.5f), 1), point => Rim with { A = Ends(point, width) });
    }

    private static Canvas Tip(int width, int height)
    {
        var canvas = new Canvas(width, height);
        // At a width of 280 the fade takes 92.4 pixels on each side. That lies within the borders
        // of 100 that keep their size, so stretching the tip lengthens only its even middle.
        return canvas
            .Fill(static _ => -1, point => Shade with { A = Ends(point, width) * 0.78f })
            .Fill(Shapes.Box(new Rect(0, 0, width, 2), 1), point => Rim with { A = Ends(point, width) * 0.8f })
            .Fill(Shapes.Box(new Rect(0, height - 2, width, 2), 1), point => Rim with { A = Ends(point, width) * 0.8f });
    }

    /// <summary>Fades out towards both ends.</summary>
    private static float Ends(Vector2 point, float width)
    {
        // Measures from the nearer end and reaches 1 after 33 percent of the width; the next line
        // eases both ends of that ramp. At a width of 280, x = 46.2 gives a part of 0.5 and a
        // result of 0.5.
        var part = Math.Clamp(MathF.Min(point.X, width - point.X) / (width * 0.33f), 0, 1);
        return part * part * (3 - (2 * part));
    }

    private static Canvas Separator(int width, int height)
    {
        var canvas = new Canvas(width, height);
        return canvas.Fill(Shapes.Box(new Rect(0, 3, width, 2), 1), point => Rim with { A = Ends(point, width) * 0.8f });
    }

    private static Canvas Fade(int width, int height)
    {
        var canvas = new Canvas(width, height);
        // Strongest at the bottom with 0.85, about 0.49 halfway up, and almost nothing at the top.
        // Points lie at pixel centres, so y stays below the height and the base of the power stays
        // positive.
        return canvas.Fill(static _ => -1, point => Shade with { A = 0.85f * MathF.Pow(1 - (point.Y / height), 0.8f) });
    }

    private static Canvas Bar(int width, int height)
    {
        var canvas = new Canvas(width, height);
        // The ends are half circles of radius 4 at a height of 8, which matches the side borders
        // of 4 in the atlas.
        return canvas.Fill(Shapes.Box(canvas, 0, height / 2f), UpAndDown(Color.Hex(0xf2962f), Color.Hex(0xffe9a0), height));
    }

    private static Canvas Comet(int width, int height)
    {
        var canvas = new Canvas(width, height);
        return canvas.Fill(static _ => -1, point =>
        {
            var (along, across) = (point.X / width, MathF.Abs((point.Y / height) - 0.5f) * 2);
            // Brightness grows with the square of the way to the right, then drops to 0 over the
            // last fourteenth. Across, it falls from the middle line to nothing at the upper and
            // lower edges. Halfway along the middle line it is 0.25.
            var bright = along * along * MathF.Pow(MathF.Max(1 - across, 0), 2.2f) * Math.Clamp((1 - along) * 14, 0, 1);
            return Color.Hex(0xfff1b8) with { A = bright };
        });
    }

    private static Canvas Dot()
    {
        var canvas = new Canvas(24, 24);
        var middle = new Vector2(12);
        return canvas
            .Fill(Circle(middle, 8), Color.White)
            .Fill(Circle(middle + new Vector2(-2, 3), 2.5f), Color.White, 1);
    }

    private static Canvas Dice(int size)
    {
        var canvas = new Canvas(size, size);
        var body = Shapes.Box(canvas, 3, 8);
        canvas.Fill(Moved(body, new Vector2(0, -1.5f)), Shade with { A = 0.5f }, 3).Fill(body, UpAndDown(Color.Hex(0xdfe6fa), Color.White, size));
        // The pairs are directions from the middle, scaled by 0.22 of the size: on a die of 40 the
        // outer four pips lie 8.8 pixels away in x and y, each with a radius of 3.
        foreach (var (x, y) in new[] { (0, 0), (-1, -1), (-1, 1), (1, -1), (1, 1) })
            canvas.Fill(Circle(new Vector2(size / 2f) + (new Vector2(x, y) * size * 0.22f), size * 0.075f), Night);
        return canvas;
    }

    private static Canvas Bubble(int size)
    {
        var canvas = new Canvas(size, size);
        // The tail's upper corners reach to 0.34, above the box's lower edge at 0.28, so the two
        // overlap and fill as one shape without a seam.
        var tail = Shapes.Polygon(new Vector2(size * 0.24f, size * 0.34f), new Vector2(size * 0.2f, size * 0.08f), new Vector2(size * 0.5f, size * 0.34f));
        canvas.Fill(Both(Shapes.Box(new Rect(size * 0.08f, size * 0.28f, size * 0.84f, size * 0.58f), size * 0.2f), tail), Color.White);
        foreach (var x in new[] { 0.28f, 0.5f, 0.72f })
            canvas.Fill(Circle(new Vector2(x, 0.57f) * size, size * 0.065f), Dusk);
        return canvas;
    }

    private static Canvas Gear(int size)
    {
        var middle = new Vector2(size / 2f);
        // Eight teeth round a wheel with a hole.
        return new Canvas(size, size).Fill(
            point =>
            {
                var away = point - middle;
                // The cosine of eight times the angle swings eight times per turn. Multiplying by
                // 2.5 and clamping cuts the waves flat, which gives teeth with steep sides: at
                // size 64 the rim jumps between 0.25 and 0.43 of the size, 16 and 27.5 pixels.
                var rim = size * (0.34f + (0.09f * Math.Clamp(MathF.Cos(MathF.Atan2(away.Y, away.X) * 8) * 2.5f, -1, 1)));
                // The larger of two distances keeps only what lies inside the rim and also outside
                // the hole.
                return MathF.Max(away.Length() - rim, (size * 0.15f) - away.Length());
            },
            Color.White);
    }

    private static Canvas Glow(int size)
    {
        var canvas = new Canvas(size, size);
        return canvas.Fill(static _ => -1, point =>
        {
            var away = Vector2.Distance(point, new Vector2(size / 2f)) / (size / 2f);
            // The factor 1.06 brings the light to 0 at about 94 percent of the way to the edge, so
            // no border shows. The clamp keeps the corners dark, where squaring a negative number
            // would make them bright again.
            return Color.White with { A = MathF.Pow(Math.Clamp(1 - (away * 1.06f), 0, 1), 2) };
        });
    }

    private static Canvas Blot(int size)
    {
        var canvas = new Canvas(size, size);
        // Radius and blur add up to 0.48 of the size, so the spot has faded out just before the
        // edge of the picture at 0.5.
        return canvas.Fill(Circle(new Vector2(size / 2f), size * 0.32f), Color.Black with { A = 0.55f }, size * 0.16f);
    }

    /// <summary>A red disc with a bright rim.</summary>
    private static Canvas Warning(int size, float strength)
    {
        var canvas = new Canvas(size, size);
        var red = Color.Hex(0xff4a28);
        var disc = Circle(new Vector2(size / 2f), (size / 2f) - 4);
        // The red line covers the outer 4 of the 7 bright pixels, which leaves a bright strip 3
        // wide inside a red edge. The other order would hide the red.
        return canvas.Fill(disc, red with { A = strength }).Line(disc, 7, Color.Hex(0xffc0a0)).Line(disc, 4, red);
    }

    /// <summary>Eight drops around a circle, each a little paler: it is turned while somebody waits.</summary>
    private static Canvas Spinner(int size)
    {
        const int Drops = 8;
        var canvas = new Canvas(size, size);
        for (var i = 0; i < Drops; i++)
        {
            // Sine goes to x and cosine to y, so the first drop is at the top and the rest follow
            // clockwise. They grow from 0.05 to 0.106 of the size while their alpha rises from 1/8
            // to 1.
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / Drops);
            canvas.Fill(Circle(new Vector2((size / 2f) + (sin * size * 0.36f), (size / 2f) + (cos * size * 0.36f)), size * (0.05f + (i * 0.008f))), Rim with { A = (i + 1f) / Drops });
        }
        return canvas;
    }
}
