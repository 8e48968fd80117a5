namespace Harbinet.Multiplayer;

public enum ChallengeParticipantState
{
    Empty = 0,
    Pending = 1,
    Accepted = 2,
    Declined = 3,
}

/// <summary>A place in a challenge: empty, or somebody's with their answer.</summary>
public readonly struct ChallengeSeat
{
    public ChallengeSeat(ChallengeParticipantState state, Participant? participantData)
    {
        if (state != ChallengeParticipantState.Empty)
            ArgumentNullException.ThrowIfNull(participantData);
        else if (participantData is not null)
            throw new ArgumentException("Empty seat cannot have participant");
        State = state;
        ParticipantData = participantData;
    }

    public static ChallengeSeat Empty => default;

    public ChallengeParticipantState State { get; }
    public Participant? ParticipantData { get; }

    public static ChallengeSeat Pending(Participant participant) => new(ChallengeParticipantState.Pending, participant);

    public static ChallengeSeat Accepted(Participant participant) => new(ChallengeParticipantState.Accepted, participant);

    public static ChallengeSeat Declined(Participant participant) => new(ChallengeParticipantState.Declined, participant);

    public override string ToString() => ParticipantData is null ? "[Empty Seat]" : $"[{State} {ParticipantData}]";
}
