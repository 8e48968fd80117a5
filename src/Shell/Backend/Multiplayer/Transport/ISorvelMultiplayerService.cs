using Harbinet.Protocol.Matches;

namespace Harbinet.Multiplayer.Transport;

/// <summary>The way to one live match at a time. It follows the match through reconnections and moves by itself.</summary>
public interface ISorvelMultiplayerService
{
    /// <summary>True: the match was joined again, here or where it has moved. False: it is lost.</summary>
    event Action<bool>? Reconnected;

    event Action<ISorvelMatchState>? ReceivedMatchState;

    /// <summary>A reliable message of this client that the server has refused, under the code that it was sent with.</summary>
    event Action<ISorvelMatchState>? MessageRejected;

    /// <summary>Who has joined, and who has left.</summary>
    event Action<IReadOnlyList<SorvelMatchmakerPresence>, IReadOnlyList<SorvelMatchmakerPresence>>? ReceivedMatchPresence;

    event Action<MatchMigratedArgs>? Migrated;

    Task<ISorvelMatch> JoinMatchAsync(SorvelMatchmakerMatched matched);
    Task<ISorvelMatch> JoinMatchAsync(string matchId, Dictionary<string, string>? metadata = null);
    Task<ISorvelMatch> CreateMatchAsync(CreateMatchRequest request);
    Task LeaveMatchAsync();

    /// <summary>Takes the seat again, if there is a match. It does so by itself when the socket has come back.</summary>
    void Reconnect();

    /// <summary>Leaves a match that can't go on, as if the way back to it had been lost.</summary>
    void AbandonMatch();

    /// <param name="reliable">The message is kept until the server answers it, and sent again after every reconnection.</param>
    Task SendMatchStateAsync(
        long opCode, ISorvelData state, IEnumerable<SorvelMatchmakerPresence>? presences = null, bool reliable = false);

    bool IsPresent(SorvelMatchmakerPresence presence);
    bool IsPresent(string userId);
    int PresencesCount { get; }
    ISorvelMatch? CurrentMatch { get; }
}

/// <summary>A match message as it arrives.</summary>
public interface ISorvelMatchState
{
    string MatchId { get; }
    long OpCode { get; }
    ISorvelData State { get; }

    /// <summary>Who sent it; nobody for the server's own.</summary>
    SorvelMatchmakerPresence? UserPresence { get; }
}

public sealed record SorvelMatchState(string MatchId, long OpCode, ISorvelData State, SorvelMatchmakerPresence? UserPresence)
    : ISorvelMatchState;

public sealed record MatchMigratedArgs(string MatchAlias, string? MigratedFrom, string MigratedTo);
