using Harbinet.Players;
using static Harbinet.Players.PlayerParts;

namespace Harbinet.Social;

[Scene(DuelsInviteToPlaySceneController.SceneName)]
sealed class DuelsInviteToPlayScene : DuelsInviteScene<DuelsInviteToPlaySceneController>
{
    protected override string TitleKey => "duel_invite_title";

    protected override Element Answers(DuelsInviteToPlaySceneController popup) => Area(
        SunButton("duel_send".GetLocalization(), popup.SendInvite, size: Theme.MainButtonText).Named("send").Fill()
            .Do(built => popup.buttonContainer = built),
        CreamButton("cancel".GetLocalization(), popup.OnCancelPressed).Named("cancel-invitation").Fill().Hidden()
            .Do(built => popup.cancelContainer = built));
}

[Scene(DuelsInviteReceivedSceneController.SceneName)]
sealed class DuelsInviteReceivedScene : DuelsInviteScene<DuelsInviteReceivedSceneController>
{
    protected override string TitleKey => "duel_received_title";

    protected override SoundId OpeningSound => SoundId.invitation;

    protected override Element Answers(DuelsInviteReceivedSceneController popup) => WideRow(Theme.ButtonGap,
        CreamButton("duel_refuse".GetLocalization(), popup.RefuseInvite).Named("refuse").Layout(width: 0, flexibleWidth: 2),
        SunButton("duel_accept".GetLocalization(), popup.AcceptInvite, size: Theme.MainButtonText).Named("accept").OnlyByClick()
            .Layout(width: 0, flexibleWidth: 3)).With<CanvasGroup>(group => popup.answers = group);
}

/// <summary>The other player at one side; the question, the stake and the answers at the other.</summary>
abstract class DuelsInviteScene<T> : PopupScene<T> where T : IDuelsInviteSceneController, new()
{
    const float StageHeight = 400, StageWidth = 450;
    const float Padding = 44, BelowRibbon = 84;

    protected override PopupShape? Shape => ScreenShape.IsLandscape ? new(new(1290, 820)) : PopupShape.OfHeight(1240);

    protected abstract string TitleKey { get; }

    protected abstract Element Answers(T popup);

    protected override Element Content(T popup) => PopupPanel(TitleKey.GetLocalization(), null, false,
        Stage("plum",
                PlayerPortrait(190).Out<ProfileFillerV2>(portrait => popup.friendProfile = portrait)
                    .In(new(0.36f, 0.5f, 0, 6), new(0.5f, 0.62f)),
                WhiteText("", 46, color: Theme.Sun).Named("friend").Size(380, 60).Out<TextLabel>(label => popup.friendName = label)
                    .In(new(0.36f, 0, 0, 48), new(0.5f, 0.3f, 0, -6)),
                Icon("icons/duel-shield", 130).In(new(0.76f, 0.5f), new(0.5f, 0, 0, 92)))
            .Either(static it => it.Top(StageHeight, BelowRibbon, Padding), static it => it.LeftColumn(StageWidth).Do(static built =>
            {
                var rect = built.RectTransform!;
                (rect.OffsetMin, rect.OffsetMax) = (new(Padding, Padding), new(Padding + StageWidth, -BelowRibbon));
            })),
        Column(22,
                Text("", 34, wrap: true).Named("question").Out<TextLabel>(label => popup.inviteText = label).Layout(height: 88),
                DuelsTableInfoController.Build(onPaper: true)
                    .Out<DuelsTableInfoController>(picker => popup.duelsTableInfoController = picker).Layout(height: 206),
                HappyHour().Hidden().Do(built => popup.happyHourContainer = built).Layout(height: 100),
                Waiting(popup).Hidden().Do(built => popup.waitingContainer = built).Layout(height: 56),
                Answers(popup).Layout(height: 120, flexibleHeight: 0))
            .Either(static it => it.Fill(Padding, Padding, Padding, BelowRibbon + StageHeight + 8),
                static it => it.Fill(Padding + StageWidth + 32, Padding, Padding, BelowRibbon)));

    static Element HappyHour() => Area(Area(
        Picture("ui/well-chosen").Fill(),
        Icon("duels/happy-hour", 86).At(new Vector2(0, 0.5f), 66),
        Text("duel_happy_hour".GetLocalization(), 34, Theme.OnSun, FontWeight.ExtraBold, TextAlignment.CapitalLeft).Fill(124, 46, 24),
        Text("duel_happy_hour_gain".GetLocalization(), 26, Theme.OnSun, align: TextAlignment.CapitalLeft).Fill(124, 12, 24, 48))
        .Named("Face"));

    static Element Waiting(T popup) => Area(
        ProgressBar(1).Out<BarFillerV2>(bar => popup.waitingSlider = bar).Fill(0, 8, 164, 8),
        Pill("dark", IconAndText("glyphs/clock", 28, Theme.Sun,
            WhiteText("", Theme.BodyText, color: Theme.Sun).Out<TextLabel>(label => popup.secondsText = label), 8))
            .Size(146, 56).At(new Vector2(1, 0.5f), 0, 0, new Vector2(1, 0.5f)));
}
