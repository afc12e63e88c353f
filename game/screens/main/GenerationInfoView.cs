using System.Globalization;
using Plovent.Tools.Common;

namespace Vessick.Presentation;

/// <summary>What the rooms earn by themselves, and how many of them do.</summary>
public class GenerationInfoView : Component, IInjectable
{
    private const string TermFormat = "UIDynamic/GenerationInfoView/";

    [Stored] public Localize? collectionAmountTitle;
    [Stored] public Label? collectionAmountLabel;
    [Stored] public Localize? basesAutomatedTitle;
    [Stored] public Label? basesAutomatedLabel;

    private IActionService? _actionService;
    private IStage? _stage;
    private bool _isOutdated;

    public virtual void Inject(IResolver resolver)
    {
        _actionService = resolver.Resolve<IActionService>();
        _actionService.Subscribe<StageInitializedAction>(OnStageInitialized, 500);
        _actionService.Subscribe<BaseCollectorPayoutChangedAction>(OnGeneratorChanged, 500);
        _actionService.Subscribe<BaseCollectorSpeedChangedAction>(OnGeneratorChanged, 500);
        _actionService.Subscribe<BaseCollectorStateChangedAction>(OnGeneratorChanged, 500);
    }

    protected override void Started()
    {
        if (collectionAmountTitle is not null)
            collectionAmountTitle.Term = TermFormat + "CollectionAmount/Title";
        if (basesAutomatedTitle is not null)
            basesAutomatedTitle.Term = TermFormat + "AutomatedAmount/Title";
    }

    protected override void Enabled() => Refresh();

    /// <summary>Several rooms change at once when a card is upgraded: one look at them in a frame is enough.</summary>
    protected override void LateUpdate()
    {
        if (_isOutdated)
            Refresh();
    }

    protected override void Destroyed()
    {
        if (_actionService is null)
            return;
        _actionService.Unsubscribe<StageInitializedAction>(OnStageInitialized);
        _actionService.Unsubscribe<BaseCollectorPayoutChangedAction>(OnGeneratorChanged);
        _actionService.Unsubscribe<BaseCollectorSpeedChangedAction>(OnGeneratorChanged);
        _actionService.Unsubscribe<BaseCollectorStateChangedAction>(OnGeneratorChanged);
    }

    private void OnStageInitialized(StageInitializedAction action)
    {
        _stage = action.stage;
        _isOutdated = true;
    }

    private void OnGeneratorChanged(BaseCollectorAction action) => _isOutdated = true;

    private void Refresh()
    {
        _isOutdated = false;
        var generators = _stage?.generatorEntities ?? [];
        var perSecond = 0.0;
        var automated = 0;
        foreach (var generator in generators)
        {
            if (!generator.IsAutomated())
                continue;
            perSecond += generator.payoutAmountPerMillisecond * 1000;
            automated++;
        }
        if (collectionAmountLabel is not null)
            collectionAmountLabel.Text = NumberFormatter.FormatDouble(perSecond);
        if (basesAutomatedLabel is not null)
            basesAutomatedLabel.Text = string.Format(
                CultureInfo.CurrentCulture, QvTranslation.Get(TermFormat + "AutomatedAmount/Description"), automated, generators.Length);
    }
}
