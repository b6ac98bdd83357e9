/*
 * Builds the fixed objects of the first scene: the interface root with its camera, the camera rig,
 * a panel for things and the pool. CodeUpdate calls buildScene before it adds GameEnter, so later
 * code finds these containers ready.
 */
using System.Numerics;
using Engine;

namespace Client;

/// <summary>The skeleton of the scene: the named containers in which everything else is put.</summary>
public static class BuildSceneUtil
{
    // Everything but the interface: the plain layers, things, scene models and what throws shadows.
    private const int MainCameraLayers = 0x1217;

    public static void buildScene()
    {
        var main = Scenes.FindObject("Main Camera") ?? throw new InvalidOperationException("The first scene has no \"Main Camera\".");
        var mainCamera = main.Get<Camera>()!;
        (mainCamera.Background, mainCamera.CullingMask) = (Color.Black, ShadowMananger.shadowLayer | MainCameraLayers);
        main.GetOrAdd<AudioListener>();

        var root = new SceneObject("UI Root") { Layer = UiRoot.LayerNumber };
        root.Add<UiRoot>();
        root.Add<UiPanel>();
        root.Add<RigidBody>();
        // This camera draws only the interface layer. It clears depth but not colour, so the
        // interface appears over the main camera's picture.
        var camera = new SceneObject("Camera", root).Add<Camera>();
        (camera.ClearMode, camera.Orthographic, camera.OrthographicSize) = (CameraClear.Depth, true, 1);
        (camera.CullingMask, camera.Near, camera.Far, camera.Depth) = (1 << UiRoot.LayerNumber, -10, 10, 1);
        UiRoot.Camera = camera;
        var container = new SceneObject("uiContainer", root);
        _ = new SceneObject("mapClick", root);

        var camRoot = new SceneObject("camRoot");
        var camRoot2 = new SceneObject("camRoot2", camRoot);
        // With its position zeroed, the main camera sits exactly on camRoot and moves along with
        // it.
        main.SetParent(camRoot, keepWorld: false);
        main.LocalPosition = Vector3.Zero;
        camRoot2.LocalPosition = new Vector3(0, -7, 8);
        camRoot2.LocalEuler = new Vector3(-38, -180, 180);

        var things = new SceneObject("Thing").Add<UiPanel>();
        (things.Depth, things.StartingQueue) = (3500, 3500);
        addPoolUi();
        WindowMananger.getInstance().updateScreen();
        if (Scenes.FindObject(EnterBackTexture.NodeName) == null)
            new SceneObject(EnterBackTexture.NodeName, container).Add<EnterBackTexture>();
    }

    /// <summary>
    /// May be called repeatedly: once pool_ui is registered as a container, nothing more is made.
    /// </summary>
    public static void addPoolUi()
    {
        if (ContainerUtil.getConainer("pool_ui") != null)
            return;
        var pool = new SceneObject("pool_ui");
        pool.Add<UiPanel>();
        ContainerUtil.addConainer(pool);
    }

    public static void DestoryBackTextureTex() => EnterBackTexture.Remove();
}
