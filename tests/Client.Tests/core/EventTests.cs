/*
 * Compares the event functions of MsgUtil with a plain list under random use. Events draws the
 * actions, Real passes them to MsgUtil, and Simple acts them out on its list. Both start from the
 * same seed, and each key handed out goes into Story, so keys count in the comparison as well as
 * calls. Removal has two stages: a listener falls silent at once but leaves the list in Step,
 * which stands for checkDispose.
 */
namespace Client.Tests;

[Fresh]
public class EventTests
{
    [Test]
    public void Events_behave_like_a_plain_list([Range(1, 10)] int seed) => RandomUse.Compare(new Real(seed), new Simple(seed));

    private abstract class Events(int seed) : RandomUse(seed)
    {
        private static readonly string[] Names = ["A", "B"];

        protected override void Use(Random random, int thing)
        {
            var name = Names[random.Next(Names.Length)];
            switch (random.Next(10))
            {
                case 0:
                    Remove(name, thing);
                    break;
                case 1:
                    // Keys up to 39 are drawn whether or not they were handed out, so removing an
                    // unknown key, or one that belongs to the other name, is tried too.
                    RemoveKey(name, random.Next(40));
                    break;
                // Holds for one draw of 2 in three; the others fall through to adding. That keeps
                // removing all listeners rare enough for lists to grow.
                case 2 when random.Next(3) == 0:
                    RemoveAll(name);
                    break;
                case < 6:
                    Story.Add($"{thing} has key {Add(name, thing)}");
                    break;
                default:
                    Raise(name);
                    break;
            }
        }

        protected abstract int Add(string name, int thing);

        protected abstract void Remove(string name, int thing);

        protected abstract void RemoveKey(string name, int key);

        protected abstract void RemoveAll(string name);

        protected abstract void Raise(string name);
    }

    private sealed class Real : Events
    {
        private readonly Listener[] _listeners;

        /// <summary>
        /// The listeners are made once and kept, so that removing passes a delegate equal to the
        /// one that was added.
        /// </summary>
        public Real(int seed) : base(seed) => _listeners = [.. Enumerable.Range(0, Things).Select(thing => new Listener(thing, this))];

        protected override int Add(string name, int thing) => MsgUtil.addEventListener(name, _listeners[thing].Hear);

        protected override void Remove(string name, int thing) => MsgUtil.removeEventListener(name, _listeners[thing].Hear);

        protected override void RemoveKey(string name, int key) => MsgUtil.removeEventListener(name, key);

        protected override void RemoveAll(string name) => MsgUtil.removeEventListener(name);

        protected override void Raise(string name) => MsgUtil.callFunc(name, name);

        protected override void Step() => MsgUtil.checkDispose();

        private sealed class Listener(int thing, Real owner)
        {
            public void Hear(object? payload) => owner.Called(thing, payload);
        }
    }

    private sealed class Simple(int seed) : Events(seed)
    {
        private readonly List<Listener> _listeners = [];
        /// <summary>
        /// One counter serves both names, and a key is not used again after its listener has gone.
        /// </summary>
        private int _keys;

        private sealed record Listener(string Name, int Thing, int Key)
        {
            public bool IsRemoved;
        }

        /// <summary>
        /// Adding a listener twice gives the first key again. One removed since the last Step is
        /// revived in its old place: with key 0, removed and added at once, it keeps 0. After a
        /// Step it would get a new key at the end.
        /// </summary>
        protected override int Add(string name, int thing)
        {
            var listener = _listeners.Find(listener => listener.Name == name && listener.Thing == thing);
            if (listener == null)
                _listeners.Add(listener = new Listener(name, thing, _keys++));
            listener.IsRemoved = false;
            return listener.Key;
        }

        protected override void Remove(string name, int thing) => Remove(name, listener => listener.Thing == thing);

        protected override void RemoveKey(string name, int key) => Remove(name, listener => listener.Key == key);

        protected override void RemoveAll(string name) => Remove(name, static _ => true);

        private void Remove(string name, Func<Listener, bool> fits)
        {
            // Sets marks and takes nothing out, so a Raise that is under way keeps its place in
            // the list.
            foreach (var listener in _listeners.Where(listener => listener.Name == name && fits(listener)))
                listener.IsRemoved = true;
        }

        protected override void Raise(string name)
        {
            // Counts by index because a call may add listeners, which would break a foreach. Count
            // is read anew each round, so one added during the raise is still reached by it.
            for (var i = 0; i < _listeners.Count; i++)
            {
                var listener = _listeners[i];
                // The mark is read just before the call, so a listener removed by an earlier one
                // in the same raise stays silent.
                if (listener.Name == name && !listener.IsRemoved)
                    Quietly(() => Called(listener.Thing, name));
            }
        }

        protected override void Step() => _listeners.RemoveAll(static listener => listener.IsRemoved);
    }
}
