/*
 * Computes a formula in two steps: GetRPNResult turns the text into tokens in reverse Polish order
 * with the shunting-yard method, and ParseRPN runs them on a stack of operands. Parse keeps the
 * tokens of the first formula it converts, so an instance must serve a single formula with an
 * unchanging set of groups; the base amount and the modifiers may differ from call to call.
 * FindFault runs the same conversion on a parser of its own to check a text without computing it.
 */
using System.Globalization;
using System.Text.RegularExpressions;

namespace Plovent.Implementation;

/// <summary>
/// Computes the text of one formula. The text is converted once into the order of evaluation; its pieces stand between
/// single spaces, and a function is one piece with its opening parenthesis: <c>max( base , 5 )</c>.
/// </summary>
public partial class ModifierFormulaParser : IModifierFormulaParser
{
    public const string BASE = "base";
    /// <summary>
    /// The dot stands for any one character: -5 is one number, and x5 matches too, whereupon
    /// TryRead decides.
    /// </summary>
    public const string VALUE = "^[0-9]*.?[0-9]+([eE][-+]*[0-9]+)?$";
    public const string LEFT_PAREN = @"\(";
    public const string RIGHT_PAREN = @"\)";
    public const string OPERATOR = "^[*/%+-]";
    public const string FUNCTION = "(max|min|pow|log)";
    public const string COMMA = @"\,";

    private const string MissingSpaces = "Did you forget to leave spaces between operands and operators?";
    private const RegexOptions AnyCase = RegexOptions.IgnoreCase | RegexOptions.CultureInvariant;

    private readonly Dictionary<string, IModifierGroupData> _modifierGroupLookup = [];
    private IToken[]? _cachedRPNResult;
    /// <summary>
    /// Kept between calls to spare allocations, so two calls at once on one instance would
    /// overwrite each other's operands.
    /// </summary>
    private double[] _operands = [];

    public double Parse(string formula, IReadOnlyList<IModifier> modifiers, IModifierGroupData[] modifierGroupDatas, double baseAmount, int additionalLevels)
    {
        try
        {
            // Ids must be known before the conversion, which tells groups by this look-up. Later
            // calls with the same number of groups skip the loop; adding an id again would throw.
            if (modifierGroupDatas.Length != _modifierGroupLookup.Count)
                foreach (var group in modifierGroupDatas)
                    _modifierGroupLookup.Add(group.id, group);
            // A failed conversion gives null and is not kept: ParseRPN then throws on the empty
            // list, Parse returns 0, and the next call tries again.
            _cachedRPNResult ??= GetRPNResult(formula);
            return ParseRPN(_cachedRPNResult ?? [], modifiers, baseAmount, additionalLevels);
        }
        catch (Exception exception)
        {
            PloventLog.LogException(new InvalidFormulaException($"Invalid Formula. Could not parse: {formula}", exception));
            return 0;
        }
    }

    /// <summary>The pieces of a formula that can only be ids of groups. A misspelt one spoils every number that it computes.</summary>
    public static IEnumerable<string> GetGroupIds(string formula) => formula.Split(' ').Where(piece =>
        !ValuePattern().IsMatch(piece) && piece.ToLowerInvariant() is not (BASE or "max(" or "min(" or "pow(" or "log(" or "(" or ")" or "," or "*" or "/" or "%" or "+" or "-"));

    /// <summary>What keeps a formula from being computed as it is written; nothing when all is well.</summary>
    public static string? FindFault(string formula)
    {
        var pieces = formula.Split(' ');
        // Has to come first, since GetRPNResult returns null for such a number and the loop below
        // counts on a result.
        if (Array.Find(pieces, piece => ValuePattern().IsMatch(piece) && !TryRead(piece, out _)) is { } number)
            return $"\"{number}\" is no number";
        if (pieces.Count(piece => piece.EndsWith('(')) != pieces.Count(piece => piece == ")"))
            return "a bracket lacks its other half";
        var parser = new ModifierFormulaParser();
        // Each unknown word is taken for a group, so a misspelt id passes here; GetGroupIds yields
        // the words to compare with the real ids. The operation is arbitrary, as nothing is
        // computed.
        foreach (var id in GetGroupIds(formula))
            parser._modifierGroupLookup[id] = new ModifierGroupData(id, ModifierGroupOperation.MULTIPLY);
        try
        {
            var operands = 0;
            foreach (var token in parser.GetRPNResult(formula)!)
            {
                // An operator or function takes two operands and leaves one. The text "base +"
                // counts 1, then 0, and is refused; "base 5" ends at 2, so an operator is missing.
                operands += token is OperatorToken ? -1 : 1;
                if (operands < 1)
                    return "an operator lacks an operand (what is computed inside max, min, pow and log needs brackets of its own)";
            }
            return operands > 1 ? "an operator is missing" : null;
        }
        catch (InvalidOperationException refusal)
        {
            return refusal.Message.TrimEnd('.');
        }
    }

    /// <summary>Whether a formula would take a word for the base amount or for a number.</summary>
    public static bool IsReserved(string word) => ValuePattern().IsMatch(word) || BasePattern().IsMatch(word);

