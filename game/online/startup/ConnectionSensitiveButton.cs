/*
 * Ties a button to the connection: Inject subscribes to NetworkConnectionStatusChangedAction and
 * reads the current status, and each later change goes through Refresh and then to
 * onConnectionStatusChanged. Whether the button can be pressed follows from the wish in _isWanted,
 * the last known status and interactivityRequiresConnection.
 * ConnectionSensitiveButtonEnablerDisabler listens to that callback and shows or hides the
 * button's object.
 */
namespace Vessick.Presentation;

/// <summary>A button that is grey, or does something else, without a connection.</summary>
public class ConnectionSensitiveButton : BaseButton, IInjectable
{
    [Stored] public bool interactivityRequiresConnection;

    /// <summary>What a press does without a connection, in place of the usual.</summary>
    public Action? onClickActionsNoConnection;

    public Action<ConnectionSensitiveButton, bool>? onConnectionStatusChanged;

    private IActionService? _actionService;
    private bool hasNetworkConnectivity;
    private bool _isWanted = true;

    /// <summary>What the game asked for holds again when the connection comes back.</summary>
    public override bool Interactable
    {
        get => base.Interactable;
        set
        {
            // Kept apart from what is applied: when set to true offline on a button that needs a
            // connection, the button stays grey, and Refresh enables it once connected.
            _isWanted = value;
            base.Interactable = value && CanBeUsed;
        }
    }

    private bool CanBeUsed => hasNetworkConnectivity || !interactivityRequiresConnection;

    public virtual void Inject(IResolver resolver)
    {
        // A repeated Inject would otherwise leave the old subscription in place.
        _actionService?.Unsubscribe<NetworkConnectionStatusChangedAction>(OnConnectionStatusChanged);
        _actionService = resolver.Resolve<IActionService>();
        _actionService.Subscribe<NetworkConnectionStatusChangedAction>(OnConnectionStatusChanged);
        Refresh(resolver.Resolve<INetworkConnectionStatusService>().HasConnection);
    }

    public override void InvokeOnClickedActions()
    {
        if (hasNetworkConnectivity)
            base.InvokeOnClickedActions();
        else
            onClickActionsNoConnection.Each();
    }

    protected override void Enabled()
    {
        base.Enabled();
        Refresh(hasNetworkConnectivity);
    }

    protected override void Destroyed()
    {
        // The subscription lasts until here, not just while enabled, so a hidden button still
        // hears that the connection is back.
        _actionService?.Unsubscribe<NetworkConnectionStatusChangedAction>(OnConnectionStatusChanged);
        _actionService = null;
        base.Destroyed();
    }

    private void OnConnectionStatusChanged(NetworkConnectionStatusChangedAction action)
    {
        Refresh(action.IsConnected);
        onConnectionStatusChanged?.Invoke(this, action.IsConnected);
    }

    private void Refresh(bool isConnected)
    {
        // Stored even when the button needs no connection, because InvokeOnClickedActions chooses
        // by it.
        hasNetworkConnectivity = isConnected;
        if (interactivityRequiresConnection)
            base.Interactable = _isWanted && isConnected;
    }
}

/// <summary>Shows the object of a button only with a connection, or only without one.</summary>
public class ConnectionSensitiveButtonEnablerDisabler : Component
{
    [Stored] public ConnectionSensitiveButton? button;
    [Stored] public bool connectedSetActiveValue = true;

    protected override void Created()
    {
        if (button is not null)
            button.onConnectionStatusChanged += Show;
    }

    protected override void Destroyed()
    {
        if (button is not null)
            button.onConnectionStatusChanged -= Show;
    }

    /// <summary>
    /// With connectedSetActiveValue false the button shows offline (false == false) and hides when
    /// connected (true == false).
    /// </summary>
    private void Show(ConnectionSensitiveButton changed, bool isConnected) => changed.Object.Active = isConnected == connectedSetActiveValue;
}
