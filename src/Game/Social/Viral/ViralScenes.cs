using Harbinet.Economy;
using Harbinet.Players;
using static Harbinet.Players.PlayerParts;

namespace Harbinet.Social;

[Scene(SceneName)]
sealed class YourInvitedAcceptedScene : PopupScene<YourInviteToInstallPopupController>
{
    public const string SceneName = "YourInvitedAcceptedPopup";

    protected override PopupShape? Shape => PopupShape.OfHeight(1010);

    protected override Element Content(YourInviteToInstallPopupController popup) => PopupPanel(
        "viral_friend_title".GetLocalization(), null, false,
        Stage("plum",
                Picture("ui/rays", Color.White.WithAlpha(0.3f)).Size(900, 900),
                PlayerPortrait(210).At(new Vector2(0.5f), 0, 34).Out<ProfileFillerV2>(portrait => popup.userPic = portrait),
                WhiteText("", 48, color: Theme.Sun).Named("friend").Bottom(64, 16, 40).Out<TextLabel>(label => popup.userNameText = label))
            .Top(430, 84, 44),
        Text("viral_friend_text".GetLocalization(), 34, Theme.Muted, wrap: true).Bottom(100, 354, 60),
        Gains(popup).Bottom(120, 212, 44),
        SunButton("viral_collect".GetLocalization(), popup.Accept, size: Theme.MainButtonText).Named("collect").Bottom(126, 52, 44)
            .Out<Button>(button => popup.accept = button));

    public static Element Gains(InviteToInstallSceneController popup) => WideRow(20,
        Well(Text("", 44, weight: FontWeight.ExtraBold).Named("coins").Out<TextLabel>(label => popup.coins = label)),
        Well(Text("", 44, weight: FontWeight.ExtraBold).Named("tokens").Out<TextLabel>(label => popup.tokens = label)));
}

/// <summary>What an invitation brings, without a friend who has come.</summary>
[Scene("GalleryInviteToInstallPopup")]
sealed class InviteToInstallScene : PopupScene<InviteToInstallSceneController>
{
    protected override PopupShape? Shape => PopupShape.OfHeight(810);

    protected override Element Content(InviteToInstallSceneController popup) =>
        PopupPanel("viral_title".GetLocalization(), popup.Close, false,
            Icon("notices/invite", 330).At(new Vector2(0.5f, 1), 0, -272),
            Text("viral_text".GetLocalization(), 34, Theme.Muted, wrap: true).Bottom(120, 206, 60),
            YourInvitedAcceptedScene.Gains(popup).Bottom(120, 60, 44));
}

[Scene(ViralUserPopupController.SceneName)]
sealed class ViralUserScene : PopupScene<ViralUserPopupController>
{
    protected override PopupShape? Shape => PopupShape.OfHeight(1060);

    protected override Element Content(ViralUserPopupController popup) => PopupPanel("viral_title".GetLocalization(), popup.Close, false,
        Icon("notices/invite", 330).At(new Vector2(0.5f, 1), 0, -272),
        Text(
            "viral_link_text".GetLocalization(
                InviteToInstallSceneController.RewardOf("Coins"), ServiceLocator.MainConfig.referralRewards.referrer.maxReferrals),
            34, Theme.Muted, wrap: true).Bottom(120, 474, 60),
        Stage("plum", Row(18,
            SpinningPrizeNumberController.Drums(2).Layout(176, 116)
                .Out<SpinningPrizeNumberController>(drums => popup.prizeController = drums),
            Icon("icons/token", 110))).Bottom(220, 228, 44),
        SunButton("viral_copy".GetLocalization(), popup.CopyLink, "glyphs/link").Named("copy-link").Bottom(126, 52, 44));
}
