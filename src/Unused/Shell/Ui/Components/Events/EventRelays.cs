namespace Zivazo;

/// <summary>Tells when the window gets or loses the player's attention.</summary>
public sealed class ApplicationFocusEvents : Component
{
    public SceneEvent OnFocusObtained = new();
    public SceneEvent OnFocusLost = new();

    protected override void OnFocus(bool focused) => (focused ? OnFocusObtained : OnFocusLost).Invoke();
}

/// <summary>Tells how visible the canvas groups leave this object, whenever they may have changed.</summary>
public sealed class CanvasGroupListener : Component
{
    public FloatEvent OnAlphaChanged = new();

    public void UpdateAlpha() => OnAlphaChanged.Invoke(CanvasGroups.AlphaAbove(Transform));

    protected override void OnEnable() => UpdateAlpha();

    protected override void OnParentChanged() => UpdateAlpha();

    protected override void OnCanvasGroupChanged() => UpdateAlpha();
}

/// <summary>Tells whether the scene that became the active one is this object's.</summary>
public sealed class ActiveSceneChangedEvents : Component
{
    public SceneEvent InActiveScene = new();
    public SceneEvent OutActiveScene = new();

    protected override void OnEnable() => SceneManager.ActiveSceneChanged += Tell;

    protected override void OnDisable() => SceneManager.ActiveSceneChanged -= Tell;

    void Tell(Scene? former, Scene current) => (current == SceneObject.Scene ? InActiveScene : OutActiveScene).Invoke();
}

/// <summary>Lets the pointer reach this canvas only while a panel is the active scene.</summary>
public sealed class PanelGraphicRaycaster : Component
{
    protected override void OnEnable() => SceneManager.ActiveSceneChanged += Switch;

    protected override void OnDisable() => SceneManager.ActiveSceneChanged -= Switch;

    void Switch(Scene? former, Scene current) => GetComponent<GraphicRaycaster>()?.Enabled = current.IsPanel();
}
