namespace Zivazo;

/// <summary>Tells of each step in the life of its object.</summary>
public sealed class SceneBehaviourLifecycleTrigger : Component
{
    public SceneEvent awake = new();
    public SceneEvent start = new();
    public SceneEvent onEnable = new();
    public SceneEvent onDisable = new();
    public SceneEvent onDestroy = new();
    public SceneEvent onRectTransfromChanged = new();

    protected override void OnWakeUp() => awake.Invoke();

    protected override void OnStart() => start.Invoke();

    protected override void OnEnable() => onEnable.Invoke();

    protected override void OnDisable() => onDisable.Invoke();

    protected override void OnDestroy() => onDestroy.Invoke();

    protected override void OnRectChanged() => onRectTransfromChanged.Invoke();
}
