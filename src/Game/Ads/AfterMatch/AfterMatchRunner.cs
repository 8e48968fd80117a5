namespace Harbinet.Ads;

/// <summary>Runs what the server has asked to follow a match, one thing after the other, when the player is back in the lobby.</summary>
public sealed class AfterMatchRunner : BaseNotificationListener<AfterMatchActionsNotification>
{
    const string Tag = "[AfterMatchRunner]";

    readonly Queue<IAfterMatchAction> _actionQueue = new();

    public bool IsEnabled => ServiceLocator.MainConfig.aggressiveMonetizationConfig.enabled;

    public bool IsRunning { get; private set; }

    public int ActionCount => _actionQueue.Count;

    public bool HasInterstitial => _actionQueue.Any(static action => action is ShowInterstitial);

    protected override NotificationCodeId NotificationId => NotificationCodeId.AfterMatchRunner;

    public void ExecuteActions()
    {
        if (IsRunning)
        {
            Log.Warning($"{Tag} Already running actions");
            return;
        }

        Log.Info($"{Tag} Starting execution of {ActionCount} actions");
        IsRunning = true;
        ExecuteNext();
    }

    public void ClearActions()
    {
        _actionQueue.Clear();
        IsRunning = false;
    }

    protected override void ProcessNotification(AfterMatchActionsNotification notification)
    {
        if (!IsEnabled)
            return;
        _actionQueue.Clear();
        foreach (var data in notification.actions)
        {
            if (data.Type is { } type)
                _actionQueue.Enqueue(type == AfterMatchActionType.Offer ? new ShowOffer(data.containerId) : new ShowInterstitial());
            else
                Log.Warning($"{Tag} Unknown action type: {data.type}");
        }

        Log.Info($"{Tag} Queued {ActionCount} actions for execution after match");
    }

    void ExecuteNext()
    {
        while (_actionQueue.TryDequeue(out var action))
        {
            try
            {
                action.Execute(ExecuteNext);
                return;
            }
            catch (Exception error)
            {
                Log.Exception(error, $"{Tag} Error executing action");
            }
        }

        Log.Info($"{Tag} All actions completed");
        IsRunning = false;
    }
}

public sealed class AfterMatchRunnerAuthority : Authority, IEntryPointHandler<EnterPanel>
{
    public override float Priority => AuthorityPriority.AfterMatch;

    public AuthorityDirective Execute(EnterPanel entry)
    {
        if (ServiceLocator.AfterMatchRunner is not { IsEnabled: true, ActionCount: > 0 } runner)
            return AuthorityDirective.Continue;
        runner.ExecuteActions();
        return AuthorityDirective.Break;
    }
}
