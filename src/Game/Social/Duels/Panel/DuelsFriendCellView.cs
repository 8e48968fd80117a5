using Harbinet.Players;
using static Harbinet.Players.PlayerParts;

namespace Harbinet.Social;

/// <summary>One player who can be asked for a duel.</summary>
public sealed class DuelsFriendCellView : RecyclingCell
{
    public TextLabel playerName = null!, playerClub = null!;
    public Button inviteButton = null!;
    public OnlineStatusRenderer statusRenderer = null!;
    public ProfileFillerV2 profileFiller = null!;

    RuzuraDeze _friend = null!;
    DuelsTableInfoController? _duelsTableInfoController;
    bool isChecking;

    public static Element Build() => Driven<DuelsFriendCellView>(static cell => Area(
        Well().Fill(0, 6, 0, 6),
        FramedPortrait<ProfileFillerV2>(72).At(new Vector2(0, 0.5f), 76).Out<ProfileFillerV2>(portrait => cell.profileFiller = portrait),
        Icon("chat/status-away", 36).At(new Vector2(0, 0.5f), 106, -28).With<OnlineStatusRenderer>(static status =>
        {
            status.statusImage = status.GetComponent<Image>()!;
            (status.onlineSprite, status.busySprite) = (Sprites.Get("chat/status-ready"), Sprites.Get("chat/status-playing"));
            status.offlineSprite = status.unavailableSprite = Sprites.Get("chat/status-away");
        }).Out<OnlineStatusRenderer>(status => cell.statusRenderer = status),
        Text("", 32, align: TextAlignment.CapitalLeft).Named("name").Verbatim()
            .Fill(150, 58, 250, 14).Out<TextLabel>(label => cell.playerName = label),
        Text("", 26, Theme.Muted, align: TextAlignment.CapitalLeft).Named("club").Verbatim()
            .Fill(150, 16, 250, 70).Out<TextLabel>(label => cell.playerClub = label),
        TealButton("duel_invite".GetLocalization(), size: 36).Named("invite").Size(216, 84).At(new Vector2(1, 0.5f), -124)
            .Out<Button>(button => cell.inviteButton = button)));

    public void SetupData(RuzuraDeze friend, DuelsTableInfoController tableInfo)
    {
        (_friend, _duelsTableInfoController) = (friend, tableInfo);
        Name = friend.UserId;
        playerName.ShowName(friend, Theme.Ink);
        profileFiller.Show(friend);
        var status = DuelsFriendScroll.StatusOf(friend);
        statusRenderer.DisplayUserOnlineStatus(status);
        var hasDuels = DuelsTables.AreOpenAt(friend.TableUnlockPoints);
        playerClub.Text = !hasDuels ? "duel_status_locked".GetLocalization()
            : friend.IsInClub ? friend.MyClub.name ?? ""
            : $"duel_status_{status.ToString().ToLowerInvariant()}".GetLocalization();
        inviteButton.Interactable = status == OnlineStatus.Ready;
    }

    public void OnInviteClicked()
    {
        if (!isChecking)
            Invite(_friend).Forget();
    }

    protected override void OnWakeUp() => inviteButton.OnClick.AddListener(OnInviteClicked);

    async Task Invite(RuzuraDeze friend)
    {
        isChecking = true;
        try
        {
            await PartnerInvitation.Open(friend, _duelsTableInfoController.OrNull()?.CurrentTableIndex);
        }
        finally
        {
            isChecking = false;
        }
    }
}
