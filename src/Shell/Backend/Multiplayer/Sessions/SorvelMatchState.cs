using Harbinet.Foundation;
using Harbinet.Protocol.Matches;

namespace Harbinet.Multiplayer.Sessions;

/// <summary>Who sits where, as the server tells it when a listed match begins or a running one is asked for.</summary>
/// <param name="Order">A user for each seat; nobody for a computer.</param>
public sealed record SorvelMatchState(long OpCode, SorvelMatchmakerUser?[] Order)
{
    /// <summary>A server could name a billion.</summary>
    const int MostSeats = 4;

    public SorvelMatchmakerUser[] Users => [.. Order.OfType<SorvelMatchmakerUser>()];

    /// <summary>From the message that ends the wait in a listed match.</summary>
    public static SorvelMatchState OfListed(MatchMessage message) => new(
        message.opCode,
        Array.ConvertAll(
            RecordJson.Read<ListedSeats>(message.data).playerOrder, seat => seat is null ? null : User(seat.playerId, seat.parameters)));

    /// <summary>From the state of a running match.</summary>
    public static SorvelMatchState OfRunning(long opCode, string state)
    {
        var match = RecordJson.Read<RunningMatch>(state);
        var ids = match.label?.playerOrder ?? new string?[MostSeats];
        Array.Resize(ref ids, Math.Max(ids.Length, Math.Min(match.maxPlayers, MostSeats)));
        return new(
            opCode, Array.ConvertAll(ids, id => match.userParameters?.GetValueOrDefault(id ?? "") is { } known ? User(id!, known) : null));
    }

    static SorvelMatchmakerUser User(string userId, PlayerParameters? parameters) => new(
        new SorvelMatchmakerPresence { userId = userId, username = userId },
        Map<string>(parameters?.stringParameters),
        Map<double>(parameters?.numericParameters));

    static Dictionary<string, T> Map<T>(string? json) => string.IsNullOrEmpty(json) ? [] : RecordJson.Read<Dictionary<string, T>>(json);
}
