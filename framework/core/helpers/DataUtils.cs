using System.Globalization;
using System.Text;

namespace Client;

/// <summary>Numbers and texts in the forms that some games want. The client itself needs none of them.</summary>
public static class DataUtils
{
    public static float absFloat(float value) => value > 0 ? value : -value;

    public static int absInt(int value) => value < 0 ? unchecked(-value) : value;

    /// <summary>1,234,567 as the device writes it, with at least two digits.</summary>
    public static string ToMoneyForm(int money) => money.ToString("0,0", CultureInfo.CurrentCulture);

    /// <summary>Every byte as % and two digits, letters too.</summary>
    public static string UrlEncode(string str) => string.Concat(Encoding.UTF8.GetBytes(str).Select(part => $"%{part:x2}"));
}
