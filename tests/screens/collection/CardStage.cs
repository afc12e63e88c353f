using Marrowby.UI;
using Plovent.Framework;
using Plovent.Implementation;
using Tests.Economy;
using Vessick.Presentation;
using Vessick.Simulation;

namespace Tests.Screens.Collection;

/// <summary>Cards on a canvas, over an economy with the data a test gives it.</summary>
public sealed class CardStage : IDisposable
{
    public readonly EconomyGame Game;
    public readonly CurrencyProgressService Seen = new();
    private readonly SceneObject _canvas;

    public CardStage(params IStaticData[] data) : this(new EconomyGame(data)) { }

    public CardStage(EconomyGame game)
    {
        Game = game;
        _canvas = game.Run(() =>
        {
            var container = game.Container;
            container.Bind<IThemeLocalizationService>().To<ThemeLocalizationService>().AsSingleton().Conclude();
            container.Bind<ICurrencyProgressService>().ToInstance(Seen).AsSingleton().Conclude();
            Seen.LoadCustomSavedData(container);
            return GameHost.Current.Scenes.Active.Add("Canvas").Add<Canvas>().Object;
        });
    }

    /// <summary>Puts something on the canvas and hands it the game.</summary>
    public T Add<T>(Func<SceneObject, T> build) where T : Component => Game.Run(() =>
    {
        var made = build(_canvas);
        made.Object.InjectRecursive(Game.Container);
        return made;
    });

    public T Show<T>(T card, string id) where T : UpgradableCurrencyView
    {
        Game.Run(() => card.Initialize(id, null, null));
        return card;
    }

    public void Dispose() => Game.Dispose();
}
