/*
 * Checks how messages are written to protobuf bodies and read back. Known bodies come from a JSON
 * file, whose values Set and Value put into a message field by field before it is serialized.
 * Damaged or unusual bodies are written as hex, decoded and, for the most part, serialized again
 * to show what was understood. Round trips through EveryType, filled and compared by Sample, cover
 * the kinds of fields and the lengths of records.
 */
using System.Collections;
using System.Text.Json;
using Proto;

namespace Messages.Tests;

public class EncodingTests
{
    /// <summary>
    /// Makes a case of each entry in encodings.json, which must lie beside the test assembly. The
    /// document must not be disposed here, since the cases hold elements that are read from it
    /// later.
    /// </summary>
    private static IEnumerable<TestCaseData> KnownEncodings()
    {
        var text = File.ReadAllText(Path.Combine(Path.GetDirectoryName(typeof(EncodingTests).Assembly.Location)!, "encodings.json"));
        return JsonDocument.Parse(text).RootElement.EnumerateArray().Select(known =>
            new TestCaseData(known).SetArgDisplayNames(known.GetProperty("class").GetString()!, known.GetProperty("values").GetRawText()));
    }

    [TestCaseSource(nameof(KnownEncodings))]
    public void Bodies_are_what_the_servers_expect(JsonElement known)
    {
        var message = ProtoFactory.Instance().create_instance(known.GetProperty("class").GetString()!)!;
        Set(message, known.GetProperty("values"));

        var body = ProtobufNet.Serialize(message);

        // An entry names either the exact bytes, in lower case with single spaces as Hex writes
        // them, or just the length of the body.
        if (known.TryGetProperty("bytes", out var bytes))
            Assert.That(Hex(body), Is.EqualTo(bytes.GetString()));
        else
            Assert.That(body, Has.Length.EqualTo(known.GetProperty("length").GetInt32()));
    }

    /// <summary>
    /// The second text is the message serialized again, so fields come out in order and skipped
    /// ones are gone. In the cut-off int32, the last byte adds 16 &lt;&lt; 28, which is 2^32, and
    /// the lower half keeps 5. In the varint of eleven bytes, the last one is shifted by 70, which
    /// counts as 6 in 64 bits: 1 + 64 = 65, or 41 in hex. Doubles are written even when they are
    /// zero.
    /// </summary>
    [TestCase("ProtoCoord", "20 96 01 08 05", "08 05", TestName = "Unknown numbers are skipped: varint")]
    [TestCase("ProtoCoord", "01 08 01 08 02 08 03 08 04 08 05", "08 05", TestName = "Unknown numbers are skipped: eight bytes")]
    [TestCase("ProtoCoord", "22 02 08 01 08 05", "08 05", TestName = "Unknown numbers are skipped: with their length")]
    [TestCase("ProtoCoord", "25 08 01 08 02 08 05", "08 05", TestName = "Unknown numbers are skipped: four bytes")]
    [TestCase("ProtoCoord", "23 08 05", "08 05", TestName = "Groups have no content")]
    [TestCase("ProtoCoord", "0a 03 10 05", "08 03 10 05", TestName = "A known field is read by its own type, whatever the key says")]
    [TestCase("ProtoCoord", "08 81 80 80 80 80 80 80 80 80 80 01 10 05", "08 41 10 05", TestName = "A varint of eleven bytes is read whole")]
    [TestCase("ProtoCoord", "10 05 08 85", "08 05 10 05", TestName = "A varint that is cut off keeps its bits")]
    [TestCase("ProtoCoord", "08 85 80 80 80 10", "08 05", TestName = "An int32 takes the lower half")]
    [TestCase("ProtoCoord", "08 01 08 02", "08 02", TestName = "The last value wins")]
    [TestCase("ProtoSkill", "40 7f", "40 01", TestName = "Any number but 0 is true")]
    [TestCase("ProtoZodiacEquipAttr", "11 01 02 03", "09 00 00 00 00 00 00 00 00 11 01 02 03 00 00 00 00 00", TestName = "What a double lacks is zero")]
    [TestCase("ProtoPairObj", "1a 0a 61 62 63", "1a 03 61 62 63", TestName = "A text ends with the body")]
    [TestCase("ProtoPairObj", "1a ff ff ff ff 0f 08 05", "08 05", TestName = "A negative length is none")]
    [TestCase("ProtoPairObj", "1a 02 61 ff", "1a 04 61 ef bf bd", TestName = "Broken UTF-8 is replaced")]
    [TestCase("Proto10400050", "0a 02 08 01 0a 02 10 02", "0a 02 10 02", TestName = "A second record replaces the first")]
    [TestCase("Proto10400050", "0a 02 08 01 0a 00", "0a 02 08 01", TestName = "An empty record replaces nothing")]
    [TestCase("Proto10400050", "0a 0a 08 01 10 02", "0a 04 08 01 10 02", TestName = "A record ends with the body")]
    [TestCase("Proto50400050", "0a 02 08 01 0a 00 0a 02 08 00 0a 02 10 02", "0a 02 08 01 0a 02 10 02", TestName = "Lists lose records of defaults")]
    public void Odd_bodies_are_understood(string type, string body, string meaning) =>
        Assert.That(Hex(ProtobufNet.Serialize(ProtoFactory.Instance().Deserialize(new MemoryStream(Bytes(body)), type))), Is.EqualTo(meaning));

