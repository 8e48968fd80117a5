namespace Harbinet.DailyMissionsV2;

/// <summary>Asks whether a mission shall make room for another, and what that costs: a video or tokens.</summary>
public sealed class RerollMissionCanvas : Component
{
    public Transform rerollMissionPanelEffect = null!;
    public CanvasGroup rerollMissionCanvasGroup = null!;
    public Ease popRerollMissionCurve = Ease.OutQuad, hideRerollMissionCurve = Ease.InQuad;
    public TextLabel tokenCost = null!;
    public SceneObject tokenPanel = null!, videoRewardPanel = null!;

    Action? _onPopDownPanel;
    Action? _changeMissionRequest;
    Action? _videoAdFailed;

    /// <summary>Call it when the panel's object is active.</summary>
    public void SetRerollType(bool video, Action changeMissionRequest, Action videoAdFailed)
    {
        (_changeMissionRequest, _videoAdFailed) = (changeMissionRequest, videoAdFailed);
        tokenPanel.SetActive(!video);
        videoRewardPanel.SetActive(video);
    }

    public void RequestChangeMissionTokens() => RequestChange();

    public void RequestChangeMissionVideo() => RequestChange();

    /// <summary>The panel stays, so that the player can try again.</summary>
    public void RequestVideoFailed()
    {
        ToastManager.ShowLocalized("video_not_available", ToastType.Error, 3.5f);
        _videoAdFailed?.Invoke();
    }

    public void CloseCanvas()
    {
        (_changeMissionRequest, _videoAdFailed) = (null, null);
        rerollMissionCanvasGroup.Interactable = false;
        Tweens.Kill(rerollMissionCanvasGroup);
        rerollMissionCanvasGroup.TweenFade(0, 0.18).SetEase(hideRerollMissionCurve);
        Tweens.Kill(rerollMissionPanelEffect);
        rerollMissionPanelEffect.TweenScale(0.01f, 0.2).SetEase(hideRerollMissionCurve).OnComplete(() => _onPopDownPanel?.Invoke());
    }

    public void DisableCanvas() => SceneObject.SetActive(false);

    public void OpenPopup()
    {
        Tweens.Kill(rerollMissionPanelEffect);
        Tweens.Kill(rerollMissionCanvasGroup);
        rerollMissionPanelEffect.LocalScale = Vector3.One;
        (rerollMissionCanvasGroup.Alpha, rerollMissionCanvasGroup.Interactable) = (0, true);
        rerollMissionCanvasGroup.TweenFade(1, 0.32).SetEase(popRerollMissionCurve);
        rerollMissionPanelEffect.TweenPunchScale(new Vector3(0.06f, 0.06f, 0), 0.32, 1).SetEase(popRerollMissionCurve);
    }

    protected override void OnEnable()
    {
        _onPopDownPanel += DisableCanvas;
        OpenPopup();
    }

    protected override void OnDisable() => _onPopDownPanel -= DisableCanvas;

    void RequestChange()
    {
        _changeMissionRequest?.Invoke();
        CloseCanvas();
    }
}
