using Harbinet.Club;
using Harbinet.Foundation;

namespace Harbinet.Server.Clubs;

/// <summary>A club. After a change here <see cref="ClubRegister.Save"/> keeps it.</summary>
public sealed class ClubState
{
    [NotStored] public string Id { get; internal init; } = "";

    /// <summary>Never changes, and no other club has it.</summary>
    [NotStored] public string Name { get; internal init; } = "";

    [NotStored] public bool IsOpen { get; internal set; }

    /// <summary>The number of the table that a player must have opened to join.</summary>
    [NotStored] public int MinTable { get; internal set; }

    [Stored("description")] public string Description { get; internal set; } = "";
    [Stored("message")] public string Message { get; internal set; } = "";
    [Stored("messageWritten")] public DateTime? MessageWritten { get; internal set; }
    [Stored("language")] public string Language { get; internal set; } = "";
    [Stored("founder")] public string Founder { get; internal init; } = "";
    [Stored("founded")] public DateTime Founded { get; internal init; }
    [Stored("changed")] public DateTime Changed { get; internal set; }

    /// <summary>Its league is that of the horse race.</summary>
    [Stored("logo")] public ClubLogoData Logo { get; set; } = new();

    /// <summary>How often it was first in the horse race.</summary>
    [Stored("stars")] public int Stars { get; set; }

    [Stored("vanityItems")] public List<ClubVanityItems> VanityItems { get; set; } = [];
}

/// <param name="Role">The id of a role in clubs.json.</param>
public sealed record ClubMembership(string Account, string Role, DateTime Joined);

/// <summary>A player has founded a club or joined one, and is in it by now.</summary>
public sealed record ClubJoined(Caller Player, ClubState Club);

/// <summary>A player has left or was put out, and is in no club any more.</summary>
/// <param name="Joined">Since when the player was in it.</param>
public sealed record ClubLeft(Caller Player, ClubState Club, DateTime Joined);

/// <summary>The last member has left. Whatever is kept for the club can go.</summary>
public sealed record ClubEnded(ClubState Club);
