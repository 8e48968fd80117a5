using System.Globalization;
using Harbinet.Analytics;
using Harbinet.Analytics.Events;
using Harbinet.DataModel.Implementation;
using Harbinet.Foundation;
using Harbinet.FTUE;
using Harbinet.Home;
using Harbinet.Multiplayer;
using Harbinet.NewHome.RedeemChestPanel;
using Harbinet.Players;
using Harbinet.Protocol.Matches;
using Harbinet.Support;

namespace Harbinet.Social;

/// <summary>
/// Invitations to a match with a friend, both ways. It lives as long as the game, so that one reaches the player on every
/// screen that can make room for it.
/// </summary>
public sealed class FriendChallengeController : Component
{
    /// <summary>Where a player can't be asked: an invitation that comes there is refused at once.</summary>
    public List<string> excludedScenes =
    [
        BootstrapScene.Name, LoadingScene.Name, AppRestart.SceneName,
        TutorialChooserScene.SceneName, WaitingRoomPanelSceneController.SceneName,
        MatchSceneController.SceneName, GameTableScene.SceneName, ChestV2Context.SceneName, GiftOpeningSceneController.SceneName,
        TutorialRedeemPrizeSceneController.SceneName, DuelsInviteToPlaySceneController.SceneName, MatchRejoinPopupSceneController.SceneName,
    ];

    public readonly OnChallengeReceivedEvent onChallengeReceived = new();
    public readonly MatchmakingFailureEvent onChallengeFailure = new();
    public readonly MatchmakingProgressEvent onChallengeProgress = new();
    public readonly MatchmakingCompleteEvent onChallengeComplete = new();

    static MatchmakingController Matchmaking => HomeServiceLocator.MatchmakingController;

    public void ChallengeTableSelected(
        string targetUserId, GameTable table, bool against, MatchType matchType, string? tournamentId, string? clubId, string? eventId)
    {
        Challenge().Forget();

        async Task Challenge()
        {
            // A former invitation may still be on its way out.
            await Frames.Until(static () => !Matchmaking.IsGivingUp, this);
            Matchmaking.SendChallenge(
                table, new Dictionary<int, string> { [against ? 1 : 2] = targetUserId }, matchType, tournamentId, eventId).Done();
            var type = !string.IsNullOrEmpty(clubId) ? "clubmember" : against ? "opponent" : "partner";
            ServiceLocator.Analytics.SendEvent(
                SocialInvite.GetWith($"{table.GameMode}", table.ShortCode, targetUserId, type), Consts.MatchToFeatureMap(matchType));
        }
    }

    /// <summary>At the table that the invited player has chosen.</summary>
    public void ChallengeAccept(ChallengeReceivedData data) => Matchmaking.AcceptChallenge(
        data.challengeData.Id, data.Table!, data.MatchType, "", data.eventId, data.challengerProfile.UserId,
        (ZivazoMatchArgs)data.challengeData.MatchArgs).Done();

    public void ChallengeDecline(ChallengeReceivedData data) =>
        MatchmakingController.RejectChallenge(data.challengeData.Id, data.MatchType, data.TableShortCode, data.challengerProfile.UserId);

    public void ChallengeWithdraw() => Matchmaking.WithdrawChallenge();

    public void ChallengeStarted(string tableShortCode, MatchType matchType, string? tournamentCode)
    {
        if (string.IsNullOrEmpty(tableShortCode))
        {
            Log.Error("Cannot gather table short code from challenge custom data.");
            return;
        }

        ServiceLocator.NavigationSystem.EnqueueNavigation(
            WaitingRoomPanelSceneController.SceneName, new WaitingRoomSceneContext(isChooseTableMatch: false)
            {
                GameTable = ServiceLocator.GameTableCollection.Get(tableShortCode)!, matchType = matchType,
            });
    }

    /// <summary>
    /// Whether the player can't be asked anything just now. A popup would take away the one that waits for the end of its video.
    /// </summary>
    public bool IsExcluded(string sceneName) =>
        excludedScenes.Contains(sceneName) || SceneManager.FindComponent<Ads.ClipPlayer>() is not null;

