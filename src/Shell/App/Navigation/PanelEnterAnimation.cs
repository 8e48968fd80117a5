namespace Harbinet.App;

/// <summary>
/// A panel that fades in and out. Between neighbours in <see cref="gradesScreenScenes"/> it also slides, and takes longer.
/// </summary>
public class PanelEnterAnimation : SceneAnimationBehaviour
{
    public CanvasGroup? canvasGroup;

    /// <summary>Shrink when the panel goes.</summary>
    public Transform[] toScale = [];

    /// <summary>What slides; without any, the canvas group's object.</summary>
    public Transform[] toMove = [];

    /// <summary>Panels that stand side by side, from left to right.</summary>
    public string[] gradesScreenScenes = ["ChampionshipPanel"];

    public override float EnterTime => InScaleTime;

    public override float ExitTime => OutScaleTime;

    public float ExitTimePanel => PanelOutFadeTime;

    int OwnIndex => Array.IndexOf(gradesScreenScenes, SceneObject.Scene.Name);

    float Pace => OwnIndex >= 0 ? 1 : 0.5f;

    Transform[] Sliding => toMove.Length > 0 ? toMove : canvasGroup.IsPresent() ? [canvasGroup.Transform] : [];

    public override void AnimationEnter()
    {
        if (canvasGroup.IsPresent())
        {
            (canvasGroup.BlocksRaycasts, canvasGroup.Alpha) = (false, 0);
            Tweens.Kill(canvasGroup);
            canvasGroup.TweenFade(1, PanelInFadeTime * Pace).SetEase(Ease.Linear);
        }

        // A panel that was only hidden comes back as it went.
        foreach (var part in toScale)
            part.LocalScale = Vector3.One;
        var previousIndex = Array.IndexOf(gradesScreenScenes, ServiceLocator.NavigationSystem.PreviouSceneName);
        Tween? last = null;
        foreach (var part in Sliding)
        {
            part.LocalPosition = Vector3.Zero;
            if (OwnIndex < 0 || previousIndex < 0)
                continue;
            part.LocalPosition = new Vector3(OwnIndex < previousIndex ? EndPosition : StartingPosition, 0, 0);
            last = part.TweenLocalMove(Vector3.Zero, InMoveTime);
        }

        if (last is null)
            Finish();
        else
            last.OnComplete(Finish);
    }

    public override void AnimationExit(string nextSceneName)
    {
        animationExitStart.Invoke();
        CameraMain.Instance?.SetBackgroundActive(true);
        if (canvasGroup.IsPresent())
        {
            canvasGroup.BlocksRaycasts = false;
            Tweens.Kill(canvasGroup);
            canvasGroup.TweenFade(0, PanelOutFadeTime * Pace).SetEase(Ease.Linear);
        }

        var nextIndex = Array.IndexOf(gradesScreenScenes, nextSceneName);
        if (OwnIndex >= 0 && nextIndex >= 0)
            foreach (var part in Sliding)
                part.TweenLocalMove(new Vector3(OwnIndex >= nextIndex ? StartingPosition : EndPosition, 0, 0), OutMoveTime);
        foreach (var part in toScale)
            part.TweenScale(0, OutScaleTime);
    }

    public override Task AnimationExitTask(string nextSceneName)
    {
        AnimationExit(nextSceneName);
        return Wait(OwnIndex >= 0 ? ExitTime : ExitTimePanel);
    }

    void Finish()
    {
        // The pointer is kept off in place of locking the controls, which would show grey for that moment.
        if (canvasGroup.IsPresent())
            canvasGroup.BlocksRaycasts = true;
        animationEnterFinished.Invoke();
    }
}
