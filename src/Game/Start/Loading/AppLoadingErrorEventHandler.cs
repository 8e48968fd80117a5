using Harbinet.Account;
using Harbinet.Analytics.Events;
using Harbinet.Protocol;

namespace Harbinet.App;

/// <summary>Tells the player that the game could not start, and offers another try. It stands below the root of the start-up.</summary>
public sealed class AppLoadingErrorEventHandler : Component
{
    const string DefaultSubject = "[Zivazo] {0} - Errore durante il trasferimento del profilo";

    const string DefaultBody =
        "Ciao,\nDopo aver trasferito i miei dati sul nuovo server, il gioco non si apre.\nPotete aiutarmi?\n\nLe mie informazioni:\n"
        + "userId: {0}\nusername: {1}\ndeviceId: {2}\ndeviceName: {3}\nappVersion: {4}\nos: {5}\nmigrationPercentage: {6}";

    const double PatienceSeconds = 5;

    public SceneObject connectionLostPopup = null!;
    public SceneObject mustUpdatePopup = null!;
    public TextLabel? description;

    StartLoadingOperation root = null!;
    bool hadError;
    bool restarting;
    bool wasOffline;

    string? explanation;

    /// <summary>Why the game can't start, where somebody knows it and the connection is not to blame.</summary>
    public string? Explanation => explanation ?? Trouble switch
    {
        null => null,
        { StatusCode: CallFailure.DiskFull } trouble => CallFailures.TextOf(trouble).GetLocalization(),
        var trouble => "loading_error_server".GetLocalization(trouble.Message),
    };

    static RpcException? Trouble => Services.GetIfExists<ISorvelClientV2>()?.Trouble;

    /// <summary>Only the first error counts.</summary>
    public void ErrorHandler(LoadingErrorEventArgs args)
    {
        if (hadError)
            return;
        hadError = true;
        if (args.error is VersionException)
        {
            mustUpdatePopup.SetActiveIfNot(true);
            return;
        }

        Report(args.error);
        for (var cause = args.error; cause is not null; cause = cause.InnerException)
            explanation = cause switch
            {
                ServerUnreachableException { IsExplained: true } => cause.Message,
                ServerUnreachableException { Problem: ServerProblem.Insecure } =>
                    "loading_error_insecure".GetLocalization(ChosenServer.Address ?? ""),
                ServerUnreachableException { Problem: ServerProblem.Stranger } =>
                    "loading_error_stranger".GetLocalization(ChosenServer.Address ?? ""),
                OperationCanceledException { Message: SorvelMigrationService.Declined } => "moving_declined".GetLocalization(),
                TooManyNewPlayersException => "loading_error_too_many".GetLocalization(),
                RpcException { StatusCode: CallFailure.Forbidden }
                    when args.operation is global::Zivazo.BackendMigrationAppLoadingOperation =>
                    "login_needs_key".GetLocalization(),
                UnusableProfileException profile => "profile_unusable".GetLocalization(profile.Folder),
                // A full disk stops a move too, and only the server says so.
                MigrationException when Trouble is null => "moving_failed".GetLocalization(),
                // What took too long is called off.
                ServerUnreachableException or OperationCanceledException => null,
                _ => explanation,
            };
        // A late step that completes after all must not take this notice away.
        foreach (var step in root.Run)
            step.connectionLostGobj = null;
        connectionLostPopup.SetActiveIfNot(true);
    }

    /// <summary>Counts as unasked by the button too: whoever presses it in vain may go on at another device, and is left there.</summary>
    public void Retry()
    {
        if (restarting)
            return;
        restarting = true;
        AppRestart.Now(isUnasked: true);
    }

    public void ContactUs()
    {
        if (AppLinks.Current.supportMail == "")
        {
            description?.Text = "loading_error_no_support".GetLocalization(Path.Combine(Application.PersistentDataPath, "log.txt"));
            return;
        }

        WriteToSupport().Forget();
    }

    /// <summary>
    /// The connection is back, and nobody needs to sit there for it. A start that fails all the same waits for its player.
    /// </summary>
    protected override void OnUpdate()
    {
        var isOnline = NetworkOnlineChecker.IsInternetAvailable;
        if (isOnline && wasOffline && connectionLostPopup.ActiveSelf && Explanation is null)
            Retry();
        wasOffline |= !isOnline;
    }

    /// <summary>Before the root starts: a step may fail at once.</summary>
    protected override void OnWakeUp() => (root = GetComponentInParent<StartLoadingOperation>()!).onErrorEvent.AddListener(ErrorHandler);

    /// <summary>A player who is still on the way from an earlier server is known there only.</summary>
    static async Task<string?> EarlierUserId()
    {
        if (Services.GetIfExists<IGamaSerinMigrationClient>() is not AfterGSMigrationClient earlier)
            return null;
        try
        {
            var asked = earlier.GetUser();
            return await Task.WhenAny(asked, Frames.RealDelay(PatienceSeconds)) == asked ? (await asked).id : null;
        }
        catch (Exception error)
        {
            Log.Info($"The earlier server names no player: {error.Message}");
            return null;
        }
    }

    static async Task WriteToSupport()
    {
        var id = await EarlierUserId() ?? ServiceLocator.UserId ?? "no UserId";
        var name = ServiceLocator.RuzuraDeze?.Username ?? "no UserName";
        AppLinks.WriteToSupport(
            AppLinks.MailText("MigrationErrorSubject", DefaultSubject, id),
            AppLinks.MailText(
                "MigrationErrorEmail", DefaultBody, "\nuserId: " + id, "username: " + name, "deviceId: " + Application.DeviceId,
                "deviceName: " + Application.DeviceModel, "appVersion: " + Application.Version,
                "os: " + Application.OperatingSystemText, ""));
    }

    void Report(Exception? error)
    {
        switch (error)
        {
            case null:
                Log.Error("The start-up has failed without saying why.");
                break;
            case AppLoadingOperationException failure:
                Log.Error($"Error during app loading operation [{failure.appLoadingOperationType}]. Error={failure.Message}");
                var pending = root.Run.Where(static step => step.Started && !step.Completed).Select(static step => step.Name);
                ServiceLocator.Analytics.SendEvent(LogIssue.GetWith(string.Join(", ", pending), "open_app_error"));
                break;
            default:
                Log.Exception(error);
                break;
        }
    }
}
