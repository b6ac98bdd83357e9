/*
 * Checks the numbers that TextTweenDelay raises: which pictures they are made of, which way they
 * go, how many stand at once and what is left of them. ReadSettings fills TextTweenDefine with
 * made-up looks whose names tell their style and part, so an expected string shows which entry was
 * taken. A test adds numbers, lets time go by with Pass, and then reads the active children of the
 * "Thing" container through Shown and Pictures. Adding alone shows nothing; it takes a round of
 * OnFrame.
 */
using System.Numerics;
using Engine;
using Proto;

namespace Client.Tests;

/// <summary>The numbers that rise from characters in a fight.</summary>
[Fresh]
public class NumberTests
{
    private const int Most = 20;

    private readonly Stage _stage = new();
    private readonly TextTweenDelay _numbers = TextTweenDelay.getInstance();

    [SetUp]
    public void ReadSettings()
    {
        var looks = TextTweenDefine.getInstance();
        looks.spriteMaxNubmer = Most;
        // Each letter fills the same index in every list, a at 0 up to f at 5. Source 2 therefore
        // gives names that begin with c, such as "cword" or "c1".
        foreach (var style in "abcdef")
        {
            looks.spriteSpecialType.Add(style + "special");
            looks.spritePreType.Add(style + "word");
            looks.spriteAttType.Add($"{style}");
            looks.spriteAddType.Add(style + "+");
            looks.spriteCutType.Add(style + "-");
            looks.spriteSpecialWidth.Add(100);
            looks.spritePreWidth.Add(80);
            looks.spriteAttWidth.Add(25);
            looks.spriteSpecialOffset.Add(4);
        }
    }

    private void Pass(double seconds)
    {
        // One round is a frame of the stage and then one of the numbers. The margin of 0.001 keeps
        // a rounding remainder from adding a round: 0.1 seconds are five rounds, not six.
        for (var left = seconds; left > 0.001; left -= 0.02)
        {
            _stage.Frames(1);
            _numbers.OnFrame();
        }
    }

    private void Add(int type, double value, int source, long whose = 0) => _numbers.addTextTween(whose, 0, Vector3.Zero, Vector3.Zero, type, value, source);

    private static List<SceneObject> Shown => [.. ContainerUtil.getConainer("Thing")!.Children.Where(static number => number.Active)];

    /// <summary>
    /// PoolConnect leads from an object in the scene back to the widget that owns it.
    /// </summary>
    private static IEnumerable<AtlasImage> Pictures(SceneObject number) =>
        number.Children.Select(static picture => (AtlasImage)picture.Get<PoolConnect>()!.poolTarget!);

    /// <summary>
    /// Values go down to the next whole number: 1234.6 shows 1234, -250.7 shows 251 behind its
    /// minus, and 0.5 a bare 0 without a sign. Source 101 takes the style of 1, and 50 has no
    /// entry, so its number moves without pictures.
    /// </summary>
    [TestCase(2, 1234.6, 2, ExpectedResult = "cword c+ c1 c2 c3 c4 to the left")]
    [TestCase(1, 5, 3, ExpectedResult = "dword d+ d5 to the left")]
    [TestCase(18, -77, 5, ExpectedResult = "fword f7 f7 to the right")]
    [TestCase(16, -250.7, 1, ExpectedResult = "b- b2 b5 b1 up")]
    [TestCase(2, 100, 0, ExpectedResult = "a+ a1 a0 a0 up")]
    [TestCase(3, 0, 101, ExpectedResult = "bspecial to the right")]
    [TestCase(1, 0.5, 1, ExpectedResult = "b0 to the right")]
    [TestCase(2, 7, 50, ExpectedResult = " to the left", Description = "a source without a look")]
    public string Type_and_source_choose_pictures_and_motion(int type, double value, int source)
    {
        Add(type, value, source);
        // Three moments of one number: after the first round its pictures are read, at 0.44
        // seconds its direction, and at 1.04 seconds it must be gone.
        Pass(0.02);
        var number = Shown.Single();
        var pictures = string.Join(' ', Pictures(number).Select(static picture => picture.spiteName));
        if (type == 16)
            Assert.That(Pictures(number).Select(static picture => picture.mainContent!.LocalPosition.X), Is.EqualTo(new[] { -38, -14, 10, 34 }));
        Pass(0.42);
        // Only the sideways place is read, so whatever stays within 1 of the middle counts as up.
        var way = number.LocalPosition.X switch { > 1 => "to the right", < -1 => "to the left", _ => "up" };
        Pass(0.6);
        Assert.That((Shown, _stage.Errors), Is.EqualTo((new List<SceneObject>(), new List<string>())));
        return $"{pictures} {way}";
    }

