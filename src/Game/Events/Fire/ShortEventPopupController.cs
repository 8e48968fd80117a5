using Harbinet.Home;

namespace Harbinet.Events;

/// <summary>Explains the fire: that it comes, how it is lit and what it brings, or that it is over.</summary>
public sealed class ShortEventPopupController : PopupSceneController
{
    public const string SceneName = "ShortEventsPopup";

    const double ExtensionSeconds = 2.5;

    public PhraseLocalizationRichTextUI title = null!, subtitleLarge = null!, subtitleSmall = null!, timer = null!,
        infoLarge = null!, infoSmall = null!;
    public PhraseLocalizationRichTextUI button = null!;
    public TextLabel chest = null!, coinEvent1 = null!, coinEvent2 = null!, coinEventTag = null!;
    public ShortEventPopupAnimationController explanation = null!;

    /// <summary>The first runs to the event's beginning, the second to its end, in a panel that grows when more time was bought.</summary>
    public TimerController timerController1 = null!, timerController2 = null!;

    public TextLabel timerText1 = null!, timerText2 = null!;
    public SceneObject preEventPanel = null!, steps = null!, rewards = null!, playButton = null!, extensionBalloon = null!;
    public SceneObject litFlame = null!, unlitFlame = null!, ember = null!, rays = null!;

    static ShortEventData? Fire => ServiceLocator.ShortEventDataGetter.GetEvent(ShortEventType.ShortEventCoins);

    /// <summary>Whether it explains the running event, which needs more room than a notice.</summary>
    public bool IsLarge =>
        _baseContext is not ShortEventPopupContext { popupType: ShortEventPopupType.PreEvent or ShortEventPopupType.PostEvent };

    public override void SetContext(ISceneContext? context)
    {
        base.SetContext(context);
        if (context is not ShortEventPopupContext shown)
        {
            ClosePopup();
            return;
        }

        title.SetAndUpdate(shown.titleKey);
        (IsLarge ? subtitleLarge : subtitleSmall).SetAndUpdate(shown.subtitleKey);
        subtitleLarge.SceneObject.SetActive(IsLarge);
        subtitleSmall.SceneObject.SetActive(!IsLarge);
        preEventPanel.SetActive(shown.popupType == ShortEventPopupType.PreEvent);
        steps.SetActive(IsLarge);
        rewards.SetActive(IsLarge);
        infoSmall.SetAndUpdate(shown.infoKey);
        infoLarge.SetAndUpdate(shown.infoKey);
        infoSmall.SceneObject.SetActive(IsLarge);
        infoLarge.SceneObject.SetActive(shown.popupType == ShortEventPopupType.PostEvent);
        playButton.SetActive(shown.popupType != ShortEventPopupType.ChooseTable);
        button.SetAndUpdate(shown.buttonKey);
        litFlame.SetActive(IsLarge);
        rays.SetActive(IsLarge);
        unlitFlame.SetActive(shown.popupType == ShortEventPopupType.PreEvent);
        ember.SetActive(shown.popupType == ShortEventPopupType.PostEvent);
        foreach (var part in GetComponentsInChildren<WindowFollower>())
            part.FindPlace();
        if (IsLarge)
            ExplainRewards(shown.multiplier);
        if (shown.popupType == ShortEventPopupType.PreEvent)
        {
            timer.SetAndUpdate(shown.timerKey);
            CountDown(timerController1, timerText1, Fire?.VisibilityInterval.To ?? DateTime.MinValue);
        }

        SetUpExtension(IsLarge, Fire?.PlayInterval.To ?? DateTime.MinValue, shown.hoursExtension, shown.justBoughtExtension);
        if (Fire is { } fire && shown.popupType != ShortEventPopupType.PostEvent)
            LeaveAt(IsLarge ? fire.PlayInterval.To : fire.VisibilityInterval.To);
    }

    public void OnClickButton()
    {
        if (_baseContext is not ShortEventPopupContext shown)
            ClosePopup();
        else if (shown.popupType == ShortEventPopupType.Home)
            ServiceLocator.NavigationSystem.NavigateImmediate(ChooseTablePanelScene.SceneName);
        else if (shown.PreviousSceneName != "")
            ServiceLocator.NavigationSystem.EnqueueNavigation(shown.PreviousSceneName);
    }

    public void ClosePopup() => ServiceLocator.NavigationSystem.EnqueueNavigation(HomePanelController.SceneName);

    /// <summary>For the balloon beside the timer.</summary>
    public void OfferExtension() => ServiceLocator.NavigationSystem.NavigateImmediate(ShortEventsExtensionSceneController.SceneName);

    void ExplainRewards(int multiplier)
    {
        chest.Text = "fireevent_popup_chest".GetLocalization();
        coinEvent1.Text = "fireevent_popup_extrareward1".GetLocalization(multiplier);
        coinEvent2.Text = "fireevent_popup_extrareward2".GetLocalization();
        coinEventTag.Text = "+" + "percent".GetLocalization(multiplier);
        explanation.StartAnimation();
    }

    /// <summary>Time that was just bought makes the panel swell, and the count-down run up to the new end.</summary>
    void SetUpExtension(bool isActive, DateTime end, long hours, bool animate)
    {
        var panel = timerController2.Transform;
        panel.SceneObject.SetActive(isActive);
        extensionBalloon.SetActive(false);
        if (!isActive)
            return;
        var isExtended = Fire is { isExtended: true };
        // More time is for a fire that burns. The balloon that offers it stands beside the timer.
        var isForSale = !isExtended && ServiceLocator.ShortEventDataGetter.FireBonus > 0;
        timerController2.RectTransform.AnchoredPosition = new Vector2(isForSale ? -150 : 0, 0);
        Tweens.Kill(panel);
        if (animate)
        {
            var left = (end - ServiceLocator.NowProvider.UtcNow).TotalSeconds;
            var shown = left - hours * 3600;
            timerController2.ResetTimer();
            Tweens.To(() => shown, seconds =>
            {
                shown = seconds;
                timerText2.Text = TimeSpan.FromSeconds(seconds).ToTimerFormat(timerController2.timeFormat);
            }, left, ExtensionSeconds).SetTarget(panel).OnComplete(() => CountDown(timerController2, timerText2, end));
            panel.TweenScale(1.2f, ExtensionSeconds / 2).SetEase(Ease.OutQuad)
                .OnComplete(() => panel.TweenScale(1, ExtensionSeconds / 2).SetEase(Ease.OutQuad));
        }
        else
        {
            CountDown(timerController2, timerText2, end);
            panel.LocalScale = isExtended ? new Vector3(1.2f, 1.2f, 1) : Vector3.One;
        }

        if (isForSale)
            Tweens.Call(2, () =>
            {
                extensionBalloon.SetActive(true);
                extensionBalloon.Transform.TweenPunchScale(new Vector3(0.15f, 0.15f, 0), 0.4, vibrations: 0, elasticity: 0)
                    .SetEase(Ease.OutBack);
            }).SetTarget(this);
    }

    void CountDown(TimerController controller, TextLabel label, DateTime end)
    {
        controller.Initialize(end, reset: true);
        if (end > ServiceLocator.NowProvider.UtcNow)
            controller.StartTimer(label);
    }
}
