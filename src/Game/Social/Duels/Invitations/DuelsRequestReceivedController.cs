using Harbinet.Multiplayer;
using Harbinet.Players;

namespace Harbinet.Social;

/// <summary>Shows each invitation that comes in, wherever the player is.</summary>
public sealed class DuelsRequestReceivedController : Component
{
    FriendChallengeController? challenges;

    /// <summary>Whether it can still be answered.</summary>
    public static bool IsOpen(ChallengeReceivedData challenge) =>
        ServiceLocator.MultiplayerAsync is not SorvelMultiplayerAsync { CurrentChallenge: var open }
        || (open is { IsUnderWay: false } && open.PartyId == challenge.challengeData.Id);

    public void OpenPopup(ChallengeReceivedData challenge) => OpenWhenFree(challenge).Forget();

    protected override void OnEnable() =>
        ListenWhileEnabled((challenges = ServiceLocator.FriendChallengeController).onChallengeReceived, OpenPopup);

    /// <summary>
    /// A screen may be just coming, and one with which the invitation can't be answered; or about to go, like that of an invitation which
    /// was withdrawn. What the player waits for in the dark may close a screen or open another, which would refuse the invitation. A search
    /// that was given up may still be ending.
    /// </summary>
    async Task OpenWhenFree(ChallengeReceivedData challenge)
    {
        var navigation = ServiceLocator.NavigationSystem;
        await Frames.Until(
            () => navigation.IsUserNavigationOpen && NavigationSystem.GetActiveSceneController() is not { IsClosing: true }
                && !BlackOverlayLoadingComponent.IsHeld && !HomeServiceLocator.MatchmakingController.IsGivingUp, this);
        // It may be over by now, and whoever has invited the same friend meanwhile has said yes by that.
        if (!IsOpen(challenge))
            return;
        // It would open below a sheet or an offer that lies over all screens.
        if (challenges!.IsExcluded(SceneManager.ActiveScene.Name) || Popup.IsOverAll || !navigation.CanNavigateBack())
            challenges.ChallengeDecline(challenge);
        else
            navigation.NavigateImmediate(DuelsInviteReceivedSceneController.SceneName, new DuelsInviteReceivedSceneContext(challenge));
    }
}
