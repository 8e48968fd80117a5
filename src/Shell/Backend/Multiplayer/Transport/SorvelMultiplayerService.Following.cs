using System.Text.Json;
using Harbinet.Foundation;
using Harbinet.Protocol.Matches;
using static Harbinet.Multiplayer.SocketFailure;

namespace Harbinet.Multiplayer.Transport;

/// <summary>How the service stays with its match: when the socket has come back, and when the server moves the match.</summary>
public sealed partial class SorvelMultiplayerService
{
    const double SecondsBetweenTries = 1;

    /// <summary>Counts the attempts to follow the match; a newer one takes over from the one that is under way.</summary>
    int following;

    public void Reconnect()
    {
        if (_currentMatch is not { } match)
            return;
        Log.Info("[MULTIPLAYER] Reconnecting to current match {0} (alias: {1})", match.UnderlyingMatchId, match.Alias);
        Follow(match, match.UnderlyingMatchId).Forget();
    }

    Task StartMatchMigration(SorvelMatch match, string newMatchId)
    {
        Log.Info("Starting match migration to {0}", newMatchId);
        return Task.WhenAll(LeaveOnSocket(match.UnderlyingMatchId), Follow(match, newMatchId));
    }

    /// <summary>Only the server's word ends a match: a line that fails again is tried again.</summary>
    async Task Follow(SorvelMatch match, string matchId)
    {
        var attempt = ++following;
        var from = match.UnderlyingMatchId;
        while (IsWanted())
        {
            try
            {
                var joined = await JoinOrFindMoved(matchId, match.Alias);
                if (IsWanted())
                    Resume(match, from, joined);
                else if (joined is not null && _currentMatch?.Alias != match.Alias)
                    await LeaveOnSocket(joined.matchId);
                return;
            }
            catch (Exception error) when (IsOfTheLine(error))
            {
                Log.Info("[MULTIPLAYER] No answer from match {0}: {1}", matchId, error.Message);
            }

            await Frames.RealDelay(SecondsBetweenTries);
        }

        bool IsWanted() => attempt == following && _currentMatch == match;
    }

    void Resume(SorvelMatch match, string from, JoinedMatch? joined)
    {
        if (joined is null)
        {
            Log.Warning("[MULTIPLAYER] Cannot rejoin match id {0} (alias: {1})", from, match.Alias);
            ForgetMatch();
            Reconnected?.Invoke(false);
            return;
        }

        Adopt(joined, invokeEvents: true);
        if (joined.matchId == from)
            Log.Info("[MULTIPLAYER] Rejoin match successful");
        else
        {
            Log.Info("[MULTIPLAYER] Rejoin match successful (match was migrated to {0})", joined.matchId);
            Migrated?.Invoke(new(match.Alias, from, joined.matchId));
        }

        ResendPendingMessages();
        Reconnected?.Invoke(true);
    }

    /// <summary>From a copy, since every echo changes the table. Each message keeps its id, by which the server knows it again.</summary>
    void ResendPendingMessages()
    {
        foreach (var pending in _pendingMessages.Values.ToArray())
            SendMatchStateAsync(pending.opCode, pending.message).Forget();
    }

    async Task<JoinedMatch?> JoinOrFindMoved(string matchId, string alias)
    {
        try
        {
            return await _socket.JoinMatchAsync(matchId);
        }
        catch (Exception refusal) when (IsRefusal(refusal))
        {
            return await FindMoved(refusal, alias);
        }
    }

    async Task<JoinedMatch?> FindMoved(Exception refusal, string alias) =>
        await JoinMatchByFailedJoinException(refusal) ?? await JoinMatchByAlias(alias);

    async Task<JoinedMatch?> JoinMatchByFailedJoinException(Exception refusal)
    {
        try
        {
            return RecordJson.Read<MatchReference>(refusal.Message).matchId is { Length: > 0 } movedTo ? await TryToJoin(movedTo) : null;
        }
        catch (JsonException)
        {
            // A refusal in plain words names no other match.
            return null;
        }
    }

    async Task<JoinedMatch?> JoinMatchByAlias(string alias)
    {
        Log.Info("[MULTIPLAYER] Searching for migrated match with alias {0}", alias);
        try
        {
            var found = await _client.ListMatchesAsync(0, 999, 1, authoritative: true, label: null, MatchOps.AliasQuery + alias);
            return found.matches is [var first, ..] ? await TryToJoin(first.matchId) : null;
        }
        catch (Exception refusal) when (IsRefusal(refusal))
        {
            Log.Warning("[MULTIPLAYER] The list of matches was refused: {0}", refusal.Message);
            return null;
        }
    }

    async Task<JoinedMatch?> TryToJoin(string matchId)
    {
        try
        {
            return await _socket.JoinMatchAsync(matchId);
        }
        catch (Exception refusal) when (IsRefusal(refusal))
        {
            Log.Info("[MULTIPLAYER] Could not join match {0}: {1}", matchId, refusal.Message);
            return null;
        }
    }
}
