using Harbinet.Competition;

namespace Harbinet.Tournament;

/// <summary>
/// A tournament's settings as a part of the remote configuration. Our server tells them with the player's standing instead.
/// </summary>
[ConfigType("tournaments")]
public sealed class TournamentConfig : TournamentSettings
{
    public string _id = "";
    public string groupId = "";

    public override string Id => _id;

    [Foundation.Stored] public override TimeWindow? TimeWindow { get; set; }
}
