/*
 * Pins down what the factory does with names, returned messages, streams and pooled blocks, and
 * how ProtobufNet reports a type that it can't decode. The error handler is static, so the test
 * that replaces it has to put the usual one back.
 */
using Proto;

namespace Messages.Tests;

public class FactoryTests
{
    private readonly ProtoFactory _factory = ProtoFactory.Instance();

    [TestCase("Proto.ProtoCoord")]
    [TestCase("protocoord")]
    [TestCase("ProtoField")]
    [TestCase("")]
    public void Only_exact_names_are_known(string name)
    {
        var message = new ProtoCoord { pixel_x = 1 };
        Assert.That(_factory.create_instance(name), Is.Null);
        Assert.That(_factory.recycle_instance(name, message), Is.EqualTo(-1));
        Assert.That(message.pixel_x, Is.EqualTo(1), "An unknown name leaves the message alone.");
    }

    [Test]
    public void A_message_that_is_handed_back_is_reset_but_stays_with_its_owner()
    {
        var first = (Proto50400050)_factory.create_instance("Proto50400050")!;
        var step = new ProtoCoord { pixel_x = 1 };
        // The reset reaches into the list: the step falls back to 0 although the test still holds
        // it. Whoever hands a message back must be done with its parts too.
        first.steps.Add(step);

        Assert.That(_factory.recycle_instance("Proto50400050", first), Is.Zero);
        Assert.That(first.steps, Is.Empty);
        Assert.That(step.pixel_x, Is.Zero);
        Assert.That(_factory.create_instance("Proto50400050"), Is.Not.SameAs(first));
    }

    [Test]
    public void A_body_of_no_known_class_is_reported_and_gives_nothing()
    {
        var (reported, usual) = (new List<string>(), ProtobufNet.OnError);
        ProtobufNet.OnError = reported.Add;
        try
        {
            Assert.That(ProtobufNet.unSerialize([8, 1], typeof(FactoryTests)), Is.Null);
            Assert.That(reported.Single(), Does.Contain(nameof(FactoryTests)));
            // An empty body is a valid message whose fields keep their defaults, so it gives an
            // instance and not null.
            Assert.That(ProtobufNet.unSerialize([], typeof(ProtoItem)), Is.TypeOf<ProtoItem>());
        }
        finally
        {
            ProtobufNet.OnError = usual;
        }
    }

    [Test]
    public void A_stream_is_written_from_its_beginning_and_read_as_far_as_it_goes()
    {
        var stream = new MemoryStream();
        stream.Write([1, 2, 3]);
        _factory.Serialize(stream, new ProtoCoord { pixel_x = 5 });
        // The stream stood at 3, yet 8 (the key of field 1) and 5 replace the 1 and 2 at its
        // start. The old 3 stays, because nothing is cut off.
        Assert.That(stream.ToArray(), Is.EqualTo(new byte[] { 8, 5, 3 }));

        // The stream shows just the 8 and 5 in the middle of its buffer. A reader that took the
        // buffer without minding offset and length would meet the nines.
        var part = new MemoryStream([9, 9, 8, 5, 9], 2, 2, writable: false, publiclyVisible: true);
        Assert.That(((ProtoCoord)_factory.Deserialize(part, null, typeof(ProtoCoord))).pixel_x, Is.EqualTo(5));
    }

    /// <summary>
    /// Rounds up to a power of two, with 1 as the least. Above 1 &lt;&lt; 30 an int holds no
    /// further power, so there the block is shorter than the length asked for.
    /// </summary>
    [TestCase(0, ExpectedResult = 1)]
    [TestCase(1, ExpectedResult = 1)]
    [TestCase(1000, ExpectedResult = 1024)]
    [TestCase(1024, ExpectedResult = 1024)]
    [TestCase(int.MaxValue, ExpectedResult = 1 << 30)]
    public int Blocks_grow_by_powers_of_two(int length) => _factory.block_pool.len_to_block(length);

    [Test]
    public void A_block_that_was_used_comes_back_empty()
    {
        var block = _factory.block_pool.pop(1024);
        block[7] = 7;
        _factory.block_pool.push(block);
        Assert.That(_factory.block_pool.pop(1024), Has.Length.EqualTo(1024).And.All.Zero);
    }
}