    /// <summary>
    /// Both bodies hold two bytes of content. The first announces 10 and gets eight zeros behind
    /// them; the second announces 2^31 - 1 and is cut to the two that are there.
    /// </summary>
    [TestCase("4a 0a 01 02", 10, TestName = "A short zero tail is kept")]
    [TestCase("4a ff ff ff ff 07 01 02", 2, TestName = "Two announced gigabytes are not allocated")]
    public void Bytes_may_announce_more_than_there_is(string body, int length)
    {
        var bytes = Sample.Decode(new EveryType(), Bytes(body)).a_bytes;
        Assert.That(bytes, Has.Length.EqualTo(length));
        Assert.That(bytes![..2], Is.EqualTo(new byte[] { 1, 2 }));
    }

    [Test]
    public void Every_type_goes_out_and_comes_back()
    {
        var sent = Sample.Fill(new EveryType(), new Random(3));
        // Default values as elements of a list must survive, unlike the records of defaults above,
        // or the list would come back shorter.
        sent.int32_list.Add(0);
        sent.string_list.Add("");
        sent.bytes_list.Add(null);
        sent.bool_list.Add(false);
        Assert.That(Sample.Difference(sent, Sample.Decode(new EveryType(), ProtobufNet.Serialize(sent))), Is.Null);
    }

    // The place for a record's length is one byte, until it is known.
    [TestCase(124)]
    [TestCase(126)]
    [TestCase(16_380)]
    [TestCase(16_384)]
    [TestCase(3_000_000)]
    public void Records_may_be_of_any_length(int characters)
    {
        // A length takes one byte up to 127, two up to 16383 and three up to 2097151, so the cases
        // lie around these borders and beyond the last. When the length needs more than its one
        // byte, the content has to move, and the fields beside the record show whether that spoils
        // them. The nested braces write into the record that the message already has, so it must
        // not be null.
        var sent = new EveryType { an_int32 = 1, a_record = { text = new string('x', characters) }, a_bool = true };
        Assert.That(Sample.Difference(sent, Sample.Decode(new EveryType(), ProtobufNet.Serialize(sent))), Is.Null);
    }

    /// <summary>
    /// Calls itself through Value for nested records. A name that no field or more than one field
    /// has makes Single throw, so a misspelt entry cannot pass unnoticed. Elements are added to the
    /// list that the message already holds.
    /// </summary>
    private static void Set(ProtoMessage message, JsonElement values)
    {
        foreach (var value in values.EnumerateObject())
        {
            var field = message.fields.Single(field => field.name == value.Name);
            if (field.is_array())
            {
                var list = (IList)field.get_value(message)!;
                foreach (var element in value.Value.EnumerateArray())
                    list.Add(Value(field, element));
            }
            else
            {
                field.set_value(message, Value(field, value.Value));
            }
        }
    }

    /// <summary>
    /// A type name marks a record, which is created and filled by Set. For the rest the number
    /// chooses the exact .NET type, since a boxed int does not fit into a list of longs. Numbers
    /// without an arm of their own are read as bool.
    /// </summary>
    private static object? Value(ProtoField field, JsonElement value)
    {
        if (field.field_type_name == null)
            return value.Deserialize(field.base_field_type() switch { 1 => typeof(int), 2 => typeof(long), 6 => typeof(double), 7 => typeof(string), _ => typeof(bool) });
        var record = ProtoFactory.Instance().create_instance(field.field_type_name)!;
        Set(record, value);
        return record;
    }

    private static byte[] Bytes(string hex) => Convert.FromHexString(hex.Replace(" ", ""));

    /// <summary>
    /// BitConverter gives pairs like 08-05 in capitals. The expected texts are compared as strings,
    /// so they need this same form: 08 05.
    /// </summary>
    private static string Hex(byte[] bytes) => BitConverter.ToString(bytes).Replace('-', ' ').ToLowerInvariant();
}
