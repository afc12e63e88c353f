/*
 * Lists the boosts when PloventInitializedAction arrives and acts on the chosen one at a click.
 * The array _boosts and the dropdown's options are filled together in the same order, so the
 * dropdown's index also finds the boost.
 */
namespace Plovent.Tools;

/// <summary>Switches a boost on or off, or extends a timed one.</summary>
public class CanvasDebugBoostTool : CanvasDebugListTool
{
    private IBoost[] _boosts = [];
    private IModifierService _modifierService = null!;

    public override void Inject(IResolver resolver)
    {
        base.Inject(resolver);
        _modifierService = resolver.Resolve<IModifierService>();
    }

    protected override void Created()
    {
        base.Created();
        _dropdown.ValueChanged += HandleDropdownValueChanged;
    }

    protected override void OnPloventInitialized(PloventInitializedAction action)
    {
        _boosts = _modifierService.GetAllModifiersOfType<IBoost>();
        _dropdown.SetOptions(_boosts.Select(boost => boost.staticDataId), chosen: 0);
        HandleDropdownValueChanged(0);
    }

    /// <summary>
    /// Also called directly after the list is filled, so that the caption fits the first boost.
    /// Without boosts there is nothing to index, and the caption stays.
    /// </summary>
    protected virtual void HandleDropdownValueChanged(int value)
    {
        if (_boosts.Length > 0)
            SetSelection(_boosts[value]);
    }

    protected override void Use(string option)
    {
        var boost = _boosts[_dropdown.Value];
        // Worked out before the boost changes, because isActive may differ by the time the message
        // is logged. A timed boost is activated again even while it is active.
        var turnsOff = boost is not ITimedBoost && boost.isActive;
        if (turnsOff)
            boost.Deactivate();
        else
            boost.Activate();
        PloventLog.Log($"Debug: {(boost is ITimedBoost ? "Incrementing Timed" : turnsOff ? "Deactivating" : "Activating")} Boost {boost.instanceId}");
    }

    private void SetSelection(IBoost boost) => _button.Caption = boost is ITimedBoost ? "Increment" : "Toggle";
}
