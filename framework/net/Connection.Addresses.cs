using System.Globalization;
using Engine;

namespace Client;

/// <summary>
/// IPv4 addresses in the form in which networks that speak only IPv6 reach them. A connection takes its address as it is given;
/// whoever needs the other form asks for it before.
/// </summary>
public sealed partial class Connection
{
    private const string TranslatedNetwork = "64:ff9b::";

    public string FromIPv4ToIPv6(string ipv4)
    {
        if (ipv4.Contains(':'))
            return ipv4;
        var parts = ipv4.Split('.');
        var isNumeric = isNumber(parts);
        Log.Info($"isNumber{isNumeric}");
        if (!isNumeric)
            return ipv4;
        Log.Info($"========={ipv4}");
        var digits = Array.ConvertAll(parts, FromDecimalToHexa);
        return $"{TranslatedNetwork}{digits[0]}{digits[1]}:{digits[2]}{digits[3]}";
    }

    /// <summary>Two digits at least.</summary>
    public string FromDecimalToHexa(string strTen)
    {
        Log.Info($"========={strTen}");
        return int.Parse(strTen, CultureInfo.InvariantCulture).ToString("x2", CultureInfo.InvariantCulture);
    }

    /// <summary>No part holds a letter, as the parts of names do.</summary>
    public bool isNumber(string[] ips) => !Array.Exists(ips, static part => part.Any(char.IsAsciiLetter));

    public string FormatIpv6(string ipv6) => TranslatedNetwork + ipv6.Split("::")[1];
}
