using Harbinet.TowerClubWar.Server;

namespace Harbinet.ClubWarTower;

// How the tab, the panel and the balloon of the war's prize come and go.
public partial class ClubWarPersonalGoalsController
{
    const double GiftPause = 3;

    Tween? giftMotion;

    public virtual void ShowButton()
    {
        mainContainerRect.AnchoredPosition = mainContainerRect.AnchoredPosition with { X = MainContainerHidePosition };
        mainContainerRect.SceneObject.SetActive(false);
        ShowPersonalChestButton();
        (IsDisabled, IsButtonShown, IsPanelShown) = (false, true, false);
        if (openContainerRect is null)
            return;
        openContainerRect.SceneObject.SetActive(true);
        openContainerRect.AnchoredPosition = openContainerRect.AnchoredPosition with { X = openContainerHidePosition };
        Slide(openContainerRect, openContainerShowPosition, openContainerDuration);
    }

    public virtual void DisableButton()
    {
        mainContainerRect.SceneObject.SetActive(false);
        openContainerRect?.SceneObject.SetActive(false);
        HidePersonalChestButton();
        IsDisabled = true;
    }

    public virtual void ActivateGoalsButton()
    {
        if (IsDisabled)
            ShowButton();
    }

    /// <summary>The tab was pressed: it goes, and the panel comes.</summary>
    public void OpenGoalsPanel()
    {
        if (IsPanelShown)
            return;
        IsPanelShown = true;
        if (openContainerRect is not null)
            Slide(openContainerRect, openContainerHidePosition, openContainerDuration).OnComplete(ShowContainer);
    }

    public virtual void ShowContainer()
    {
        mainContainerRect.SceneObject.SetActive(true);
        openContainerRect?.SceneObject.SetActive(false);
        (IsDisabled, IsButtonShown, IsPanelShown) = (false, false, true);
        SetTimer();
        mainContainerRect.AnchoredPosition = mainContainerRect.AnchoredPosition with { X = MainContainerHidePosition };
        FXController.Instance?.PlaySound(SoundId.openPopup);
        Slide(mainContainerRect, mainContainerShowPosition, mainContainerDuration);
    }

    public virtual void HideGoalsPanel()
    {
        if (!IsPanelShown)
            return;
        IsPanelShown = false;
        SetTimer();
        FXController.Instance?.PlaySound(SoundId.closePopup);
        Slide(mainContainerRect, MainContainerHidePosition, mainContainerDuration).OnComplete(ShowButton);
    }

    public void ShowPersonalChestButton() => mainChest?.SceneObject.SetActive(true);

    public void HidePersonalChestButton() => mainChest?.SceneObject.SetActive(false);

    public virtual void OpenWarPrizeBalloon()
    {
        if (balloonTransform is not { } balloon)
            return;
        balloon.SceneObject.SetActive(true);
        Tweens.Kill(balloon);
        balloon.LocalScale = Vector3.One;
        balloon.DOPunchScaleExtension(0.1f, 0.25f, Ease.OutBack, () => HideWarPrizeBalloon(4));
    }

    public virtual void HideWarPrizeBalloon(float delay)
    {
        if (balloonTransform is not { } balloon)
            return;
        Tweens.Kill(balloon);
        balloon.TweenScale(0, 0.1).SetDelay(delay).SetEase(Ease.InBack).OnComplete(() => balloon.SceneObject.SetActive(false));
    }

    /// <summary>The gift on the tab stirs while a prize waits in the panel.</summary>
    protected void CheckGiftButtonStatus()
    {
        giftMotion?.Kill();
        giftMotion = gift is null || !AnyRedeemableGift ? null
            : new Sequence().Append(gift.TweenPunchScale(new Vector3(0.16f), 0.5, vibrations: 3))
                .AppendInterval(GiftPause).SetLoops(-1).SetTarget(gift);
    }

    void SetTimer()
    {
        if (timerController is null || timerText is null)
            return;
        var isOver = AllGoalsRedeemed || DataModel.WarState == ClubWarState.WaitingForConclusion;
        timerContainer?.SetActive(!isOver);
        if (isOver)
            return;
        timerController.OnEndTimer.RemoveAllListeners();
        timerController.Initialize(DataModel.WarEndBattlesDate, reset: true);
        timerController.StartTimer(timerText);
        timerController.OnEndTimer.AddListener(HideGoalsPanel);
    }

    static Tween Slide(RectTransform moved, float end, float seconds)
    {
        Tweens.Kill(moved);
        return moved.TweenAnchorPositionX(end, seconds).SetEase(Ease.OutCubic);
    }
}
