using System.Numerics;
using Harbinet.Ads;
using Harbinet.Engine;
using Harbinet.Home;
using Harbinet.Ui.Kit;
using Zivazo;
using static Harbinet.Ui.Kit.Kit;
using Popup = Harbinet.Events.Adventure.ChristmasEvent21SceneController;

namespace Harbinet.Events.Adventure;

/// <summary>The gift of a step, the mission for it with its attempts, and what can be done now.</summary>
[Scene("AdventureMissionPopup")]
sealed class AdventureMissionScene : PopupScene<Popup>
{
    const float Width = 972;

    protected override PopupShape? Shape => new(new Vector2(Width, 1130), Headroom: 70);

    protected override Element Content(Popup popup) => Area(
        Area(PopupPanel("", popup.Close, false,
                Mission(popup).Fill().Do(built => popup.normalContainer = built.RectTransform!),
                Prize(popup).Fill().Do(built => popup.giftContainer = built.RectTransform!))
            .Do(built =>
            {
                popup.missionTitle = built.Find("title")!.GetComponentInChildren<TextLabel>(includeInactive: true)!;
                popup.closeButton = built.Find("close")!;
            }))
        .Size(Width, popup.shortPanel).At(new Vector2(0.5f)).With<CanvasGroup>(group =>
            (popup.panelCanvasGroup, popup.panel) = (group, group.RectTransform)),
        Swap(popup));

    static Element Mission(Popup popup) => Area(
        Stage("teal",
            Picture("ui/rays", Color.White.WithAlpha(0.2f)).Size(760, 760).At(new Vector2(0.5f)),
            Number(popup, built => popup.missionIndexImage = built).At(new Vector2(0, 1), 74, -66),
            Icon("chests/gift-big", 310).Named("gift").At(new Vector2(0.5f), 0, -4).Pressable(() => popup.OpenGiftBalloon(fromPlayer: true))
                .Do(built => popup.giftImage = built.GetComponent<Image>()!)).Top(340, 84, 54),
        Text("", 40, weight: FontWeight.ExtraBold, wrap: true).Named("mission").Top(110, 444, 60).Out<TextLabel>(built => popup.missionText = built),
        ScoreBar.Build(onDark: false, textSize: 30).Top(58, 570, 56).Do(built =>
        {
            var bar = built.GetComponent<ScoreBar>()!;
            (popup.missionProgressSlider, popup.missionProgressText) = (bar.slider, bar.text);
        }),
        Area(
            Row(8).Named("attempts").LeftColumn(540).Do(built => popup.availableChancesContent = built.RectTransform!),
            SwapButton(popup).Size(310, 96).At(new Vector2(1, 0.5f), -155)).Top(110, 652, 56),
        Area().Size(0, 0).At(new Vector2(0, 1), 300, -770).Do(built => popup.firstTutorialBalloonTransform = built.Transform),
        Area(
            WideRow(Theme.ButtonGap,
                Well(Text("", 34, weight: FontWeight.ExtraBold).Fill(16, 0, 16, 0).Out<TextLabel>(built => popup.tableCostText = built))
                    .Layout(width: 0, flexibleWidth: 1),
                SunButton("play".GetLocalization(), popup.PlayMatch, size: Theme.MainButtonText).Named("play")
                    .Layout(width: 0, flexibleWidth: 1)).Top(130),
            Text("adventure_no_coupons".GetLocalization(), 26, Theme.Coral).Named("no coupons").Bottom(40).Do(built => popup.noCouponsText = built))
        .Bottom(180, 38, 56).Do(built => popup.tableContainer = built.RectTransform!),
        Area(
            Text("adventure_no_attempts".GetLocalization(), 30, Theme.Muted, wrap: true).Top(80),
            WideRow(Theme.ButtonGap,
                CreamButton("adventure_restart".GetLocalization(), popup.RestartAnotherMission, "glyphs/refresh", 36).Named("restart")
                    .Layout(width: 0, flexibleWidth: 1).Do(built => popup.firstTutorialTransform = built.Transform),
                SunButton("", popup.AddAnotherAttempt, size: 36).OnlyByClick().Named("extra attempt").Layout(width: 0, flexibleWidth: 1)
                    .Do(built => popup.secondTutorialTransform = built.Transform)
                    .Out<TextLabel>(built => popup.newAttemptText = built)).Bottom(130))
        .Bottom(250, 50, 56).With<CanvasGroup>(group => (popup.bottomContainerCanvasGroup, popup.bottomContainer) = (group, group.RectTransform)));

    static Element Prize(Popup popup) => Area(
        Stage("teal",
            Picture("ui/rays", Color.White.WithAlpha(0.45f)).Size(1000, 1000).At(new Vector2(0.5f)),
            Number(popup, built => popup.missionGiftIndexImage = built).At(new Vector2(0, 1), 74, -66),
            Icon("chests/gift-grand-ready", 460).At(new Vector2(0.5f), 0, -10)).Top(600, 84, 54),
        Text("", 36, Theme.Muted, wrap: true).Top(110, 706, 70).Out<TextLabel>(built => popup.missionGiftText = built),
        SunButton("event_collect".GetLocalization(), popup.RedeemPrize, size: Theme.MainButtonText).Named("collect").Bottom(140, 60, 160));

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

    static Element Number(Popup popup, Action<Image> take) => Picture("ui/round-dark").Size(92, 98).Containing(
        Picture("adventure/number-1").At(new Vector2(0.5f), 0, 3).Out(take));
}
