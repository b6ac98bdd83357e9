/*
 * Checks how picture effects, the live shadow and mirrors behave when they are driven by MsgUtil
 * events, by Lua calls to LuaUtil.setValue, or through their own properties. Begin builds the
 * scene, the containers and a Lua state before a test, and the tests then find most of their
 * objects by container name. Tests that depend on drawing open an Offscreen window and run
 * Loop.Frame or Offscreen.Picture before they look at the result, because targets and textures
 * change only while frames are drawn. End disposes the Lua state and the user folder.
 */
using System.Numerics;
using Engine;

namespace Client.Tests;

/// <summary>Effects over the whole picture, the live shadow, and mirrors, as scripts and maps use them.</summary>
[Fresh]
public class PictureEffectTests
{
    private LuaState _lua = null!;
    private readonly UserFolder _folder = new();
    private SceneObject _interface = null!;

    [SetUp]
    public void Begin()
    {
        new SceneObject("Main Camera").Add<Camera>();
        BuildSceneUtil.buildScene();
        ContainerUtil.addConainer(new SceneObject("postEffect"));
        // The test adds no "Camera" container itself, so this lookup has to come after the scene
        // is built.
        _interface = ContainerUtil.getConainer("Camera")!;
        PostEffectManager.getInstance().init();
        _lua = new LuaState(static _ => null);
        _lua.Start();
    }

    [TearDown]
    public void End()
    {
        _lua.Dispose();
        _folder.Dispose();
    }

    [Test]
    public void Events_switch_the_effects_of_the_interface()
    {
        // Removing an effect that was never added must not create it.
        MsgUtil.callFunc("REMOVE_POST_EFFECT", 2);
        Assert.That(_interface.Get<WaterWaveEffect>(), Is.Null);
        MsgUtil.callFunc("ADD_POST_EFFECT", 1.0);
        MsgUtil.callFunc("ADD_POST_EFFECT", "1");
        MsgUtil.callFunc("ADD_POST_EFFECT", 7);
        // Single() throws unless exactly one effect is there, so the two spellings of 1 and the 7
        // may together leave just one component.
        Assert.That(_interface.GetAll<PostEffectBase>().Single().Enabled);
        MsgUtil.callFunc("REMOVE_POST_EFFECT", 1);
        // Removal switches the component off but leaves it on the object, which is why Single()
        // still finds it.
        Assert.That(_interface.GetAll<PostEffectBase>().Single().Enabled, Is.False);
    }

    [Test]
    public void Scripts_set_only_the_glow_that_they_name()
    {
        // Two values have the wrong type on purpose: the text 'x' arrives as 0 and the text 'true'
        // as false, yet both settings count as named and are on.
        _lua.Run("LuaUtil.setValue(55, { bl_intensity = 2, bl_threshold = 'x', bl_fastMode = 'true', bl_color = { 1, 0.5, 0, 1 } })");
        var bloom = ContainerUtil.getConainer("postEffect")!.Get<PostVolume>()!.Profile!.Bloom!;
        Assert.Multiple(() =>
        {
            Assert.That(bloom.Intensity, Is.EqualTo(new PostSetting<float>(true, 2)));
            Assert.That(bloom.Threshold, Is.EqualTo(new PostSetting<float>(true, 0)), "no number counts as 0");
            Assert.That(bloom.FastMode, Is.EqualTo(new PostSetting<bool>(true, false)));
            Assert.That(bloom.Color.Value, Is.EqualTo(new Color(1, 0.5f, 0)));
            Assert.That(bloom.Diffusion.IsOn, Is.False);
        });
        // A later call replaces the earlier one instead of adding to it: intensity and colour are
        // not named here, so they go off again.
        _lua.Run("LuaUtil.setValue(55, { bl_diffusion = 3 })");
        Assert.That((bloom.Intensity.IsOn, bloom.Color.IsOn, bloom.Diffusion.Value), Is.EqualTo((false, false, 3f)));
    }

    [Test]
    public void A_still_picture_is_taken_once()
    {
        using var window = Offscreen.Open(64, 32);
        var camera = Camera.Main!;
        var render = new Action(() => _lua.Run("LuaUtil.setValue(56, { camGo = ContainerUtil.getConainer('Main Camera'), postType = 2, w = 16, h = 8 })"));
        render();
        Loop.Frame();
        var component = camera.Object.Get<CameraPostRender>()!;
        // After one frame the component has switched itself off and the camera has no target, so
        // it draws to the window again.
        Assert.That((component.Enabled, camera.Target), Is.EqualTo((false, (RenderTexture?)null)));
        render();
        Assert.That(component.Enabled, "a later call takes the next one");
    }

