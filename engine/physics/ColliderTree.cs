/*
 * Keeps colliders in a binary tree of boxes stored in one array, where nodes refer to each other
 * by index. Adding places a leaf beside the node that costs least, removing closes the gap, and
 * both then walk up to the root to refit boxes and heights. Moving a collider touches the tree
 * only once its box leaves the margin around its leaf. A cast goes down through the boxes the ray
 * crosses and asks the colliders at the leaves. It changes no nodes but uses a shared stack, so
 * casts can't overlap.
 */
using System.Numerics;

namespace Engine;

/// <summary>
/// All colliders by their boxes, two and two together up to one root, so that a ray asks only those near its way.
/// Each leaf's box is a little larger than its collider: small steps don't change the tree.
/// </summary>
internal sealed class ColliderTree
{
    private const int None = -1;

    /// <summary>
    /// A slot has one of three roles: a leaf has a collider, no children and height 0; an inner
    /// node has two children and no collider; a free slot uses Parent for the next free one.
    /// </summary>
    private struct Node
    {
        public Vector3 Min;
        public Vector3 Max;
        public int Parent;
        public int Left;
        public int Right;
        public int Height;
        public Collider? Collider;

        /// <summary>
        /// Half the real surface, which is enough for comparing: sides of 2, 3 and 4 give 6 + 12 +
        /// 8 = 26.
        /// </summary>
        public readonly float Surface
        {
            get
            {
                var size = Max - Min;
                return (size.X * size.Y) + (size.Y * size.Z) + (size.Z * size.X);
            }
        }
    }

    private Node[] _nodes = new Node[64];
    private int[] _stack = new int[64];
    private int _used;
    private int _free = None;
    private int _root = None;

    public void Add(Collider collider)
    {
        Add(collider, collider.Place());
    }

    private void Add(Collider collider, Bounds bounds)
    {
        // One box without a real place would make all those above it worthless.
        if (!bounds.IsFinite)
            return;
        var leaf = Take();
        // Added on both sides: a box 2 long gets 0.05 + 0.1 at each end and becomes 2.3 long.
        var margin = new Vector3(0.05f) + (bounds.Size * 0.05f);
        _nodes[leaf] = new Node
        {
            Min = bounds.Min - margin, Max = bounds.Max + margin, Parent = None, Left = None, Right = None, Collider = collider,
        };
        collider.Leaf = leaf;
        Insert(leaf);
    }

    public void Remove(Collider collider)
    {
        if (collider.Leaf == None)
            return;
        Unlink(collider.Leaf);
        Give(collider.Leaf);
        collider.Leaf = None;
    }

    public void Move(Collider collider)
    {
        // Needed even when the tree stays as it is, because casts use the place that the collider
        // works out here. One that was refused for its box has no leaf and gets another try below.
        var bounds = collider.Place();
        if (collider.Leaf != None)
        {
            ref var leaf = ref _nodes[collider.Leaf];
            if (Vector3.Min(leaf.Min, bounds.Min) == leaf.Min && Vector3.Max(leaf.Max, bounds.Max) == leaf.Max)
                return;
            Remove(collider);
        }
        Add(collider, bounds);
    }

    public bool Cast(in Ray ray, float length, int mask, List<RayHit>? all, out RayHit nearest)
    {
        nearest = default;
        if (_root == None)
            return false;
        var found = false;
        var slabs = new Slabs(ray);
        var depth = 0;
        _stack[depth++] = _root;
        while (depth > 0)
        {
            ref readonly var node = ref _nodes[_stack[--depth]];
            if (!slabs.Cross(node.Min, node.Max, length, out _))
                continue;
            if (node.Collider is not { } collider)
            {
                _stack[depth++] = node.Left;
                _stack[depth++] = node.Right;
                continue;
            }
            if ((mask & (1 << collider.Object.Layer)) == 0 || !collider.Cast(ray, length, out var distance, out var normal))
                continue;
            var hit = new RayHit(ray.At(distance), normal, distance, collider);
            found = true;
            if (all != null)
            {
                all.Add(hit);
                continue;
            }
            nearest = hit;
            // Shortens the ray for the rest of the walk, so a later hit can't be farther away.
            // When all hits are wanted, the full length stays.
            length = distance;
        }
        return found;
    }

