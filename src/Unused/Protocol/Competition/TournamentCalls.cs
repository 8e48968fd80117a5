using Harbinet.Foundation;

namespace Harbinet.Competition;

public sealed class TournamentStartMatchEventDataInput : BaseDataInput
{
    [Stored("tournament_id")] public string TournamentId { get; set; } = "";

    public override string EventName => "TournamentStartMatch";
}

public sealed class TournamentStartMatchEventDataOutput : BaseDataOutput
{
    [Stored("started")] public bool Started { get; set; }
}

public sealed class TournamentMatchResultEventDataInput : BaseDataInput
{
    /// <summary>1 or 0.</summary>
    [Stored("won")] public int Won { get; set; }
    [Stored("tournament_id")] public string TournamentId { get; set; } = "";

    public override string EventName => "TournamentMatchResult";
}

public sealed class TournamentMatchResultEventDataOutput : BaseDataOutput
{
    [Stored("playerTournament")] public PlayerTournament? PlayerTournament { get; set; }
}
