/*
 * Holds small components that work independently and share no state with each other. Two follow
 * events: one shows its object by kind of content, the other gates a button by open panels, and
 * both unsubscribe when they are torn down. Two act when enabled, one running a fill animation and
 * one passing an image's height to its material. The last puts a message into a panel and opens
 * it.
 */
using System.Globalization;

namespace Vessick.Presentation;

/// <summary>Shows its object only in the kinds of content it is meant for.</summary>
public class ContentSpecificComponent : Component, IInjectable
{
    /// <summary>
    /// Flags that must all be present in the content; None keeps the object hidden.
    /// </summary>
    [Stored] public ContentType targetContentType;

    /// <summary>
    /// Null before Inject and after Destroyed, so it also tells whether the subscription exists.
    /// </summary>
    private IActionService? _actionService;
    private string _originalObjectName = "";

    [Flags]
    public enum ContentType
    {
        None = 0,
        MainGame = 1,
        Event = 2,
        Battle = 4,
    }

    /// <summary>Views inject their parts anew whenever they make some.</summary>
    public virtual void Inject(IResolver resolver)
    {
        _originalObjectName = Object.Name;
        // Inject can run again on the same object, and this guard keeps it from subscribing twice.
        // The refresh below still runs each time.
        if (_actionService is null)
        {
            _actionService = resolver.Resolve<IActionService>();
            _actionService.Subscribe<ContentInitializedAction>(OnContentInitialized, 500);
        }
        // Content registered before this object subscribed is picked up here. Without a saved id
        // or a registered content, the object keeps its state until ContentInitializedAction
        // arrives.
        var contentId = resolver.Resolve<IUserSavedData>()?.contentInstanceId;
        if (!string.IsNullOrEmpty(contentId) && resolver.CanResolve<IContent>(contentId))
            RefreshStateForContent(resolver.Resolve<IContent>(contentId));
    }

    public void RefreshStateForContent(IContent content)
    {
        if (_actionService is null)
        {
            Log.Warning("RefreshStateForContent was still called when _actionService was null.Aborting state refresh on " + _originalObjectName
                + " that was likely destroyed. Consider investigating how this object is still subscribed to this action.");
            return;
        }
        var contentType = content.IsEvent() ? ContentType.Event : ContentType.MainGame;
        if (content.IsBattleSystemEnabled())
            contentType |= ContentType.Battle;
        // HasFlag needs every bit of the target. Event with Battle is 6, so an event without
        // battles (2) hides the object and one with them (6) shows it, while Battle alone (4)
        // ignores the kind. HasFlag is true for zero, hence the separate test for None.
        Object.Active = targetContentType != ContentType.None && contentType.HasFlag(targetContentType);
    }

    protected override void Destroyed()
    {
        _actionService?.Unsubscribe<ContentInitializedAction>(OnContentInitialized);
        _actionService = null;
    }

    private void OnContentInitialized(ContentInitializedAction action) => RefreshStateForContent(action.content);
}

/// <summary>Switches a button off while any panel is up.</summary>
public class PanelOpenButtonInteractivityDisabler : RegisteredHolmBehaviour
{
    [Stored] public BaseButton? button;

    protected override void Initialise()
    {
        base.Initialise();
        PanelManager.onPanelShown += OnPanelEvent;
        PanelManager.onPanelHidden += OnPanelEvent;
    }

    protected override void Deinitialise()
    {
        PanelManager.onPanelShown -= OnPanelEvent;
        PanelManager.onPanelHidden -= OnPanelEvent;
        base.Deinitialise();
    }

    private void OnPanelEvent(IPanel panel)
    {
        // AlwaysShow panels do not touch the button. For the rest the manager is asked anew, since
        // another panel may still be open after one hides.
        if (panel.ShowType != PanelShowType.AlwaysShow && button is not null)
            button.Interactable = !PanelManager.HasActivePanels;
    }
}

/// <summary>Fills a picture each time it is switched on.</summary>
public class TweenImageFillAmount : Component
{
    [Stored] public Image? image;
    /// <summary>
    /// When set, startValue is ignored.
    /// </summary>
    [Stored] public bool useCurrentFillAmountAsStartValue;
    [Stored] public float startValue;
    [Stored] public float endValue = 1;

    /// <summary>Of the whole animation, the hold included.</summary>
    [Stored] public float duration = 1;
    [Stored] public Ease tweenEase = Ease.Linear;

    /// <summary>Seconds for which the picture is held empty first.</summary>
    [Stored] public float hideAnimationInitially;

    private Tween? _running;

    protected override void Enabled() => PlayFillAmountSequence();

    private void PlayFillAmountSequence()
    {
        if (image is null)
            return;
        // Enabling again during a run would otherwise leave two tweens writing the same fill.
        _running?.Kill();
        // Has to be read before the next line empties the picture.
        var start = useCurrentFillAmountAsStartValue ? image.FillAmount : startValue;
        image.FillAmount = 0;
        // With duration 1 and a hold of 0.25, the fill itself takes 0.75. The inner tween is
        // linear because tweenEase already shapes the whole sequence; a curve on both would be
        // applied twice.
        _running = new Sequence()
            .Interval(hideAnimationInitially)
            .Call(() => image.FillAmount = start)
            .Append(image.FillTo(endValue, duration - hideAnimationInitially).Eased(Ease.Linear))
            .Eased(tweenEase)
            .On(this);
    }
}

/// <summary>Tells an image's material how high the image is.</summary>
public class PassImageHeightToShader : Component
{
    private const string textNoInput = "Please input the name of the parameter to receive the Image Height.";

    [Stored] public Image? image;
    [Stored] public string parameterName = "";

    /// <summary>What became of the parameter, for the designer.</summary>
    public string parameterNotes { get; private set; } = "";
    /// <summary>
    /// Starts true, so Enabled writes nothing until SetParameterName has found the parameter.
    /// </summary>
    public bool noParameterFound { get; private set; } = true;
    public float imageHeight { get; private set; }

    protected override void Created() => SetParameterName();

    protected override void Enabled()
    {
        if (noParameterFound || image?.Material is not { } material)
            return;
        imageHeight = image.Box.Height;
        material.Set(parameterName, imageHeight);
    }

    private void SetParameterName()
    {
        noParameterFound = true;
        if (string.IsNullOrWhiteSpace(parameterName))
        {
            parameterNotes = textNoInput;
            return;
        }
        var propertyID = StringComparer.Ordinal.GetHashCode(parameterName);
        // Comparing with true lets a missing image or material fail here too, so image is not null
        // below.
        if (image?.Material?.Has(parameterName) != true)
        {
            parameterNotes = $"Could not find parameter '{parameterName}' (ID = {propertyID}).";
            return;
        }
        noParameterFound = false;
        imageHeight = image.Box.Height;
        // The invariant culture keeps a decimal point in the height whatever the player's
        // language.
        parameterNotes = string.Create(CultureInfo.InvariantCulture, $"Parameter name '{parameterName}' (ID = {propertyID}) is set to receive Image Height ({imageHeight})");
    }
}

/// <summary>Tells that a feature is not there yet.</summary>
public class FeatureWipPanel : Panel
{
    [Stored] public Label? featureMessageText;

    public void Show(string message, Action? onHidden)
    {
        // The words are set before the panel opens. Without a label it still opens, and onHidden
        // is still passed on.
        if (featureMessageText is not null)
            featureMessageText.Text = message;
        Show(onHidden, PanelBackButtonAction.Close);
    }
}
