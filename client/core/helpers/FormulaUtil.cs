using System.Globalization;
using System.Text.RegularExpressions;
using Engine;

namespace Client;

/// <summary>A part of a formula. Variables come by name from a table of the scripts.</summary>
public interface IEquation
{
    float getRsValue(LuaTable objs);
}

/// <summary>
/// Parses formulas such as "(lv + 2) * 1.5" once. Operators of one rank go from left to right, and "^" has the rank of "*".
/// Before those come the ones that round the value behind them: "#" down, "$" up, "2@" to two places.
/// </summary>
[Scripted]
public static partial class FormulaUtil
{
    private static readonly Dictionary<string, IEquation> dic = [];

    public static IEquation createFormula(string value)
    {
        var text = value.Replace(" ", "").Replace("\u3000", "");
        return dic.TryGetValue(text, out var known) ? known : dic[text] = createEquationObj(text, []);
    }

    /// <param name="eqDic">The parts that were parsed already, by the names that stand for them in the text.</param>
    [Unscripted]
    public static IEquation createEquationObj(string str, Dictionary<string, IEquation> eqDic)
    {
        if (eqDic.TryGetValue(str, out var part))
            return part;
        if (Operator().IsMatch(str) || str.Contains('('))
            return Equation.Parse(str, eqDic);
        if (str.Length == 0)
            return new ConstParam();
        return float.TryParse(str, NumberStyles.Float, CultureInfo.InvariantCulture, out var number) ? new ConstParam { value = number } : new VariableParam(str);
    }

    [GeneratedRegex(@"[\^@%#$+\-/*]")]
    internal static partial Regex Operator();
}

[Scripted]
public sealed class ConstParam : IEquation
{
    public float value { get; set; }

    public float getRsValue(LuaTable objs) => value;
}

[Scripted]
public sealed class VariableParam : IEquation
{
    private readonly string vName;

    internal VariableParam(string name) => vName = name;

    public float getRsValue(LuaTable objs) => new ScriptValue(objs)[vName].Float;
}

/// <summary>Two parts and an operator between them; 0 without them.</summary>
[Scripted]
public sealed class Equation : IEquation
{
    private static readonly string[] Ranks = ["$#@", "*/%^", "+-"];

    private IEquation valueA = new ConstParam();
    private IEquation valueB = new ConstParam();
    private char opCode;

    internal static IEquation Parse(string str, Dictionary<string, IEquation> eqDic)
    {
        // Innermost groups first: each becomes a name that stands for it.
        while (str.Contains('('))
        {
            var end = str.IndexOf(')');
            var start = end < 0 ? -1 : str.LastIndexOf('(', end);
            if (start < 0)
                throw new FormatException($"The formula has a bracket too many: {str}");
            str = str[..start] + Name(str[(start + 1)..end], eqDic) + str[(end + 1)..];
        }
        // The whole formula may have been one group.
        if (eqDic.TryGetValue(str, out var whole))
            return whole;
        var signs = FormulaUtil.Operator().Matches(str).Select(static match => match.Value[0]).ToList();
        if (signs.Count == 0)
        {
            Log.Error($"no symbol:{str}");
            return new Equation();
        }
        var parts = FormulaUtil.Operator().Split(str).ToList();
        while (signs.Count > 1)
        {
            var rank = Ranks.First(rank => signs.Exists(rank.Contains));
            var at = signs.FindIndex(rank.Contains);
            parts[at] = Name($"{parts[at]}{signs[at]}{parts[at + 1]}", eqDic);
            parts.RemoveAt(at + 1);
            signs.RemoveAt(at);
        }
        return new Equation
        {
            opCode = signs[0],
            valueA = FormulaUtil.createEquationObj(parts[0], eqDic),
            valueB = FormulaUtil.createEquationObj(parts[1], eqDic),
        };
    }

    private static string Name(string text, Dictionary<string, IEquation> eqDic)
    {
        var part = FormulaUtil.createEquationObj(text, eqDic);
        var name = $"C_{eqDic.Count}";
        eqDic[name] = part;
        return name;
    }

    public float getRsValue(LuaTable objs)
    {
        return opCode switch
        {
            '+' => A() + B(),
            '-' => A() - B(),
            '*' => A() * B(),
            '/' => A() / B(),
            '%' => A() % B(),
            '^' => (float)Math.Pow(A(), B()),
            '#' => MathF.Floor(B()),
            '$' => MathF.Ceiling(B()),
            '@' => (float)Math.Round(B(), (int)A(), MidpointRounding.AwayFromZero),
            _ => 0,
        };

        float A() => valueA.getRsValue(objs);

        float B() => valueB.getRsValue(objs);
    }
}
