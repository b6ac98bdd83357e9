/*
 * Parses arithmetic formulas into trees and evaluates them against a table of variables.
 * createFormula looks in a cache first; for a new text, createEquationObj chooses a constant, a
 * variable or an Equation, whose setText folds brackets and operators into named parts until one
 * operator is left. Those names live in a dictionary handed down through the parse. getRsValue
 * then walks the tree without changing it, so one tree serves many tables. The cache and pIndex
 * are static and have no lock, so only one thread at a time may parse.
 */
using System.Collections;
using System.Globalization;
using System.Text.RegularExpressions;
using Engine;

namespace Client;

/// <summary>A part of a formula. Variables come by name from a table, of ours or of the scripts.</summary>
public interface IEquation
{
    float getRsValue(IDictionary objs);

    float getRsValue(LuaTable objs);

    /// <param name="eqDic">The parts that were parsed already, by the names that stand for them in the text.</param>
    void setText(string str, Dictionary<string, IEquation>? eqDic);
}

/// <summary>
/// Parses formulas such as "(lv + 2) * 1.5" once. Operators of one rank go from left to right, and "^" has the rank of "*".
/// Before those come the ones that round the value behind them: "#" down, "$" up, "2@" to two places.
/// </summary>
[Scripted]
public static class FormulaUtil
{
    /// <summary>
    /// Keyed by the text without spaces, so "lv + 2" and "lv+2" share one tree. Entries are never
    /// removed, and a formula that throws while parsing is not stored.
    /// </summary>
    private static readonly Dictionary<string, IEquation> dic = [];

    public static IEquation createFormula(string value)
    {
        var text = value.Replace(" ", "").Replace("\u3000", "");
        if (dic.TryGetValue(text, out var known))
            return known;
        // Names need to be unique only within one eqDic, and a new one begins here, so counting
        // may restart.
        Equation.pIndex = 0;
        return dic[text] = createEquationObj(text, []);
    }

    [Unscripted]
    public static IEquation createEquationObj(string str, Dictionary<string, IEquation> eqDic)
    {
        if (eqDic.TryGetValue(str, out var known))
            return known;
        // Signs are looked for before numbers, so "-5" is an Equation: its empty left side becomes
        // the constant 0, and 0 - 5 gives -5.
        IEquation part = Equation.symbol().IsMatch(str) || str.Contains(Equation.LEFT_C) ? new Equation()
            : str.Length == 0 || ConstParam.TryRead(str, out _) ? new ConstParam()
            : new VariableParam();
        part.setText(str, eqDic);
        return part;
    }
}

[Scripted]
public sealed class ConstParam : IEquation
{
    public float value { get; set; }

    [Unscripted]
    public float getRsValue(IDictionary objs) => value;

    public float getRsValue(LuaTable objs) => value;

    [Unscripted]
    public void setText(string str, Dictionary<string, IEquation>? eqDic) => value = TryRead(str, out var number) ? number : 0;

    internal static bool TryRead(string text, out float number) => float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out number);
}

[Scripted]
public sealed class VariableParam : IEquation
{
    private string vName = "";

    internal VariableParam()
    {
    }

    /// <summary>
    /// The table is asked at each evaluation, so a cached formula follows changed variables.
    /// </summary>
    [Unscripted]
    public float getRsValue(IDictionary objs) => new ScriptValue(objs[vName], vName).Float;

    public float getRsValue(LuaTable objs) => new ScriptValue(objs[vName], vName).Float;

    [Unscripted]
    public void setText(string str, Dictionary<string, IEquation>? eqDic) => vName = str;
}

/// <summary>Two parts and an operator between them; 0 without them.</summary>
[Scripted]
public sealed partial class Equation : IEquation
{
    public const string MULTIPLICATION = "*";
    public const string DIVISION = "/";
    public const string ADDITION = "+";
    public const string SUBTRACTION = "-";
    public const string LEFT_C = "(";
    public const string RIGHT_C = ")";
    public const string FLOOR = "#";
    public const string CEIL = "$";
    public const string POWER = "^";
    public const string REMAINDER = "%";
    public const string ROUND = "@";

    /// <summary>Begins the names that stand for parsed parts; <see cref="pIndex"/> goes on.</summary>
    public const string CONST_SYMBOL = "C_";

    internal static int pIndex;

    /// <summary>
    /// From the rank that binds first to the one that binds last; each letter of a string is one
    /// operator.
    /// </summary>
    private static readonly string[] Ranks = [CEIL + FLOOR + ROUND, MULTIPLICATION + DIVISION + REMAINDER + POWER, ADDITION + SUBTRACTION];

    /// <summary>
    /// Left and right side of the one operator left after parsing. All three fields stay null when
    /// setText finds no operator.
    /// </summary>
    private IEquation? valueA;
    private IEquation? valueB;
    private string? opCode;

