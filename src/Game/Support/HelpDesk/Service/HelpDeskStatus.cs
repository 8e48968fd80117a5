using System.Collections;
using Harbinet.Foundation;
using ILogger = Harbinet.Foundation.ILogger;

namespace Harbinet.Support;

/// <summary>Asks whether somebody has answered, at a moment that the screen chooses.</summary>
public sealed class HelpDeskStatus : Component
{
    static readonly ILogger Logger = LogManager.GetLogger<HelpDeskStatus>();

    public FetchMode fetchMode;
    public HelpDeskConfig config = null!;

    /// <summary>However it has ended; -1 when it has failed.</summary>
    public SceneEvent<int?> onFetchDone = new();

    public SceneEvent<int> onFetchSucceeded = new();

    public enum FetchMode { Manual = 0, Start = 1, Enable = 2 }

    public int? NewMessageCount { get; private set; }

    public Routine Fetch()
    {
        Logger.Info("Fetch {0}", config);
        NewMessageCount = null;
        return StartRoutine(FetchStatus());
    }

    protected override void OnWakeUp()
    {
        if (config is null)
            Logger.Error("Config is null, create a HelpDescConfig asset and assign the reference");
    }

    protected override void OnStart()
    {
        if (fetchMode == FetchMode.Start)
            Fetch();
    }

    protected override void OnEnable()
    {
        if (fetchMode == FetchMode.Enable)
            Fetch();
    }

    IEnumerator FetchStatus()
    {
        var isDone = false;
        config.API.Status().Done(status =>
        {
            (NewMessageCount, isDone) = (status.unread, true);
            onFetchSucceeded.Invoke(status.unread);
        }, error =>
        {
            isDone = true;
            Log.Info(error.ToString());
        });
        yield return new WaitUntil(() => isDone);
        onFetchDone.Invoke(NewMessageCount ?? -1);
    }
}
