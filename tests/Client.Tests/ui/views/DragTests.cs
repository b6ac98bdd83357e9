/*
 * Drives DragList and DragContainer through a Stage that plays the finger and the frames, and
 * checks positions, visible cells, taps and allocations. List builds a list of numbered entries,
 * Shown reads back which of them are visible, and Cell counts how many cells were made and which
 * were clicked. Positions grow as the list moves on, and a list at rest lies between minPos and
 * maxPos.
 */
using System.Numerics;
using Engine;

namespace Client.Tests;

/// <summary>Areas and lists whose content one moves with the finger.</summary>
[Fresh]
public class DragTests
{
    private readonly Stage _stage = new();

    /// <summary>
    /// Its counters are static because the list makes the cells itself from the type. An unchanged
    /// Made proves that cells were used again with new data.
    /// </summary>
    private sealed class Cell : DragListCell
    {
        public static readonly List<string> Heard = [];
        public static int Made;

        private TextField _text = null!;

        public Cell(SceneObject go) : base(go) => Made++;

        public override void buildShowItem()
        {
            _text = UICreate.createLabel(content, "", 0, 0, 90, 30, 20);
            _text.pivot = (int)UiPivot.Center;
        }

        public override void doSetData(object item)
        {
            base.doSetData(item);
            _text.text = (string)item;
        }

        public override void onCellClick() => Heard.Add((string)_data!);
    }

    /// <summary>
    /// With the default size three cells of 100 fill the width and four rows fill the height, so 30
    /// entries make ten rows, 600 more than fits.
    /// </summary>
    private DragList List(int items, int dragType = 1, float width = 300, float height = 400)
    {
        var list = new DragList(_stage.Window, new Vector4(0, 0, width, height), dragType);
        list.content!.Get<UiPanel>()!.Depth = 101;
        list.setListCell(typeof(Cell), 100, 100, 3);
        list.setArrayData(Enumerable.Range(0, items).Select(static i => $"{i}"));
        _stage.Frames();
        return list;
    }

    /// <summary>
    /// Sorted by number, since cells that are used again don't hang in the order of their entries.
    /// A visible cell without a number would make int.Parse throw.
    /// </summary>
    private static string Shown(DragList list) => string.Join(' ', list.container.GetAll<UiLabel>()
        .Select(static label => label.Text).OrderBy(int.Parse));

    /// <summary>
    /// The lower end is the offset, the upper one adds what doesn't fit: 15 entries make five rows,
    /// 500 - 400 = 100, so offset 150 gives 150 to 250. Sideways the same five lines overhang a
    /// width of 300 by 200, which takes -100 to 100.
    /// </summary>
    [TestCase(1, 2, 0, ExpectedResult = "0 0")]
    [TestCase(1, 12, 0, ExpectedResult = "0 0")]
    [TestCase(1, 15, 0, ExpectedResult = "0 100")]
    [TestCase(1, 15, 150, ExpectedResult = "150 250")]
    [TestCase(1, 2, 150, ExpectedResult = "150 150")]
    [TestCase(2, 15, -100, ExpectedResult = "-100 100")]
    public string A_list_goes_as_far_as_its_rows(int dragType, int items, float offset)
    {
        // Made empty and filled after the offset is set, so the range must be worked out again
        // with the new data.
        var list = List(0, dragType);
        list.setOffsetPos(offset, offset);
        list.setArrayData(Enumerable.Range(0, items).Select(static i => $"{i}"));
        return $"{list.minPos} {list.maxPos}";
    }

