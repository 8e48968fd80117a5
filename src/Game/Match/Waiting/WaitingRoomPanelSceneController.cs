using Harbinet.Multiplayer;
using Harbinet.Protocol.Matches;
using Harbinet.Support;

namespace Zivazo;

/// <summary>Starts the search for players, and leads back when it fails or the player gives up.</summary>
public sealed class WaitingRoomPanelSceneController : PanelSceneController
{
    public const string SceneName = "WaitingRoomPanel";

    const double ReadingTime = 2.5;

    public WaitingRoomUI waitingRoomUI = null!;

    WaitingRoomSceneContext? context;
    MatchmakingController matchmaking = null!;
    bool isLeaving;

    /// <summary>A search that the player gave up a moment ago is still ending. Its outcome is none of this room's.</summary>
    bool isFormerEnding;

    bool IsDuel => context is { matchType: MatchType.DUEL };

    string FailureKey => IsDuel ? "error_in_challenge" : "matchNotFound";

    public override void SetContext(ISceneContext? context)
    {
        base.SetContext(context);
        if (this.context is not null)
            return;
        if (context is not WaitingRoomSceneContext { GameTable: not null } room)
        {
            Leave();
            return;
        }

        this.context = room;
        // A duel's own challenge drives the search.
        if (room.matchType != MatchType.DUEL)
        {
            isFormerEnding = matchmaking.IsGivingUp;
            Search(room).Forget();
        }
        else if (matchmaking.CameToNothing)
            MMCanceled();
        waitingRoomUI.PrepareWaitingRoomUI(room);
    }

    public override BackButtonData GetBackCustomData()
    {
        if (context is { isAFMatch: true } || waitingRoomUI.StartMatchCalled)
            return new(BackBehaviour.Blocked, MatchDestinations.Home);
        GiveUp();
        return context is { matchType: MatchType.NORMAL }
            ? new(BackBehaviour.Redirect, MatchDestinations.Chooser, MatchDestinations.CentredOn(context.GameTable))
            : new(BackBehaviour.Default, MatchDestinations.Home);
    }

    protected override void OnEnable()
    {
        matchmaking = HomeServiceLocator.MatchmakingController;
        ListenWhileEnabled(matchmaking.onMatchmakingComplete, waitingRoomUI.OnMatchmakingComplete);
        ListenWhileEnabled(matchmaking.onMatchMakingFailure, MMFailure);
        ListenWhileEnabled(matchmaking.onMatchMakingError, MMError);
        ListenWhileEnabled(matchmaking.onMatchMakingCancelled, MMCanceled);
        ListenWhileEnabled(matchmaking.onChallengeReceived, MMChallengeReceived);
        base.OnEnable();
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        // Whatever took the player away, no match may open over it.
        matchmaking.Cancel();
    }

    async Task Search(WaitingRoomSceneContext room)
    {
        await Frames.Until(() => ServiceLocator.NavigationSystem.IsUserNavigationOpen && !matchmaking.IsGivingUp, this);
        isFormerEnding = false;
        if (isLeaving || matchmaking.ActiveOperation is not null)
            return;
        if (room.matchType == MatchType.DEBUG || ServiceLocator.BanSystemDataModel.BanSystemData.IsBanned(BanType.PlayWithFriend))
            PlayAlone(room);
        else
            matchmaking.ChooseTable(room.GameTable, room.specialEventID, room.matchType, room.tournamentId, room.coinsMultiplier,
                room.SelectedMultiplier).Done();
    }

    static void PlayAlone(WaitingRoomSceneContext room) =>
        ServiceLocator.NavigationSystem.EnqueueNavigation(MatchSceneController.SceneName, new MatchSceneContext("", room.IsChooseTableMatch)
        {
            gameConfig = ServiceLocator.GameConfig,
            matchType = room.matchType,
            multiplier = room.coinsMultiplier,
            specialEventId = room.specialEventID,
            table = room.GameTable,
            tableMultiplier = room.SelectedMultiplier,
            tournamentId = room.tournamentId,
        });

    void GiveUp()
    {
        // A room that closes by itself has told why.
        var isTold = isLeaving;
        isLeaving = true;
        if (matchmaking.CancelWithChallenge() && !isTold)
            ToastManager.ShowLocalized("you_cancelled_challenge", ToastType.Info);
    }

    void MMFailure() => NavigateBackAfter(FailureKey).Forget();

    void MMError() =>
        NavigateBackAfter(matchmaking.WasUnanswered ? "serverNotRespondingRetry" : IsDuel ? FailureKey : "match_start_refused").Forget();

    /// <summary>Nobody looks for players any more, and the player hasn't asked for that.</summary>
    void MMCanceled()
    {
        if (isLeaving || isFormerEnding)
            return;
        ToastManager.ShowLocalized(FailureKey, ToastType.Info);
        Leave();
    }

    void Leave()
    {
        isLeaving = true;
        Close();
    }

    void MMChallengeReceived(ChallengeData challenge)
    {
        Log.Info($"[CHALLENGE] Challenge received in waiting room {challenge}");
        // An invitation that the player hasn't accepted has nothing to do with this search.
        if (isLeaving || challenge.State is not (ChallengeState.Refused or ChallengeState.Cancelled)
            || ServiceLocator.MultiplayerAsync is SorvelMultiplayerAsync { CurrentChallenge.IsUnderWay: false })
            return;
        Log.Info("[CHALLENGE] Challenge cancelled received");
        var reason = challenge.State == ChallengeState.Refused ? "challengeRefused" : "other_player_cancelled_challenge";
        ToastManager.ShowLocalized(reason, ToastType.Error);
        // The search that ends now tells nothing new.
        Leave();
        matchmaking.Cancel();
    }

    async Task NavigateBackAfter(string toastKey)
    {
        if (isLeaving || isFormerEnding)
            return;
        isLeaving = true;
        ToastManager.ShowLocalized(toastKey, ToastType.Error);
        // Nothing starts any more, so nothing blocks the way back.
        (waitingRoomUI.StartMatchCalled, context!.isAFMatch) = (false, false);
        await Frames.Delay(ReadingTime, this);
        Close();
    }
}
