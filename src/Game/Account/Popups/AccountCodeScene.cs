using Harbinet.Players;
using static Harbinet.Players.PlayerParts;

namespace Harbinet.Account;

[Scene(GooglePlusMigrationPopupController.SceneName)]
sealed class AccountCodeScene : PopupScene<PopupSceneController>
{
    const int LongestCode = 40;

    protected override PopupShape? Shape => ScreenShape.IsLandscape ? new(new(1240, 820)) : PopupShape.OfHeight(1360);

    protected override void SetUp(PopupSceneController popup) => (popup.canLeaveWhileLoading, popup.backgroundBackButton) = (true, false);

    protected override Element Content(PopupSceneController popup) => Driven<GooglePlusMigrationPopupController>(codes =>
    {
        codes.template = Player();
        return PopupPanel("account_code_title".GetLocalization(), popup.Close, false,
            Area(
                Icon("notices/account-code", 240).At(new Vector2(0.5f, 1), 0, -130),
                Text("account_code_text".GetLocalization(), 32, Theme.Muted, wrap: true).Top(140, 266),
                TextField("account_code_hint".GetLocalization(), submitted: _ => codes.ConnectWithId(), limit: LongestCode)
                    .Top(98, 424).Named("code").Out<InputField>(field => codes.inputField = field),
                SunButton("login_enter".GetLocalization(), codes.ConnectWithId).Top(120, 544).Named("enter")
            ).Shaped(static (rect, isWide) =>
            {
                rect.AnchorMin = isWide ? Vector2.Zero : new(0, 1);
                rect.AnchorMax = isWide ? new(0.5f, 1) : Vector2.One;
                (rect.OffsetMin, rect.OffsetMax) = isWide ? (new Vector2(48, 48), new Vector2(-16, -84)) : (new(48, -766), new(-48, -84));
            }),
            Well(
                Text("account_code_players".GetLocalization(), 28, Theme.Muted, align: TextAlignment.CapitalLeft).Top(40, 22, 30),
                ScrollView(Axis.Vertical, 12).Fill(18, 18, 18, 76).Do(list => codes.scroll = list.GetComponent<ScrollRect>()!.Content!),
                Text("account_code_no_players".GetLocalization(), 30, Theme.Muted, wrap: true)
                    .Fill(60, 30, 60, 70).Hidden().Do(built => codes.noUserFoundText = built)
            ).Shaped(static (rect, isWide) =>
            {
                rect.AnchorMin = isWide ? new(0.5f, 0) : Vector2.Zero;
                rect.AnchorMax = Vector2.One;
                (rect.OffsetMin, rect.OffsetMax) = isWide ? (new Vector2(16, 48), new Vector2(-48, -84)) : (new(48, 48), new(-48, -800));
            }));
    });

    static Element Player() => Driven<GooglePlusUserCell>(static cell => Area(
        Picture("ui/well-chosen").Fill(),
        PlayerPortrait(76).At(new Vector2(0, 0.5f), 62).Out<ProfileFillerV2>(portrait => cell.profileFiller = portrait),
        Text("", 30, align: TextAlignment.CapitalLeft).Verbatim().Fill(120, 50, 166, 12).Out<TextLabel>(label => cell.nameText = label),
        Area(
            WideRow(8,
                Text("", 24, Theme.Muted, align: TextAlignment.CapitalLeft).Layout(width: 0, flexibleWidth: 3)
                    .Out<TextLabel>(label => cell.coinsText = label),
                Text("", 24, Theme.Muted, align: TextAlignment.CapitalLeft).Layout(width: 0, flexibleWidth: 2)
                    .Out<TextLabel>(label => cell.tokensText = label)).Fill()
        ).Fill(120, 12, 166, 58),
        TealButton("account_code_type".GetLocalization(), size: 30).Size(140, 80).At(new Vector2(1, 0.5f), -84)
            .Out<Button>(button => cell.connectButton = button)
    )).Layout(height: 112);
}
