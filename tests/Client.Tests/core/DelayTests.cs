/*
 * Compares DelayManager with a simple model of it under random use. Builds turns random numbers
 * into adding, removing and clearing; Real passes these on to the manager, and Simple keeps a
 * plain list. Both get the same seed, so they receive the same requests and their calls can be
 * compared. A rule changed in the manager has to be changed in Simple too.
 */
using System.Text;
using Engine;

namespace Client.Tests;

[Fresh]
public class DelayTests
{
    private const int Bodies = 1;
    private const int Parts = 2;
    private const float BodySeconds = 0.05f;

    [SetUp]
    public void GiveIntervals()
    {
        Log.ToConsole = false;
        // The script must be handed over before buildLua, which loads it. Rows with "monster" in
        // their name get 0.05 seconds and others 0, matching what Simple uses for Bodies and
        // Parts.
        LuaManager.getInstance().onDecompress("base.lua", Encoding.UTF8.GetBytes(
            $"function getConfigInLuaInt(_, row) return string.find(row, 'monster') and {BodySeconds} or 0 end"));
        LuaManager.getInstance().buildLua();
    }

    [TearDown]
    public void End() => LuaManager.getInstance().dispose();

    [Test]
    public void Builds_wait_like_two_plain_queues([Range(1, 10)] int seed) => RandomUse.Compare(new Real(seed), new Simple(seed));

    private abstract class Builds(int seed) : RandomUse(seed)
    {
        protected override void Use(Random random, int thing)
        {
            var type = random.Next(Bodies, Parts + 1);
            // Of twelve draws one clears, three remove and eight add, so the queues tend to fill.
            switch (random.Next(12))
            {
                case 0:
                    Clear();
                    break;
                case < 4:
                    Remove(type, thing);
                    break;
                default:
                    Add(type, thing);
                    break;
            }
        }

        protected abstract void Add(int type, int thing);

        protected abstract void Remove(int type, int thing);

        protected abstract void Clear();
    }

    private sealed class Real : Builds
    {
        private readonly DelayManager _queue = DelayManager.getInstance();
        private readonly Build[] _builds;

        /// <summary>
        /// One object per thing, kept for the whole run. Delegates to the same method of the same
        /// object are equal, which is how removeDelayCall can find what addDelayCall was given.
        /// </summary>
        public Real(int seed) : base(seed) => _builds = [.. Enumerable.Range(0, Things).Select(thing => new Build(thing, this))];

        protected override void Add(int type, int thing) => _queue.addDelayCall(type, _builds[thing].Run);

        protected override void Remove(int type, int thing) => _queue.removeDelayCall(type, _builds[thing].Run);

        protected override void Clear() => _queue.dispose();

        protected override void Step() => _queue.onFrame(0);

        private sealed class Build(int thing, Real owner)
        {
            public void Run() => owner.Called(thing);
        }
    }

    private sealed class Simple(int seed) : Builds(seed)
    {
        private readonly List<Build> _waiting = [];
        /// <summary>
        /// Time of the last turn, indexed by type, so slot 0 stays empty. Clear does not reset it.
        /// </summary>
        private readonly float[] _last = new float[Parts + 1];

        private sealed record Build(int Type, int Thing)
        {
            /// <summary>
            /// A removed build is only marked and stays in the list until the end of the step,
            /// where it can still use up a turn.
            /// </summary>
            public bool IsOver;
        }

        private Build? Find(int type, int thing) => _waiting.Find(build => build.Type == type && build.Thing == thing && !build.IsOver);

        protected override void Add(int type, int thing)
        {
            if (Find(type, thing) == null)
                _waiting.Add(new Build(type, thing));
        }

        protected override void Remove(int type, int thing)
        {
            if (Find(type, thing) is { } build)
                build.IsOver = true;
        }

        protected override void Clear() => _waiting.Clear();

        protected override void Step()
        {
            foreach (var (type, seconds) in new[] { (Bodies, BodySeconds), (Parts, 0f) })
            {
                var now = (float)Clock.Real;
                var queue = _waiting.FindAll(build => build.Type == type);
                // The interval must be exceeded, not just reached. Even with 0 seconds, a second
                // step at the same time runs nothing.
                if (queue.Count == 0 || now - _last[type] <= seconds)
                    continue;
                // The turn is spent before looking for a live build, so a queue of removed ones
                // also starts the interval again.
                _last[type] = now;
                if (queue.Find(static build => !build.IsOver) is not { } next)
                    continue;
                // The build counts as waiting while it runs. If the call adds the same thing
                // again, Find still sees it and nothing new is queued.
                Quietly(() => Called(next.Thing));
                next.IsOver = true;
            }
            _waiting.RemoveAll(static build => build.IsOver);
        }
    }
}
