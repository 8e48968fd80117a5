using Harbinet.Multiplayer;
using Harbinet.Players;
using Harbinet.Protocol.Matches;

namespace Harbinet.Social;

/// <summary>The older invitation as it arrives. One to a tournament may need a subscription first.</summary>
public sealed class InviteToPlayReceivedController : PopupSceneController
{
    public const string SceneName = "GalleryInviteToPlayReceivedPopup";

    public TextLabel friendName = null!, confirmButtonText = null!, inviteToPlaySubtitle = null!;
    public ProfileFillerV2 userPic = null!;
    public ButtonColorSwitch confirmButton = null!;
    public BarFillerV2 bar = null!;

    PlayWithFriendSceneContext context = null!;
    ZivazoMatchArgs? matchArgs;
    bool ClosingPopup;

    static MatchmakingController Matchmaking => HomeServiceLocator.MatchmakingController;

    ChallengeData? challengeData => context.challengeData;

    /// <summary>It can't be answered twice, so no way leads back to it.</summary>
    public InviteToPlayReceivedController() => registerToNavigationHistory = false;

    public override void SetContext(ISceneContext? context)
    {
        base.SetContext(context);
        if (context is not PlayWithFriendSceneContext { user: { } remoteUser } invitation)
            return;
        this.context = invitation;
        friendName.ShowName(remoteUser, Theme.Sun);
        userPic.Show(remoteUser);
        matchArgs = challengeData?.MatchArgs as ZivazoMatchArgs;
        matchArgs?.AllowBots = ServiceLocator.DuelsDataGetter.Config?.allowBots ?? true;
        if (challengeData is not null)
            StartTimerBar((float)(challengeData.Expiration - ServiceLocator.NowProvider.UtcNow).TotalSeconds);
        var mode = $"{matchArgs?.GameVariant}".ToUpperInvariant();
        if (invitation.matchType == MatchType.TOURNAMENT)
        {
            inviteToPlaySubtitle.Text = "invite_to_play_tournament_received_subtitle".GetLocalization(mode);
            confirmButton.SwitchToHightlighted();
            confirmButtonText.Text = $"{"confirm".GetLocalization()} <sprite name=\"tokens\"> {invitation.tokenCost}";
            return;
        }

        inviteToPlaySubtitle.Text =
            "invite_to_play_received_subtitle".GetLocalization((invitation.against ? "adversaire" : "partenaire").GetLocalization(), mode);
        confirmButton.SwitchToGreen();
        if (invitation.matchType == MatchType.DUEL)
            confirmButtonText.Text = "confirm".GetLocalization();
    }

    public void OnAcceptPressed()
    {
        if (challengeData is null)
            Log.Error("Challenge data is NULL in AcceptChallenge");
        else if (challengeData.CustomData is null)
            Log.Error("CustomData is NULL in AcceptChallenge. It's needed because it's the only way to get the table shortCode.");
        else if (TableCode.Length == 0 || ServiceLocator.GameTableCollection.Get(TableCode) is not { } table)
            Log.Error("Cannot gather table short code from challenge custom data.");
        else if (!ClosingPopup)
            Accept(table);
    }

    public void OnCancelPressed() => ClosePopup();

    protected override void OnEnable()
    {
        ClosingPopup = false;
        base.OnEnable();
        ListenWhileEnabled(Matchmaking.onChallengeReceived, OnChallenge);
        ListenWhileEnabled(Matchmaking.onMatchMakingError, ClosePopup);
        ListenWhileEnabled(Matchmaking.onMatchMakingFailure, ClosePopup);
        ListenWhileEnabled(Matchmaking.onMatchMakingCancelled, ClosePopup);
    }

    string TableCode => challengeData?.CustomData.GetValueOrDefault("tableShortCode") as string ?? "";

    void Accept(GameTable table)
    {
        ClosingPopup = true;
        Tweens.Kill(bar);
        var tournament = context.matchType == MatchType.TOURNAMENT
            ? ServiceLocator.MultiTournamentManager.GetTournamentById(context.tournamentId ?? "")
            : null;
        if (tournament is { NeedsSubscription: true })
            tournament.Subscribe(Play);
        else
            Play();

        void Play()
        {
            Matchmaking.AcceptChallenge(challengeData!.Id, table, context.matchType, OrNone(context.tournamentId), OrNone(context.eventId),
                context.user!.UserId, matchArgs!).Done();
            ServiceLocator.NavigationSystem.EnqueueNavigation(
                WaitingRoomPanelSceneController.SceneName, new WaitingRoomSceneContext(isChooseTableMatch: false)
                {
                    GameTable = table, tournamentId = context.tournamentId, matchType = context.matchType,
                });
        }
    }

    static string? OrNone(string? id) => string.IsNullOrEmpty(id) ? null : id;

    void OnChallenge(ChallengeData challenge)
    {
        if (challenge.State != ChallengeState.Cancelled || ClosingPopup)
            return;
        ToastManager.ShowLocalized("other_player_cancelled_challenge", ToastType.Error);
        ClosePopup();
    }

    void ClosePopup()
    {
        if (ClosingPopup)
            return;
        ClosingPopup = true;
        Tweens.Kill(bar);
        if (challengeData is not null)
            MatchmakingController.RejectChallenge(challengeData.Id, context.matchType, TableCode, context.user!.UserId);
        Close();
    }

    void StartTimerBar(float seconds)
    {
        Tweens.Kill(bar);
        var left = seconds;
        Tweens.To(() => left, value => bar.UpdateGraphic(left = value, seconds), 0, seconds)
            .SetEase(Ease.Linear).SetUpdate(unscaled: true).SetTarget(bar).OnComplete(() =>
            {
                Matchmaking.Cancel();
                Close();
            });
    }
}
