namespace Harbinet.Multiplayer;

public enum ChallengeProgressType
{
    ChallengeUpdate = 0,
    MatchUpdate = 1,
}

/// <summary>News for whoever waits for a challenge: how the challenge stands, or who has been found for its match.</summary>
public sealed class ChallengeProgress
{
    public ChallengeProgress(ChallengeData challenge) => Challenge = challenge ?? throw new ArgumentNullException(nameof(challenge));

    public ChallengeProgress(Participant[] participants)
    {
        Type = ChallengeProgressType.MatchUpdate;
        Participants = participants ?? throw new ArgumentNullException(nameof(participants));
    }

    public ChallengeProgressType Type { get; }
    public ChallengeData? Challenge { get; }
    public Participant[]? Participants { get; }

    public override string ToString() =>
        Participants is null ? $"[ChallengeUpdate: {Challenge}]" : $"[MatchUpdate: {string.Join(", ", Participants.AsEnumerable())}]";
}
