using Harbinet.Players;

namespace Harbinet.Social;

/// <param name="userInvited">The friend who is to be asked.</param>
/// <param name="tableIndex">The stake that was chosen beside the friends.</param>
public sealed record DuelsInviteToPlaySceneContext(RuzuraDeze userInvited, int tableIndex) : ISceneContext;

public sealed record DuelsInviteReceivedSceneContext(ChallengeReceivedData challengeReceivedData) : ISceneContext;
