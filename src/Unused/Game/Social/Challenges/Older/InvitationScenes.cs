using Harbinet.Players;
using static Harbinet.Players.PlayerParts;

namespace Harbinet.Social;

[Scene(InviteToPlaySceneController.SceneName)]
sealed class InviteToPlayScene : PopupScene<InviteToPlaySceneController>
{
    protected override PopupShape? Shape => PopupShape.OfHeight(960);

    protected override Element Content(InviteToPlaySceneController popup) => PopupPanel("", popup.OnCancelPressed, false,
            Person(portrait => popup.userPic = portrait, name => popup.friendName = name),
            Text("", 34, Theme.Muted, wrap: true).Bottom(130, 226, 60).Out<TextLabel>(label => popup.subtitle = label),
            SunButton("duel_send".GetLocalization(), popup.InviteUser, size: Theme.MainButtonText).Named("send").Bottom(126, 52, 44)
                .Do(built => popup.group1 = built),
            Area(
                    ProgressBar(1).Out<BarFillerV2>(bar => popup.bar = bar).Bottom(40, 146),
                    CreamButton("cancel".GetLocalization(), popup.OnCancelPressed).Named("cancel-invitation").Bottom(126))
                .Bottom(190, 52, 44).Hidden().Do(built => popup.group2 = built))
        .Do(built => popup.title = built.Find("title")!.GetComponentInChildren<TextLabel>(includeInactive: true)!)
        .With<InviteToPlayController>(sender => popup.inviteToPlayController = sender);

    public static Element Person(Action<ProfileFillerV2> portrait, Action<TextLabel> name) => Stage("plum",
            PlayerPortrait(190).At(new Vector2(0.5f), 0, 34).Out(portrait),
            WhiteText("", 46, color: Theme.Sun).Named("friend").Bottom(60, 14, 40).Out(name))
        .Top(430, 84, 44);
}

[Scene(InviteToPlayReceivedController.SceneName)]
sealed class InviteToPlayReceivedScene : PopupScene<InviteToPlayReceivedController>
{
    protected override PopupShape? Shape => PopupShape.OfHeight(1000);

    protected override Element Content(InviteToPlayReceivedController popup) => PopupPanel(
        "duel_received_title".GetLocalization(), null, false,
        InviteToPlayScene.Person(portrait => popup.userPic = portrait, name => popup.friendName = name),
        Text("", 34, Theme.Muted, wrap: true).Bottom(150, 270, 60).Out<TextLabel>(label => popup.inviteToPlaySubtitle = label),
        ProgressBar(1).Out<BarFillerV2>(bar => popup.bar = bar).Bottom(40, 206, 44),
        WideRow(Theme.ButtonGap,
                CreamButton("duel_refuse".GetLocalization(), popup.OnCancelPressed).Named("refuse").Layout(0, flexibleWidth: 2),
                TealButton("duel_accept".GetLocalization(), popup.OnAcceptPressed).Named("accept").Layout(0, flexibleWidth: 3)
                    .Out<TextLabel>(label => popup.confirmButtonText = label)
                    .Do(built => built.Find("button-teal")!.AddComponent<ButtonColorSwitch>(it =>
                    {
                        it.config = new()
                        {
                            blue = Sprites.Get("ui/button-teal"),
                            green = Sprites.Get("ui/button-teal"),
                            orange = Sprites.Get("ui/button-sun")
                        };
                        popup.confirmButton = it;
                    })))
            .Bottom(126, 52, 44));
}
