using Zivazo;

namespace Harbinet.Competition;

/// <summary>Asks for a place in a group that competes for a while: a league, a race, a war.</summary>
public class GenericJoinEventDataInput<T> : BaseDataInput
{
    public string participantId = "";
    public int participantType;
    public string leaderboardId = "";
    public T? metadata;
    public string[] rules = [];
    public bool createSegment;
    public int maxParticipants;

    public override string EventName => "AsyncMatchmaking_JoinEvent";
}

/// <summary>What the server tells the game to ask in its join.</summary>
public class AsyncMatchmakingRequest<T>
{
    public string participantId = "";
    public int participantType;
    public string leaderboardId = "";
    public T? metadata;
    public string[] rules = [];
    public bool createSegment;
    public int maxParticipants;
}

public sealed class AsyncMatchmakingRequest : AsyncMatchmakingRequest<Dictionary<string, object?>>;

public enum SegmentParticipantType
{
    User = 0,
    Group = 1,
}
