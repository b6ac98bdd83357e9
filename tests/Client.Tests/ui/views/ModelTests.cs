/*
 * Puts UIModelTexture, QuorUIManager and the mask widget through what scripts do to them, and
 * reads the outcome from the scene: cameras, children, angles and render queues. Every test makes
 * its own Stage, which supplies the window, the finger and the passing of frames, and checks at
 * its end that the stage has gathered no errors. Nothing moves by itself, so a step that works
 * over time needs Frames or Seconds before its result is read. What loads in the background also
 * needs real time, hence the loops that sleep.
 */
using System.Numerics;
using Engine;

namespace Client.Tests;

/// <summary>Heroes in windows: drawn, turned by a finger, and gone without a trace.</summary>
[Fresh]
public class ModelTests
{
    [Test]
    public void A_model_as_a_picture_is_drawn_turns_and_goes()
    {
        using var window = Offscreen.Open(360, 720);
        var stage = new Stage();
        // Counted before the model exists, so that the later checks hold whatever cameras the
        // stage has: one more while the model lives, the same number after dispose.
        var cameras = Camera.All.Count;
        var model = new UIModelTexture();
        model.init(stage.Window, new Vector2(0, 100), new Vector2(300.7f, 400.2f), 2, new Vector3(0, 180, 0), new Vector2(0, -420), 500);
        model.setUrl("/model/elder", "elder");
        model.setRotEnable(true, 0, 0, 300, 400, 5);
        // Loading runs beside the frames, so each round gives it one frame and 5 ms. After 1000
        // rounds the loop gives up silently, and the comparison of pixels below has to fail
        // instead.
        for (var tries = 0; tries < 1000 && model.uiEffect!.mainContent!.GetAll<Renderer>().Count == 0; tries++)
        {
            stage.Frames(1);
            Thread.Sleep(5);
        }

        var picture = Offscreen.Picture("model-as-picture");
        // The picture is 300 by 400 around (0, 100), so it reaches from -150 to 150 and from -100
        // to 300. The second point, (-140, 280), is just inside a corner, where no part of the
        // hero is expected.
        var (middle, edge) = (Stage.PointOf(stage.Window, 0, 100), Stage.PointOf(stage.Window, -140, 280));
        Assert.That(picture.GetPixel((int)middle.X, (int)middle.Y), Is.Not.EqualTo(picture.GetPixel((int)edge.X, (int)edge.Y)), "the hero before nothing");

        stage.Press(middle);
        // A finger that goes 50 to the left turns the root by +50 degrees. The 180 given to init
        // is not part of this angle.
        stage.Move(middle - new Vector2(50, 0));
        stage.Frames();
        stage.Release();
        Assert.That(model.root!.LocalEuler.Y, Is.EqualTo(50).Within(0.01));

        // A new size takes another camera, and what stood before the old one.
        model.resetRenderTextureSize(new Vector2(100, 100));
        // The count is still only one higher, so the old camera went when the new one came. The
        // root read here is the one from before the change, already destroyed.
        Assert.That((Camera.All.Count, model.root.IsDestroyed), Is.EqualTo((cameras + 1, true)));
        model.dispose();
        stage.Frames();
        Assert.That((Camera.All.Count, stage.Errors), Is.EqualTo((cameras, new List<string>())));
    }

