using Harbinet.Home;
using Harbinet.Players;
using Harbinet.Zivazo.InsufficientFunds;

namespace Harbinet.Social;

/// <summary>A friend asks for a partner. The player picks a stake of their own.</summary>
public sealed class DuelsInviteReceivedSceneController : IDuelsInviteSceneController
{
    public const string SceneName = "DuelsInviteReceivedPopup";

    const string INVITE_RECEIVED_KEY = "duel_invite_received";

    /// <summary>
    /// The friend's time has begun so much earlier at most. Its end withdraws the invitation, and nobody has changed their mind.
    /// </summary>
    const float HeadStart = 2;

    /// <summary>
    /// They wait until no click is meant any more for what had been there, such as "Send" in an invitation to the same friend.
    /// </summary>
    public CanvasGroup answers = null!;

    ChallengeReceivedData? _challengeReceivedData;
    bool isAnswered;

    /// <summary>It can't be answered twice, so no way leads back to it.</summary>
    public DuelsInviteReceivedSceneController() => registerToNavigationHistory = false;

    public override void SetContext(ISceneContext? context)
    {
        base.SetContext(context);
        if (context is not DuelsInviteReceivedSceneContext { challengeReceivedData: var received } invitation)
            return;
        (_challengeReceivedData, isAnswered) = (received, false);
        duelsTableInfoController.Initialize(received.Table?.GameMode ?? SettingsController.Mode);
        OtherUser = received.challengerProfile;
        answers.Interactable = false;
        Tweens.Call(PopupCamera.SurpriseTime, () => answers.Interactable = true).SetTarget(answers);
        // Whoever sends the question away has said no, and the friend needn't wait for the time to run out.
        invitation.Left = () => CancelMatchMaking(closePopup: false);
        InitPopup();
        // It may have been withdrawn while the popup was on its way.
        if (!DuelsRequestReceivedController.IsOpen(received))
            MMFailure(FailureReason.Cancelled);
    }

    public void AcceptInvite()
    {
        if (isAnswered || _challengeReceivedData is not { } received || duelsTableInfoController.CurrentTableSelected is not { } table)
            return;
        if (FundsController.ShouldShowNotEnoughCurrenciesPopup("Accept Duels Invite", table.AllCosts, showToast: false, SceneName))
        {
            CancelMatchMaking(closePopup: false);
            return;
        }

        isAnswered = true;
        DuelsDataGetter.SendDuelResponse(OtherUser!.UserId);
        received.Table = table;
        FriendChallengeController.ChallengeAccept(received);
        OnInviteAnswered(success: true, closePopup: true);
    }

    public void RefuseInvite() => CancelMatchMaking(closePopup: true);

    /// <summary>Going back is an answer too, and waits like the others.</summary>
    public override BackButtonData GetBackCustomData() =>
        isAnswered || answers.Interactable ? base.GetBackCustomData() : new(BackBehaviour.Blocked);

    protected override void SetupGraphics()
    {
        base.SetupGraphics();
        // The invitation may have waited until the screen was bright.
        StartWaitingSlider((float)(_challengeReceivedData!.challengeData.Expiration - ServiceLocator.NowProvider.UtcNow).TotalSeconds);
    }

    protected override void InitTopSection() =>
        inviteText.Text = INVITE_RECEIVED_KEY.GetLocalization(OtherUser!.NameInText, ModeOf(_challengeReceivedData!.Table));

    protected override void CancelMatchMaking(bool closePopup)
    {
        if (isAnswered)
            return;
        isAnswered = true;
        OnInviteAnswered(success: false, closePopup);
        FriendChallengeController.ChallengeDecline(_challengeReceivedData!);
    }

    protected override void InviteTimeout()
    {
        Log.Info("[CHALLENGE] Fail Timeout");
        CancelMatchMaking(closePopup: true);
    }

    protected override void MMFailure(FailureReason reason)
    {
        // What follows an answer is the waiting room's affair.
        if (isAnswered)
            return;
        isAnswered = true;
        Log.Info($"[CHALLENGE] Fail {reason}");
        if (reason != FailureReason.Cancelled || SecondsLeft > HeadStart)
            ToastManager.ShowLocalized(
                reason switch
                {
                    FailureReason.Cancelled => "other_player_cancelled_challenge",
                    FailureReason.NotEnoughFunds => "invite_friend_not_enough_funds",
                    FailureReason.Refused => "challengeRefused",
                    _ => "error_in_challenge",
                },
                ToastType.Info);
        FriendChallengeController.ChallengeWithdraw();
        OnInviteAnswered(success: false, closePopup: true);
    }
}
