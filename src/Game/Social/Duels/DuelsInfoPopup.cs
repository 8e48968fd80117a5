using System.Globalization;
using Harbinet.Players;
using static Harbinet.Players.PlayerParts;

namespace Harbinet.Social;

/// <summary>Tells how duels work.</summary>
public sealed class DuelsInfoPopupSceneController : PopupSceneController
{
    public const string SceneName = "DuelsInfoPopup";
    public const string V2SceneName = "DuelsInfoV2Popup";

    const int BestGrade = 5;

    public ProfileFillerV2 firstUser = null!, secondUser = null!, thirdUser = null!;
    public ProfileFillerV2? fourthUser;
    public TextLabel finalPopupText = null!, barText = null!;

    static DuelsDataGetter duelsDataGetter => ServiceLocator.DuelsDataGetter;

    protected override void OnEnable()
    {
        base.OnEnable();
        var ranks = ServiceLocator.IRankingsConfig;
        firstUser.SetGraphic(ranks.GraphicOf(BestGrade), shouldShowShield: false);
        foreach (var user in new[] { secondUser, thirdUser, fourthUser }.OfType<ProfileFillerV2>())
            user.SetGraphic(ranks.GraphicOf(0), shouldShowShield: false);
        var happyHour = Array.Find(duelsDataGetter.Phases, static phase => phase.Id == DuelPhaseType.Contributable);
        var most = duelsDataGetter.Config?.maxContributingMatches ?? 0;
        finalPopupText.Text = "duel_popup_desc3".GetLocalization(most, Hour(happyHour?.Start), Hour(happyHour?.End));
        barText.Text = $"1/{most}";
    }

    static string Hour(DateTime? date) => date?.ToLocalTime().ToString("HH:mm", CultureInfo.InvariantCulture) ?? "";
}

[Scene(DuelsInfoPopupSceneController.SceneName)]
sealed class DuelsInfoScene : DuelsInfoSceneBase
{
    protected override Element Teams(DuelsInfoPopupSceneController popup) => WideRow(12,
        Area(Picture("ui/panel-teal").Fill(), Person("bun").Out<ProfileFillerV2>(it => popup.secondUser = it)),
        Area(Picture("ui/panel-teal").Fill(), Person("cap").Out<ProfileFillerV2>(it => popup.thirdUser = it)));
}

/// <summary>The same with both partners.</summary>
[Scene(DuelsInfoPopupSceneController.V2SceneName)]
sealed class DuelsInfoV2Scene : DuelsInfoSceneBase
{
    protected override Element Teams(DuelsInfoPopupSceneController popup) => WideRow(12,
        Area(
            Picture("ui/panel-teal").Fill(),
            Person("bun").At(new Vector2(0.27f, 0.5f)).Scaled(0.66f).Out<ProfileFillerV2>(it => popup.secondUser = it),
            Person("curls").At(new Vector2(0.73f, 0.5f)).Scaled(0.66f).Out<ProfileFillerV2>(it => popup.thirdUser = it)),
        Area(Picture("ui/panel-coral").Fill(), Person("cap").Out<ProfileFillerV2>(it => popup.fourthUser = it)));
}

abstract class DuelsInfoSceneBase : PopupScene<DuelsInfoPopupSceneController>
{
    const float BannerHeight = 360, BannerWidth = 470;
    const float Padding = 44, BelowRibbon = 84;
    const float PictureWidth = 290;

    protected override PopupShape? Shape => ScreenShape.IsLandscape ? new(new(1500, 830)) : PopupShape.OfHeight(1400);

    /// <summary>Who plays with whom.</summary>
    protected abstract Element Teams(DuelsInfoPopupSceneController popup);

    protected static Element Person(string picture) => FramedPortrait<ProfileFillerV2>(88)
        .Out<ProfileFillerV2>(portrait => portrait.SetUserPicTexture(Sprites.Get($"portraits/{picture}").Texture));

    protected override Element Content(DuelsInfoPopupSceneController popup) => PopupPanel(
        "duel_info_title".GetLocalization(), popup.Close, false,
        DuelsScene.Banner()
            .Either(static it => it.Top(BannerHeight, BelowRibbon, Padding), static it => it.LeftColumn(BannerWidth).Do(static built =>
            {
                var rect = built.RectTransform!;
                (rect.OffsetMin, rect.OffsetMax) = (new(Padding, Padding), new(Padding + BannerWidth, -BelowRibbon));
            })),
        Area(
                Step(1, "duel_popup_desc1", Area(
                    Picture("ui/well-chosen").Fill(0, 22, 0, 22),
                    Person("curls").At(new Vector2(0, 0.5f), 70).Scaled(0.8f).Out<ProfileFillerV2>(it => popup.firstUser = it),
                    Icon("chat/status-ready", 36).At(new Vector2(0, 0.5f), 100, -30),
                    Icon("glyphs/send", 60, Theme.Teal).At(new Vector2(1, 0.5f), -60))),
                Step(2, "duel_popup_desc2", Teams(popup)),
                Step(3, "duel_popup_desc3", Area(
                        Icon("duels/happy-hour", 104).At(new Vector2(0.5f, 1), 0, -64),
                        ProgressBar(1, 3).Bottom(46, 8, 20).Containing(
                            Text("", Theme.SmallestText, weight: FontWeight.ExtraBold).Out<TextLabel>(label => popup.barText = label))))
                    .Do(built => popup.finalPopupText = built.Find("words")!.GetComponent<TextLabel>()!))
            .Either(static it => it.Fill(Padding, Padding, Padding, BelowRibbon + BannerHeight + 24),
                static it => it.Fill(Padding + BannerWidth + 28, Padding, Padding, BelowRibbon)));

    static Element Step(int number, string textKey, Element picture) => Well(
            picture.LeftColumn(PictureWidth).Do(static built =>
            {
                var rect = built.RectTransform!;
                (rect.OffsetMin, rect.OffsetMax) = (new(64, 22), new(64 + PictureWidth, -22));
            }),
            Text(textKey.GetLocalization(), 30, align: TextAlignment.CapitalLeft, wrap: true).Named("words")
                .Fill(PictureWidth + 94, 14, 26, 14),
            Picture("ui/round-dark").Size(54, 58).At(new Vector2(0, 1), 36, -40).Containing(WhiteText($"{number}", 28).Fill(bottom: 4)))
        .Part(Axis.Vertical, number - 1, 3, 18);
}
