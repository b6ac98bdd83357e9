/*
 * Pins down the conventions for rotation, placement and matrices on which the rest of the engine's
 * maths can be checked. Close compares vectors by distance, so small rounding passes. The tests
 * cover the direction of turns, the way back from a rotation to degrees, zero input, changes of
 * parent and the order of matrix products. The last one repeats a change of parent to show that
 * errors don't pile up.
 */
using System.Numerics;

namespace Engine.Tests;

public class PlaceTests
{
    private static void Close(Vector3 actual, Vector3 expected, float tolerance = 1e-3f) =>
        Assert.That(Vector3.Distance(actual, expected), Is.LessThan(tolerance), $"{actual} instead of {expected}");

    [Test]
    public void Rotations_turn_the_left_handed_way()
    {
        // A quarter turn about y takes forward to the right, about x it takes forward to down, and
        // about z it takes right to up.
        Close(Vector3.Transform(Vector3.UnitZ, Rotation.FromEuler(0, 90, 0)), Vector3.UnitX);
        Close(Vector3.Transform(Vector3.UnitZ, Rotation.FromEuler(90, 0, 0)), -Vector3.UnitY);
        Close(Vector3.Transform(Vector3.UnitX, Rotation.FromEuler(0, 0, 90)), Vector3.UnitY);
        Close(Vector3.Transform(Vector3.UnitZ, Rotation.Look(new Vector3(3, 4, -5))), Vector3.Normalize(new Vector3(3, 4, -5)));
        // Looking straight down is the awkward case, as the direction is parallel to the usual up
        // vector.
        Close(Vector3.Transform(Vector3.UnitZ, Rotation.Look(-Vector3.UnitY)), -Vector3.UnitY);
    }

    [Test]
    public void Degrees_read_back_give_the_same_rotation()
    {
        var random = new Random(1);
        for (var i = 0; i < 500; i++)
        {
            // Every fifth round pitches by exactly 90 degrees, where turns about y and z act on
            // the same axis and the angles read back are not unique. Hence rotations are compared,
            // not angles.
            var x = i % 5 == 0 ? 90 : random.Next(-90, 91);
            var rotation = Rotation.FromEuler(x, random.Next(-360, 360), random.Next(-360, 360));
            var again = Rotation.FromEuler(Rotation.ToEuler(rotation));
            // A quaternion and its negative are the same rotation, so the dot product may be 1 or
            // -1.
            Assert.That(MathF.Abs(Quaternion.Dot(rotation, again)), Is.EqualTo(1).Within(1e-3), $"{i}: {Rotation.ToEuler(rotation)}");
        }
    }

    [Test]
    public void Four_zeros_and_zero_vectors_mean_not_rotated()
    {
        // The default quaternion is all zeros, which is no rotation; it must be read as the
        // identity.
        var thing = new SceneObject { LocalRotation = default };
        Assert.That(thing.LocalRotation, Is.EqualTo(Quaternion.Identity));
        Assert.That(Rotation.Look(default), Is.EqualTo(Quaternion.Identity));
        thing.Rotation = default;
        Assert.That(thing.Rotation, Is.EqualTo(Quaternion.Identity));
    }

    [Test]
    public void World_placement_survives_a_new_parent()
    {
        var parent = new SceneObject { LocalPosition = new Vector3(10, 0, 5), LocalEuler = new Vector3(0, 90, 0), LocalScale = new Vector3(2) };
        var child = new SceneObject { Position = new Vector3(1, 2, 3), Euler = new Vector3(0, 30, 0) };
        // The world placement is kept, so the local one is recalculated: the offset (-9, 2, -2),
        // turned back by 90 degrees and halved, gives (1, 1, -4.5), with a local turn of -60
        // degrees and a scale of a half.
        child.SetParent(parent);
        Close(child.Position, new Vector3(1, 2, 3));
        Close(child.Euler, new Vector3(0, 30, 0), 0.01f);
        Close(child.WorldScale, Vector3.One);
        parent.LocalPosition += Vector3.UnitX;
        Close(child.Position, new Vector3(2, 2, 3));
        Close(parent.ToLocal(parent.ToWorld(new Vector3(4, 5, 6))), new Vector3(4, 5, 6));
        // The child already hangs below the parent, so this would close a circle.
        Assert.Throws<ArgumentException>(() => parent.SetParent(child));
    }

    [Test]
    public void Matrices_multiply_as_written()
    {
        var matrix = Matrix.Translation(new Vector3(1, 2, 3)) * Matrix.Scaling(new Vector3(2));
        // The right factor acts first: (1, 1, 1) is doubled and then moved to (3, 4, 5). The other
        // order would give (4, 6, 8). The translation sits in the last column.
        Close(matrix.Point(Vector3.One), new Vector3(3, 4, 5));
        Assert.That(matrix[0, 3], Is.EqualTo(1));
        Assert.That((matrix * matrix.Inverse)[0, 0], Is.EqualTo(1).Within(1e-5));
    }

    /// <summary>The interface stands a thousand units away in a scale of a thousandth, where the world's numbers are coarse.</summary>
    [Test]
    public void A_widget_that_changes_its_panel_keeps_its_numbers()
    {
        var root = new SceneObject("UI Root") { LocalPosition = new Vector3(-1000, 0, 0), LocalScale = new Vector3(2 / 1440f) };
        var one = new SceneObject("one", root) { LocalPosition = new Vector3(10, 0, -500) };
        var other = new SceneObject("other", root) { LocalPosition = new Vector3(0, 40, -1000) };
        var widget = new SceneObject("widget", one) { LocalPosition = new Vector3(101, 57, 0) };
        // Twenty moves, an even number, bring the widget back to the panel it started in. Near
        // 1000 a float has steps of about 0.00006, which at this scale are about 0.04 local units,
        // far beyond the tolerance below. Placement taken through rounded world positions would
        // therefore fail.
        for (var i = 0; i < 20; i++)
            widget.SetParent(widget.Parent == one ? other : one);
        Assert.That(Vector3.Distance(widget.LocalPosition, new Vector3(101, 57, 0)), Is.LessThan(0.001f));
        Assert.That(Vector3.Distance(widget.LocalScale, Vector3.One), Is.LessThan(1e-5f));
    }
}
