namespace Plovent.Implementation;

/// <summary>What happens to a content, announced to whoever shows it or lives beside it.</summary>
public abstract class ContentAction : EntityAction
{
    public IContent content
    {
        get => (entity as IContent)!;
        set => entity = value;
    }
}

/// <summary>Sent before a content is unloaded.</summary>
public class PreClearContentAction : ContentAction;

/// <summary>Sent right after a content was unloaded.</summary>
public class ClearContentAction : ContentAction;

/// <summary>Sent once a content and its current stage are set up; the features that come with the content start after it.</summary>
public class ContentInitializedAction : ContentAction;

public class AscensionStartAction : ContentAction;

/// <summary>A content has been loaded with everything in it.</summary>
public class PloventInitializedAction : BaseAction
{
    public virtual IContent content { get; set; } = null!;

    public override void ResetAction() => content = null!;
}

/// <summary>Starts a content for the first time: the player receives its initial currencies.</summary>
public class NewContentStateAction : BaseAction, IStateAction
{
    private ICurrencyService _currencyService = null!;

    public IContent content { get; private set; } = null!;

    public void Inject(IResolver resolver) => _currencyService = resolver.Resolve<ICurrencyService>();

    public void Initialize(IContent content) => this.content = content;

    public void Apply()
    {
        var amounts = content.contentData.initialCurrencyAmounts;
        foreach (var amount in amounts)
            _currencyService.AddCurrencyAmount(amount, "", "", "", "");
        foreach (var amount in amounts)
            _currencyService.GetCurrency(amount.currencyId)?.SetAvailability(true);

        content.contentSavedData.hasStarted = true;
        content.contentSavedData.currentStageId = content.currentStageId;
    }

    public override void ResetAction() => content = null!;
}

/// <summary>Makes a content the one the player is in.</summary>
public class SetContentStateAction : BaseAction, IStateAction
{
    private string _contentId = null!;
    private IUserSavedData _userSavedData = null!;

    public void Inject(IResolver resolver) => _userSavedData = resolver.Resolve<IUserSavedData>();
    public void Initialize(string contentId) => _contentId = contentId;
    public void Apply() => _userSavedData.contentInstanceId = _contentId;
    public override void ResetAction() => _contentId = null!;
}

/// <summary>Leaves the player in no content, and remembers which one it was.</summary>
public class ClearContentIdStateAction : BaseAction, IStateAction
{
    private IUserSavedData _userSavedData = null!;

    public string unloadedContentId { get; private set; } = null!;

    public void Inject(IResolver resolver) => _userSavedData = resolver.Resolve<IUserSavedData>();

    public void Apply()
    {
        unloadedContentId = _userSavedData.contentInstanceId;
        _userSavedData.contentInstanceId = "";
    }

    public override void ResetAction() => unloadedContentId = null!;
}

public class NewUserStateAction : BaseAction, IStateAction
{
    private IUserSavedData _userSavedData = null!;

    public void Inject(IResolver resolver) => _userSavedData = resolver.Resolve<IUserSavedData>();
    public void Apply() => _userSavedData.isNew = false;
    public override void ResetAction() { }
}

/// <summary>Stamps the moment from which time away is counted.</summary>
public class LogLastActiveTimeStateAction : BaseAction, IStateAction
{
    private ITimerService _timerService = null!;
    private IUserSavedData _userSavedData = null!;

    public void Inject(IResolver resolver)
    {
        _timerService = resolver.Resolve<ITimerService>();
        _userSavedData = resolver.Resolve<IUserSavedData>();
    }

    public void Apply() => _userSavedData.SetLastActivityTime(_timerService.gameTimestamp);
    public override void ResetAction() { }
}
