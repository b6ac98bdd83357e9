/*
 * Runs FrameTimerManager and a plain list side by side and demands the same story of calls from
 * both. Timers turns random numbers into adding, delayed adding and removing; Real passes these to
 * the manager, and Simple carries them out on its lists. Step fires what is due, and each firing
 * goes through Called, which records it, may add or remove timers in the middle of the step, and
 * may throw. Called seeds its randomness by thing and call count, so a single firing too many or
 * too few also changes what follows.
 */
using Engine;

namespace Client.Tests;

[Fresh]
public class TimerTests
{
    [Test]
    public void Timers_behave_like_a_plain_list([Range(1, 10)] int seed) => RandomUse.Compare(new Real(seed), new Simple(seed));

    private abstract class Timers(int seed) : RandomUse(seed)
    {
        protected override void Use(Random random, int thing)
        {
            // Drawn before the switch, so that a removal uses up as many random numbers as an
            // addition. A repeat of -1 never runs out, and 0 is over from the start.
            var (delay, repeat) = (random.Next(4) * 0.02f, random.Next(-1, 4));
            switch (random.Next(5))
            {
                case 0:
                    Remove(thing);
                    break;
                case 1:
                    AddLater(thing, delay, repeat);
                    break;
                default:
                    Add(thing, delay, repeat);
                    break;
            }
        }

        protected abstract void Add(int thing, float delay, int repeat);

        protected abstract void AddLater(int thing, float delay, int repeat);

        protected abstract void Remove(int thing);
    }

    private sealed class Real : Timers
    {
        private readonly FrameTimerManager _timers = FrameTimerManager.getInstance();
        private readonly Ticker[] _tickers;

        /// <summary>
        /// One Ticker for each thing is kept for the whole run, because a new one in each call
        /// would be another target and a removal would not find its timer.
        /// </summary>
        public Real(int seed) : base(seed) => _tickers = [.. Enumerable.Range(0, Things).Select(thing => new Ticker(thing, this))];

        protected override void Add(int thing, float delay, int repeat) => _timers.add("", delay, _tickers[thing].Tick, repeat);

        protected override void AddLater(int thing, float delay, int repeat) => _timers.addDelay("", delay, _tickers[thing].Tick, repeat);

        protected override void Remove(int thing) => _timers.removeCallback(_tickers[thing].Tick);

        /// <summary>
        /// Nothing here catches what Called throws, so frameHandle has to survive it and go on with
        /// the other timers.
        /// </summary>
        protected override void Step() => _timers.frameHandle();

        // Each Tick is a delegate of its own; only target and method make them equal.
        private sealed class Ticker(int thing, Real owner)
        {
            public void Tick(float elapsed) => owner.Called(thing, elapsed);
        }
    }

    private sealed class Simple(int seed) : Timers(seed)
    {
        private readonly List<Timer> _timers = [];
        private readonly List<Timer> _later = [];

        private sealed class Timer
        {
            public int Thing;
            public float Delay;
            public int Left;
            public double Last;
            public bool IsRemoved;

            public bool IsOver => IsRemoved || Left == 0;
        }

        protected override void Add(int thing, float delay, int repeat)
        {
            // A running timer keeps its place and its Last, so adding it again doesn't restart the
            // wait. One that is over but still listed is passed by, and the new one goes to the
            // end.
            if (_timers.Find(timer => timer.Thing == thing && !timer.IsOver) is { } present)
                (present.Delay, present.Left) = (delay, repeat);
            else
                _timers.Add(new Timer { Thing = thing, Delay = delay, Left = repeat, Last = Clock.Real });
        }

        protected override void AddLater(int thing, float delay, int repeat)
        {
            // The last word of a thing counts, at the place of its first.
            if (_later.Find(timer => timer.Thing == thing) is { } present)
                (present.Delay, present.Left) = (delay, repeat);
            else
                _later.Add(new Timer { Thing = thing, Delay = delay, Left = repeat });
        }

        protected override void Remove(int thing)
        {
            if (_timers.Find(timer => timer.Thing == thing && !timer.IsOver) is { } present)
                present.IsRemoved = true;
            _later.RemoveAll(timer => timer.Thing == thing);
        }

        protected override void Step()
        {
            var now = Clock.Real;
            // Count is read anew each round because callbacks can append. A timer added in this
            // step has an elapsed time of 0, which exceeds no delay, so it waits for a later step.
            for (var i = 0; i < _timers.Count; i++)
            {
                var timer = _timers[i];
                var elapsed = (float)(now - timer.Last);
                if (timer.IsOver || elapsed <= timer.Delay)
                    continue;
                timer.Last = now;
                Quietly(() => Called(timer.Thing, elapsed));
                // Counted down after the call: on its last run a timer still has Left = 1, so a
                // callback that adds its own thing again with 3 revives this entry, which then
                // goes on with 2.
                timer.Left -= timer.Left > 0 ? 1 : 0;
            }
            _timers.RemoveAll(static timer => timer.IsOver);
            // Delayed ones enter after the firing and the clean-up, and their wait starts at this
            // step's time.
            var later = _later.ToArray();
            _later.Clear();
            foreach (var timer in later)
                Add(timer.Thing, timer.Delay, timer.Left);
        }
    }
}
