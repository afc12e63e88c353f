using Headless;
using Plovent.Framework;
using Plovent.IoC;
using Tests.Headless;
using Vessick.DependencyInjection;
using Vessick.Presentation;

namespace Tests.Screens.Main;

/// <summary>The real game, played from the first sight of the tower on.</summary>
public sealed class PlayedTower : IDisposable
{
    public readonly Player Player;

    /// <summary>The player knows everybody, unless newcomers shall be introduced.</summary>
    public PlayedTower(int width = 540, int height = 960, bool introduces = false)
    {
        Player = new Player(start: Player.StartTaught, width: width, height: height);
        Player.WaitUntil(() => FindLoaded() is not null, 40, "the tower");
        if (!introduces)
            Player.Host.Run(() => Array.ForEach(Container.ResolveAll<IUpgradeableCurrency>(), CharacterIntroController.Instance.ShownCharacters.Enqueue));
    }

    public IContainer Container => Player.Container!;

    public T Find<T>() where T : class => Player.Host.Run(() => Player.Host.Scenes.Find<T>()) ?? throw new InvalidOperationException($"There is no {typeof(T).Name}.");

    public T Resolve<T>() where T : class => Player.Get<T>();

    public IContent Content => Player.Content();

    public IGeneratorEntity Room(int number) => Views[number - 1].Entity!;

    public WorldGeneratorView[] Views => Find<WorldGeneratorGroup>().entityViews;

    public void Have(double amount, string currencyId = Towers.Lumen) => Player.Have(amount, currencyId);

    public void Dispose() => Player.Dispose();

    private object? FindLoaded() => Player.Look().Find("GeneratorBuyButton_mg_stage001_gen01") is { Hindrance: null } button ? button : null;
}