    [Test]
    public void A_list_follows_the_finger_and_springs_back()
    {
        // The window may be scaled.
        _stage.Window.LocalScale = new Vector3(1.5f);
        var list = List(30);
        list.setOffsetPos(-100, 150);
        list.setCurContainerPos(150);
        // At the lower end the view covers 0 to 400. The fifth row begins exactly at 400 and is
        // shown too, hence 15 entries.
        Assert.That(Shown(list), Is.EqualTo("0 1 2 3 4 5 6 7 8 9 10 11 12 13 14"), "what touches the edge shows");
        var made = Cell.Made;

        _stage.Press(Stage.PointOf(list.content!, 60, -150));
        _stage.Move(Stage.PointOf(list.content!, 60, 110));
        _stage.Frames(1);
        // The finger goes from -150 to 110, so 150 + 260 = 410 in the list's own units, whatever
        // the window's scale. The view then covers 260 to 660, which is rows 2 to 6 counted from
        // 0.
        Assert.That(list.getCurContainerPos(), Is.EqualTo(410).Within(0.5));
        Assert.That(Shown(list), Does.StartWith("6 7 8").And.EndsWith("18 19 20"));
        _stage.Move(Stage.PointOf(list.content!, 60, 1000));
        _stage.Release();
        Assert.That(list.getCurContainerPos(), Is.GreaterThan(1100));
        _stage.Seconds(2);
        // Ten rows less the view plus the offset: 1000 - 400 + 150 = 750.
        Assert.That((list.getCurContainerPos(), list.maxPos), Is.EqualTo((750, 750)));

        // A press holds what still runs back.
        list.setCurContainerPos(0);
        list.checkPosFix();
        _stage.Frames(3);
        _stage.Press(Stage.PointOf(list.content!));
        var held = list.getCurContainerPos();
        _stage.Frames(20);
        Assert.That(list.getCurContainerPos(), Is.EqualTo(held).And.InRange(1, 149));
        _stage.Release();
        _stage.Seconds(2);
        Assert.That((list.getCurContainerPos(), Cell.Made), Is.EqualTo((150, made)), "the first cells serve for all");

        list.dragable = false;
        _stage.Press(Stage.PointOf(list.content!));
        _stage.Move(Stage.PointOf(list.content!, 0, 100));
        _stage.Release();
        Assert.That(list.getCurContainerPos(), Is.EqualTo(150));
        Assert.That(_stage.Errors, Is.Empty);
    }

    [Test]
    public void Taps_reach_the_cell_under_the_finger()
    {
        var list = List(30);
        list.setOffsetPos(-100, 150);
        list.setCurContainerPos(250);
        // The list stands 100 past its start. A point 150 above the middle is 50 below the top, so
        // 150 into the list: row 1, middle column, entry 1 * 3 + 1 = 4. The second tap hits 340,
        // row 3, last column: 11. A way of 1.5 still counts as a tap, 3 does not.
        Tap(0, 150, 0);
        Tap(99, -40, 1.5f);
        Tap(0, 150, 3);
        Assert.That(Cell.Heard, Is.EqualTo(new[] { "4", "11" }), "not when it has moved");

        // A window may go while the finger is on it.
        _stage.Press(Stage.PointOf(list.content!));
        _stage.Window.DestroyNow();
        _stage.Frames();
        _stage.Release();
        Assert.That((list.isDispose, _stage.Errors), Is.EqualTo((true, new List<string>())));

        void Tap(float x, float y, float way)
        {
            _stage.Press(Stage.PointOf(list.content!, x, y));
            _stage.Move(Stage.PointOf(list.content!, x, y + way));
            _stage.Frames(1);
            _stage.Release();
            _stage.Seconds(1);
        }
    }

    [Test]
    public void Ten_thousand_entries_scroll_without_new_objects()
    {
        const int Frames = 400;
        const int SmallestObject = 24;
        var list = List(10_000);
        // The first pass lets cells and buffers that are made on demand come into being, so that
        // the second one measures scrolling alone.
        Scroll();
        var (made, before) = (Cell.Made, GC.GetAllocatedBytesForCurrentThread());
        Scroll();
        // The whole division allows fewer than 24 * 400 = 9600 bytes for the pass, so less than
        // one object a frame on average.
        Assert.That((GC.GetAllocatedBytesForCurrentThread() - before) / Frames, Is.LessThan(SmallestObject));
        Assert.That((Cell.Made, Shown(list)), Is.EqualTo((made, "438 439 440 441 442 443 444 445 446 447 448 449 450 451 452")));

        void Scroll()
        {
            for (var i = 0; i < Frames; i++)
            {
                list.setCurContainerPos(i * 37);
                _stage.Frames(1);
            }
        }
    }

    [Test]
    public void Content_of_any_kind_can_be_dragged()
    {
        var area = new DragContainer(_stage.Window, new Vector4(0, 0, 200, 100), DragContainer.Vertical);
        area.content!.Get<UiPanel>()!.Depth = 101;
        Assert.That((area.minPos, area.maxPos), Is.EqualTo((0, 0)), "nothing is in it");
        UICreate.createLabel(area.container, "", -100, 0, 500, 40, 20);
        // The label was hung in by hand, so the range is worked out on request. Here the width
        // counts: 500 less the area's 200 gives 300.
        area.resetSize();
        Assert.That((area.minPos, area.maxPos), Is.EqualTo((0, 300)).Within(0.01f));
        area.dispose();
        // A call after the end must do nothing and raise nothing.
        area.gotoTargetPos(50);
        _stage.Frames();
        Assert.That(_stage.Errors, Is.Empty);
    }
}
