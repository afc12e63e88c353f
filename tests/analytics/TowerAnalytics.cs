using Marrowby.UI;
using Plovent.Zubrak;
using Tests.Progression;
using Vessick.Analytics;
using Vessick.DependencyInjection;
using Vessick.Networking;

namespace Tests.Analytics;

/// <summary>Analytics beside the rules alone. Nothing is sent: the events are read where they wait.</summary>
internal sealed class TowerAnalytics
{
    private readonly Tower _tower;

    public TowerAnalytics(Tower tower)
    {
        _tower = tower;
        tower.Run(() =>
        {
            tower.Container.BindInstance(new ZubrakDispatcherConfigAsset());
            BindUnlessBound<IUserAuthenticationService>();
            BindUnlessBound<IThemeLocalizationService>();
            var service = new AnalyticsService();
            service.Inject(tower.Container);
            service.Initialize();
        });
    }

    /// <summary>Some values of each event of a name, in one line.</summary>
    public List<string> Tell(string name, params string[] keys) => _tower.Run(() => GameHost.Current.Scenes.Find<ZubrakDispatcher>()!.GetPendingEvents()
        .Select(waiting => waiting.GetEventData()).Where(data => name.Equals(data["event"])).Select(data => string.Join(' ', keys.Select(key => data[key]))).ToList());

    private void BindUnlessBound<T>() where T : class
    {
        if (!_tower.Container.CanResolve<T>())
            _tower.Container.BindInstance(Answering.With<T>(_ => null));
    }
}
