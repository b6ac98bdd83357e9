/*
 * Builds one combat number as a row of pictures and takes it apart again for reuse. The add
 * methods only collect NumStruct entries, from left to right; buildNums then turns them into
 * sprites under the row's object. So numWidth must be set before addNum, and depth before
 * buildNums. returnPoolObject hands sprites and entries back and parks the row, and
 * checkCreateSceneObject wakes it for its next use. NumberMotions ties the end of a motion to the
 * return of its number.
 */
using System.Globalization;
using System.Numerics;
using Engine;

namespace Client;

/// <summary>A floating number: a row of pictures around one object that faces the camera.</summary>
public sealed class NumberSprite
{
    /// <summary>
    /// Commands 389 to 395 set values that are read when a motion starts, so numbers already flying
    /// keep theirs.
    /// </summary>
    private const string Atlas = "number";

    private readonly TextTweenDefine textDefine = TextTweenDefine.getInstance();
    private readonly List<NumStruct> contents = [];
    private readonly List<FlyNumSprite> list = [];
    private SceneObject? _mainContent;
    private int _depth;

    /// <summary>The width of every digit; -1 for that of its style.</summary>
    public int numWidth = -1;

    public NumberSprite(SceneObject? go) => checkCreateSceneObject(go);

    /// <summary>
    /// Null once the engine's object is gone, even if the field still holds it, so that
    /// checkCreateSceneObject makes a new row instead of waking a dead one.
    /// </summary>
    public SceneObject? mainContent => _mainContent.Exists() ? _mainContent : null;

    public string name
    {
        set
        {
            if (mainContent is { } row)
                row.Name = value;
        }
    }

    public int depth
    {
        set => _depth = value;
    }

    public void checkCreateSceneObject(SceneObject? parent)
    {
        if (mainContent is not { } row)
        {
            _mainContent = UICreate.createSceneObject(parent);
        }
        else
        {
            row.Active = true;
            if (parent != null)
                row.SetParent(parent);
            row.SetLocal(Vector3.Zero, Quaternion.Identity, Vector3.One);
        }
        // Comes last, because SetLocal has just put the rotation back to identity.
        faceCam();
    }

    public void faceCam()
    {
        if (WorldView.Camera is { } camera && mainContent is { } row)
            row.Rotation = camera.Object.Rotation;
    }

    public void setLocation(float posX, float posY, float posZ)
    {
        if (mainContent is { } row)
            row.LocalPosition = new Vector3(posX, posY, posZ);
    }

    public void setSacle(float x, float y, float z)
    {
        if (mainContent is { } row)
            row.LocalScale = new Vector3(x, y, z);
    }

    // ---- what the row is made of; a source without a look leaves its picture out

    public void addSpecial(int attSource) => Add(textDefine.spriteSpecialType, textDefine.spriteSpecialWidth, attSource);

    public void addPreType(int attSource) => Add(textDefine.spritePreType, textDefine.spritePreWidth, attSource);

    public void addAdd(int attSource) => Add(textDefine.spriteAddType, textDefine.spriteAttWidth, attSource);

    public void addCut(int attSource) => Add(textDefine.spriteCutType, textDefine.spriteAttWidth, attSource);

    public void addNum(int attSource, int type, double n)
    {
        // The amount loses its fraction and gives one picture for each digit: 305 adds three,
        // whose names end in 3, 0 and 5. Callers pass it without a sign, since a minus would be
        // taken for a digit too.
        foreach (var digit in ((long)n).ToString(CultureInfo.InvariantCulture))
            Add(textDefine.spriteAttType, textDefine.spriteAttWidth, attSource, digit.ToString(), numWidth);
    }

    private void Add(List<string> names, List<int> widths, int source, string ending = "", int width = -1)
    {
        // Sources from 100 on share the styles of the low ones: 103 and 3 both use entry 3.
        var style = source >= 100 ? source % 100 : source;
        if (style < 0 || style >= names.Count || style >= widths.Count)
            return;
        var picture = textDefine.getNumStruct();
        (picture.atlas, picture.spiteName, picture.width) = (Atlas, names[style] + ending, width == -1 ? widths[style] : width);
        contents.Add(picture);
    }

    /// <summary>Lays the row out around its middle.</summary>
    public void buildNums()
    {
        // Each picture is placed by its middle. Widths 20 and 30 start x at -25, so the sprites
        // stand at -15 and 10 and the row ends at 25.
        var x = contents.Sum(static picture => picture.width) / -2;
        foreach (var picture in contents)
        {
            x += picture.width / 2;
            var sprite = UICreate.createFlyNumSp(_mainContent, picture.atlas, picture.spiteName, 0, 0, 0, 0);
            sprite.setLocation(x, 0);
            sprite.depth = _depth;
            list.Add(sprite);
            x += picture.width / 2;
            // Only after the sprite has been made, as this clears the names.
            textDefine.returnNumStruct(picture);
        }
        contents.Clear();
    }

    // ---- the end

    public void returnPoolObject()
    {
        (numWidth, _depth) = (-1, 0);
        foreach (var sprite in list)
            PoolManager.getInstance().returnPoolObject(sprite);
        list.Clear();
        // Entries that were added but not built go back as well.
        foreach (var picture in contents)
            textDefine.returnNumStruct(picture);
        contents.Clear();
        if (mainContent is not { } row)
            return;
        row.SetParent(ContainerUtil.getConainer("pool_ui"));
        row.Active = false;
    }

    public void dispose()
    {
        // Hands the sprites back first, before the row under which they were made is destroyed.
        returnPoolObject();
        _mainContent?.Destroy();
        _mainContent = null;
    }
}

/// <summary>What motions know of combat numbers.</summary>
public static class NumberMotions
{
    /// <summary>The number goes back when the motion of its object ends.</summary>
    public static void addNumberSprite(this TweenUtil motions, NumberSprite? nSpt)
    {
        // Without a living row there is no motion to wait for, so nothing is registered.
        if (nSpt?.mainContent is { } moved)
            motions.WhenOver(moved, static number => TextTweenDelay.getInstance().returnNumberSprite((NumberSprite)number), nSpt);
    }
}