    /// <summary>Converts the text into reverse Polish notation; none when a number in it cannot be read.</summary>
    private IToken[]? GetRPNResult(string formula)
    {
        var output = new List<IToken>();
        var operators = new Stack<IToken>();
        foreach (var piece in formula.Split(' '))
        {
            // The order of the tests matters. Numbers precede operators, so -5 is not a minus;
            // groups precede functions, so an id such as maxBonus stays a group; functions precede
            // parentheses, because max( contains one.
            if (ValuePattern().IsMatch(piece))
            {
                if (!TryRead(piece, out var value))
                {
                    PloventLog.LogException(new InvalidFormulaException($"Invalid formula. {MissingSpaces}"));
                    return null;
                }
                output.Add(new ValueToken(value));
            }
            else if (BasePattern().IsMatch(piece))
                output.Add(new BaseAmountToken());
            else if (_modifierGroupLookup.ContainsKey(piece))
                output.Add(new ModifierGroupToken(piece));
            else if (FunctionPattern().IsMatch(piece))
                operators.Push(new FunctionToken(piece.Replace("(", "")));
            else if (CommaPattern().IsMatch(piece))
                RequireOpenFunction(operators);
            else if (OperatorPattern().IsMatch(piece))
                PushOperator(new OperatorToken(piece), operators, output);
            else if (LeftParenPattern().IsMatch(piece))
                operators.Push(new LeftParenToken());
            else if (RightParenPattern().IsMatch(piece))
                CloseParenthesis(operators, output);
            else
                PloventLog.LogException(new InvalidFormulaException($"Invalid formula: {formula}. {MissingSpaces}"));
        }
        // A stack lists its top first, so the operators left over come out in the order in which
        // they would be popped.
        output.AddRange(operators);
        return [.. output];
    }

    /// <summary>
    /// The invariant culture reads 1.5 alike on each machine, also where a comma is the decimal
    /// sign.
    /// </summary>
    private static bool TryRead(string piece, out double value) => double.TryParse(piece, NumberStyles.Float, CultureInfo.InvariantCulture, out value);

    private static void RequireOpenFunction(Stack<IToken> operators)
    {
        if (operators.Count == 0)
            throw new InvalidOperationException("A comma stands outside of a function.");
    }

    private static void PushOperator(OperatorToken token, Stack<IToken> operators, List<IToken> output)
    {
        // Equal precedence pops too, so 10 - 4 - 3 becomes 10 4 - 3 - and gives 3, not 9. An open
        // function is popped whatever the precedence, hence a sum inside one needs brackets: max(
        // ( base + 1 ) , 5 ).
        while (operators.TryPeek(out var top) && top is OperatorToken other
            && (other is FunctionToken || GetPrecedence(other.op) >= GetPrecedence(token.op)))
            output.Add(operators.Pop());
        operators.Push(token);
    }

    private static void CloseParenthesis(Stack<IToken> operators, List<IToken> output)
    {
        while (operators.TryPop(out var top) && top is not LeftParenToken)
            output.Add(top);
    }

    private static int GetPrecedence(string op) => op switch
    {
        "*" or "/" or "%" => 2,
        "-" or "+" => 1,
        _ => 0,
    };

    /// <summary>
    /// With a base amount of 10, base + 5 * 2 arrives as base 5 2 * +, and the operands 10 5 2
    /// shrink to 10 10 and then to 20.
    /// </summary>
    private double ParseRPN(IToken[] tokens, IReadOnlyList<IModifier> modifiers, double baseAmount, int additionalLevels)
    {
        if (_operands.Length < tokens.Length)
            _operands = new double[tokens.Length];
        var count = 0;
        foreach (var token in tokens)
            switch (token)
            {
                case OperatorToken op:
                    if (count < 2)
                        throw new InvalidOperationException($"\"{op.op}\" misses an operand.");
                    // After the decrement the right operand lies at count and the left one below
                    // it; swapping them would spoil subtraction and division.
                    count--;
                    _operands[count - 1] = op.Evaluate(_operands[count - 1], _operands[count]);
                    break;
                case BaseAmountToken:
                    _operands[count++] = baseAmount;
                    break;
                case ModifierGroupToken group:
                    _operands[count++] = group.Evaluate(modifiers, _modifierGroupLookup, additionalLevels);
                    break;
                case ValueToken value:
                    _operands[count++] = value.value;
                    break;
                default:
                    PloventLog.LogException(new InvalidFormulaException($"Invalid formula. {MissingSpaces}"));
                    break;
            }
        return count > 0 ? _operands[count - 1] : throw new InvalidOperationException("The formula is empty.");
    }

    [GeneratedRegex(VALUE, AnyCase)]
    private static partial Regex ValuePattern();

    /// <summary>
    /// Not anchored, so a word that contains base in any case means the base amount.
    /// </summary>
    [GeneratedRegex(BASE, AnyCase)]
    private static partial Regex BasePattern();

    [GeneratedRegex(FUNCTION, AnyCase)]
    private static partial Regex FunctionPattern();

    [GeneratedRegex(COMMA)]
    private static partial Regex CommaPattern();

    [GeneratedRegex(OPERATOR)]
    private static partial Regex OperatorPattern();

    [GeneratedRegex(LEFT_PAREN)]
    private static partial Regex LeftParenPattern();

    [GeneratedRegex(RIGHT_PAREN)]
    private static partial Regex RightParenPattern();
}
