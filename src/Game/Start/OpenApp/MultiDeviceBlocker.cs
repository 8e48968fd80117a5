using Harbinet.Foundation;
using Harbinet.Multiplayer.Transport;

namespace Harbinet.App;

/// <summary>
/// A player is on one device at a time. This step claims the player for this one, and leaves a guard behind that outlasts the
/// loading scene.
/// </summary>
public sealed class MultiDeviceBlocker : AppLoadingOperation
{
    public override void Run() => RunAsync().Forget();

    public async Task RunAsync()
    {
        try
        {
            await ServiceLocator.DeviceGuard.Begin();
            Completed = true;
        }
        catch (Exception error)
        {
            FailLoading(error);
        }
    }
}

/// <summary>
/// Claims the player again whenever somebody comes back to the window, and stops the game when another device has done so.
/// </summary>
sealed class DeviceGuard : Component
{
    readonly WarningPopupDataContext warning = new()
    {
        alertLevel = WarningPopupAlertLevel.High,
        titleKey = "warning_excl",
        descriptionKey = "connection_stolen_description",
        picture = "two-devices",
        confirmAction = Application.Quit,
    };

    /// <summary>When the player came to this device, by the server's clock. It outlasts a restart.</summary>
    static DateTime since;

    bool hasClaimed, isClaiming;

    static DeviceGuard() => World.Emptied += static () => since = default;

    /// <summary>The player has gone on to another device.</summary>
    public bool IsTaken { get; private set; }

    /// <summary>Somebody is here. It counts from now, though the server may hear of it only later.</summary>
    public static void NoteComing() => since = ServiceLocator.NowProvider.UtcNow;

    public async Task Begin()
    {
        var socket = await Services.Get<ISorvelClient>().NewSocket();
        socket.ReceivedNotification -= SocketOnReceivedNotification;
        socket.ReceivedNotification += SocketOnReceivedNotification;
        // Somebody has started the game, though only a later try may have found the server. By a clock that may be wrong, they come now.
        if (since == default && ServiceLocator.SafeDateTime.Safe)
            since = ServiceLocator.NowProvider.UtcNow - TimeSpan.FromSeconds(Time.RealtimeSinceStartup);
        await SetDeviceAuthenticated(heldSince: AppRestart.IsUnasked ? since : default);
        hasClaimed = true;
    }

    /// <summary>
    /// Somebody plays here. The server needn't know, unless they have tried another device in vain: when that one's line is back it takes
    /// them over, and this one takes them back.
    /// </summary>
    public void NotePresence()
    {
        if (!IsTaken)
            NoteComing();
    }

    protected override void OnFocus(bool focused)
    {
        // The click on the warning's button brings the focus too, and must not throw the other device out.
        if (!focused || !hasClaimed || IsTaken)
            return;
        NoteComing();
        ClaimAgain().Forget();
    }

    /// <summary>With the line down it takes a while, in which the player may go on elsewhere.</summary>
    async Task ClaimAgain()
    {
        if (isClaiming)
            return;
        isClaiming = true;
        try
        {
            await SetDeviceAuthenticated(heldSince: since);
        }
        finally
        {
            isClaiming = false;
        }
    }

    /// <summary>
    /// With the player, the server has taken away their seat in a live match. It is asked for right behind the claim,
    /// before somebody plays for them.
    /// </summary>
    Task TakeBack()
    {
        var claim = SetDeviceAuthenticated(heldSince: since);
        Services.GetIfExists<ISorvelMultiplayerService>()?.Reconnect();
        return claim;
    }

    async Task SetDeviceAuthenticated(DateTime heldSince)
    {
        var (device, before) = (ServiceLocator.DeviceDetails, since);
        var answer = await ServerEventHandler.CallEventAsync<SetDeviceAuthenticatedEventDataInput, SetDeviceAuthenticatedEventDataOutput>(
            new() { device = new() { id = device.DeviceId, platform = device.Platform, model = device.Model }, heldSince = heldSince },
            TimeSpan.Zero, showBlackOverlay: false);
        // They have come back once more meanwhile, perhaps from the other device.
        if (since != before)
            await SetDeviceAuthenticated(heldSince: since);
        else if (answer.isElsewhere)
            GiveWay();
        else
            since = answer.since;
    }

    /// <summary>The notice is known by its key "device", not by its code.</summary>
    void SocketOnReceivedNotification(SorvelNotification notification)
    {
        // Whoever held the player before this game came has nothing to say.
        if (!hasClaimed || !notification.Content.Contains("\"device\"", StringComparison.Ordinal) || notification.SenderId != "")
            return;
        var holder = RecordJson.Read<LastPlatform>(notification.Content);
        if (holder.device == "" || holder.device == ServiceLocator.DeviceDetails.DeviceId)
            return;
        // The server hasn't heard that the player was here afterwards, or has forgotten it: it goes on from a backup.
        if (holder.since < since)
        {
            TakeBack().Forget();
            return;
        }

        Log.Info($"[MultiDeviceBlocker] The player is on the device {holder.device} now.");
        GiveWay();
    }

    void GiveWay()
    {
        IsTaken = true;
        Services.GetIfExists<ISorvelMultiplayerService>()?.AbandonMatch();
        ServiceLocator.LastWarning.Show(warning);
    }
}
