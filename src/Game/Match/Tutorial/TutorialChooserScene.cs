using Harbinet.Home;
using ZivazoV2;

namespace Zivazo;

/// <summary>A new player's first screen: the host greets, and asks which of the two games to teach.</summary>
[Scene(SceneName)]
sealed class TutorialChooserScene : PanelScene<TutorialChooserSceneController>
{
    public const string SceneName = "TutorialChooser";

    protected override void SetUp(TutorialChooserSceneController screen) =>
        (screen.registerToNavigationHistory, screen.disableBackground) = (false, true);

    protected override Element Content(TutorialChooserSceneController screen)
    {
        var choice = screen.SceneObject.AddComponent<GameModeUI>();
        var learn = "tutorial_chooser_learn".GetLocalization();
        return Area(
            Backdrop("table/home"),
            Fill(Theme.Scrim.WithAlpha(0.4f)),
            // Across, only a rather high window has room for the game's name.
            Area(Icon("table/logo", 190)).Either(
                static it => it.At(new Vector2(0.5f), 0, 790).Scaled(1),
                static it => it.At(new Vector2(0.5f, 1), 0, -ScreenShape.SpareHeight / 2).Scaled(ScreenShape.SpareHeight > 300 ? 1.2f : 0)),
            Icon("hosts/host-welcome", 700).In(new(0.5f, 0.5f, -260, -50), new(0.5f, 0, -600, -6, 1.42f)),
            Balloon("left", false, Text(GameModeUI.KING_DIALOGUE.GetLocalization(), 36, wrap: true).Inset(20))
                .Size(0, 0).Shaped(static (rect, isWide) => rect.SizeDelta = isWide ? new(1130, 190) : new(490, 380))
                .In(new(0.5f, 0.5f, 256, 390), new(0.5f, 0, 320, 940)).Do(built => choice.balloonSocket = built.Transform),
            PaperPanel(
                Text("tutorial_chooser_title".GetLocalization(), Theme.TitleText, weight: FontWeight.ExtraBold).Top(64, 34, 40),
                WideRow(Theme.GroupGap,
                    Mode("Zivazo", "tutorial_chooser_zivazo", CardPictures.Lettered("home/tile-play"),
                        SunButton(learn, choice.SetGameModeZivazo)),
                    Mode("Coinche", "tutorial_chooser_coinche", "icons/cards", TealButton(learn, choice.SetGameModeCoinche))
                ).Fill(Theme.PanelPadding, 54, Theme.PanelPadding, 118)
            ).Size(0, 0).Shaped(static (rect, isWide) => rect.SizeDelta = isWide ? new(1130, 770) : new(1008, 850))
            .In(new(0.5f, 0.5f, 0, -450), new(0.5f, 0, 320, 425)));
    }

    static Element Mode(string name, string textKey, string picture, Element button) => Well(
        Icon(picture, 190).At(new Vector2(0.5f, 1), 0, -120, new Vector2(0.5f)),
        Text(name, 50, weight: FontWeight.ExtraBold).Top(64, 222),
        Text(textKey.GetLocalization(), 30, Theme.Muted, wrap: true).Fill(28, 160, 28, 292),
        button.Bottom(120, 26, 24).Named($"learn-{name}")).Layout(width: 0, flexibleWidth: 1);
}
