namespace Zivazo;

/// <summary>Darkens the card table for a moment, behind what is announced.</summary>
public sealed class BlackOverlayPanelManager : Component
{
    const float Stay = 2.2f;

    public SceneObject? canvasGO;
    public CanvasGroup canvasGroupToFade = null!;
    public float animationDuration = 0.2f;

    public void Animate()
    {
        var panel = canvasGroupToFade.SceneObject;
        Tweens.Kill(canvasGroupToFade);
        // One announcement may follow the other: the table stays dark between them.
        if (!panel.ActiveSelf)
            canvasGroupToFade.Alpha = 0;
        panel.SetActive(true);
        canvasGroupToFade.TweenFade(1, animationDuration);
        canvasGroupToFade.TweenFade(0, animationDuration).SetDelay(Stay).OnComplete(() => panel.SetActive(false));
    }
}

/// <summary>Covers the card table while it catches up with the match.</summary>
public sealed class RecoveryPanel : IZSingleton<RecoveryPanel>
{
    public SceneObject? container;

    public bool IsActive => container is { ActiveSelf: true };

    public void Activate(bool active) => container.SetActiveIfNot(active);
}
