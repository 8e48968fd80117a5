using Harbinet.Home;
using Harbinet.Zivazo.InsufficientFunds;

namespace Harbinet.Social;

/// <summary>Asks a friend to play as partner, and waits for the answer.</summary>
public sealed class DuelsInviteToPlaySceneController : IDuelsInviteSceneController
{
    public const string SceneName = "DuelsInviteToPlayPopup";

    /// <summary>A wait that is taken up again ends so long before the search for a match gives up with an error.</summary>
    const float HeadStart = 1;

    const string DUEL_INVITE_KEY = "duel_inivite_text";

    public SceneObject buttonContainer = null!, cancelContainer = null!;

    bool isAsking;

    public override void SetContext(ISceneContext? context)
    {
        base.SetContext(context);
        if (context is not DuelsInviteToPlaySceneContext invitation)
            return;
        var left =
            invitation.Asked is { } asked && HomeServiceLocator.MatchmakingController is { ActiveOperation: not null, IsGivingUp: false }
                ? (float)(asked.End - ServiceLocator.NowProvider.UtcNow).TotalSeconds
                : 0;
        duelsTableInfoController.Initialize(
            SettingsController.Mode, left > 0 ? invitation.Asked!.Value.TableIndex : invitation.Chosen ?? invitation.tableIndex);
        OtherUser = invitation.userInvited;
        InitPopup();
        if (left > 0)
            WaitForAnswer(left);
    }

    public void SendInvite()
    {
        if (!isAsking)
            Send().Forget();
    }

    /// <summary>The player has changed their mind, and can ask again.</summary>
    public void OnCancelPressed()
    {
        ToastManager.ShowLocalized("you_cancelled_challenge", ToastType.Info);
        CancelMatchMaking(closePopup: false);
    }

    /// <summary>Whether the friend, who asks too, has the player's yes by that.</summary>
    public bool AsksFor(GameTable? table) =>
        (isAsking || InviteSent) && duelsTableInfoController.CurrentTableSelected?.GameMode == table?.GameMode;

    /// <summary>The friend asks too. That invitation is answered in place of this one.</summary>
    public void GiveWay()
    {
        isAsking = false;
        FriendChallengeController.ChallengeWithdraw();
        ClosePopup();
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        (_baseContext as DuelsInviteToPlaySceneContext)?.Chosen = duelsTableInfoController.CurrentTableIndex;
    }

    protected override void InitTopSection() =>
        inviteText.Text = DUEL_INVITE_KEY.GetLocalization(OtherUser!.NameInText, ModeOf(duelsTableInfoController.CurrentTableSelected));

    protected override void StartWaitingSlider(float seconds)
    {
        base.StartWaitingSlider(seconds);
        buttonContainer.SetActive(false);
        cancelContainer.SetActive(true);
    }

    protected override void CancelMatchMaking(bool closePopup)
    {
        // What the challenge still has to say after this is no news.
        InviteSent = false;
        Tweens.Kill(waitingSlider);
        buttonContainer.SetActive(true);
        waitingContainer.SetActive(false);
        cancelContainer.SetActive(false);
        duelsTableInfoController.EnableBetButtons();
        FriendChallengeController.ChallengeWithdraw();
    }

    protected override void InviteTimeout()
    {
        Log.Info("[CHALLENGE] Fail Timeout");
        ToastManager.ShowLocalized("challengRequestTimedout", ToastType.Info);
        CancelMatchMaking(closePopup: true);
    }

    protected override void MMFailure(FailureReason reason)
    {
        if (!InviteSent)
            return;
        // The server's time may be over a moment before this one's.
        if (reason == FailureReason.Cancelled)
        {
            InviteTimeout();
            return;
        }

        Log.Info($"[CHALLENGE] Fail {reason}");
        InviteSent = false;
        ToastManager.ShowLocalized(
            reason switch
            {
                FailureReason.NotEnoughFunds => "invite_friend_not_enough_funds",
                FailureReason.Refused => "challengeRefused",
                _ => "error_in_challenge",
            },
            ToastType.Info);
        FriendChallengeController.ChallengeWithdraw();
        OnInviteAnswered(success: false, closePopup: true);
    }

    async Task Send()
    {
        if (duelsTableInfoController.CurrentTableSelected is not { } table
            || FundsController.ShouldShowNotEnoughCurrenciesPopup("Send Duels Invite", table.AllCosts, showToast: false, SceneName))
            return;
        isAsking = true;
        duelsTableInfoController.DisableBetButtons();
        var isAllowed = await DuelsDataGetter.SendDuelRequest(OtherUser!.UserId);
        // This popup may be going, and is still there for a moment. The end of a cancelled invitation would be taken for this one's.
        await Frames.Until(
            static () => NavigationSystem.IsUserNavigationOpen && !HomeServiceLocator.MatchmakingController.IsGivingUp, this);
        if (!isAsking || !this.IsPresent())
            return;
        isAsking = false;
        if (!isAllowed)
        {
            OnInviteAnswered(success: false, closePopup: true);
            return;
        }

        var eventId = DuelsDataGetter.CurrentPhase?.Id.ToString().ToLowerInvariant();
        FriendChallengeController.ChallengeTableSelected(OtherUser.UserId, table, against: false, MatchType.DUEL, "", "", eventId);
        (_baseContext as DuelsInviteToPlaySceneContext)?.Asked =
            (duelsTableInfoController.CurrentTableIndex, ServiceLocator.NowProvider.UtcNow.AddSeconds(ChallengeSeconds - HeadStart));
        WaitForAnswer(ChallengeSeconds);
    }

    void WaitForAnswer(float seconds)
    {
        InviteSent = true;
        duelsTableInfoController.DisableBetButtons();
        StartWaitingSlider(seconds);
    }
}