    [GeneratedRegex(@"[\^@%#$+\-/*]")]
    internal static partial Regex symbol();

    [Unscripted]
    public void setText(string str, Dictionary<string, IEquation>? eqDic)
    {
        eqDic ??= [];
        // Innermost groups first: each becomes a name that stands for it.
        while (str.Contains(LEFT_C))
        {
            // The first ")" and the last "(" before it enclose a group without further brackets.
            // In "(lv+2)*1.5", "lv+2" becomes C_0 and the text "C_0*1.5".
            var start = getLeftCIndex(str);
            if (start < 0)
                throw new FormatException($"The formula has a bracket too many: {str}");
            var end = str.IndexOf(RIGHT_C, StringComparison.Ordinal);
            str = str[..start] + Name(str[(start + 1)..end], eqDic) + str[(end + 1)..];
        }
        // The whole formula may have been one group.
        if (eqDic.ContainsKey(str))
            str += ADDITION;
        // A formula that was one group, such as "(lv+2)", has become "C_0+" by now, which adds an
        // empty part worth 0.
        var signs = symbol().Matches(str).Select(static match => match.Value).ToList();
        if (signs.Count == 0)
        {
            // "max(lv)" ends here as "maxC_0". With no operator set, it evaluates to 0.
            Log.Error($"no symbol:{str}");
            return;
        }
        // There is one part more than there are signs: the sign at an index stands between the
        // parts at that index and the next.
        var parts = symbol().Split(str).ToList();
        while (signs.Count > 1)
        {
            // The leftmost sign of the strongest rank present is folded first. "1+2*3" becomes
            // "1+C_0" with C_0 for "2*3", and "2@lv/3" rounds lv before dividing.
            var rank = Ranks.First(rank => signs.Exists(rank.Contains));
            var at = signs.FindIndex(rank.Contains);
            parts[at] = Name(parts[at] + signs[at] + parts[at + 1], eqDic);
            parts.RemoveAt(at + 1);
            signs.RemoveAt(at);
        }
        opCode = signs[0];
        valueA = FormulaUtil.createEquationObj(parts[0], eqDic);
        valueB = FormulaUtil.createEquationObj(parts[1], eqDic);
    }

    private static string Name(string text, Dictionary<string, IEquation> eqDic)
    {
        // Parsing may itself name inner parts, and the shared counter keeps those names apart: in
        // "(a+b*2)", "b*2" is C_0 and the group C_1. A formula's own variables must not have such
        // names, or they would be taken for parts.
        var part = FormulaUtil.createEquationObj(text, eqDic);
        var name = CONST_SYMBOL + pIndex++;
        eqDic[name] = part;
        return name;
    }

    /// <summary>Where the innermost group begins that the first ")" ends; -1 without one.</summary>
    [Unscripted]
    public static int getLeftCIndex(string str) =>
        str.IndexOf(RIGHT_C, StringComparison.Ordinal) is >= 0 and var end ? str.LastIndexOf(LEFT_C, end, StringComparison.Ordinal) : -1;

    [Unscripted]
    public float getRsValue(IDictionary objs) => doCaculate(valueA, valueB, opCode, objs);

    public float getRsValue(LuaTable objs) => doCaculate(valueA, valueB, opCode, objs);

    [Unscripted]
    public static float doCaculate(IEquation? va, IEquation? vb, string? opSign, IDictionary objs) =>
        Calculate(va, vb, opSign, objs, static (part, objs) => part.getRsValue(objs));

    [Unscripted]
    public static float doCaculate(IEquation? va, IEquation? vb, string? opSign, LuaTable objs) =>
        Calculate(va, vb, opSign, objs, static (part, objs) => part.getRsValue(objs));

    /// <summary>
    /// Holds the arithmetic once for both kinds of table; valueOf picks the matching getRsValue.
    /// </summary>
    private static float Calculate<T>(IEquation? va, IEquation? vb, string? opSign, T objs, Func<IEquation, T, float> valueOf)
    {
        return opSign switch
        {
            ADDITION => A() + B(),
            SUBTRACTION => A() - B(),
            MULTIPLICATION => A() * B(),
            DIVISION => A() / B(),
            REMAINDER => A() % B(),
            POWER => (float)Math.Pow(A(), B()),
            FLOOR => MathF.Floor(B()),
            CEIL => MathF.Ceiling(B()),
            ROUND => (float)Math.Round(B(), (int)A(), MidpointRounding.AwayFromZero),
            _ => 0,
        };

        // Sides are evaluated only when an operator asks for them. So "#" and "$" ignore the left
        // one, and an Equation without an operator never touches its null parts.
        float A() => valueOf(va!, objs);

        float B() => valueOf(vb!, objs);
    }
}
