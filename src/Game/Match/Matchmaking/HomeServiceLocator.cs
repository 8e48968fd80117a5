using Harbinet.Social;

namespace Zivazo;

/// <summary>What the screens of the home share, beside all that the <see cref="ServiceLocator"/> has.</summary>
public static class HomeServiceLocator
{
    public static MatchmakingController MatchmakingController => ServiceLocator.MatchmakingController;
    public static FriendChallengeController FriendChallengeController => ServiceLocator.FriendChallengeController;
}
