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
    bool TakesEntries { get; }

    bool Seats(string userId);

    /// <summary>The challenge that brought this player and the one opposite here together; null for whoever came otherwise.</summary>
    Invitation? InvitationOf(string userId);

    /// <summary>Unfinished until the rules have ended the match; lost for whoever was absent then.</summary>
    MatchResult ResultOf(string userId);
}

/// <summary>A challenge that was accepted.</summary>
/// <param name="Made">When the friend was asked.</param>
public sealed record Invitation(string Challenger, string Friend, DateTime Made)
{
    /// <summary>Who came with this player.</summary>
    public string PartnerOf(string userId) => userId == Challenger ? Friend : Challenger;
}

/// <summary>The room is gone, whether its match was finished or not.</summary>
public sealed record MatchClosed(ILiveMatch Match);