    private void Insert(int leaf)
    {
        if (_root == None)
        {
            _root = leaf;
            return;
        }

        // Down to where the new box makes the others grow least. Each node on the way grows as well, so that going deeper
        // must be worth it.
        var sibling = _root;
        while (_nodes[sibling].Collider == null)
        {
            ref readonly var node = ref _nodes[sibling];
            var together = Joined(sibling, leaf);
            var grown = together - node.Surface;
            // A leaf would need a new parent, so the whole joined surface counts; an inner node
            // only grows. With grown 2 and joined 5, a leaf costs 7, an inner node of surface 4
            // only 3.
            var left = grown + Joined(node.Left, leaf) - (_nodes[node.Left].Collider == null ? _nodes[node.Left].Surface : 0);
            var right = grown + Joined(node.Right, leaf) - (_nodes[node.Right].Collider == null ? _nodes[node.Right].Surface : 0);
            if (together < MathF.Min(left, right))
                break;
            sibling = left < right ? node.Left : node.Right;
        }

        var parent = Take();
        var above = _nodes[sibling].Parent;
        _nodes[parent] = new Node { Parent = above, Left = sibling, Right = leaf };
        Replace(above, sibling, parent);
        _nodes[sibling].Parent = parent;
        _nodes[leaf].Parent = parent;
        Refit(parent);
    }

    private void Unlink(int leaf)
    {
        var parent = _nodes[leaf].Parent;
        if (parent == None)
        {
            _root = None;
            return;
        }
        // A parent with one child has no use, so the sibling moves up into its place.
        var sibling = _nodes[parent].Left == leaf ? _nodes[parent].Right : _nodes[parent].Left;
        var above = _nodes[parent].Parent;
        Replace(above, parent, sibling);
        _nodes[sibling].Parent = above;
        Give(parent);
        Refit(above);
    }

    /// <summary>
    /// Sets only the link downwards; callers set the child's Parent themselves.
    /// </summary>
    private void Replace(int parent, int old, int with)
    {
        if (parent == None)
            _root = with;
        else if (_nodes[parent].Left == old)
            _nodes[parent].Left = with;
        else
            _nodes[parent].Right = with;
    }

    /// <summary>Brings the boxes up to the root in line, and balances on the way.</summary>
    private void Refit(int node)
    {
        while (node != None)
        {
            // Heights below are already right, since the walk goes upwards. A lean beyond 1 means
            // the higher side is an inner node, so it has children to swap.
            var lean = _nodes[_nodes[node].Left].Height - _nodes[_nodes[node].Right].Height;
            if (lean > 1)
                Lift(node, _nodes[node].Left);
            else if (lean < -1)
                Lift(node, _nodes[node].Right);
            Fit(node);
            node = _nodes[node].Parent;
        }
    }

    /// <summary>Swaps the higher grandchild below one side with the other side.</summary>
    private void Lift(int node, int high)
    {
        var low = _nodes[node].Left == high ? _nodes[node].Right : _nodes[node].Left;
        var highest = _nodes[_nodes[high].Left].Height >= _nodes[_nodes[high].Right].Height ? _nodes[high].Left : _nodes[high].Right;
        Replace(node, low, highest);
        Replace(high, highest, low);
        _nodes[highest].Parent = node;
        _nodes[low].Parent = high;
        // Must come before the node above is fitted, which reads this box and height. With sides
        // of height 2 and 0, the swap can bring the node from 3 down to 2.
        Fit(high);
    }

    /// <summary>
    /// For inner nodes only: a leaf has no children to read.
    /// </summary>
    private void Fit(int node)
    {
        ref var whole = ref _nodes[node];
        ref readonly var left = ref _nodes[whole.Left];
        ref readonly var right = ref _nodes[whole.Right];
        whole.Min = Vector3.Min(left.Min, right.Min);
        whole.Max = Vector3.Max(left.Max, right.Max);
        whole.Height = 1 + Math.Max(left.Height, right.Height);
    }

    private float Joined(int a, int b) => new Node
    {
        Min = Vector3.Min(_nodes[a].Min, _nodes[b].Min), Max = Vector3.Max(_nodes[a].Max, _nodes[b].Max),
    }.Surface;

    /// <summary>
    /// May replace the array, so no ref into it may be kept across this call. The slot can hold old
    /// values; callers overwrite all of it.
    /// </summary>
    private int Take()
    {
        if (_free != None)
        {
            var node = _free;
            _free = _nodes[node].Parent;
            return node;
        }
        if (_used == _nodes.Length)
        {
            Array.Resize(ref _nodes, _used * 2);
            // More than any path: the walk keeps one node a level.
            Array.Resize(ref _stack, _used * 2);
        }
        return _used++;
    }

    private void Give(int node)
    {
        // Also drops the reference to the collider, which the array would otherwise keep alive.
        _nodes[node] = new Node { Parent = _free };
        _free = node;
    }
}
