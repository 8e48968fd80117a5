using Harbinet.Foundation;
using Harbinet.Protocol.Matches;

namespace Harbinet.Multiplayer;

/// <summary>The one challenge that this client is in, sent or received.</summary>
/// <param name="ReportProgress">The sender's callback.</param>
public sealed record SorvelChallenge(string PartyId, string ChallengerId, Action<ChallengeProgress>? ReportProgress = null)
{
    /// <summary>The server's last word; nothing while the challenge is being created.</summary>
    public ChallengeData? ChallengeData { get; private set; }

    /// <summary>Done when everybody has answered and somebody has accepted; cancelled when the challenge ends before.</summary>
    public TaskCompletionSource Started { get; } = new();

    /// <summary>The id of the match that the challenger shares, for a player who has accepted and waits for it.</summary>
    public TaskCompletionSource<string>? MatchReceived { get; set; }

    /// <summary>This player has sent it or accepted it, and waits for its match.</summary>
    public bool IsUnderWay { get; set; }

    /// <summary>The only one whom it invites, and to what.</summary>
    public (string Id, MatchArgs Args)? Partner { get; init; }

    /// <summary>The partner's own invitation, which came at the same time and is accepted in place of this one.</summary>
    public SorvelChallenge? GivesWayTo { get; private set; }

    public bool IsExpired => ChallengeData?.State is ChallengeState.Expired or ChallengeState.Cancelled or ChallengeState.Refused;

    public UpdateChallengeRequest Request => new() { challengerId = ChallengerId, partyId = PartyId };

    public void Update(ChallengeData data, bool sendUpdate)
    {
        ChallengeData = data;
        if (sendUpdate)
            ReportProgress?.Invoke(new(data));
    }

    /// <summary>Whether a challenge asks just the player who asks for just that partner, to the same game.</summary>
    public static bool IsMutual((string Id, MatchArgs Args)? partner, ChallengeData other, string otherId) =>
        partner is var (id, args) && id == otherId && args.IsSameGame(other.MatchArgs);

    /// <summary>Of two friends who invite each other at once one gives way, and both know which.</summary>
    public bool IsSecondTo(string otherId) => Partner?.Id == otherId && string.CompareOrdinal(otherId, ChallengerId) <= 0;

    public void Settle(ChallengeData other, string otherId)
    {
        if (GivesWayTo is not null || !IsSecondTo(otherId))
            return;
        GivesWayTo = new(other.Id, otherId, ReportProgress);
        GivesWayTo.Update(other, sendUpdate: false);
        EndWaits();
    }

    /// <summary>Lets go of whoever waits for this challenge.</summary>
    public void EndWaits()
    {
        Started.TrySetCanceled();
        MatchReceived?.TrySetCanceled();
    }
}

public static class ChallengeDataObjectExtension
{
    /// <summary>Every notice gives the challenge its whole time again.</summary>
    public static ChallengeData ToChallengeData(
        this ChallengeDataObject challenge, IMatchArgsConverter converter, INowProvider clock, TimeSpan timeout) => new(
        challenge.partyId,
        timeout > TimeSpan.Zero ? Enum.Parse<ChallengeState>(challenge.challengeStatus) : ChallengeState.Expired,
        converter.Revert(challenge.matchCode),
        Array.ConvertAll(challenge.playerData, SeatOf),
        clock.UtcNow + timeout,
        challenge.customData);

    static ChallengeSeat SeatOf(ChallengePlayerData player)
    {
        var data = player.stringProperties.ToDictionary(text => text.Key, text => (object)text.Value);
        foreach (var (key, number) in player.numericProperties)
            data.Add(key, number);
        var participant = new Participant(player.userId, player.displayName, data);
        return player.status switch
        {
            ChallengePlayerData.Accepted => ChallengeSeat.Accepted(participant),
            ChallengePlayerData.Declined => ChallengeSeat.Declined(participant),
            _ => ChallengeSeat.Pending(participant),
        };
    }
}
