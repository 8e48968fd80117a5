using Harbinet.Multiplayer;
using Harbinet.Players;

namespace Harbinet.Social;

/// <summary>Shows each invitation that comes in, wherever the player is.</summary>
public sealed class DuelsRequestReceivedController : Component
{
    FriendChallengeController? challenges;

    public void OpenPopup(ChallengeReceivedData challenge) => OpenWhenFree(challenge).Forget();

    protected override void OnEnable() => ListenWhileEnabled((challenges = ServiceLocator.FriendChallengeController).onChallengeReceived, OpenPopup);

    /// <summary>A screen may be just coming, and one with which the invitation can't be answered.</summary>
    async Task OpenWhenFree(ChallengeReceivedData challenge)
    {
        var navigation = ServiceLocator.NavigationSystem;
        await Frames.Until(() => navigation.IsUserNavigationOpen, this);
        // Whoever has invited the same friend meanwhile has said yes by that.
        if ((ServiceLocator.MultiplayerAsync as SorvelMultiplayerAsync)?.CurrentChallenge is { IsUnderWay: true } answered
            && answered.PartyId == challenge.challengeData.Id)
            return;
        // It would open below a sheet or an offer that lies over all screens.
        if (challenges!.IsExcluded(SceneManager.ActiveScene.Name) || Popup.IsOverAll || !navigation.CanNavigateBack())
            challenges.ChallengeDecline(challenge);
        else
            navigation.NavigateImmediate(DuelsInviteReceivedSceneController.SceneName, new DuelsInviteReceivedSceneContext(challenge));
    }
}
