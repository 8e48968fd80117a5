namespace Harbinet.Server.Social;

/// <summary>
/// The question what one player is to another. Features that know of a tie between the two, or that one of them wants none,
/// hear it and say so.
/// </summary>
public sealed record Acquaintance(Caller Player, Caller Other)
{
    public bool AreFriends { get; set; }
    public bool AreClubMates { get; set; }

    /// <summary>One has shut the other out.</summary>
    public bool IsBarred { get; set; }

    /// <summary>Whether the one may invite the other to a match.</summary>
    public bool MayMeet => (AreFriends || AreClubMates) && !IsBarred;
}

static class AcquaintanceExtension
{
    public static Acquaintance TieTo(this Caller player, Caller other)
    {
        var pair = new Acquaintance(player, other);
        player.Server.Raise(pair);
        return pair;
    }
}
