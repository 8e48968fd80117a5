using Harbinet.Players;
using static Harbinet.Players.PlayerParts;

namespace Harbinet.Account;

[Scene(UserLogoutPopupUI.SceneName)]
sealed class UserChangeScene : PopupScene<UserLogoutPopupUI>
{
    protected override PopupShape? Shape => ScreenShape.IsLandscape ? new(new(1240, 850)) : PopupShape.OfHeight(1150);

    protected override void SetUp(UserLogoutPopupUI popup) => popup.canLeaveWhileLoading = true;

    protected override Element Content(UserLogoutPopupUI popup) => PopupPanel("", () => popup.Logout(false), false,
        Icon("notices/login", 270).Shaped(static (rect, isWide) =>
        {
            rect.AnchorMin = rect.AnchorMax = isWide ? new Vector2(0, 0.5f) : new Vector2(0.5f, 1);
            rect.AnchoredPosition = isWide ? new Vector2(215, 60) : new Vector2(0, -236);
        }),
        Area(
            Text("", 34, Theme.Muted, wrap: true).Top(130).Named("description").Out<TextLabel>(label => popup.subTitleText = label),
            Area(
                Side(panel => popup.fromUserFiller = panel, label => popup.fromCoinsText = label,
                    label => popup.fromTokensText = label, key => popup.fromKey = key).Part(Axis.Horizontal, 0, 2, 84),
                Icon("glyphs/arrow-right", 64, Theme.Teal).At(new Vector2(0.5f)),
                Side(panel => popup.toUserFiller = panel, label => popup.toCoinsText = label,
                    label => popup.toTokensText = label, key => popup.toKey = key).Part(Axis.Horizontal, 1, 2, 84)
            ).Fill(top: 146, bottom: 154),
            WideRow(Theme.ButtonGap,
                CreamButton("", () => popup.Logout(false)).Layout(width: 0, flexibleWidth: 2).Named("cancel")
                    .Out<TextLabel>(label => popup.cancelText = label),
                SunButton("", () => popup.Logout(true)).Layout(width: 0, flexibleWidth: 3).Named("confirm")
                    .Out<TextLabel>(label => popup.confirmText = label)
            ).Bottom(126)
        ).Shaped(static (rect, isWide) => rect.Stretch(isWide ? 420 : 48, 48, 48, isWide ? 84 : 390))
    ).Do(paper => popup.titleText = paper.Find("title")!.GetComponentInChildren<TextLabel>(includeInactive: true)!);

    static Element Side(Action<UserInfoPanel2> take, Action<TextLabel> coins, Action<TextLabel> tokens, Action<SceneObject> key) => Well(
        Driven<UserInfoPanel2>(panel =>
        {
            take(panel);
            return Area(
                PlayerPortrait(150).At(new Vector2(0.5f, 1), 0, -110).Out<ProfileFillerV2>(portrait => panel.yourProfile = portrait),
                Picture("ui/badge-key").At(new Vector2(0.5f, 1), 62, -168).Do(key),
                Text("", 32).Verbatim().Top(48, 200, 12).Named("name").Out<TextLabel>(label => panel.userName = label));
        }),
        Amount("icons/coin", coins).Bottom(48, 74, 20),
        Amount("icons/token", tokens).Bottom(48, 22, 20));

    static Element Amount(string icon, Action<TextLabel> take) =>
        Area(Row(12, Icon(icon, 44), Text("", 34, weight: FontWeight.ExtraBold).Out(take)));
}
