using Harbinet.Protocol;
using Harbinet.Protocol.Matches;

namespace Zivazo;

/// <summary>The server's word that a match which the player dropped out of is still running.</summary>
public sealed class MatchRejoinData : RejoinNotice
{
    public MatchRejoinData() { }

    public MatchRejoinData(string matchId) => (this.matchId, leaveDateString) = (matchId, ServiceLocator.NowProvider.UtcNow.ToString("O"));

    public DateTime LeaveDateString => leaveDateString.ToDateTime();
}

/// <summary>Keeps the latest notice of a match to return to, and returns to it.</summary>
public sealed class MatchRejoinDataModel : Harbinet.Engine.Component
{
    MatchRejoinData? unused;

    public static MatchRejoinConfig Config => ServiceLocator.MainConfig.matchRejoinConfig;

    public static int NotificationId => PushCode.MatchRejoin;

    public void ProcessNotification(MatchRejoinData notice) => unused = notice;

    /// <summary>Each notice is given out once.</summary>
    public MatchRejoinData? Consume() => Interlocked.Exchange(ref unused, null);
}
