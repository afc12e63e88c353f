namespace Vessick.CloudSaves
{
    public enum CloudSaveDeletionState
    {
        InProgress = 0,
        Completed = 1,
    }
}

namespace Vessick.Presentation
{
    /// <summary>Deletes the account, and after it all that this machine has of the player. A restart comes back here until that is done.</summary>
    public class AccountDeletionProgressPanel : Panel, IInjectable
    {
        private const int _retryDeletionAttemptMax = 5;
        private const string AddressParameter = "SUPPORT_EMAIL";
        private const double SecondsBetweenAttempts = 3;

        [Stored] public string appEmail = "";
        [Stored] public Localize? localizationParamsManager;

        /// <summary>Gets the address when the text is not a translated one.</summary>
        [Stored] public Label? bodyText;

        private IResolver _resolver = null!;
        private IActionService? _actionService;
        private int _retryDeletionAttempt = 1;
        private bool _isTrying;

        /// <summary>Takes up a deletion that the end of the program has cut off. Then it never ends: the last panel leaves the game.</summary>
        public static Task FinishDeletion(IResolver resolver)
        {
            switch ((CloudSaveDeletionState)QvPlayerPrefs.GetInt(ProgressPrefs.AccountDeletion, -1))
            {
                case CloudSaveDeletionState.InProgress:
                    var panel = PanelManager.Instance.GetPanel<AccountDeletionProgressPanel>()!;
                    panel.Inject(resolver);
                    panel.Show();
                    break;
                case CloudSaveDeletionState.Completed:
                    PanelManager.Instance.ShowPanel<AccountDeletionCompletePanel>();
                    break;
                default:
                    return Task.CompletedTask;
            }
            return new TaskCompletionSource().Task;
        }

        public void Inject(IResolver resolver) => _resolver = resolver;

        public override void OnBackPressed() { }

        protected override void Deinitialise()
        {
            StopListening();
            base.Deinitialise();
        }

        protected override void OnShow()
        {
            if (localizationParamsManager is not null)
                localizationParamsManager.SetParameter(AddressParameter, appEmail);
            else
                bodyText?.Text = bodyText.Text.Replace(AddressParameter, appEmail);
            QvPlayerPrefs.SetInt(ProgressPrefs.AccountDeletion, (int)CloudSaveDeletionState.InProgress);
            Preferences.SaveNow();
            _resolver.Resolve<ICloudSavesService>().cloudDisabler.DisableSaves();
            _actionService = _resolver.Resolve<IActionService>();
            _actionService.Subscribe<NetworkConnectionStatusChangedAction>(OnConnectionChanged, 500);
            StartDeletion();
        }

        protected override void OnHide() => StopListening();

        private void StopListening()
        {
            _actionService?.Unsubscribe<NetworkConnectionStatusChangedAction>(OnConnectionChanged);
            _actionService = null;
        }

        private void OnConnectionChanged(NetworkConnectionStatusChangedAction action)
        {
            if (!action.IsConnected)
                return;
            Log.Info("Network connected. Restarting Account Deletion attempts.");
            StartDeletion();
        }

        private void StartDeletion()
        {
            _retryDeletionAttempt = 1;
            if (!_isTrying)
                Delete().Forget();
        }

        private async Task Delete()
        {
            var accounts = _resolver.Resolve<IUserAuthenticationService>();
            _isTrying = true;
            while (this.IsAlive())
            {
                // A session may have run out while the network was away.
                if (!accounts.IsUserAuthenticated())
                    await accounts.LogInAnonymously();
                if (await accounts.DeleteUserAccount())
                {
                    if (this.IsAlive())
                        DeleteLocalData();
                    return;
                }
                Log.Info($"Account Deletion Failed. Retry attempt {_retryDeletionAttempt}/{_retryDeletionAttemptMax}.");
                if (++_retryDeletionAttempt > _retryDeletionAttemptMax)
                {
                    Log.Info("Account Deletion Attempts Maxed. Trying Account Deletion another time...");
                    break;
                }
                await GameHost.Current.Delay(SecondsBetweenAttempts);
            }
            _isTrying = false;
        }

        /// <summary>The preferences go last: until then a kill finds the deletion still to be done.</summary>
        private void DeleteLocalData()
        {
            Log.Info("Account Deletion Successful. Now deleting local saved data.");
            NetworkInitializer.AnalyticsClient?.StopAnalyticsCollection(true);
            GroupedSerializer.StopSaving();
            _resolver.Resolve<SerializationService>().ResetUser();
            Vessick.Networking.CloudSaves.LocalMockCloudSavesClient.DeleteAll();
            QvPlayerPrefs.ClearPrefs();
            QvPlayerPrefs.SetInt(ProgressPrefs.AccountDeletion, (int)CloudSaveDeletionState.Completed);
            Preferences.SaveNow();
            StopListening();
            ClosePanel();
            PanelManager.Instance.ShowPanel<AccountDeletionCompletePanel>();
        }
    }

    /// <summary>Says that all is gone. The old tower still runs behind it, so the only way on is out.</summary>
    public class AccountDeletionCompletePanel : Panel
    {
        public override void OnBackPressed() { }

        public override void Hide() { }

        protected override void OnShow()
        {
            QvPlayerPrefs.DeleteKey(ProgressPrefs.AccountDeletion);
            Preferences.Seal();
        }

        protected override void HandleCloseButton() => GameHost.Current.Quit();
    }
}
