/*
 * Keeps the whole list as light records with fixed places and lends cells only to those that touch
 * the visible rectangle. setArrayData lays the records out; after that, drag steps and the spring
 * back move the content through setCurContainerPos into updateViewItem, which takes cells from
 * records that left and gives them to those that came in. A cell is thus either on one record or
 * in hideList. DragListCell is the base of the cells and refills its widgets only when it gets
 * another item.
 */
using System.Numerics;
using System.Reflection;
using Engine;

namespace Client;

/// <summary>
/// Shows a list of any length with no more cells than one sees: what scrolls out at one end comes in again at the other with the next
/// item. First <see cref="setListCell"/>, then <see cref="setArrayData"/>.
/// </summary>
public sealed class DragList : DragContainer
{
    /// <summary>
    /// Switched off cells that still hold the last item they showed, so the same item can return
    /// without a refill.
    /// </summary>
    private readonly List<DragListCell> hideList = [];
    private readonly List<ShowCellData> showCellList = [];

    // Makes a row.
    private ConstructorInfo? ct1;

    private int _cellWidth, _cellHeight, _perLine = 1;

    public DragList(SceneObject? go, Vector4 rect, int dragType) : base(go, rect, dragType)
    {
    }

    private sealed class ShowCellData(object data, int posX, int posY)
    {
        public readonly object data = data;
        public readonly int posX = posX;
        public readonly int posY = posY;

        /// <summary>Only while it shows.</summary>
        public DragListCell? cell;
    }

    /// <param name="cellType">A kind of <see cref="DragListCell"/> that is made with the scene object above it.</param>
    public void setListCell(Type cellType, int cellHeight, int cellWidth, int perLine)
    {
        // GetConstructor finds only a public constructor that takes exactly one SceneObject, so a
        // type without one is refused here and not at its first cell.
        ct1 = cellType.IsSubclassOf(typeof(DragListCell)) ? cellType.GetConstructor([typeof(SceneObject)]) : null;
        if (ct1 == null)
            throw new ArgumentException($"{cellType} is no {nameof(DragListCell)} that can be made below a scene object.");
        (_cellHeight, _cellWidth, _perLine) = (cellHeight, cellWidth, Math.Max(perLine, 1));
    }

    public void setArrayData(IEnumerable<object> items)
    {
        clearList();
        foreach (var item in items)
        {
            // The count so far is the index: at three per line, item 4 gets row 1, column 1, one
            // width to the right and one height down.
            var (row, column) = Math.DivRem(showCellList.Count, _perLine);
            showCellList.Add(new ShowCellData(item, column * _cellWidth, -row * _cellHeight));
        }
        // The new limits must stand before checkPosFix compares with them: after a longer list the
        // content may lie beyond the end and has to spring back.
        updateSize();
        updateViewItem();
        checkPosFix();
    }

    public void clearList()
    {
        foreach (var item in showCellList)
            Hide(item);
        showCellList.Clear();
    }

    public override void updateSize()
    {
        // Only cells in view exist, so measuring widgets as the base does would miss the rest. The
        // division rounds up: 7 items at 3 per line give (7 + 2) / 3 = 3 lines.
        var rows = (showCellList.Count + _perLine - 1) / _perLine;
        SetExtent(rows * (MovesUpAndDown ? _cellHeight : _cellWidth));
    }

    public override void setCurContainerPos(float pos)
    {
        base.setCurContainerPos(pos);
        updateViewItem();
    }

    public void updateViewItem()
    {
        // First all that go, so that those that come can take their cells.
        foreach (var item in showCellList)
        {
            if (item.cell != null && !IsInView(item))
                Hide(item);
        }
        foreach (var item in showCellList)
        {
            if (item.cell == null && IsInView(item))
                Show(item);
        }
    }

    private void Hide(ShowCellData item)
    {
        if (item.cell == null)
            return;
        item.cell.setEnable(false);
        hideList.Add(item.cell);
        item.cell = null;
    }

    private void Show(ShowCellData item)
    {
        var cell = item.cell = createCellItem();
        cell.setData(item.data);
        cell.setLocation(item.posX, item.posY);
    }

    private DragListCell createCellItem()
    {
        if (hideList.Count == 0)
            return (DragListCell)ct1!.Invoke([container]);
        var cell = hideList[0];
        hideList.RemoveAt(0);
        cell.setEnable(true);
        return cell;
    }

    private bool IsInView(ShowCellData item)
    {
        // Touching counts as in view: in an area from -150 to 150, a cell of height 50 with its
        // middle at -175 has its top at -150 and stays, at -176 it goes.
        var (left, bottom, right, top) = EdgesOf(item);
        return _rect.X - (_rect.Z / 2) <= right && _rect.X + (_rect.Z / 2) >= left && _rect.Y - (_rect.W / 2) <= top && _rect.Y + (_rect.W / 2) >= bottom;
    }

    private (int Left, int Bottom, int Right, int Top) EdgesOf(ShowCellData item)
    {
        var middle = container.LocalPosition + new Vector3(item.posX, item.posY, 0);
        var (halfWidth, halfHeight) = (_cellWidth / 2, _cellHeight / 2);
        return ((int)(middle.X - halfWidth), (int)(middle.Y - halfHeight), (int)(middle.X + halfWidth), (int)(middle.Y + halfHeight));
    }

    public override void checkClick()
    {
        if (UiRoot.Camera is not { } camera)
            return;
        var point = content!.ToLocal(camera.ScreenToWorld(new Vector3(Input.MousePosition, 0)));
        // The comparisons are strict, so a tap exactly on the border of two cells hits neither.
        // The search is over before the cell is told, so its handler may refill the list.
        var tapped = showCellList.Find(item => item.cell != null && EdgesOf(item) is var edges
            && point.X > edges.Left && point.X < edges.Right && point.Y > edges.Bottom && point.Y < edges.Top);
        tapped?.cell!.onCellClick();
    }

    public void updateListSelected()
    {
        foreach (var item in showCellList)
            item.cell?.updateSelected();
    }

    public override void dispose()
    {
        base.dispose();
        // Moves the cells that still show into hideList, so the one loop below reaches them all.
        clearList();
        foreach (var cell in hideList)
            cell.dispose();
        hideList.Clear();
    }
}

/// <summary>Shows one item of a <see cref="DragList"/>, and later others.</summary>
public abstract class DragListCell : DisplayObject
{
    protected object? _data;

    /// <summary>
    /// buildShowItem runs before the constructor body of a derived cell, so it can't use what that
    /// body sets.
    /// </summary>
    protected DragListCell(SceneObject go) : base(go) => buildShowItem();

    public void setData(object item)
    {
        // Compares references: an item changed in place is not filled in again, only its selection
        // is refreshed. An override of doSetData has to store _data, or this check can't recognise
        // the item.
        if (!ReferenceEquals(item, _data))
            doSetData(item);
        updateSelected();
    }

    /// <summary>Fills the widgets.</summary>
    public virtual void doSetData(object item) => _data = item;

    /// <summary>Shows whether the item is chosen.</summary>
    public virtual void updateSelected()
    {
    }

    public virtual void onCellClick()
    {
    }
}
