using System.Numerics;

namespace Vessick.Presentation;

/// <summary>All rooms of the episode, on both sides of the lift.</summary>
public class WorldGeneratorGroup : IdleGameGeneratorGroup<IGeneratorEntity, WorldGeneratorView>
{
    /// <summary>The tower grows with the rooms.</summary>
    [Stored] public TowerFrame? frame;

    public bool TryGetGeneratorPosition(string generatorUpgradeableCurrencyId, out Vector2 position)
    {
        var view = Array.Find(
            entityViews, view => view.Entity?.generatorData.associatedUpgradeableCurrencyIds is [var card, ..] && card == generatorUpgradeableCurrencyId);
        position = view?.Object.Position ?? Vector2.Zero;
        return view is not null;
    }

    public bool TryGetWorkerPosition(string upgradeableCurrencyId, out Vector2 position)
    {
        foreach (var view in entityViews)
            if (view.TryGetWorkerPosition(upgradeableCurrencyId, out position))
                return true;
        position = Vector2.Zero;
        return false;
    }

    protected override void SetUpGeneratorPlacement<T>(T[] views)
    {
        base.SetUpGeneratorPlacement(views);
        frame?.Fit(views.Length);
    }
}
