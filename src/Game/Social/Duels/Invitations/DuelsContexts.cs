using Harbinet.Players;

namespace Harbinet.Social;

/// <param name="userInvited">The friend who is to be asked.</param>
/// <param name="tableIndex">The stake that was chosen beside the friends.</param>
public sealed record DuelsInviteToPlaySceneContext(RuzuraDeze userInvited, int tableIndex) : ISceneContext
{
    /// <summary>
    /// The stake for which the friend was asked last, and until when the answer can come: another popup may lie over the wait.
    /// </summary>
    public (int TableIndex, DateTime End)? Asked { get; set; }

    /// <summary>The stake that stood there when another popup took this one's place.</summary>
    public int? Chosen { get; set; }
}

public sealed record DuelsInviteReceivedSceneContext(ChallengeReceivedData challengeReceivedData) : IEndingContext
{
    /// <summary>What the popup does as it goes, whatever takes it away.</summary>
    public Action? Left { get; set; }

    public void OnLeft() => Left?.Invoke();
}
