/*
 * Puts UIEffect models into a Stage's window and checks that they load, change, go back to the
 * pool and go away without leaving traces. Make asks for a model, which arrives some frames later;
 * Load runs frames until Model finds it below the effect. Look writes down a model's visible state
 * as text, so that two moments can be compared, and IsHeld tells whether a model's resource still
 * has users. Tests of drawing order need a loaded Card, whose draw call gives the queue that the
 * effects are measured against.
 */
using System.Text;
using Engine;

namespace Client.Tests;

/// <summary>Models and particles in windows, and what becomes of them when things happen in an unusual order.</summary>
[Fresh]
public class EffectTests
{
    private const string Goblin = "/model/goblin";
    private const string Portal = "/model/chuansong";

    private readonly Stage _stage = new();

    /// <summary>
    /// The model's name is the last part of its url: "/model/goblin" asks for "goblin", and Model
    /// looks for the same name.
    /// </summary>
    private UIEffect Make(string url = Goblin) => UICreate.createUIEffect(_stage.Window, url, url.Split('/')[^1], 0, 0);

    /// <summary>
    /// Null while the load is under way, and also once the effect has lost its content.
    /// </summary>
    private static SceneObject? Model(UIEffect effect, string url = Goblin) => effect.mainContent?.Find(url.Split('/')[^1]);

    private SceneObject Load(UIEffect effect, string url = Goblin)
    {
        // Each try runs one frame and gives other threads a millisecond to read. After 3000 tries
        // the test fails with the errors so far instead of hanging.
        for (var tries = 0; Model(effect, url) == null; tries++)
        {
            Assert.That(tries, Is.LessThan(3000), $"{url} does not come\n{string.Join('\n', _stage.Errors)}");
            _stage.Frames(1);
            Thread.Sleep(1);
        }
        return Model(effect, url)!;
    }

    private AtlasImage Card(int depth = 0)
    {
        var card = UICreate.createUIAtlasImage(_stage.Window, "iconantlas1", "card", 0, 0, 100, 100);
        card.setDepth(depth);
        _stage.Load(card);
        return card;
    }

    private static bool IsHeld(string url)
    {
        var resource = LoadManager.getInstance().getResource(UrlManager.fixFileSuffix(url), "test")!;
        // Asking for the resource under "test" makes this method a user itself, so it gives it
        // back before it looks for others.
        resource.returnTo("test");
        return resource.haveEle();
    }

    /// <summary>All that effects change of a model.</summary>
    private static string Look(SceneObject model) => string.Join('\n', model.GetAll<Renderer>(inactive: true).Select(static part =>
        $"{part.Object.Name} {part.Object.Active} {string.Join(' ', part.Materials.Select(static material => $"{material!.Shader!.Name} {material.RenderQueue}"))} "
        + (part is ParticleSystem particles ? $"{particles.Loops} {particles.Scaling} {particles.Object.LocalScale}" : "")))
        + model.Get<Animator>()?.GetInteger("action");

    [TestCase("disposed")]
    [TestCase("used after its end")]
    [TestCase("closed")]
    [TestCase("cleared")]
    [TestCase("destroyed")]
    [TestCase("changed")]
    public void A_load_that_ends_late_leaves_nothing(string meanwhile)
    {
        var below = Card();
        var effect = Make();
        // Set while no model is there yet, so a late load would also find an order waiting to be
        // applied.
        effect.SetRenderQueue(below, 1, UIEffect.JustOne);
        // Only the portal may report back. If the abandoned goblin did, no portal would be found
        // and this would fail.
        effect.callBack = late => Assert.That(Model(late, Portal), Is.Not.Null);
        switch (meanwhile)
        {
            case "disposed":
                effect.dispose();
                break;
            case "used after its end":
                effect.dispose();
                // A disposed effect must not start a new load.
                effect.setUrl(Goblin, "goblin");
                break;
            case "closed":
                _stage.CloseWindow();
                break;
            case "cleared":
                effect.setUrl("", "goblin");
                break;
            case "destroyed":
                effect.mainContent!.DestroyNow();
                break;
            default:
                effect.setUrl(Portal, "chuansong");
                Load(effect, Portal);
                break;
        }
        // Who asks later hears later.
        var witness = Make();
        Load(witness);
        witness.dispose();
        Assert.That((IsHeld(Goblin), Model(effect), Scenes.FindObject("goblin")), Is.EqualTo((false, (SceneObject?)null, (SceneObject?)null)));
        _stage.Frames();
        Assert.That(_stage.Errors, Is.Empty);
    }

