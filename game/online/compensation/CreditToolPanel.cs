namespace Vessick.Presentation;

/// <summary>Hands the player, one after the other, the credits that make up for something that went wrong.</summary>
public class CreditToolPanel : WiredPanel, IInjectable
{
    [Stored] public BaseButton claimButton = null!;
    [Stored] public Label titleText = null!;
    [Stored] public Label bodyText = null!;
    [Stored] public Localize titleLocalize = null!;
    [Stored] public Localize bodyLocalize = null!;
    [Stored] public CreditToolRewardList rewardList = null!;

    /// <summary>Comes after a claim has failed, and with it the way out.</summary>
    [Stored] public Localize failureNote = null!;

    private readonly Subscriptions _subscriptions = new();
    private readonly List<Credit> _rewardsList = [];
    private IResolver _resolver = null!;
    private ICreditToolService _creditToolService = null!;
    private IEntityResolver _entityResolver = null!;
    private Credit? _current;

    /// <summary>While it is open which tower the account keeps, or the cloud is away, a credit could be spent on a tower that is lost.</summary>
    private bool MayPay => this.IsAlive() && _resolver.CanResolve<ICloudSavesService>() && _resolver.Resolve<ICloudSavesService>().CanSave;

    public void Inject(IResolver resolver)
    {
        _resolver = resolver;
        _creditToolService = resolver.Resolve<ICreditToolService>();
        _entityResolver = resolver.Resolve<IEntityResolver>();
        _subscriptions.Add<CloudSavesDisabledAction>(resolver.Resolve<IActionService>(), OnCloudSavesDisabled);
    }

    /// <summary>Asks whether there is something new of that type, and keeps it.</summary>
    public async Task<bool> CheckForCredit(CreditType creditType)
    {
        if (creditType is not (CreditType.Individual or CreditType.Global))
        {
            Log.Error($"CreditType {creditType} is invalid! Cannot check for credit that does not exist.");
            return false;
        }
        if (!MayPay)
            return false;
        if (CreditClaimSavedData.Load(creditType, _resolver).GetReward() is { } claimed)
            await PayIfRedeemed(new Credit(creditType, claimed));
        var reward = await (creditType == CreditType.Individual ? _creditToolService.GetAvailableIndividualReward() : _creditToolService.GetAvailableGlobalReward());
        if (reward is null || _rewardsList.Contains(new Credit(creditType, reward)))
            return false;
        _rewardsList.Add(new Credit(creditType, reward));
        return true;
    }

    public bool CheckIfCreditsAlreadyQueued() => _rewardsList.Count > 0;

    /// <summary>Whether the currencies of something that is kept exist in the loaded content.</summary>
    public bool CheckIfCreditsCanBeResolved() => _rewardsList.Exists(CanBeResolved);

    public override void OnBackPressed()
    {
        if (failureNote.Object.Active)
            ClosePanel();
    }

    protected override void Initialise()
    {
        base.Initialise();
        Wires.Add(claimButton, () => Claim().Forget());
    }

    protected override void Deinitialise()
    {
        _subscriptions.Clear();
        base.Deinitialise();
    }

    protected override void OnShow() => ShowNext();

    /// <summary>A credit that was not claimed is still on the server, and a later check finds it.</summary>
    protected override void OnHide() => ResetCurrentRewardData();

    private static void Write(Label label, Localize localize, string text, bool isTerm)
    {
        localize.Term = "";
        if (isTerm)
            localize.Term = text;
        else
            label.Text = text;
    }

    private bool CanBeResolved(Credit credit) => credit.Reward.RewardValue.Keys.All(_entityResolver.CanResolve<ICurrency>);

    private void ShowNext()
    {
        _current = _rewardsList.Find(CanBeResolved);
        if (_current?.Reward is not { } reward)
        {
            ClosePanel();
            return;
        }
        Write(titleText, titleLocalize, reward.PanelTitle, reward.UseI2LocForPanelTitle);
        Write(bodyText, bodyLocalize, reward.PanelText, reward.UseI2LocForPanelText);
        rewardList.Display(_current.Amounts);
        Offer(hasFailed: false);
    }

    /// <summary>Once the cloud is away, no claim can succeed before the next start.</summary>
    private void Offer(bool hasFailed)
    {
        claimButton.Interactable = MayPay;
        failureNote.Term = "UIStatic/CreditTool/" + (MayPay ? "Failed" : "FailedForNow");
        failureNote.Object.Active = closeButton!.Object.Active = hasFailed || !MayPay;
    }

    private void OnCloudSavesDisabled(CloudSavesDisabledAction action)
    {
        if (_current is not null)
            Offer(hasFailed: true);
    }

    private async Task Claim()
    {
        if (_current is not { } credit)
            return;
        claimButton.Interactable = false;
        var isPaid = await ClaimReward(credit);
        if (isPaid)
            _rewardsList.Remove(credit);
        if (!this.IsAlive() || _current != credit)
            return;
        if (!isPaid)
        {
            Offer(hasFailed: true);
            return;
        }
        foreach (var amount in credit.Amounts)
            DooberManager.Fly(amount, Object);
        ShowNext();
    }

    /// <summary>The claim is saved before the server hears of it: whatever becomes of the answer, it is paid once.</summary>
    private async Task<bool> ClaimReward(Credit credit)
    {
        if (!MayPay)
            return false;
        var claim = CreditClaimSavedData.Load(credit.Type, _resolver);
        var isRepeated = claim.IsFor(credit.Reward);
        claim.Begin(credit.Reward);
        if (!_resolver.Resolve<SerializationService>().TrySerializeSavedData())
            return false;
        if (!await (credit.Type == CreditType.Individual ? _creditToolService.RedeemIndividualReward(credit.Reward) : _creditToolService.RedeemGlobalReward(credit.Reward)))
            return isRepeated && await PayIfRedeemed(credit);
        Pay(credit);
        return true;
    }

    private async Task<bool> PayIfRedeemed(Credit credit)
    {
        if (!CanBeResolved(credit) || !await _creditToolService.IsRedeemed(credit.Type, credit.Reward) || !MayPay)
            return false;
        Pay(credit);
        return true;
    }

    private void Pay(Credit credit)
    {
        // After a reset the next start pays; and a check may have paid already, while the claim waited for its answer.
        if (!this.IsAlive() || CreditClaimSavedData.Load(credit.Type, _resolver) is not { IsOpen: true } claim)
            return;
        foreach (var amount in credit.Amounts)
            _resolver.Resolve<ICurrencyService>().AddCurrencyAmount(amount.currencyId, amount.currencyAmount, "", "creditTool", "", "");
        claim.End();
        // The server counts it as paid from now on.
        _resolver.Resolve<SerializationService>().TrySerializeSavedData();
        _resolver.Resolve<ICloudSavesCacheService>().Flush().Forget();
    }

    private void ResetCurrentRewardData()
    {
        if (_current is not null)
            _rewardsList.Remove(_current);
        _current = null;
    }

    private sealed record Credit(CreditType Type, CreditToolReward Reward)
    {
        public IEnumerable<CurrencyAmount> Amounts => Reward.RewardValue.Select(static part => new CurrencyAmount(part.Key, part.Value, setAvailable: true));
    }
}
