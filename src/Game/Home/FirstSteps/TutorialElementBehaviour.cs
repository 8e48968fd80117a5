using static Harbinet.FTUE.ProgressionElement;

namespace Harbinet.FTUE;

/// <summary>Lets a part of a screen look different while one of the first steps waits, is in progress or is done.</summary>
public sealed class TutorialElementBehaviour : Component
{
    static readonly PersistentBool hasBegun = new("tutorialBegun", false);

    /// <summary>The id of the step.</summary>
    public string type = "";

    /// <summary>Goes on telling after all steps are done.</summary>
    public bool continueAfterCompleted;

    /// <summary>Tells when the screen appears, but not when the step moves meanwhile.</summary>
    public bool deregisterAfterInit;

    public SceneEvent onWaiting = new();
    public SceneEvent onProgress = new();
    public SceneEvent onCompleted = new();

    FTUEManager? manager;

    public string Type => type;

    public void RaiseStateEvent()
    {
        if (ServiceLocator.ftueManager?.GetProgressElementState(type) is not { } state)
            return;
        Action send = state switch
        {
            ElementState.Completed => SendComplete,
            ElementState.InProgress => SendProgress,
            ElementState.Waiting => SendWaiting,
            _ => throw new ArgumentOutOfRangeException(nameof(type), state, "A step waits, is in progress or is completed."),
        };
        send();
    }

    public void SendWaiting() => onWaiting.Invoke();

    public void SendProgress() => onProgress.Invoke();

    public void SendComplete() => onCompleted.Invoke();

    /// <summary>Once, and for analytics only; <see cref="FTUEManager.SetProgress"/> is what tells the server.</summary>
    public void SetProgress()
    {
        if (hasBegun.Value)
            return;
        hasBegun.Value = true;
        ServiceLocator.AnalyticsWrapper.TutorialStarted();
    }

    protected override void OnEnable()
    {
        manager = ServiceLocator.ftueManager;
        if (manager is null || manager.completed && !continueAfterCompleted)
            return;
        RaiseStateEvent();
        if (!deregisterAfterInit)
            manager.tutorialElementChanged += RaiseStateEvent;
        SceneManager.ActiveSceneChanged += OnActiveSceneChanged;
    }

    protected override void OnDisable()
    {
        SceneManager.ActiveSceneChanged -= OnActiveSceneChanged;
        if (manager is not null)
            manager.tutorialElementChanged -= RaiseStateEvent;
    }

    void OnActiveSceneChanged(Scene? before, Scene now)
    {
        if (now == SceneObject.Scene)
            RaiseStateEvent();
    }
}