    // What the server says of a blow by the own role, and what is seen of it.
    [TestCase(1, 5, ExpectedResult = "b5")]
    [TestCase(2, 5, ExpectedResult = "cword c5")]
    [TestCase(3, 0, ExpectedResult = "aspecial")]
    [TestCase(4, 5, ExpectedResult = "b5")]
    [TestCase(10, 0, ExpectedResult = "bspecial")]
    [TestCase(17, 5, ExpectedResult = "eword e5")]
    [TestCase(20, 0, ExpectedResult = "especial")]
    [TestCase(15, 5, ExpectedResult = null)]
    [TestCase(99, 5, ExpectedResult = null)]
    public string? Each_kind_of_hit_has_its_look(int kind, double value)
    {
        GlobalVar.roleId = 7;
        // The own role, 7, strikes the monster, 8, and fightUpdate is called on the one that is
        // struck. Both are registered first, so that they can be found by their ids.
        foreach (var id in new[] { 7, 8 })
            ThingUtil.instance.add(new AnimalPlayer(null) { data = new AnData { roleId = id, kind = AnKind.MONSTER, hp = 9, maxHp = 9 } });
        ((AnimalPlayer)ThingUtil.instance.getThingById(8)!).fightUpdate(new ProtoFightInfo { type = FightConst.HP, tips1 = 4, tips2 = kind, value = value, attackor_id = 7 });
        Pass(0.02);
        // Active objects under other names are passed over. Null means that this kind of hit
        // raised no number, as with 15 and 99.
        return Shown.Find(static shown => shown.Name == "num") is { } number ? string.Join(' ', Pictures(number).Select(static picture => picture.spiteName)) : null;
    }

    [Test]
    public void A_hundred_at_once_stay_within_the_limit_and_leave_nothing()
    {
        (_numbers.checkTextCount, _numbers.maxCheckTime) = (100, 100);
        var objects = new List<int>();
        for (var fight = 0; fight < 3; fight++)
        {
            for (var i = 0; i < 100; i++)
                Add(2, 1000 + i, 2);
            Pass(0.02);
            // All hundred could start in this round, as checkTextCount is 100, so it is the limit
            // from ReadSettings that holds them at 20.
            Assert.That(Shown, Has.Count.EqualTo(Most));
            Assert.That(Shown.SelectMany(Pictures), Has.All.Matches<AtlasImage>(static picture => picture.isActive && picture.mainContent!.ActiveInWorld));
            Pass(3);
            Assert.That(Shown, Is.Empty);
            // Counted when all numbers have ended. Pictures that were lost or made anew in a later
            // fight would change the sum.
            objects.Add(ContainerUtil.getConainer("pool_ui")!.Descendants().Count());
        }
        Assert.That(objects, Is.All.EqualTo(objects[0]), "the same pictures each time");
    }

    [Test]
    public void Who_has_gone_shows_no_number_and_one_that_is_destroyed_harms_no_other()
    {
        _numbers.checkTextCount = 2;
        const long Gone = 7;
        // Nobody with id 7 was added, so these numbers are dropped, while 0 asks for no owner.
        // With two allowed in a round, the second and the fifth are shown and the last one waits.
        // It fills the place of the destroyed one below.
        foreach (var whose in new[] { Gone, 0, Gone, Gone, 0, 0 })
            Add(1, 12, 1, whose);
        Pass(0.02);
        Assert.That(Shown, Has.Count.EqualTo(2), "the gone don't count");
        Shown[0].DestroyNow();
        Pass(0.04);
        Assert.That(Shown, Has.Count.EqualTo(2));
        _numbers.stopAll();
        Add(1, 345, 1);
        Add(1, 67, 1);
        Pass(0.02);
        // The second letter of each name is the sign or digit, so "b+ b3 b4 b5" reads as "+345".
        Assert.That(Shown.Select(static number => string.Concat(Pictures(number).Select(static picture => picture.spiteName![1]))), Is.EqualTo(new[] { "+345", "+67" }));
        Assert.That(_stage.Errors, Is.Empty);
    }

    [TestCase(false)]
    [TestCase(true)]
    public void Scripts_move_their_own_things_on_when_a_fight_is_cleared_away(bool forGood)
    {
        // A movement that has nothing to do with the numbers. It needs 0.5 seconds, of which 0.1
        // have passed at the clearing. If clearing stopped it too, the window would never reach
        // 100.
        TweenUtil.getInstance().addTransTween(_stage.Window, 0.5f, 0, new Vector3(100, 0, 0));
        Add(1, 12, 1);
        Pass(0.1);
        if (forGood)
            _numbers.dispose();
        else
            _numbers.stopAll();
        Assert.That(Shown.Where(static number => !number.IsDestroyed), Is.Empty);
        Add(1, 34, 1);
        // Long enough for the window to arrive, short enough for the new number to be still in
        // sight. It also shows that numbers can be added after dispose.
        Pass(0.5);
        Assert.That((_stage.Window.LocalPosition.X, Shown.Count), Is.EqualTo((100, 1)));
    }
}
