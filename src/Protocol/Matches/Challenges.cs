using Harbinet.Foundation;

namespace Harbinet.Protocol.Matches;

public static class ChallengeCalls
{
    public const string Create = "Multiplayer_CreateChallenge";
    public const string Accept = "Multiplayer_AcceptChallenge";
    public const string Decline = "Multiplayer_DeclineChallenge";
    public const string Withdraw = "Multiplayer_WithdrawChallenge";
    public const string SendMatched = "Multiplayer_SendMatchmakerMatched";
}

public enum ChallengeState
{
    Received = 1,
    Active = 2,
    Started = 3,
    Refused = 4,
    Cancelled = 5,
    Expired = 6,
}

public sealed class CreateChallengeRequest
{
    public string partyId = "";
    public int challengeSize;
    public CreateChallengePlayerData[] playerData = [];
    public string matchCode = "";
    [Bound(4096)] public Dictionary<string, object?> customData = [];
}

public sealed class CreateChallengePlayerData
{
    public string userId = "";

    /// <summary>The seat; the challenger's is 0.</summary>
    public int index;
}

public sealed class CreateChallengeResponse
{
    public ChallengeDataObject challengeData = new();
}

public sealed class ChallengeDataObject
{
    public string partyId = "";
    public int challengeSize;
    public ChallengePlayerData[] playerData = [];
    public Dictionary<string, object?> customData = [];
    public string matchCode = "";
    public string challengerId = "";

    /// <summary>The name of a <see cref="ChallengeState"/>.</summary>
    public string challengeStatus = "";
}

public sealed class ChallengePlayerData
{
    public const string Pending = "Pending";
    public const string Accepted = "Accepted";
    public const string Declined = "Declined";

    public string userId = "";
    public int index;
    public string displayName = "";
    public string status = Pending;
    public Dictionary<string, string> stringProperties = [];
    public Dictionary<string, double> numericProperties = [];
}

public class UpdateChallengeRequest
{
    public string challengerId = "";
    public string partyId = "";
}

public sealed class SendMatchedRequest : UpdateChallengeRequest
{
    public string matchId = "";
}

public sealed class UpdateChallengeResponse
{
    /// <summary>Any text, even an empty one, says that the call has failed.</summary>
    public string? error;
}
