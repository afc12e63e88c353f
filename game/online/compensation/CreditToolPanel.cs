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
    [Stored] public SceneObject failureNote = null!;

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
        if (failureNote.Active)
            ClosePanel();
    }

    protected override void Initialise()
    {
        base.Initialise();
        Wires.Add(claimButton, () => Claim().Forget());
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

    private void Offer(bool hasFailed)
    {
        claimButton.Interactable = true;
        failureNote.Active = closeButton!.Object.Active = hasFailed;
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

    private async Task<bool> ClaimReward(Credit credit)
    {
        if (!MayPay || !await (credit.Type == CreditType.Individual ? _creditToolService.RedeemIndividualReward(credit.Reward) : _creditToolService.RedeemGlobalReward(credit.Reward)))
            return false;
        foreach (var amount in credit.Amounts)
            _resolver.Resolve<ICurrencyService>().AddCurrencyAmount(amount.currencyId, amount.currencyAmount, "", "creditTool", "", "");
        // The server counts it as paid from now on.
        _resolver.Resolve<SerializationService>().TrySerializeSavedData();
        _resolver.Resolve<ICloudSavesCacheService>().Flush().Forget();
        return true;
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
