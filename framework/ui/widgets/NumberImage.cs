using System.Globalization;
using Engine;

namespace Client;

/// <summary>A whole number as a row of pictures, one for each digit.</summary>
public sealed class NumberImage : DisplayObject
{
    private const string Atlas = "number";

    private readonly List<AtlasImage> list = [];
    private int _num;
    private int len;
    private int _minFix;

    /// <summary>From one digit to the next.</summary>
    public int numWidth = 20;

    /// <summary>Stands before the digit in the sprites' names.</summary>
    public string prefix = "";

    public NumberImage(SceneObject? go) : base(go) => buildShowItem();

    /// <summary>At least so many digits, with zeros in front.</summary>
    public int minFix
    {
        set => _minFix = Math.Max(value, 1);
    }

    public int num
    {
        get => _num;
        set
        {
            _num = value;
            update();
        }
    }

    public void update()
    {
        var digits = _num.ToString(CultureInfo.InvariantCulture).PadLeft(_minFix, '0');
        len = digits.Length;
        foreach (var sprite in list)
            sprite.setEnable(false);
        for (var i = 0; i < digits.Length; i++)
        {
            var sprite = getOneSprite(i);
            sprite.setAltas(Atlas, prefix + digits[i]);
            sprite.setLocation(i * numWidth, 0, 0);
            sprite.setDepth(depth);
            sprite.setEnable(true);
        }
    }

    public AtlasImage getOneSprite(int count)
    {
        if (count < list.Count)
            return list[count];
        var made = UICreate.createUIAtlasImage(content, Atlas, prefix + "0", count * numWidth, 0, 0, 0);
        list.Add(made);
        return made;
    }

    public int getWidth() => numWidth * len;
}
