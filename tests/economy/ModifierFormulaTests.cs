/*
 * Checks ModifierFormulaParser from two sides: Parse computes a formula from a base amount and
 * modifiers, and FindFault explains in words why a formula would not be computed as written. Parse
 * needs a running TestGame because it sends its complaints to the logger instead of throwing them,
 * so each case compares both the number and the recorded messages. FindFault returns its answer
 * and is called on its own. A small Modifier class supplies the amounts for the groups g and m.
 */
using Plovent.Framework;
using Plovent.Implementation;
using Tests.Framework;

namespace Tests.Economy;

public class ModifierFormulaTests
{
    /// <summary>
    /// Amounts in g are summed and those in m multiplied, so both ways of combining are covered.
    /// </summary>
    private static readonly IModifierGroupData[] Groups =
        [new ModifierGroupData("g", ModifierGroupOperation.ADD), new ModifierGroupData("m", ModifierGroupOperation.MULTIPLY)];

    /// <summary>
    /// With the modifiers below, g is 0.5 + 0.25 = 0.75 and m is 2 * 3 = 6, hence 10 * 1.75 = 17.5
    /// and 10 * 6 = 60. Multiplying or dividing by zero gives back the base amount. A doubled space
    /// is reported but still computed, while "base*2" gives the base amount without a report. A sum
    /// inside a function needs brackets of its own.
    /// </summary>
    [Theory]
    [InlineData("base * 2", 10, 20)]
    [InlineData("base * 0", 10, 10)]
    [InlineData("base / 0", 10, 10)]
    [InlineData("7 % 2", 0, 1)]
    [InlineData("-7 % 2", 0, -1)]
    [InlineData("base * ( 1 + g )", 10, 17.5)]
    [InlineData("base * m", 10, 60)]
    [InlineData("base - 2 - 3 * 2", 10, 2)]
    [InlineData("max( base , 5 )", 3, 5)]
    [InlineData("log( 8 , 2 )", 0, 3)]
    [InlineData("pow( 2 , 10 )", 0, 1024)]
    [InlineData("2 + max( 1 , 5 ) * 3", 0, 21)]
    [InlineData("max( ( base + 1 ) , 5 )", 7, 8)]
    [InlineData("max( base + 1 , 5 )", 10, 0, "Invalid Formula. Could not parse: max( base + 1 , 5 )")]
    [InlineData("base  * 2", 10, 20, "Invalid formula: base  * 2. Did you forget to leave spaces between operands and operators?")]
    [InlineData("base*2", 10, 10)]
    [InlineData("1x5 + base", 10, 0, "Invalid formula. Did you forget to leave spaces between operands and operators?", "Invalid Formula. Could not parse: 1x5 + base")]
    public void Formulas_are_read_piece_by_piece(string formula, double baseAmount, double expected, params string[] reports)
    {
        using var game = new TestGame();
        // The second modifier does not apply, so its amounts of 100 would show at once in a
        // result. The third has an index past its amounts and must use the last ones, 0.25 and 3.
        IModifier[] modifiers =
        [
            new Modifier(true, 0, new ModifierData(true, "", "g", 0.5), new ModifierData(true, "", "m", 2)),
            new Modifier(false, 0, new ModifierData(true, "", "g", 100), new ModifierData(true, "", "m", 100)),
            new Modifier(true, 5, new ModifierData(true, "", "g", 7, 0.25), new ModifierData(true, "", "m", 7, 8, 3)),
        ];
        game.Run(() => Assert.Equal(expected, new ModifierFormulaParser().Parse(formula, modifiers, Groups, baseAmount, 0), 12));
        // The messages must match exactly and in order; a case without any demands that nothing
        // was reported.
        Assert.Equal(reports, game.Reports.Exceptions.Select(exception => exception.Message));
    }

    /// <summary>
    /// Null stands for a sound formula. The others give only the beginning of the message, so
    /// details may follow it.
    /// </summary>
    [Theory]
    [InlineData("base * ( 1 + g ) / max( ( base - 1 ) , -5 )", null)]
    [InlineData("base * ( 1 + g", "a bracket lacks its other half")]
    [InlineData("max( base , 5", "a bracket lacks its other half")]
    [InlineData("base * 1 ) + g", "a bracket lacks its other half")]
    [InlineData("base g", "an operator is missing")]
    [InlineData("base *", "an operator lacks an operand")]
    [InlineData("max( base + 1 , 5 )", "an operator lacks an operand")]
    [InlineData("base , 5", "A comma stands outside of a function")]
    [InlineData("1x5 + base", "\"1x5\" is no number")]
    public void A_formula_that_would_not_be_computed_as_written_says_why(string formula, string? fault)
    {
        var found = ModifierFormulaParser.FindFault(formula);
        if (fault is null)
            Assert.Null(found);
        else
            Assert.StartsWith(fault, found);
    }

    [Fact]
    public void A_group_without_amounts_changes_nothing()
    {
        using var game = new TestGame();
        game.Run(() =>
        {
            // An unused group must be neutral for its operation: 0 for the sum in g, giving 10 * (
            // 1 + 0 ), and 1 for the product in m.
            Assert.Equal(10, new ModifierFormulaParser().Parse("base * ( 1 + g )", [], Groups, 10, 0));
            Assert.Equal(10, new ModifierFormulaParser().Parse("base * m / m", [], Groups, 10, 0));
        });
    }

    /// <summary>
    /// Acts as its own data collection. Each ModifierData serves one group, and the index picks
    /// among the amounts inside it, not among the datas.
    /// </summary>
    private sealed class Modifier(bool applies, int index, params ModifierData[] datas) : IModifier, IModifierDataCollection
    {
        public string id => "";
        public string modifierId => "";
        public bool canBeApplied => applies;
        public int modifierDataIndex => index;
        public IModifierDataCollection modifierDataCollection => this;
        public IModifierData[] modifierDatas => datas;
    }
}
