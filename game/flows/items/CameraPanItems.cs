namespace Vessick.Presentation;

/// <summary>Shows the player where in the tower a card's room or character is.</summary>
[Record]
public class CameraPanToUpgradableCurrencyFlowItemData : FlowItemData<CameraPanToUpgradableCurrencyFlowItem>
{
    /// <summary>Takes the card that the flow's trigger tells of.</summary>
    [Stored] private bool dynamicUpgradeableCurrencyId;
    [Stored, GuidReference(typeof(IUpgradeableCurrencyData))] private string upgradeableCurrencyId = "";

    /// <summary>In seconds.</summary>
    [Stored] private float duration;

    /// <summary>Whether the player can do nothing while the camera moves; the screen is tinted then.</summary>
    [Stored] private bool useBlocker = true;

    public bool DynamicUpgradeableCurrencyId => dynamicUpgradeableCurrencyId;
    public string UpgradeableCurrencyId => upgradeableCurrencyId;
    public float Duration => duration;
    public bool UseBlocker => useBlocker;
}

[Record]
public class CameraPanToCharacterFlowItemData : CameraPanToUpgradableCurrencyFlowItemData
{
    public override IFlowItem GetItem() => new CameraPanToCharacterFlowItem();
}

[Record]
public class CameraPanToDecorFlowItemData : CameraPanToUpgradableCurrencyFlowItemData
{
    public override IFlowItem GetItem() => new CameraPanToDecorFlowItem();
}

[Record]
public class CameraPanToVehicleFlowItemData : CameraPanToUpgradableCurrencyFlowItemData
{
    public override IFlowItem GetItem() => new CameraPanToVehicleFlowItem();
}

[Record]
public class CameraPanToGeneratorFlowItemData : CameraPanToUpgradableCurrencyFlowItemData
{
    public override IFlowItem GetItem() => new CameraPanToGeneratorFlowItem();
}

/// <summary>Is over when the camera has arrived, or when something else has taken it away; skipped for cards of another kind.</summary>
public class CameraPanToUpgradableCurrencyFlowItem : GameFlowItem<CameraPanToUpgradableCurrencyFlowItemData>
{
    public override void Activate()
    {
        var id = Data.DynamicUpgradeableCurrencyId ? TriggerData<EntityIdItemTriggerData>().EntityId : Data.UpgradeableCurrencyId;
        if (!IsCorrectUpgradableCurrencyType(id) || FindCamera() is not { } camera)
        {
            Complete();
            return;
        }
        // Before the camera moves: without a duration it has arrived at once.
        Block(CanvasCamera.WorldSpace);
        if (Pan(camera, id))
            GiveUpAfter(Data.Duration + 1, "the camera went elsewhere.");
        else
            Miss(id);
    }

    internal static CameraPanTo? FindCamera()
    {
        var camera = CameraManager.Instance?.Panner?.Get<CameraPanTo>();
        if (camera is null)
            Log.Error("Unable to locate reference to CameraPanTo class");
        return camera;
    }

    protected virtual bool IsCorrectUpgradableCurrencyType(string id) => Card(id) is not null;

    protected IUpgradeableCurrency? Card(string id) => Resolver.Resolve<ICurrencyService>().GetCurrency(id) as IUpgradeableCurrency;

    protected virtual void Miss(string id) => GiveUp($"Cannot locate upgradeable currency with ID: {id} to pan camera to!");

    protected virtual bool Pan(CameraPanTo camera, string id) => camera.PanToCharacter(id, Data.Duration, Complete);

    protected override void Undo() => Block(CanvasCamera.None);

    private void Block(CanvasCamera covered)
    {
        if (Data.UseBlocker)
            BlockerCanvasGroup.Instance?.SetWorldSpaceCanvasCamera(covered);
    }
}

public class CameraPanToCharacterFlowItem : CameraPanToUpgradableCurrencyFlowItem
{
    protected override bool IsCorrectUpgradableCurrencyType(string id) => Card(id) is { IsCharacter: true };
}

public class CameraPanToDecorFlowItem : CameraPanToUpgradableCurrencyFlowItem
{
    protected override bool IsCorrectUpgradableCurrencyType(string id) => Card(id)?.IsDecorCurrency() == true;
}

public class CameraPanToVehicleFlowItem : CameraPanToUpgradableCurrencyFlowItem
{
    protected override bool IsCorrectUpgradableCurrencyType(string id) => Card(id)?.IsVehicleCurrency() == true;
}

/// <summary>Moves the camera to the room of a card.</summary>
public class CameraPanToGeneratorFlowItem : CameraPanToUpgradableCurrencyFlowItem
{
    protected override bool IsCorrectUpgradableCurrencyType(string id) => Card(id) is { IsGenerator: true };

    protected override bool Pan(CameraPanTo camera, string id) => camera.PanToGenerator(id, Data.Duration, Complete);

    /// <summary>No error: an episode has only some of the rooms.</summary>
    protected override void Miss(string id)
    {
        Log.Warning($"Cannot locate generator with ID: {id} to pan camera to!");
        Complete();
    }
}

/// <summary>Moves the camera to where Madam Ledger's balloon hovers; it names no card.</summary>
[Record]
public class CameraPanToTraderFlowItemData : CameraPanToUpgradableCurrencyFlowItemData
{
    public override IFlowItem GetItem() => new CameraPanToTraderFlowItem();
}

public class CameraPanToTraderFlowItem : CameraPanToUpgradableCurrencyFlowItem
{
    protected override bool IsCorrectUpgradableCurrencyType(string id) => true;

    protected override bool Pan(CameraPanTo camera, string id)
    {
        camera.PanToTransform(GameHost.Current.Scenes.Find<TradeProvider>()!.Object, Data.Duration, Complete);
        return true;
    }
}

/// <summary>Moves the camera to the nearest thing outside the view that waits for the player; the flow goes on meanwhile.</summary>
[Record]
public class CameraPanToDoinkerNotificationFlowItemData : FlowItemData<CameraPanToDoinkerNotificationFlowItem>
{
    /// <summary>In seconds.</summary>
    [Stored] private float cameraTimeToFocus;
    [Stored] private Direction notificationDirection;

    public float CameraTimeToFocus => cameraTimeToFocus;
    public Direction NotificationDirection => notificationDirection;
}

/// <summary>Moves the camera to the nearest thing to do above or below the screen.</summary>
public class CameraPanToDoinkerNotificationFlowItem : InstantFlowItem<CameraPanToDoinkerNotificationFlowItemData>
{
    protected override bool Shows => true;

    protected override void Act()
    {
        var notifications = Resolver.Resolve<IDoinkerService>();
        var nearest = Data.NotificationDirection switch
        {
            Direction.Up => notifications.GetClosestNotificationTransformUpward(),
            Direction.Down => notifications.GetClosestNotificationTransformDownward(),
            _ => null,
        };
        if (Data.NotificationDirection is not (Direction.Up or Direction.Down))
        {
            Log.Warning("Could not pan to unspecified direction after doinker button pressed! Aborting flow item.");
        }
        else if (nearest is null)
        {
            Log.Warning("Could not pan to null transform after doinker button pressed! Aborting flow item.");
        }
        else if (CameraPanToUpgradableCurrencyFlowItem.FindCamera() is { } camera)
        {
            notifications.SetCurrentlyMoving(true);
            camera.PanToPosition(nearest.Position, Data.CameraTimeToFocus, () => notifications.SetCurrentlyMoving(false));
        }
    }
}
