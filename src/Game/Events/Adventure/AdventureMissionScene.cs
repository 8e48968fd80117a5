using Harbinet.Ads;
using Harbinet.Home;
using Popup = Harbinet.Events.Adventure.ChristmasEvent21SceneController;

namespace Harbinet.Events.Adventure;

/// <summary>The gift of a step, the mission for it with its attempts, and what can be done now.</summary>
[Scene("AdventureMissionPopup")]
sealed class AdventureMissionScene : PopupScene<Popup>
{
    /// <summary>The width of the picture, which stands at the left in a wide window.</summary>
    const float WidePicture = 440;

    protected override PopupShape? Shape => new(new Vector2(Width, Popup.longPanel), Headroom: 70);

    static float Width => ScreenShape.IsLandscape ? 1240 : 972;

    protected override Element Content(Popup popup) => Area(
        Area(PopupPanel("", popup.Close, false,
                Mission(popup).Fill().Do(built => popup.normalContainer = built.RectTransform!),
                Prize(popup).Fill().Do(built => popup.giftContainer = built.RectTransform!))
            .Do(built =>
            {
                popup.missionTitle = built.Find("title")!.GetComponentInChildren<TextLabel>(includeInactive: true)!;
                popup.closeButton = built.Find("close")!;
            }))
        .At(new Vector2(0.5f)).Shaped(static (panel, _) => panel.SizeDelta = new Vector2(Width, Popup.PanelHeight))
        .With<CanvasGroup>(group => (popup.panelCanvasGroup, popup.panel) = (group, group.RectTransform)),
        Swap(popup));

    static Element Mission(Popup popup) => Area(
        Stage("teal",
            Picture("ui/rays", Color.White.WithAlpha(0.2f)).Size(760, 760).At(new Vector2(0.5f)),
            Number(built => popup.missionIndexImage = built).At(new Vector2(0, 1), 74, -66),
            Icon("chests/gift-big", 310).Named("gift").At(new Vector2(0.5f), 0, -4).Pressable(() => popup.OpenGiftBalloon(fromPlayer: true))
                .Do(built => popup.giftImage = built.GetComponent<Image>()!)).Either(static it => it.Top(340, 84, 54), BesideWords),
        Area(Actions(popup)).Shaped(static (words, isWide) => words.Stretch(isWide ? WidePicture + 14 : 0, 0, 0, isWide ? -340 : 0)));

    static Element BesideWords(Element picture) => picture.LeftColumn(WidePicture).Do(static built =>
    {
        var rect = built.RectTransform!;
        (rect.OffsetMin, rect.OffsetMax) = (new Vector2(54, 56), new Vector2(54 + WidePicture - 54, -84));
    });

    /// <summary>The mission, how far the player is, and what can be done now.</summary>
    static Element[] Actions(Popup popup) =>
    [
        Text("", 40, weight: FontWeight.ExtraBold, wrap: true).Named("mission")
            .Top(110, 444, 60).Out<TextLabel>(built => popup.missionText = built),
        ScoreBar.Build(onDark: false, textSize: 30).Top(58, 570, 56).Do(built =>
        {
            var bar = built.GetComponent<ScoreBar>()!;
            (popup.missionProgressSlider, popup.missionProgressText) = (bar.slider, bar.text);
        }),
        Area(
            // Wide there is less room beside the swap button.
            Row(8).Named("attempts").LeftColumn(540).Do(built => popup.availableChancesContent = built.RectTransform!)
                .Shaped(static (sweets, isWide) =>
                {
                    sweets.Pivot = new Vector2(0, 0.5f);
                    sweets.LocalScale = new Vector3(isWide ? 0.64f : 1);
                    sweets.AnchoredPosition = Vector2.Zero;
                }),
            SwapButton(popup).Size(310, 96).At(new Vector2(1, 0.5f), -155)).Top(110, 652, 56),
        // Beside the sweets, so that the mission can be read.
        Point().In(new(0, 1, 540, -718), new(0, 1, 370, -720)).Do(built => popup.firstTutorialBalloonTransform = built.Transform),
        Area(
            WideRow(Theme.ButtonGap,
                Well(Text("", 34, weight: FontWeight.ExtraBold).Fill(16, 0, 16, 0).Out<TextLabel>(built => popup.tableCostText = built))
                    .Layout(width: 0, flexibleWidth: 1),
                SunButton("play".GetLocalization(), popup.PlayMatch, size: Theme.MainButtonText).Named("play")
                    .Layout(width: 0, flexibleWidth: 1)).Top(130),
            Text("adventure_no_coupons".GetLocalization(), 26, Theme.Coral).Named("no coupons").Bottom(40)
                .Do(built => popup.noCouponsText = built))
        .Bottom(180, 38, 56).Do(built => popup.tableContainer = built.RectTransform!),
        Area(
            Text("adventure_no_attempts".GetLocalization(), 30, Theme.Muted, wrap: true).Top(80),
            WideRow(Theme.ButtonGap,
                CreamButton("adventure_restart".GetLocalization(), popup.RestartAnotherMission, "glyphs/refresh", 36).Named("restart")
                    .Layout(width: 0, flexibleWidth: 1).Do(built => popup.firstTutorialTransform = built.Transform),
                SunButton("", popup.AddAnotherAttempt, size: 36).OnlyByClick().Named("extra attempt").Layout(width: 0, flexibleWidth: 1)
                    .Do(built => popup.secondTutorialTransform = built.Transform)
                    .Out<TextLabel>(built => popup.newAttemptText = built)).Bottom(130))
        .Bottom(250, 50, 56)
        .With<CanvasGroup>(group => (popup.bottomContainerCanvasGroup, popup.bottomContainer) = (group, group.RectTransform)),
    ];

