/*
 * Checks the generated message classes as a group: one test holds the factory's list of names
 * against the schema files, and the others walk that list, so a class that is added to a schema
 * needs no test of its own. Sample fills and compares the messages through their field
 * descriptions, while ProtobufNet and the factory write and read the bodies. The random numbers
 * have fixed seeds, so a failure can be repeated.
 */
using Proto;

namespace Messages.Tests;

public class EveryClassTests
{
    private static readonly ProtoFactory Factory = ProtoFactory.Instance();

    [Test]
    public void Every_class_of_the_schemas_is_made_by_its_name()
    {
        // A line "message Abc" becomes "ProtoAbc" and "record Abc" stays "Abc". Indented lines
        // drop out, since their first word is not the keyword.
        var declared = Directory.GetFiles(Path.Combine(TestContext.CurrentContext.TestDirectory, "schemas"), "*.schema", SearchOption.AllDirectories)
            .SelectMany(File.ReadLines)
            .Select(line => line.Split(' '))
            .Where(words => words[0] is "message" or "record")
            .Select(words => words[0] == "message" ? "Proto" + words[1] : words[1])
            .ToArray();

        // Except works on sets, so a name declared twice would slip through the two comparisons
        // below.
        Assert.That(declared, Is.Unique.And.Not.Empty);
        Assert.That(declared.Except(Factory.names), Is.Empty, "not generated");
        Assert.That(Factory.names.Except(declared), Is.Empty, "generated from nothing");
        Assert.That(declared.Where(name => Factory.create_instance(name)?.GetType().FullName != "Proto." + name), Is.Empty);
    }

    [Test]
    public void Every_class_brings_all_its_values_back()
    {
        var random = new Random(1);
        Assert.Multiple(() =>
        {
            foreach (var name in Factory.names)
            {
                var sent = Sample.Fill(Factory.create_instance(name)!, random);
                var body = ProtobufNet.Serialize(sent);

                var received = Factory.Deserialize(new MemoryStream(body), name);
                Assert.That(Sample.Difference(sent, received), Is.Null, name);

                // Dispose has to bring back the state of a new instance, nested messages and lists
                // included.
                received.Dispose();
                Assert.That(Sample.Difference(received, Factory.create_instance(name)), Is.Null, $"{name} after its reset");
            }
        });
    }

    [Test]
    public void Looking_at_a_message_changes_nothing()
    {
        foreach (var name in Factory.names)
        {
            var message = Factory.create_instance(name)!;
            var untouched = ProtobufNet.Serialize(message);
            Assert.That(Sample.Difference(message, Factory.create_instance(name)), Is.Null, name);
            // The comparison has read the fields in between; a getter that created what it returns
            // could show up here as additional bytes.
            Assert.That(ProtobufNet.Serialize(message), Is.EqualTo(untouched), name);
        }
    }

    [Test]
    public void No_body_harms_any_class()
    {
        const int mostBytes = 1 << 20;
        var random = new Random(2);
        foreach (var name in Factory.names)
        {
            var whole = ProtobufNet.Serialize(Sample.Fill(Factory.create_instance(name)!, random));
            var used = Factory.create_instance(name)!;
            for (var round = 0; round < 20; round++)
            {
                // The range copies, so the whole body survives for the next round. Even rounds
                // then fill the piece with noise, odd ones change at most one byte.
                var body = whole[..random.Next(whole.Length + 1)];
                if (round % 2 == 0)
                    random.NextBytes(body);
                else if (body.Length > 0)
                    body[random.Next(body.Length)] ^= (byte)random.Next(256);

                // Counts this thread alone. A short body that announces a huge length must not
                // make the reader reserve it.
                var before = GC.GetAllocatedBytesForCurrentThread();
                var message = Factory.Deserialize(new MemoryStream(body), name);
                var allocated = GC.GetAllocatedBytesForCurrentThread() - before;
                Assert.That(allocated, Is.LessThan(mostBytes), () => $"{name} from {Convert.ToHexString(body)}");

                // What an instance held before leaves no trace in it, and what was understood can be sent on.
                Assert.That(Sample.Difference(message, Sample.Decode(used, body)), Is.Null, () => $"{name} from {Convert.ToHexString(body)}");
                var again = ProtobufNet.Serialize(message);
                Assert.That(ProtobufNet.Serialize(Factory.Deserialize(new MemoryStream(again), name)), Is.EqualTo(again), name);
            }
        }
    }
}