    [TestCase(Goblin)]
    [TestCase(Portal)]
    public void A_model_used_again_looks_as_new(string url)
    {
        var first = Make(url);
        var model = Load(first, url);
        var look = Look(model);
        // With this set, closing the window keeps the model for the next effect, which must get
        // the very same object.
        first.circulate = true;
        first.setGray(true);
        first.setAction(0, 2);
        // Asks for the opposite of what the particles do now, so that something changes whether
        // they loop or not.
        first.setLoop(!first.mainContent!.GetAll<ParticleSystem>(inactive: true).Exists(static particles => particles.Loops));
        first.SetRenderQueue(Card(), 5, UIEffect.JustOne);
        // Without this the comparison at the end would also pass if none of the changes had taken
        // hold.
        Assert.That(Look(model), Is.Not.EqualTo(look));
        _stage.CloseWindow();

        var second = Make(url);
        Assert.That(Load(second, url), Is.SameAs(model));
        Assert.That(Look(model), Is.EqualTo(look));
        // The action given to the first effect may have left something to do at the end of a
        // motion; this message must not set it off for the second.
        model.Send("OnExitAnimation");
        Assert.That(Look(model), Is.EqualTo(look), "the first owner's wish for the end of a motion");
    }

    [TestCase(false)]
    [TestCase(true)]
    public void Grey_and_back_with_all_that_hangs_on_the_model(bool alsoParticles)
    {
        // Gives the client a tiny configuration in which the goblin carries an effect "aura", the
        // portal model hung on "base". That puts particles below a model that is itself drawn in
        // grey.
        LuaManager.getInstance().onDecompress("base.lua", Encoding.UTF8.GetBytes("""
            local rows = { goblin = { effects = { "aura" } }, aura = { hang = "base", floder = "/model", fileName = "chuansong", modelName = "chuansong" } }
            local function find(_, row, key, i) local value = (rows[row] or {})[key] return i and value and value[i] or value end
            function getConfigInLuaContain(_, row, key) return rows[row] ~= nil and (key == nil or rows[row][key] ~= nil) end
            getConfigInLua, getConfigInLuaInt = find, function() return 0 end
            function getConfigInLuaLen(...) return #(find(...) or {}) end
            """));
        LuaManager.getInstance().buildLua();
        var effect = Make();
        effect.setGrayShader("Transparent_Gray", alsoParticles);
        var model = Load(effect);
        // The aura loads on its own after the goblin, so the look is taken only when its particles
        // are there.
        for (var tries = 0; tries < 3000 && model.GetAll<ParticleSystem>().Count == 0; tries++)
        {
            _stage.Frames(1);
            Thread.Sleep(1);
        }
        var look = Look(model);
        effect.setGray(true);
        // The second call must not take the grey materials for the original ones, or the way back
        // would end in grey.
        effect.setGray(true);
        // Counts active particles only: when they are not to turn grey, they are hidden for as
        // long as the model is.
        Assert.That(model.GetAll<ParticleSystem>().Count > 0, Is.EqualTo(alsoParticles));
        Assert.That(model.GetAll<Renderer>().SelectMany(static part => part.Materials).Select(static material => material!.Shader!.Name), Is.All.EndsWith("_Gray"));
        effect.setGray(false);
        Assert.That(Look(model), Is.EqualTo(look));
        Assert.That(_stage.Errors, Is.Empty);
        LuaManager.getInstance().dispose();
    }

    [Test]
    public void It_keeps_its_order_and_its_place_between_two_widgets()
    {
        var (effect, card) = (Make(Portal), Card());
        var model = Load(effect, Portal);
        var materials = model.GetAll<Renderer>().Select(static part => part.Materials[0]!).ToArray();
        // NormalSort keeps the order of these queues but closes the gaps: the lowest goes to 2
        // above the card, both 3000 to 3 and 3100 to 4. JustOne puts all four on 2.
        int[] own = [2000, 3000, 3000, 3100];
        foreach (var (material, queue) in materials.Zip(own))
            material.RenderQueue = queue;
        effect.SetRenderQueue(card, 2, UIEffect.NormalSort);
        Assert.That(Above(), Is.EqualTo(new[] { 2, 3, 3, 4 }));

        // A label below the card needs a draw call before it and pushes the card's queue up, and
        // the effect has to move along.
        UICreate.createLabel(_stage.Window, "below", 0, 0, 100, 30, 20).setDepth(-1);
        var before = card.widget!.DrawCall!.RenderQueue;
        _stage.Frames(4);
        Assert.That(card.widget.DrawCall.RenderQueue, Is.GreaterThan(before));
        Assert.That(Above(), Is.EqualTo(new[] { 2, 3, 3, 4 }), "at once, or it would show through for a moment");
        effect.SetRenderQueue(card, 2, UIEffect.JustOne);
        Assert.That(Above(), Is.EqualTo(new[] { 2, 2, 2, 2 }));

        IEnumerable<int> Above() => materials.Select(material => material.RenderQueue - card.widget!.DrawCall!.RenderQueue);
    }

    [Test]
    public void Its_time_begins_with_each_load()
    {
        var (card, effect) = (Card(), Make());
        effect.SetRenderQueue(card, 1, UIEffect.JustOne);
        effect.setAutoDisposeTime(3);
        Load(effect);
        _stage.Seconds(2);
        effect.setUrl(Portal, "chuansong");
        Load(effect, Portal);
        // Four seconds have passed since the first load, more than the limit of 3, but only two
        // since the second. The effect lives on, and goes after two more.
        _stage.Seconds(2);
        Assert.That(Model(effect, Portal), Is.Not.Null);
        _stage.Seconds(2);
        Assert.That((effect.isDispose, IsHeld(Portal)), Is.EqualTo((true, false)));
    }
}