    static Element Prize(Popup popup) => Area(
        Stage("teal",
            Picture("ui/rays", Color.White.WithAlpha(0.45f)).Size(1000, 1000).At(new Vector2(0.5f)),
            Number(built => popup.missionGiftIndexImage = built).At(new Vector2(0, 1), 74, -66),
            Icon("chests/gift-grand-ready", 460).At(new Vector2(0.5f), 0, -10)).Either(static it => it.Top(600, 84, 54), BesideWords),
        Area(
            Area(
                IconAndText("ui/step-done", 72, null, Text("adventure_done".GetLocalization(), 46, weight: FontWeight.ExtraBold)).Top(80),
                Text("", 36, Theme.Muted, wrap: true).Bottom(100).Out<TextLabel>(built => popup.missionGiftText = built)
            ).Either(static it => it.Bottom(190, 222, 60), static it => it.Bottom(190, 380, 56)),
            SunButton("event_collect".GetLocalization(), popup.RedeemPrize, size: Theme.MainButtonText).Named("collect")
                .Shaped(static (button, isWide) =>
                {
                    button.AnchorMin = Vector2.Zero;
                    button.AnchorMax = Vector2.UnitX;
                    button.OffsetMin = new Vector2(isWide ? 56 : 160, isWide ? 130 : 60);
                    button.OffsetMax = new Vector2(isWide ? -56 : -160, isWide ? 270 : 200);
                })
        ).Shaped(static (words, isWide) => words.Stretch(isWide ? WidePicture + 14 : 0)));

    static Element SwapButton(Popup popup) => Picture("ui/button-teal").Named("swap").Containing(Area(
            Icon(ExpressTicketDataModel.videoIcon, 54).At(new Vector2(1, 0.5f), -48, 4).Do(built => popup.changeMissionCameraIcon = built),
            WhiteText("", 30).Fill(20, 6, 84, 0).Out<TextLabel>(built => popup.changeMissionText = built)).Named("Face"))
        .Pressable(popup.ChangeMission)
        .With<TimerController>(timer => (timer.timeFormat, popup.timerController) = (TimeFormatType.Adaptive4Numbers, timer))
        .Out<Image>(built => popup.changeMissionButtonImage = built);

    /// <summary>The question over the popup: a video for another mission.</summary>
    static Element Swap(Popup popup) => Area(
            Fill(Theme.Scrim.WithAlpha(0.6f)).Fill(-2000, -2000, -2000, -2000).Blocking().Pressable(popup.CloseVideoPopup).AsGround(),
            Area(NoticePanelOf(popup)).Size(840, 480).At(new Vector2(0.5f)).Do(built => popup.videoPopupPanel = built.Transform))
        .Named("swap question").With<CanvasGroup>(group => popup.videoPopupContent = group).Hidden();

    static Element NoticePanelOf(Popup popup) => PopupPanel("adventure_swap_title".GetLocalization(), popup.CloseVideoPopup, false,
        Text("adventure_swap_text".GetLocalization(), 36, Theme.Muted, wrap: true).Fill(70, 190, 70, 90),
        SunButton("watch_video".GetLocalization(), icon: ExpressTicketDataModel.videoIcon)
            .WithVideo(VideoType.AdventureChangeMission, popup.OnVideoCompleted, popup.OnVideoFailed).Named("watch").Bottom(126, 50, 140));

    static Element Number(Action<Image> take) => Picture("ui/round-dark").Size(92, 98).Containing(
        Picture("adventure/number-1").At(new Vector2(0.5f), 0, 3).Out(take));
}