    protected override void OnEnable()
    {
        ListenWhileEnabled(Matchmaking.onChallengeReceived, ChallengeReceived);
        ListenWhileEnabled(Matchmaking.onMatchMakingError, MatchmakingError);
        ListenWhileEnabled(Matchmaking.onMatchMakingFailure, MatchmakingFailure);
        ListenWhileEnabled(Matchmaking.onMatchMakingCancelled, MatchmakingCancelled);
        ListenWhileEnabled(Matchmaking.onMatchmakingProgress, MMProgress);
        ListenWhileEnabled(Matchmaking.onMatchmakingComplete, MMComplete);
    }

    void ChallengeReceived(ChallengeData challenge)
    {
        if (challenge.State is ChallengeState.Cancelled or ChallengeState.Refused)
        {
            onChallengeFailure.Invoke(challenge.State == ChallengeState.Refused ? FailureReason.Refused : FailureReason.Cancelled);
            return;
        }

        // One that comes after the player has gone on to another device is answered there.
        if (challenge.State != ChallengeState.Active || ServiceLocator.DeviceGuard.IsTaken
            || ServiceLocator.BanSystemDataModel.BanSystemData.IsBanned(BanType.PlayWithFriend)
            || Read(challenge) is not { } received || received.challengerProfile.UserId == ServiceLocator.UserId)
            return;
        var asking = SceneManager.FindComponent<DuelsInviteToPlaySceneController>();
        if (asking?.OtherUser?.UserId == received.challengerProfile.UserId)
        {
            if (asking.AsksFor(received.Table))
                return;
            asking.GiveWay();
        }
        else if (IsExcluded(SceneManager.ActiveScene.Name))
        {
            ChallengeDecline(received);
            return;
        }

        onChallengeReceived.Invoke(received);
    }

    /// <summary>Nothing for one that lacks what every challenge has.</summary>
    static ChallengeReceivedData? Read(ChallengeData challenge)
    {
        try
        {
            var data = challenge.CustomData;
            if (!data.ContainsKey("matchType") || data.GetValueOrDefault("tableShortCode") is not (null or string)
                || data.GetValueOrDefault("challenger") is not IReadOnlyDictionary<string, object?> challenger)
                return null;
            var profile = new RuzuraDeze
            {
                UserId = (string)challenger["userId"]!,
                Username = (string)challenger["displayName"]!,
                Division = Number(challenger["division"]),
                AvatarId = (string)challenger["avatarId"]!,
                SocialNetworks = challenger["socialNetworks"] is string { Length: > 0 } ids ? RecordJson.Read<ExternalIds>(ids) : new(),
                Grade = challenger.TryGetValue("league", out var league) ? Number(league) : 0,
            };
            return new(profile, challenge, data.TryGetValue("eventId", out var eventId) ? eventId as string : "");
        }
        catch (Exception error) when (error is KeyNotFoundException or InvalidCastException or FormatException or OverflowException
            or System.Text.Json.JsonException)
        {
            Log.Warning($"A challenge that can't be read is left alone: {error.Message}");
            return null;
        }
    }

    static int Number(object? value) => value is int or long
        ? Convert.ToInt32(value, CultureInfo.InvariantCulture)
        : throw new InvalidCastException($"{value} is no number.");

    void MMProgress(JoinOperationProgress progress)
    {
        Log.Info("[CHALLENGE] MMProgress");
        onChallengeProgress.Invoke(progress);
    }

    void MMComplete(WaitableResult result)
    {
        onChallengeComplete.Invoke(result);
        Log.Info("[CHALLENGE] MMComplete");
    }

    void MatchmakingCancelled() => onChallengeFailure.Invoke(FailureReason.Cancelled);

    void MatchmakingFailure() => onChallengeFailure.Invoke(FailureReason.Failed);

    void MatchmakingError() => onChallengeFailure.Invoke(FailureReason.Error);
}
