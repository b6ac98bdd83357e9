/*
 * Checks the text helpers with small tables of input and result: placeholders, platform strings,
 * word filters, chat input and binary chat messages. The tests don't build on each other; each
 * calls the helper directly and compares what comes back, with stress on odd input such as missing
 * values, broken patterns and wrong lengths.
 */
using Engine;

namespace Client.Tests;

/// <summary>Texts with placeholders, and what players may type.</summary>
[Fresh]
public class TextTests
{
    /// <summary>
    /// formateStr counts its texts from 1, formateStrIndex0 from 0. In the second case {1} first
    /// becomes "{2}", which the next text turns into "x": a text put in can itself be replaced by a
    /// later one.
    /// </summary>
    [TestCase("{1}/{2}", "a", "b", ExpectedResult = "a/b | b/{2}")]
    [TestCase("{1}{0}", "{2}", "x", ExpectedResult = "x{0} | x{2}")]
    public string Numbered_texts_go_in_one_after_the_other(params string[] texts) => $"{LanUtil.formateStr(texts)} | {LanUtil.formateStrIndex0(texts)}";

    [Test]
    public void Named_texts_and_texts_of_the_platform()
    {
        Assert.That(LanUtil.formateStr("{who} has {n}, {none}", new Dictionary<string, object?> { ["who"] = "Anna", ["n"] = 3.0, ["none"] = null }), Is.EqualTo("Anna has 3, {none}"));
        // The later "a" wins but keeps the first one's place, "b" ends at its second equals sign,
        // and "c" without one is dropped.
        var values = LanUtil.decodeSdkString("a=1&b=2=3&a=4&c");
        Assert.That(string.Join(' ', values.Select(static pair => pair.Key + pair.Value)), Is.EqualTo("a4 b2"));
        Assert.That((LanUtil.getValue(5), LanUtil.getStrLen("aé你")), Is.EqualTo(("", 4)), "before the table has come");
    }

    [Test]
    public void Words_are_masked_and_found()
    {
        var list = new FilterMsg();
        // "c.t" works as a pattern, yet "(x)" is masked with its brackets and the unreadable "["
        // as a plain character. The empty half of "kk|" must not match everywhere, or "kiki" would
        // change.
        list.CreateRegExpStr(["bad\r", "", "worse", "(x)\r", "c.t", "a+a+a+a+a+a+a+a+a+c", "[\r", "kk|"]);
        var errors = ErrorLog.Collect();
        (string Text, string Masked)[] table = [("a bad, bad worse day", "a *, * * day"), ("x (x) (", "x * ("), ("cat cut", "* *"), ("ba wors", "ba wors"), ("[", "*"), ("kiki kk", "kiki *"), ("kiki", "kiki"), ("", "")];
        foreach (var (text, masked) in table)
            Assert.That((list.GetFilterStr(text), list.Validate(text)), Is.EqualTo((masked, masked != text)));
        Assert.That(errors, Is.Empty);

        // A pattern without end costs its time once, not once for each letter.
        var start = Environment.TickCount64;
        // The a+ pattern can split 2000 letters in a vast number of ways before it fails for want
        // of a "c"; the text then counts as clean.
        var endless = new string('a', 2000);
        Assert.That((list.GetFilterStr(endless), list.Validate(endless)), Is.EqualTo((endless, false)));
        Assert.That(Environment.TickCount64 - start, Is.LessThan(20_000));
    }

    [Test]
    public void Unknown_word_lists_hold_nothing()
    {
        var filter = FilterText.GetInstance();
        Assert.That((filter.GetFilterStr("a", 3), filter.GetFilterStr("a", 2), filter.GetFilterStr("a", -1)), Is.EqualTo(((string?)null, "a", "a")));
        Assert.That((filter.IsInvalid("a b", true, 0), filter.IsInvalid("a b", false, 0), filter.IsInvalid(null, true, 0), filter.IsInvalid("a b", true, 3)), Is.EqualTo((true, false, false, false)));
    }

    /// <summary>
    /// Leading blanks go before the cut, or "   ab" would give only "a". A cut at 3 would split the
    /// emoji's surrogate pair, so both halves go.
    /// </summary>
    [TestCase("   ab", 4, ExpectedResult = "ab")]
    [TestCase("abcdef", 4, ExpectedResult = "abcd")]
    [TestCase(" a b c", 4, ExpectedResult = "a b ")]
    [TestCase("ab\U0001F600", 3, ExpectedResult = "ab")]
    public string Chat_is_cut_and_begins_with_a_letter(string text, int length) => ChatUtil.getFilterStr(text, length);

    [Test]
    public void A_chat_message_gives_no_more_than_it_holds()
    {
        using var lua = new LuaState(static _ => null);
        lua.Start();
        foreach (var (length, content) in new[] { (2, "ab"), (int.MaxValue, "abc"), (-1, "") })
        {
            var table = (LuaTable)lua.Run("return {}")[0]!;
            // Four bytes of type, four of length, then the text. The length is held to the three
            // bytes present, and a negative one gives an empty text.
            ChatUtil.getMsgBytes([2, 0, 0, 0, .. BitConverter.GetBytes(length), .. "abc"u8], table);
            Assert.That((table.Get<int>("vtype"), table.Get<string>("content")), Is.EqualTo((2, content)));
        }
        Assert.DoesNotThrow(() => ChatUtil.getMsgBytes([1, 2], (LuaTable)lua.Run("return {}")[0]!));
    }
}
