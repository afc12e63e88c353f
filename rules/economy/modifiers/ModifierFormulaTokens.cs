namespace Plovent.Implementation;

/// <summary>A piece of a formula in the order of its evaluation.</summary>
public interface IToken;

public sealed class ValueToken(double value) : IToken
{
    public readonly double value = value;
}

/// <summary>The number before any modifier.</summary>
public sealed class BaseAmountToken : IToken;

/// <summary>Only guides the conversion of a formula.</summary>
public sealed class LeftParenToken : IToken;

/// <summary>
/// Combines two numbers. A right operand of 0 counts as 1 where it would multiply or divide: a group of modifiers that has
/// no amount yields 0 and must change nothing.
/// </summary>
public class OperatorToken(string op) : IToken
{
    public string op { get; } = op.ToLowerInvariant();

    public virtual double Evaluate(double left, double right)
    {
        var divisor = right == 0 ? 1 : right;
        switch (op)
        {
            case "*":
                return left * divisor;
            case "/":
                return left / divisor;
            case "%":
                return left % divisor;
            case "-":
                return left - right;
            case "+":
                return left + right;
            default:
                PloventLog.LogException(new InvalidOperationException("An unsupported operator was evaluated."));
                return 0;
        }
    }
}

public sealed class FunctionToken(string op) : OperatorToken(op)
{
    public override double Evaluate(double left, double right) => op switch
    {
        "min" => Math.Min(left, right),
        "max" => Math.Max(left, right),
        "pow" => Math.Pow(left, right),
        "log" => Math.Log(left, right),
        _ => base.Evaluate(left, right),
    };
}

/// <summary>The amounts of one group of modifiers, combined as the group says.</summary>
public sealed class ModifierGroupToken(string modifierGroupId) : IToken
{
    public readonly string modifierGroupId = modifierGroupId;

    public double Evaluate(IReadOnlyList<IModifier> modifiers, Dictionary<string, IModifierGroupData> modifierGroupLookup, int additionalLevels)
    {
        if (!modifierGroupLookup.TryGetValue(modifierGroupId, out var group))
        {
            PloventLog.LogException(new InvalidFormulaException($"Invalid formula. ModifierGroupData id: {modifierGroupId} not found."));
            return 0;
        }

        var value = 0.0;
        var hasValue = false;
        for (var i = 0; i < modifiers.Count; i++)
        {
            var modifier = modifiers[i];
            if (!modifier.canBeApplied)
                continue;
            foreach (var modifierData in modifier.modifierDataCollection.modifierDatas)
            {
                if (modifierData.modifierGroupId != modifierGroupId)
                    continue;
                var amount = modifierData.GetAmount(modifier.modifierDataIndex + additionalLevels);
                if (hasValue)
                    group.Apply(amount, ref value);
                else
                    value = amount;
                hasValue = true;
            }
        }
        return value;
    }
}
