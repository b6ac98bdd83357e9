/*
 * Follows the effects of a map from their registration to their place under the "sceEffect"
 * object. Add registers an effect with the manager, and Shown updates the manager while SmallWorld
 * delivers the bundles, then names the active children. The camera stage decides what is in view,
 * so it must run some frames after the followed object has moved.
 */
using System.Numerics;
using Engine;

namespace Client.Tests;

/// <summary>Smoke and fireflies of a map come and go with view, quality and settings.</summary>
[Fresh]
public class MapEffectTests
{
    private readonly SceneObject _holder = new("sceEffect");
    private SmallWorld _world = null!;
    private CameraStage _stage = null!;

    [SetUp]
    public void Begin()
    {
        _stage = new CameraStage();
        _world = new SmallWorld("");
        _stage.Rig.updateToValue(0.3f, 100, 0, 25, 29, 29, 29, true);
        foreach (var name in new[] { "near", "behind", "far", "always", "fine" })
            _world.Has($"/effects/scsEffects/{name}.ab", Bundle(name));
    }

    [TearDown]
    public void End() => _world.Dispose();

    /// <summary>
    /// The object is destroyed once its bytes are taken, so that only the loaded copy can turn up
    /// later.
    /// </summary>
    private static byte[] Bundle(string name)
    {
        var effect = new SceneObject(name);
        var writer = new BundleWriter();
        writer.Add(effect);
        var bytes = writer.ToBytes();
        effect.DestroyNow();
        return bytes;
    }

    private static void Add(string name, float z, int quality = 0, float radius = 2, float farthest = -1) =>
        CSceneEfxManager.getInstance().AddSceneEffect(new SceneNewEffectData
        {
            effect_id = name,
            srcCid = name,
            pos = new Vector3(0, 3, z),
            checkPos = new Vector3(0, 0, z),
            occ_type = quality,
            eff_radius = radius,
            force_hide_dist = farthest,
        });

    /// <summary>
    /// Bundles arrive over several frames, so 40 updates (0.8 seconds on the test's clock) pass
    /// before anybody looks. Names are sorted because files may arrive in another order.
    /// </summary>
    private string Shown()
    {
        for (var i = 0; i < 40; i++)
        {
            CSceneEfxManager.getInstance().onUpdate();
            _world.Steps(1);
        }
        return string.Join(" ", _holder.Children.Where(static child => child.Active).Select(static child => child.Name).Order());
    }

    [Test]
    public void They_come_and_go()
    {
        Add("near", 5);
        Add("behind", -60);
        Add("far", 20, farthest: 10);
        Add("always", -500, radius: 99999);
        Add("fine", 0, quality: 2);
        Assert.That(Shown(), Is.EqualTo("always fine near"));
        Assert.That(_holder.Find("near")!.Position, Is.EqualTo(new Vector3(0, 3, 5)));

        // An effect that was out of view at z = -60 appears when the camera comes to it.
        _stage.Followed.Position = new Vector3(0, 0, -60);
        _stage.Frames(2);
        Assert.That(Shown(), Does.Contain("behind"));
        _stage.Followed.Position = Vector3.Zero;
        _stage.Frames(2);

        // At quality 50 the effect of level 2 goes, and those of level 0 stay.
        PlayerData.getInstance().setSettingValue(SettingDefine.QUALITY_NUM, 50);
        CSceneEfxManager.getInstance().noticeSettingChange();
        Assert.That(Shown(), Is.EqualTo("always near"));

        CSceneEfxManager.getInstance().forceHide = true;
        Assert.That(Shown(), Is.Empty);
        CSceneEfxManager.getInstance().forceHide = false;
        Assert.That(Shown(), Is.EqualTo("always near"));

        CSceneEfxManager.getInstance().sceneEffectClear();
        Assert.That(Shown(), Is.Empty);
    }
}
