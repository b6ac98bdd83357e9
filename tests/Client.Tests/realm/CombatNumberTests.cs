/*
 * Lets numbers rise as in a fight, with the realm's own tables and pictures, and looks for
 * pictures that are missing. The test adds one batch per kind of text for eight sources each,
 * waits a moment, and has Check count what is visible in the "Thing" container before the next
 * batch follows.
 */
using System.Numerics;
using Engine;

namespace Client.Tests;

/// <summary>The realm's tables and pictures for what rises in a fight.</summary>
[Fresh]
public class CombatNumberTests
{
    private readonly string _home = Directory.CreateTempSubdirectory("numbers-").FullName;

    [TearDown]
    public void RemoveHome() => UserFolder.Delete(_home);

    [Test]
    public void There_is_a_picture_for_every_word_digit_and_sign()
    {
        using var client = new Starter(_home);
        client.Boot();
        var first = UICreate.createFlyNumSp(null, "number", "a0", 0, 0, 0, 0);
        // Waits for the first picture to load, so that the short waits below need not cover that.
        client.Run(() => first.widget is UiSprite { Data: not null });
        var numbers = TextTweenDelay.getInstance();
        numbers.checkTextCount = 100;
        const int Word = 21, Alone = 3, Loss = 16;
        for (var source = 0; source < 8; source++)
        {
            // This number has all ten digits, and the -1 below adds a sign.
            numbers.addTextTween(0, 0, Vector3.Zero, Vector3.Zero, Word, 1234567890, source);
            numbers.addTextTween(0, 0, Vector3.Zero, Vector3.Zero, Loss, -1, source);
        }
        // The condition is never true, so this just lets the time pass.
        client.Run(static () => false, 0.3f);
        Check(16);
        client.Run(static () => false, 2);
        for (var source = 100; source < 108; source++)
            numbers.addTextTween(0, 0, Vector3.Zero, Vector3.Zero, Alone, 0, source);
        client.Run(static () => false, 0.3f);
        // Only 8, not 24: the first 16 must have gone by now.
        Check(8);
        Assert.That(client.Errors, Is.Empty);
    }

    private static void Check(int count)
    {
        var shown = ContainerUtil.getConainer("Thing")!.Children.Where(static number => number.Active).ToArray();
        Assert.That(shown, Has.Length.EqualTo(count));
        Assert.That(shown.Select(static number => number.LocalPosition).Distinct().Count(), Is.EqualTo(count), "they stray, or those of quick blows would hide each other");
        // Selects the names, so that a failure lists the missing pictures.
        Assert.That(shown.SelectMany(static number => number.GetAll<UiSprite>()).Where(static picture => picture.Data == null).Select(static picture => picture.Sprite), Is.Empty);
    }
}
