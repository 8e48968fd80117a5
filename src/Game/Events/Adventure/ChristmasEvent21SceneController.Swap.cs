namespace Harbinet.Events.Adventure;

/// <summary>Another mission, for a video or for tokens.</summary>
public sealed partial class ChristmasEvent21SceneController
{
    static bool IsCoolingDown => Adventure.NextVideoChangeMissionDate >= ServiceLocator.NowProvider.UtcNow;

    public void OnVideoCompleted() => Adventure.ChangeMission(() => CloseVideoPopup(OnMissionChanged));

    public void OnVideoFailed() => CloseVideoPopup(null);

    public void OpenVideoPopup()
    {
        videoPopupContent.SceneObject.SetActive(true);
        (videoPopupContent.Alpha, videoPopupContent.Interactable, videoPopupContent.BlocksRaycasts) = (0, true, true);
        Tweens.Kill(videoPopupPanel);
        videoPopupPanel.LocalScale = Vector3.One;
        videoPopupPanel.TweenPunchScale(new Vector3(0.06f), 0.32, vibrations: 0, elasticity: 0).SetEase(upCurve);
        videoPopupContent.TweenFade(1, 0.32).SetEase(Ease.OutCubic);
    }

    public void CloseVideoPopup() => CloseVideoPopup(null);

    void CloseVideoPopup(Action? closed)
    {
        (videoPopupContent.Interactable, videoPopupContent.BlocksRaycasts) = (false, false);
        videoPopupPanel.TweenScale(0, 0.2).SetEase(downCurve);
        videoPopupContent.TweenFade(0, 0.15).SetEase(downCurve).OnComplete(() =>
        {
            closed?.Invoke();
            videoPopupContent.SceneObject.SetActive(false);
        });
    }

    void OnMissionChanged()
    {
        ChangeMissionAnimation();
        CountCoolDown();
    }

    /// <summary>The old sentence falls, the new one comes from above.</summary>
    void ChangeMissionAnimation()
    {
        var (words, place) = (missionText, missionText.RectTransform);
        Tweens.Kill(words);
        Tweens.Kill(place);
        var rest = place.AnchoredPosition.Y;
        place.TweenAnchorPositionY(rest - 100, 0.3).SetEase(downCurve);
        words.TweenFade(0, 0.3).SetEase(downCurve).OnComplete(() =>
        {
            Reload();
            words.TweenFade(1, 0.6).SetEase(Ease.OutCubic);
            place.AnchoredPosition = place.AnchoredPosition with { Y = rest + 100 };
            place.TweenAnchorPositionY(rest, 0.6).SetEase(upCurve);
        });
    }

    /// <summary>Without a sweet a new mission costs nothing, so none is sold then.</summary>
    void SetupChangeMissionButton()
    {
        changeMissionButtonImage.SceneObject.SetActive(HasAttempt);
        if (!HasAttempt)
            return;
        var isVideo = Step.IsMissionChangableWithVideo;
        changeMissionCameraIcon.SetActive(isVideo);
        changeMissionButtonImage.Sprite = isVideo ? greenButton : orangeButton;
        changeMissionText.Color = isVideo ? Color.White : Theme.OnSun;
        changeMissionText.Shadow = isVideo ? Theme.WhiteTextShadow : null;
        changeMissionText.RectTransform.OffsetMax = changeMissionText.RectTransform.OffsetMax with { X = isVideo ? -84 : -20 };
        if (IsCoolingDown)
        {
            CountCoolDown();
            return;
        }

        timerController.ResetTimer();
        var change = ChangeMissionKey.GetLocalization();
        changeMissionText.Text = isVideo ? change
            : "name_and_value".GetLocalization(change, $"{Step.ChangeMissionCost?.FirstOrDefault()?.amount ?? 0} {TokenIcon}");
    }

    void CountCoolDown()
    {
        if (!IsCoolingDown)
            return;
        changeMissionCameraIcon.SetActive(false);
        changeMissionButtonImage.Sprite = Sprites.Get("ui/button-sun-disabled");
        (changeMissionText.Color, changeMissionText.Shadow) = (Theme.Muted, null);
        changeMissionText.RectTransform.OffsetMax = changeMissionText.RectTransform.OffsetMax with { X = -20 };
        timerController.preTimerSentence = "adventure_swap_in";
        timerController.OnEndTimer.RemoveAllListeners();
        timerController.Initialize(Adventure.NextVideoChangeMissionDate.AddSeconds(1), reset: true);
        timerController.StartTimer(changeMissionText);
        timerController.OnEndTimer.AddListener(SetupChangeMissionButton);
    }
}