    /// <summary>Or the whole world is squeezed when the player changes the window.</summary>
    [Test]
    public void A_camera_that_draws_through_a_shader_follows_the_window()
    {
        using var window = Offscreen.Open(64, 32);
        _lua.Run("LuaUtil.setValue(56, { camGo = ContainerUtil.getConainer('Main Camera'), postType = 0 })");
        Loop.Frame();
        Screen.SetResolution(32, 64, false);
        var seen = (0, 0);
        // A pass without a target keeps the size seen before, so it cannot wipe the result.
        Camera.BeforeRendering = camera => seen = camera.Target is { } target ? (target.Width, target.Height) : seen;
        // Only the size recorded last is compared, so the target may still be 64 x 32 in the first
        // of these two frames.
        Loop.Frame();
        Loop.Frame();
        Assert.That(seen, Is.EqualTo((32, 64)));
    }

    [Test]
    public void The_live_shadow_listens_only_while_it_is_on()
    {
        var told = 0;
        MsgUtil.addEventListener("SHADOW_STATE_CHANGE", _ => told++);
        var shadow = ShadowMananger.instance;
        // While the shadow is off this call must not reach the shader, so the global stays 0.
        shadow.updateGray(35);
        Assert.That(Shader.GetGlobal("_shadowDark").X, Is.Zero);
        shadow.shadowState = true;
        Assert.That(shadow.matVP, Is.Not.EqualTo(default(Matrix)), "it falls before anybody moves");
        shadow.shadowState = true;
        shadow.updateGray(35);
        // The argument is in hundredths: 35 becomes 0.35.
        Assert.That(Shader.GetGlobal("_shadowDark").X, Is.EqualTo(0.35f));
        // The state was set to true twice, and still there may be just one shadow camera.
        Assert.That(ContainerUtil.getConainer("camRoot")!.Children.Count(static child => child.Name == "shadowCam"), Is.EqualTo(1));
        shadow.shadowState = false;
        // The count of 3 matches the three assignments of shadowState, the repeated true included.
        Assert.That((Shader.GetGlobal("_showShadow").X, told), Is.EqualTo((0f, 3)));
    }

    /// <summary>A red thing above a mirror shows in the lower half of the picture, and what lies under the mirror does not.</summary>
    [Test]
    public void Mirrors_show_the_world_on_its_head()
    {
        using var window = Offscreen.Open(64, 64);
        SceneLook.Grading = 0;
        var camera = Camera.Main!;
        // Without a parent, nothing above the camera in the scene can move or turn it while the
        // picture is taken.
        camera.Object.SetParent(null);
        camera.Object.Position = new Vector3(0, 2, -6);
        camera.Object.LookAt(Vector3.Zero);
        camera.ClearMode = CameraClear.Color;
        var mirror = Plate(0, 1, "Mirror", Color.White);
        mirror.Object.Add<MirrorReflection>();
        Plate(2, 1.5f, "Unlit/Transparent Colored", new Color(1, 0, 0));
        Plate(-6, 9, "Unlit/Transparent Colored", new Color(0, 0, 1));
        Offscreen.Picture("mirror");
        // The mirror's material gets this texture during drawing, so it can be read only after the
        // picture has been taken.
        var seen = mirror.Materials[0]!.GetTexture("_ReflectionTex") as RenderTexture;
        var colors = seen!.Read();
        // The whole column is searched, so the exact row in which the red plate appears does not
        // matter.
        var all = Enumerable.Range(0, 256).Select(row => colors.GetPixel(128, row)).ToArray();
        Assert.That(all.Any(static color => color.R > 0.9f && color.B < 0.1f), "the red plate");
        Assert.That(all.All(static color => color.B < 0.5f), "nothing from below");

        static MeshRenderer Plate(float height, float size, string shader, Color color)
        {
            var plate = new SceneObject("plate") { Position = new Vector3(0, height, 2), LocalScale = new Vector3(size) }.Add<MeshRenderer>();
            plate.Mesh = Primitive.Mesh(PrimitiveKind.Quad);
            plate.SharedMaterials = [new Material(shader) { MainColor = color }];
            return plate;
        }
    }
}
