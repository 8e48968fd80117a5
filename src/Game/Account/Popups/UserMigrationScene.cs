using Harbinet.Economy;
using static Harbinet.Players.PlayerParts;

namespace Harbinet.Account;

[Scene(MigrationPopupSceneController.SceneName)]
sealed class UserMigrationScene : PopupScene<MigrationPopupSceneController>
{
    protected override PopupShape? Shape => ScreenShape.IsLandscape ? new(new(1240, 830)) : PopupShape.OfHeight(1090);

    protected override Element Content(MigrationPopupSceneController popup) => PopupPanel(
        "migration_code_title".GetLocalization(), popup.Close, false,
        Driven<UserMigrationConfirmPanel>(panel => Area(
            Icon("notices/account-code", 270).Out<Image>(image => panel.socialNetworkIcon = image).Shaped(static (rect, isWide) =>
            {
                rect.AnchorMin = rect.AnchorMax = isWide ? new Vector2(0, 0.5f) : new Vector2(0.5f, 1);
                rect.AnchoredPosition = isWide ? new Vector2(215, 0) : new Vector2(0, -236);
            }),
            Area(
                Text("migration_code_text".GetLocalization(), 34, Theme.Muted, wrap: true).Top(130).Named("description"),
                Area(
                    Side("migration_code_now", isNew: false, it => panel.oldUserCoins = it, it => panel.oldUserTokens = it)
                        .Part(Axis.Horizontal, 0, 2, 84),
                    Icon("glyphs/arrow-right", 64, Theme.Teal).At(new Vector2(0.5f)),
                    Side("migration_code_then", isNew: true, it => panel.newUserCoins = it, it => panel.newUserTokens = it)
                        .Part(Axis.Horizontal, 1, 2, 84)
                ).Fill(top: 146, bottom: 154),
                WideRow(Theme.ButtonGap,
                    CreamButton("login_later".GetLocalization(), () => panel.Answer(false))
                        .Layout(width: 0, flexibleWidth: 2).Named("later"),
                    SunButton("login_create".GetLocalization(), () => panel.Answer(true))
                        .Layout(width: 0, flexibleWidth: 3).Named("confirm")
                ).Bottom(126)
            ).Shaped(static (rect, isWide) => rect.Stretch(isWide ? 420 : 48, 48, 48, isWide ? 84 : 390))))
            .Do(built => popup.panel = built.GetComponent<UserMigrationConfirmPanel>()!),
        // It has no screen of its own, so it never listens to the navigation.
        Area().Do(built => popup.picture = built.AddComponent<UserMigrationV2PopupSceneController>(it =>
        {
            it.Enabled = false;
            it.profilePic1 = popup.GetComponentInChildren<RawImage>(includeInactive: true)!;
        })));

    static Element Side(string title, bool isNew, Action<CurrencyPanel> coins, Action<CurrencyPanel> tokens) => Well(
        Text(title.GetLocalization(), 28, Theme.Muted).Top(40, 20, 12),
        isNew
            ? Icon("ui/badge-key", 84).At(new Vector2(0.5f, 1), 0, -120)
            : FramedPortrait<Players.ProfileFillerV2>(112).At(new Vector2(0.5f, 1), 0, -122),
        Amount(coins).Bottom(48, 74, 20),
        Amount(tokens).Bottom(48, 22, 20));

    static Element Amount(Action<CurrencyPanel> take) => Driven<CurrencyPanel>(panel =>
    {
        take(panel);
        return Row(12, Icon("icons/coin", 44).Out<Image>(icon => panel.icon = icon),
            Text("", 34, weight: FontWeight.ExtraBold).Out<TextLabel>(label => panel.value = label));
    });
}
