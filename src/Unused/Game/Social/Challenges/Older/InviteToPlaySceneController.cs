using Harbinet.Home;
using Harbinet.Players;
using Harbinet.Zivazo.InsufficientFunds;

namespace Harbinet.Social;

/// <summary>The older invitation to one free match, as partner or as opponent.</summary>
public sealed class InviteToPlaySceneController : PopupSceneController
{
    public const string SceneName = "GalleryInviteToPlayPopup";

    const float WaitingSeconds = 30;
    const int LongestName = 15;

    public TextLabel title = null!, subtitle = null!, friendName = null!;
    public ProfileFillerV2 userPic = null!;
    public SceneObject group1 = null!, group2 = null!;
    public InviteToPlayController inviteToPlayController = null!;
    public BarFillerV2 bar = null!;

    bool against, inviteSent, isAnswered;
    RuzuraDeze remoteUser = null!;

    public InviteToPlaySceneController() => backBehaviour = BackBehaviour.Custom;

    public override void SetContext(ISceneContext? context)
    {
        base.SetContext(context);
        if (context is not PlayWithFriendSceneContext { user: { } friend } invitation)
            return;
        (against, remoteUser) = (invitation.against, friend);
        var name = RuzuraDeze.FormatUserName(friend.Username);
        (friendName.RichText, friendName.Text) = (false, name.Length > LongestName ? name[..LongestName] : name);
        userPic.Show(friend);
        title.Text = (against ? "invite_to_play_as_enemy_title" : "invite_to_play_as_friend_title").GetLocalization();
        subtitle.Text = (against ? "invite_to_play_as_enemy_subtitle_2" : "invite_to_play_as_friend_subtitle_2").GetLocalization();
    }

    public void InviteUser() => Invite().Forget();

    /// <summary>The answer to the invitation.</summary>
    public void HandleAction(bool comes)
    {
        if (isAnswered)
            return;
        isAnswered = true;
        Tweens.Kill(bar);
        if (comes)
        {
            group2.SetActive(false);
            return;
        }

        ToastManager.ShowLocalized("challengeRefused", ToastType.Info);
        ClosePopup(yourCancel: false);
    }

    public void OnCancelPressed() => ClosePopup(yourCancel: true);

    public override BackButtonData GetBackCustomData()
    {
        Tweens.Kill(bar);
        if (inviteSent && !isAnswered)
            inviteToPlayController.Cancel();
        isAnswered = true;
        return new(BackBehaviour.Default, MatchDestinations.Home);
    }

    void ClosePopup(bool yourCancel)
    {
        // Going back withdraws what is still open.
        isAnswered |= !yourCancel;
        Close();
    }

    void StartTimerBar(float seconds)
    {
        Tweens.Kill(bar);
        var left = seconds;
        Tweens.To(() => left, value => bar.UpdateGraphic(left = value, seconds), 0, seconds)
            .SetEase(Ease.Linear).SetUpdate(unscaled: true).SetTarget(bar).OnComplete(() =>
            {
                isAnswered = true;
                inviteToPlayController.OnTimerOver();
                Close();
            });
    }

    async Task Invite()
    {
        if (inviteSent || await PlayWithFriendBans.StandsInTheWay(remoteUser.UserId) || inviteSent || !this.IsPresent())
            return;
        group1.SetActive(false);
        group2.SetActive(true);
        inviteSent = true;
        var table = ServiceLocator.GameTableCollection.Get(SettingsController.ZivazoGameMode.Value ? "ZIV_WOO" : "COI_WOO")!;
        if (FundsController.ShouldShowNotEnoughCurrenciesPopup("Invite Friend to play", table.AllCosts, showToast: false, SceneName))
            return;
        if (!FundsController.CheckEnough(table))
        {
            ToastManager.ShowLocalized("invite_friend_not_enough_funds", ToastType.Info);
            Close();
            return;
        }

        inviteToPlayController.SendInvite(table, remoteUser.UserId, against, MatchType.DUEL, HandleAction, "", "");
        StartTimerBar(WaitingSeconds);
    }
}
