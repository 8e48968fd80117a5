using Harbinet.Zivazo.Core.Rules;

namespace Harbinet.Server.Matches;

/// <summary>What other features may know of a match whose moves pass through the server.</summary>
public interface ILiveMatch
{
    string Alias { get; }
    string TableCode { get; }

    /// <summary>The accounts that have a seat, here or away.</summary>
    IEnumerable<string> Humans { get; }

    int MovesPlayed { get; }

    bool Seats(string userId);

    /// <summary>Unfinished until the rules have ended the match; lost for whoever was absent then.</summary>
    MatchResult ResultOf(string userId);
}

/// <summary>The room is gone, whether its match was finished or not.</summary>
public sealed record MatchClosed(ILiveMatch Match);
