namespace Harbinet.Social;

/// <summary>Sends one invitation, follows it, and tells whoever asked whether the friend comes.</summary>
public sealed class InviteToPlayController : Component
{
    const float AcceptedSeconds = 1.5f;

    Action<bool>? onInviteAnswered;
    MatchType matchType;
    string? tournamentCode;
    string tableShortCode = "";
    bool sentToMatchmakingScreen;

    static MatchmakingController Matchmaking => HomeServiceLocator.MatchmakingController;

    public void SendInvite(
        GameTable table, string userId, bool against, MatchType matchType, Action<bool> callback, string? tournamentId, string? clubId)
    {
        (onInviteAnswered, this.matchType, tournamentCode, tableShortCode) = (callback, matchType, tournamentId, table.ShortCode);
        sentToMatchmakingScreen = false;
        HomeServiceLocator.FriendChallengeController.ChallengeTableSelected(userId, table, against, matchType, tournamentId, clubId, "");
    }

    public void Cancel() => Withdraw("you_cancelled_challenge");

    public void OnTimerOver() => Withdraw("challengRequestTimedout");

    protected override void OnEnable()
    {
        ListenWhileEnabled(Matchmaking.onMatchMakingError, OnFailure);
        ListenWhileEnabled(Matchmaking.onMatchMakingFailure, OnFailure);
        ListenWhileEnabled(Matchmaking.onMatchMakingCancelled, OnCancelled);
        ListenWhileEnabled(Matchmaking.onMatchmakingProgress, OnProgress);
        ListenWhileEnabled(Matchmaking.onMatchmakingComplete, OnComplete);
    }

    void Withdraw(string toastKey)
    {
        // Nobody waits for this answer any more.
        onInviteAnswered = null;
        ToastManager.ShowLocalized(toastKey, ToastType.Info);
        Matchmaking.WithdrawChallenge();
    }

    void OnProgress(JoinOperationProgress progress)
    {
        var isAccepted = progress.Players.Count >= 2;
        Answer(isAccepted);
        if (!isAccepted)
        {
            ToastManager.ShowLocalized("challengeRefused", ToastType.Error);
            return;
        }

        ToastManager.ShowLocalized("challengeAccepted", ToastType.Info, AcceptedSeconds);
        if (!sentToMatchmakingScreen)
            HomeServiceLocator.FriendChallengeController.ChallengeStarted(tableShortCode, matchType, tournamentCode);
        sentToMatchmakingScreen = true;
    }

    void OnCancelled() => Answer(false);

    void OnFailure()
    {
        ToastManager.Show("error_in_challenge".GetLocalization(), ToastType.Info);
        Matchmaking.WithdrawChallenge();
        Answer(false);
    }

    void OnComplete(WaitableResult result) => Log.Info("[CHALLENGE] Complete");

    void Answer(bool comes) => onInviteAnswered?.Invoke(comes);
}
