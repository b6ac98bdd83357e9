using System.Numerics;
using Engine;

namespace Client.Tests;

/// <summary>The scene's skeleton as the game has it, a thing that the camera follows, and a clock that the test turns.</summary>
internal sealed class CameraStage
{
    private const double FrameSeconds = 0.02;

    private double _now;

    public CameraStage()
    {
        Log.ToConsole = false;
        Clock.Source = () => _now;
        var main = new SceneObject("Main Camera");
        Camera = main.Add<Camera>();
        BuildSceneUtil.buildScene();
        var holder = ContainerUtil.getConainer("camRoot2")!;
        holder.SetLocal(Vector3.Zero, Quaternion.Identity, Vector3.One);
        main.SetParent(holder, keepWorld: false);
        // As far from the world as the game puts them, or rays through the interface would meet walls.
        ContainerUtil.getConainer("UI Root")!.Position = new Vector3(-1000, 0, 0);
        new GameWorld().initClickLayer();

        Rig.init();
        Rig.SetFollowTarget(Followed);
        Frames(1);
    }

    public Camera Camera { get; }

    public SceneObject Followed { get; } = new("role");

    public CameraControl Rig => CameraControl.Instance;

    public HoverController Orbit => Rig.cameraViewHandle!.hc;

    public void Frames(int count)
    {
        for (; count > 0; count--)
        {
            _now += FrameSeconds;
            FrameTimerManager.getInstance().frameHandle();
            Loop.Frame();
        }
    }

    public static SceneObject Wall(Vector3 place, Vector3 size, int layer = 10)
    {
        var wall = new SceneObject("wall") { Layer = layer, Position = place };
        wall.Add<BoxCollider>().Size = size;
        return wall;
    }
}