    [Test]
    public void What_ends_late_or_in_the_middle_of_a_turn_harms_nobody()
    {
        var stage = new Stage();
        var model = new UIModelTexture();
        model.init(stage.Window, Vector2.Zero, new Vector2(300, 400), 2, Vector3.Zero, Vector2.Zero, 500);
        model.setRotEnable(true, 0, 0, 300, 400, 5);
        var middle = Stage.PointOf(stage.Window);
        stage.Press(middle);
        stage.Move(middle + new Vector2(20, 0));
        // Turning is switched off while the finger is still down, so the model has to let go of
        // the drag by itself.
        model.setRotEnable(false, 0, 0, 0, 0, 0);
        var turned = model.root!.LocalEuler;
        // Another 70 to the side must change nothing. That the angle was not zero before shows
        // that the first move did turn the model; otherwise equal angles would prove nothing.
        stage.Move(middle + new Vector2(90, 0));
        Assert.That((turned.Y != 0, model.root.LocalEuler), Is.EqualTo((true, turned)), "nobody hears the finger's release");
        stage.Release();

        stage.CloseWindow();
        // Made after the window has closed but before the model is disposed, so these widgets may
        // get objects that the model's window gave back. A dispose that still reached for those
        // would destroy them under their new owners.
        SimpleComponent[] next = [UICreate.createImage(stage.Window, null, 0, 0, 10, 10), UICreate.createUIAtlasImage(stage.Window, null, null, 0, 0, 10, 10)];
        model.dispose();
        stage.Frames();
        Assert.That(next.Select(static widget => widget.mainContent), Has.All.Matches<SceneObject>(static thing => thing.Exists()));
        Assert.That(stage.Errors, Is.Empty);
    }

    [Test]
    public void A_model_that_nobody_ended_serves_the_next_window()
    {
        var stage = new Stage();
        var model = new UIModelTexture();
        // The model is never disposed between rounds; only its window closes. Rounds 0 and 1 use
        // the long init, 2 and 3 the short one, so each is also run on a model that was used
        // before.
        for (var i = 0; i < 4; i++)
        {
            var frame = UICreate.createUIAtlasImage(stage.Window, null, null, 0, 0, 300, 400).mainContent!;
            Assert.That(frame.Children, Is.Empty, "the frame was used before, and shows no old model");
            if (i < 2)
                model.init(frame, Vector2.Zero, new Vector2(300, 400), 2, Vector3.Zero, Vector2.Zero, 500);
            else
                model.init(frame, Vector2.Zero, new Vector2(300, 400), 2);
            model.setRotEnable(true, 0, 0, 300, 400, 5);
            // Two of either would mean that init left the former picture standing, none that it
            // went on using objects outside this frame.
            Assert.That((frame.GetAll<Camera>().Count, frame.GetAll<UiTexture>().Count), Is.EqualTo((1, 1)));
            stage.CloseWindow();
        }
        Assert.That(stage.Errors, Is.Empty);
    }

    [Test]
    public void Objects_of_scripts_stay_above_the_widgets_of_their_panel()
    {
        var stage = new Stage();
        var manager = QuorUIManager.Instance;
        var (panel, things) = (stage.Window.Get<UiPanel>()!, new List<SceneObject>());
        for (var i = 0; i < 3; i++)
        {
            // The -1 leaves the choice of id to the manager, which counts up from 10000.
            things.Add(Primitive.Create(PrimitiveKind.Quad, stage.Window));
            manager.AddOrResert(things[i], i, -1, isNow: true);
        }
        Assert.That(things.Select(manager.GetId), Is.EqualTo(new[] { 10000, 10001, 10002 }));
        // The label comes after the objects were given their queues, so the panel now draws more
        // and their places no longer fit until the manager's next round.
        UICreate.createLabel(stage.Window, "more", 0, 0, 100, 30, 20);
        stage.Frames();
        Assert.That(Above(), Is.Not.EqualTo(new[] { 0, 1, 2 }), "in its own time, as nothing is urgent here");
        stage.Seconds(66);
        Assert.That(Above(), Is.EqualTo(new[] { 0, 1, 2 }));

        // Id 10001 belongs to things[1], which loses it and is left with -1, while 10000 becomes
        // free.
        manager.AddOrResert(things[0], 0, 10001, isNow: false);
        Assert.That(things.Select(manager.GetId), Is.EqualTo(new[] { 10001, -1, 10002 }), "one takes the other's place");
        things[0].DestroyNow();
        things[2].DestroyNow();
        stage.Seconds(66);
        Assert.That((manager.GetData(things[0]), manager.GetData(things[2]), stage.Errors), Is.EqualTo(((Quor_Data?)null, (Quor_Data?)null, new List<string>())));

        // Zero is the first queue behind the panel's own drawings. If the panel began at 3000 with
        // 2 draw calls, an object at 3003 would give 1.
        IEnumerable<int> Above() => things.Select(thing => thing.Get<MeshRenderer>()!.Materials[0]!.RenderQueue - panel.FirstQueueInUse - panel.DrawCallCount);
    }

