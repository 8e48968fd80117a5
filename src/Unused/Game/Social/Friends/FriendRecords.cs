using Harbinet.Multiplayer;

namespace Harbinet.Social
{
    /// <summary>For a popup about a friend's challenge, or the player's own.</summary>
    public sealed record FriendChallengePopupContext(
        bool sendingChallenge, RuzuraDeze targetUser, GameTable table, ChallengeData challengeData) : ISceneContext;
}

namespace Zivazo.FriendsList
{
    /// <param name="TextFallback">Shown when the key has no text.</param>
    public readonly record struct PhraseKeyFallbackTuple(string PhraseKey, string TextFallback);
}
