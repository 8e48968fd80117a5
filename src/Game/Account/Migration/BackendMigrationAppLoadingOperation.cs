using System.Collections;
using Harbinet.Account;
using Harbinet.Protocol;

namespace Zivazo;

/// <summary>
/// The start-up step that gives the game its player: that of the last run, or the device's guest. A player of an earlier backend is moved
/// on the way, for which it waits as long as the popup is open.
/// </summary>
public sealed class BackendMigrationAppLoadingOperation : AppLoadingOperation
{
    /// <summary>The names are the account types of the providers.</summary>
    public enum SorvelAccountTypes
    {
        Unknown = 0,
        Default = 1,
        Device = 2,
        Facebook = 3,
        Apple = 4,
        Gamaserin = 5,
    }

    /// <summary>A sign-in that has taken longer is no news any more.</summary>
    public float operationTimout = 5;

    bool connectionDone;
    bool cancellation;
    bool shouldWaitForMigrationPopupClosing;
    bool migrationPopupClosed;
    Routine? watch;

    /// <summary>Whoever begins to listen after the sign-in is told at once.</summary>
    public static event EventHandler ConnectionEstablished
    {
        add
        {
            Current.Established += value;
            if (!string.IsNullOrEmpty(CurrentUserId))
                value?.Invoke(null, EventArgs.Empty);
        }
        remove => Current.Established -= value;
    }

    /// <summary>Empty until the step has told who is signed in.</summary>
    public static string CurrentUserId { get => Current.UserId; set => Current.UserId = value; }

    static Connection Current => ServiceLocator.Kept<Connection>();

    static IMigrationUX zivazoMigrationUX => Services.Get<IMigrationUX>();

    public override void Run() => RunAsync().Forget();

    public void OnPopupOpened()
    {
        (shouldWaitForMigrationPopupClosing, migrationPopupClosed) = (true, false);
        StopRoutine(watch);
        StopTimeOut();
    }

    public void OnPopupClosed() => migrationPopupClosed = true;

    protected override void OnWakeUp()
    {
        zivazoMigrationUX.OnMigrationPopupOpened.AddListener(OnPopupOpened);
        zivazoMigrationUX.OnMigrationPopupClosed.AddListener(OnPopupClosed);
    }

    protected override void OnDestroy()
    {
        if (Services.GetIfExists<IMigrationUX>() is not { } popup)
            return;
        popup.OnMigrationPopupOpened.RemoveListener(OnPopupOpened);
        popup.OnMigrationPopupClosed.RemoveListener(OnPopupClosed);
    }

    async Task RunAsync()
    {
        try
        {
            ServiceLocator.LoginService.Init();
            if (await RestoreSession())
            {
                Log.Info("[MIGRATION] Session Restored");
                connectionDone = Completed = true;
                return;
            }

            Log.Info("[MIGRATION] Cannot restore Session");
            await SignIn();
            Completed = true;
        }
        catch (Exception error)
        {
            // A restart in the middle ends the attempt, and nobody is left to be told. A player who declines is still there.
            if (!IsDestroyed)
                FailLoading(error is OperationCanceledException { Message: SorvelMigrationService.Declined }
                    ? new InvalidOperationException(error.Message, error)
                    : error);
        }
    }

    async Task SignIn()
    {
        (connectionDone, cancellation) = (false, false);
        watch = StartRoutine(Watch());
        await ServiceLocator.SocialManager.LoginAndMigrate(SorvelAccountTypes.Default, shouldGenerateUser: true);
        if (cancellation)
            return;
        connectionDone = true;
        if (shouldWaitForMigrationPopupClosing)
            await Frames.Until(() => migrationPopupClosed, this);
        CurrentUserId = Services.Get<ISorvelClient>().CurrentSession?.UserId ?? "";
        Current.Established?.Invoke(this, EventArgs.Empty);
    }

    /// <summary>
    /// Only over an encrypted line. A session that the server has disowned since is forgotten, or every start would take it up again.
    /// </summary>
    async Task<bool> RestoreSession()
    {
        if (Services.Get<ISorvelConnectionDatabase>().CurrentParameterSet.scheme != "https")
            return false;
        try
        {
            return await Services.Get<ISorvelClient>().RestoreSession();
        }
        catch (InvalidOperationException expired) when (expired.Message == "Session refresh expired")
        {
            return false;
        }
        catch (RpcException refusal) when (refusal.StatusCode == CallFailure.Unauthorized)
        {
            Session.Stored = null;
            return false;
        }
        catch (Exception error)
        {
            SendError(error);
            return false;
        }
    }

    IEnumerator Watch()
    {
        yield return ServiceLocator.ReadingTime.Wait(operationTimout);
        cancellation = !connectionDone;
    }

    sealed class Connection
    {
        public string UserId = "";
        public EventHandler? Established;
    }
}
