using Harbinet.Multiplayer.Transport;
using Harbinet.Protocol.Matches;

namespace Harbinet.Multiplayer;

public interface IMatchPlayerGenerator
{
    /// <summary>The players by seat, the same on every client.</summary>
    /// <param name="matchOrder">The seats, if they are known; nobody stands for a computer.</param>
    IEnumerable<Player> GetPlayers(
        MatchArgs args, SorvelMatchmakerMatched matched, ISorvelMatch match, IEnumerable<SorvelMatchmakerUser?>? matchOrder = null);
}

/// <summary>Seats the matched users as the match's label says.</summary>
public sealed class SorvelAuthoritativeMatchPlayerGenerator(IMatchPlayerGenerator playerGenerator) : IMatchPlayerGenerator
{
    public IEnumerable<Player> GetPlayers(
        MatchArgs args, SorvelMatchmakerMatched matched, ISorvelMatch match, IEnumerable<SorvelMatchmakerUser?>? matchOrder = null)
    {
        matchOrder ??= OrderOfLabel(matched, match);
        if (matchOrder is null)
            Log.Warning("Falling back to local player order generation");
        return playerGenerator.GetPlayers(args, matched, match, matchOrder);
    }

    static SorvelMatchmakerUser?[]? OrderOfLabel(SorvelMatchmakerMatched matched, ISorvelMatch match)
    {
        if (MatchLabel.Read(match.Label)?.playerOrder is not { Length: > 0 } ids)
            return null;
        var order = Array.ConvertAll(ids, id => matched.Users.FirstOrDefault(user => user.Presence.UserId == id));
        return order.Count(user => user is not null) == ids.Count(id => !string.IsNullOrEmpty(id)) ? order : null;
    }
}
