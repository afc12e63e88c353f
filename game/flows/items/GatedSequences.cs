namespace Vessick.Simulation;

/// <summary>
/// The steps of one moment of the tutorial; they run while it is not completed. The steps themselves start and complete the moment.
/// </summary>
[Record]
public class CompositeFTUEFlowItemData : CompositeFlowItemData, IGatedFlowItemData
{
    [Stored, GuidReference(typeof(MomentDataAsset))] private string ftueId = "";

    /// <summary>Only a moment that is under way goes on here; nothing else is asked then.</summary>
    [Stored] private bool preventActivationIfFtueNotYetStarted;
    [Stored] private bool preventActivationIfPreviousFtueInProgress;
    [Stored, GuidReference(typeof(MomentDataAsset))] private string previousFtueId = "";
    [Stored] private bool preventActivationIfSpecificFtueIsNotComplete;
    [Stored, GuidReference(typeof(MomentDataAsset))] private string specificFtueId = "";

    /// <summary>Not while somebody waits to be introduced: a trigger that comes again brings it later.</summary>
    [Stored] private bool followsIntroductions;

    [Stored] private bool requiresStageId;
    [Stored, GuidReference(typeof(IStageData))] private string requiredStageId = "";

    public string FTUEId => ftueId;
    public bool PreventActivationIfFtueNotYetStarted => preventActivationIfFtueNotYetStarted;
    public bool PreventActivationIfPreviousFtueInProgress => preventActivationIfPreviousFtueInProgress;
    public string PreviousFTUEId => previousFtueId;
    public bool PreventActivationIfSpecificFtueIsNotComplete => preventActivationIfSpecificFtueIsNotComplete;
    public string SpecificFtueId => specificFtueId;
    public bool RequiresStageId => requiresStageId;
    public string RequiredStageId => requiredStageId;

    public override IFlowItem GetItem() => new CompositeFTUEFlowItem();

    /// <summary>Decided here and not by the item, so that a trigger can ask without building anything.</summary>
    public virtual bool IsDue(IResolver resolver)
    {
        if (RequiresStageId && resolver.CurrentContent()?.currentStageId != RequiredStageId)
            return false;
        if (followsIntroductions && CharacterIntroController.Exists && CharacterIntroController.Instance.HasCurrency(out _))
            return false;
        var progress = resolver.Resolve<IFTUEProgressService>();
        if (PreventActivationIfFtueNotYetStarted)
            return progress.IsFTUEMomentInProgress(FTUEId);
        return !(PreventActivationIfPreviousFtueInProgress && progress.IsFTUEMomentInProgress(PreviousFTUEId))
            && !progress.CheckIfFTUEMomentCompleted(FTUEId)
            && (!PreventActivationIfSpecificFtueIsNotComplete || progress.CheckIfFTUEMomentCompleted(SpecificFtueId));
    }

    public override IEnumerable<string> FindFaults() =>
        ftueId.Length > 0 ? base.FindFaults() : base.FindFaults().Append($"{nameof(ftueId)} for {GetType().Name} cannot be null or empty.");
}

public class CompositeFTUEFlowItem : GatedFlowItem
{
    protected override bool IsDue(IResolver resolver) => (_data as CompositeFTUEFlowItemData)?.IsDue(resolver) == true;
}

/// <summary>Runs its steps only if something holds when its turn comes.</summary>
public abstract class GatedFlowItem : CompositeFlowItem, IInjectable
{
    private IResolver _resolver = null!;

    public virtual void Inject(IResolver resolver) => _resolver = resolver;

    public sealed override bool ShouldActivate() => IsDue(_resolver);

    protected abstract bool IsDue(IResolver resolver);
}

/// <summary>The line that was lost is not back yet.</summary>
[Record]
public class WhileOfflineFlowItemData : CompositeFlowItemData, IGatedFlowItemData
{
    public override IFlowItem GetItem() => new WhileOfflineFlowItem();

    public bool IsDue(IResolver resolver) => !resolver.Resolve<INetworkConnectionStatusService>().HasConnection;
}

public class WhileOfflineFlowItem : GatedFlowItem
{
    protected override bool IsDue(IResolver resolver) => (_data as WhileOfflineFlowItemData)?.IsDue(resolver) == true;
}

/// <summary>Purchases wait to be handed over.</summary>
[Record]
public class CompositeRedeemablePurchasesFlowItemData : CompositeFlowItemData
{
    public override IFlowItem GetItem() => new CompositeRedeemablePurchasesFlowItem();
}

public class CompositeRedeemablePurchasesFlowItem : GatedFlowItem
{
    protected override bool IsDue(IResolver resolver) =>
        resolver.Resolve<IPurchasingService>() is { } purchasing && purchasing.IsPurchasingAvailable() && purchasing.HasRedeemablePurchases();
}

/// <summary>The player was away for long enough, and neither new episodes nor the end of a live event come first.</summary>
[Record]
public class CompositeReturnTimeFlowItemData : CompositeFlowItemData, IGatedFlowItemData
{
    [Stored] private TimeAwayData? timeAwayData;

    /// <summary>Only if a room collects by itself.</summary>
    [Stored] private bool generatorAutomatedDependent;

    public TimeAwayData? TimeAwayFromGameData => timeAwayData;
    public bool GeneratorAutomatedDependent => generatorAutomatedDependent;

    public override IFlowItem GetItem() => new CompositeReturnTimeFlowItem();

    /// <summary>Asked at the return, too: a room that is automated while the flow waits has earned nothing meanwhile.</summary>
    public bool IsDue(IResolver resolver) =>
        (!GeneratorAutomatedDependent || (resolver.ResolveAll<IGeneratorEntity>().HasActiveAutomatedGenerator() && HaveRoomsEarned))
        && resolver.CurrentContent()?.IsOver() != true
        && resolver.CurrentContent()?.CanAscendFromStageXX() != true
        && resolver.Resolve<IOfflineActivityService>().GetTimeOffline() >= TimeAwayFromGameData?.RequiredSecondsUnfocusedToDisplay * 1000;

    /// <summary>An absence may be too short for any room to finish its cycle.</summary>
    private static bool HaveRoomsEarned => !PanelManager.Exists || PanelManager.Instance.TryGetPanel<WelcomeBackPanel>() is not { HasNews: false };
}

public class CompositeReturnTimeFlowItem : GatedFlowItem
{
    protected override bool IsDue(IResolver resolver) => (_data as CompositeReturnTimeFlowItemData)?.IsDue(resolver) == true;
}

/// <summary>New episodes have come for a player who waits behind the last one.</summary>
[Record]
public class LevelXXAscendCompositeFlowItemData : CompositeFlowItemData
{
    public override IFlowItem GetItem() => new LevelXXAscendCompositeFlowItem();
}

public class LevelXXAscendCompositeFlowItem : GatedFlowItem
{
    protected override bool IsDue(IResolver resolver) => resolver.CurrentContent()?.CanAscendFromStageXX() == true;
}
