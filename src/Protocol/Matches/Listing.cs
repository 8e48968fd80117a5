using Harbinet.Foundation;

namespace Harbinet.Protocol.Matches;

/// <summary>Asks for a match that has room for these players; one is opened if none fits.</summary>
public sealed class CreateMatchListingRpcPayload
{
    public string[] userIds = [];
    public CreateMatchListingRpcPayloadParameters parameters = new();
}

public sealed class CreateMatchListingRpcPayloadParameters
{
    public int maxPlayers;
    [Bound(8192)] public string query = "*";

    /// <summary>Texts and numbers.</summary>
    [Bound(8192)] public Dictionary<string, object?> properties = [];

    public Dictionary<string, string>? teamPreferences;
}

public sealed class CreateMatchListingRpcResult : MatchReference;

/// <summary>The four seats of a listed match when the wait is over; nobody in a computer's.</summary>
public sealed class ListedSeats
{
    public PlayerMatchInfoParameters?[] playerOrder = [];
}

public sealed class PlayerMatchInfoParameters
{
    public PlayerParameters? parameters;
    public string playerId = "";
}
