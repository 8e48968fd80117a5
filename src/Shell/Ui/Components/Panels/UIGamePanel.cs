namespace Zivazo;

/// <summary>A panel over the card table that pops up on a darkened ground and shrinks away.</summary>
public class UIGamePanel : Component
{
    const float EnterTime = 0.32f;
    const float ExitTime = 0.2f;
    const float SoundDelay = 0.1f;

    /// <summary>Shown and hidden as a whole.</summary>
    public SceneObject canvasObject = null!;

    public Image? fadeBackground;
    public float fadeBackgroundOpacity = 0.75f;
    public RectTransform contentTransform = null!;
    public CanvasGroup canvasGroup = null!;
    public AnimationCurve popCurve = AnimationCurve.Of(Ease.OutQuad);
    public AnimationCurve hideCurve = AnimationCurve.Of(Ease.InCubic);
    public bool playEnterSound = true;
    public bool playExitSound = true;

    public virtual void Enter(float delay = 0)
    {
        canvasGroup.Alpha = 0;
        contentTransform.LocalScale = Vector3.One;
        canvasObject.SetActive(true);
        KillMotion();
        contentTransform.TweenPunchScale(new Vector3(0.06f), EnterTime, vibrations: 0, elasticity: 0).SetEase(popCurve).SetDelay(delay);
        canvasGroup.TweenFade(1, EnterTime).SetEase(popCurve).SetDelay(delay);
        if (playEnterSound)
            FXController.Instance?.PlaySound(SoundId.openPopup, SoundDelay);
        FadeBackground(0, fadeBackgroundOpacity, EnterTime, delay);
    }

    public virtual void Exit(float delay = 0, Action? onExitCompleted = null)
    {
        KillMotion();
        contentTransform.LocalScale = new Vector3(1, 1, 0);
        contentTransform.TweenScale(Vector3.Zero, ExitTime).SetEase(hideCurve).SetDelay(delay).OnComplete(() =>
        {
            canvasObject.SetActive(false);
            onExitCompleted?.Invoke();
        });
        canvasGroup.TweenFade(0, 0.15f).SetEase(hideCurve).SetDelay(delay);
        if (playExitSound)
            FXController.Instance?.PlaySound(SoundId.closePopup, SoundDelay);
        FadeBackground(fadeBackgroundOpacity, 0, ExitTime, delay);
    }

    void KillMotion()
    {
        Tweens.Kill(contentTransform);
        Tweens.Kill(canvasGroup);
    }

    void FadeBackground(float from, float to, float seconds, float delay)
    {
        if (!fadeBackground.IsPresent())
            return;
        Tweens.Kill(fadeBackground);
        fadeBackground.Color = new Color(0, 0, 0, from);
        fadeBackground.TweenFade(to, seconds).SetDelay(delay);
    }
}