    [Test]
    public void Scripts_can_lift_an_object_above_the_widgets_once()
    {
        var stage = new Stage();
        var (shown, alone) = (Primitive.Create(PrimitiveKind.Quad, stage.Window), Primitive.Create(PrimitiveKind.Quad));
        var hidden = Primitive.Create(PrimitiveKind.Quad, shown);
        // An inactive child tells the two methods apart: UpdateChildRenderQueueNow passes it over,
        // UpdateChildRenderQueueNowAll reaches it.
        hidden.Active = false;
        UICreate.createLabel(stage.Window, "text", 0, 0, 100, 30, 20);
        stage.Frames();
        var panel = stage.Window.Get<UiPanel>()!;
        var above = panel.FirstQueueInUse + panel.DrawCallCount;
        Assert.That((QuorUIManager.getRenderQueue(shown), QuorUIManager.getRenderQueue(alone), QuorUIManager.getRenderQueue(null)), Is.EqualTo((above, -1, -1)));

        var own = Queue(hidden);
        // With 0 as the last argument the queue is reckoned from the panel, 7 above its drawings.
        // With 3100 below, that number is taken as it is and the 7 is not added. An object outside
        // a panel keeps its queue either way.
        QuorUIManager.UpdateChildRenderQueueNow(shown, 7, 0);
        Assert.That((Queue(shown), Queue(hidden)), Is.EqualTo((above + 7, own)));
        QuorUIManager.UpdateChildRenderQueueNowAll(shown, 7, 3100);
        QuorUIManager.UpdateChildRenderQueueNow(alone, 7, 3100);
        Assert.That((Queue(shown), Queue(hidden), Queue(alone)), Is.EqualTo((3100, 3100, own)));
        shown.DestroyNow();
        foreach (var gone in new[] { null, shown })
        {
            QuorUIManager.UpdateChildRenderQueueNow(gone, 0, 3100);
            QuorUIManager.UpdateChildRenderQueueNowAll(gone, 0, 3100);
        }
        Assert.That(stage.Errors, Is.Empty);

        static int Queue(SceneObject thing) => thing.Get<MeshRenderer>()!.Materials[0]!.RenderQueue;
    }

    [Test]
    public void A_mask_follows_its_widget_through_the_drawings()
    {
        var stage = new Stage();
        var card = UICreate.createUIAtlasImage(stage.Window, "iconantlas1", "card", 0, 0, 100, 100);
        var mask = UICreate.createMask(stage.Window, 0, 0, 50, 50, 0);
        stage.Load(card);
        var piece = mask.mainContent!.Children[0];
        for (var tries = 0; tries < 1000 && !piece.Active; tries++)
        {
            stage.Frames(1);
            Thread.Sleep(5);
        }
        Assert.That(piece.Active, "the realm's material has come");
        mask.SetRenderQueue(card, 2);
        var material = piece.Get<MeshRenderer>()!.Materials[0]!;
        Assert.That(material.RenderQueue, Is.EqualTo(card.widget!.DrawCall!.RenderQueue + 2));
        // Depth -1 puts the label before the card, so the card's drawing moves back by one queue.
        // The mask has to follow without a second SetRenderQueue.
        UICreate.createLabel(stage.Window, "below", 0, 0, 100, 30, 20).setDepth(-1);
        var before = material.RenderQueue;
        stage.Frames();
        Assert.That(material.RenderQueue, Is.EqualTo(before + 1).And.EqualTo(card.widget.DrawCall.RenderQueue + 2));
        mask.dispose();
        stage.Frames();
        Assert.That(stage.Errors, Is.Empty);
    }
}
