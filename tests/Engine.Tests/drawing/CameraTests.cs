/*
 * Tests how the camera converts between pixels, rays and the world, and the matrices that it hands
 * out. View sets up a moved and turned camera that fills only the right half of the window, so
 * that a forgotten offset, rotation or viewport shows up as a wrong number. Most checks go there
 * and back, or compare with a point straight ahead, whose place on the screen is known. Two of the
 * tests run for both the perspective and the flat projection.
 */
using System.Numerics;

namespace Engine.Tests;

[Fresh]
public class CameraTests
{
    private static Camera View(bool isFlat)
    {
        Screen.SetResolution(800, 400, fullScreen: false);
        var camera = new SceneObject("Main Camera") { Position = new Vector3(3, 2, -5), Euler = new Vector3(20, 30, 0) }.Add<Camera>();
        (camera.Orthographic, camera.OrthographicSize, camera.FieldOfView) = (isFlat, 4, 50);
        // The right half of 800 x 400 covers x from 400 to 800, so the middle of the view is at
        // pixel (600, 200).
        camera.Viewport = new Rect(0.5f, 0, 0.5f, 1);
        return camera;
    }

    [Test]
    public void Pixels_lead_into_the_world_and_back([Values] bool isFlat)
    {
        var camera = View(isFlat);
        // The third number is not a pixel but the distance along the camera's forward direction,
        // here 12.
        var pixel = new Vector3(650, 90, 12);
        var point = camera.ScreenToWorld(pixel);
        var ray = camera.ScreenRay(new Vector2(pixel.X, pixel.Y));
        // The point of the ray nearest to the converted one. It needs a direction of length 1, and
        // must fall on the point itself if both conversions agree.
        var onRay = ray.Origin + (ray.Direction * Vector3.Dot(point - ray.Origin, ray.Direction));
        Assert.Multiple(() =>
        {
            Assert.That(Vector3.Distance(camera.WorldToScreen(point), pixel), Is.LessThan(0.01f));
            Assert.That(Vector3.Distance(onRay, point), Is.LessThan(0.01f));
            Assert.That(Vector3.Dot(point - camera.Object.Position, camera.Object.Forward), Is.EqualTo(12).Within(0.001f));
            Assert.That(camera.WorldToScreen(camera.Object.Position - camera.Object.Forward).Z, Is.EqualTo(-1).Within(0.001f), "behind the camera");
        });
    }

    [Test]
    public void Corners_come_from_top_left_to_bottom_right()
    {
        var camera = View(isFlat: false);
        var corners = camera.Corners(10).Select(camera.WorldToScreen).Select(static corner => (MathF.Round(corner.X), MathF.Round(corner.Y)));
        // Pixels count from the bottom, so the upper corners have y = 400.
        Assert.That(corners, Is.EqualTo(new[] { (400f, 400f), (800f, 400f), (400f, 0f), (800f, 0f) }));
    }

    /// <summary>What mirrors and shadows calculate with: camera space looks along -z, and depth runs from -1 to 1.</summary>
    [Test]
    public void Matrices_can_be_taken_over_and_given_back([Values] bool isFlat)
    {
        var camera = View(isFlat);
        var (own, projection) = (camera.WorldToCamera, camera.Projection);
        var ahead = camera.Object.Position + (camera.Object.Forward * 7);
        Assert.Multiple(() =>
        {
            Assert.That(own.Point(ahead).Z, Is.EqualTo(-7).Within(0.001f));
            Assert.That(projection.Project(new Vector3(0, 0, -camera.Near)).Z, Is.EqualTo(-1).Within(0.001f));
            Assert.That(projection.Project(new Vector3(0, 0, -camera.Far)).Z, Is.EqualTo(1).Within(0.001f));
        });

        // The same view from a step to the right.
        camera.WorldToCamera = Matrix.Translation(new Vector3(-1, 0, 0)) * own;
        // The point lies straight ahead and was at the middle, x = 600. Moving the world by -1 in
        // camera space shifts it to the left.
        Assert.That(camera.WorldToScreen(ahead).X, Is.LessThan(600));
        camera.ResetWorldToCamera();
        // After the reset the matrix follows the object again, so the point is back in the middle.
        Assert.That(camera.WorldToScreen(ahead).X, Is.EqualTo(600).Within(0.01f));
    }
}
