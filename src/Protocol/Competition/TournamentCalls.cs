using Harbinet.Foundation;
using Harbinet.Players;
using Zivazo;

namespace Harbinet.Competition;

public sealed class GetTournamentsEventDataInput : BaseDataInput
{
    /// <summary>The id of the player's device. For one that the player has left, no round is closed.</summary>
    public string device = "";

    public override string EventName => "Tournaments_GetTournaments";
}

public sealed class GetTournamentsEventDataOutput : BaseDataOutput
{
    [Stored("tournaments")] public TournamentData[] Tournaments { get; set; } = [];

    /// <summary>What wasn't collected in time has been paid by now.</summary>
    [Stored("trophies")] public PlayerTrophies? Trophies { get; set; }
}

public sealed class GetTournamentEventDataInput : BaseDataInput
{
    [Stored("tournamentId")] public string TournamentId { get; set; } = "";

    /// <inheritdoc cref="GetTournamentsEventDataInput.device"/>
    public string device = "";

    public override string EventName => "Tournaments_GetTournament";
}

public sealed class GetTournamentEventDataOutput : BaseDataOutput
{
    [Stored("tournament")] public PlayerTournament? TournamentData { get; set; }
}

public sealed class SubscribeTournamentEventDataInput : BaseDataInput
{
    [Stored("tournamentId")] public string TournamentId { get; set; } = "";

    public override string EventName => "Tournaments_SubscribeTournament";
}

public sealed class SubscribeTournamentEventDataOutput : BaseDataOutput
{
    [Stored("tournament")] public PlayerTournament? PlayerTournament { get; set; }
}

public sealed class Tournament_TrophyExtractEventDataInput : BaseDataInput
{
    [Stored("tournamentId")] public string TournamentId { get; set; } = "";

    /// <summary>The player draws again.</summary>
    [Stored("reroll")] public bool Reroll { get; set; }

    public override string EventName => "Tournaments_ExtractTrophy";
}

public sealed class Tournament_TrophyExtractEventDataOutput : BaseDataOutput
{
    [Stored("trophyId")] public string TrophyId { get; set; } = "";
}

public sealed class Tournament_TrophyAssignEventDataInput : BaseDataInput
{
    [Stored("tournamentId")] public string TournamentId { get; set; } = "";

    public override string EventName => "Tournaments_AssignTrophy";
}

public sealed class Tournament_TrophyAssignEventDataOutput : BaseDataOutput
{
    [Stored("trophyId")] public string TrophyId { get; set; } = "";
    [Stored("trophies")] public PlayerTrophies? Trophies { get; set; }
}

public sealed class RedeemTournamentEventDataInput : BaseDataInput
{
    [Stored("tournamentId")] public string TournamentId { get; set; } = "";

    public override string EventName => "Tournaments_RedeemTournament";
}

public sealed class RedeemTournamentEventDataOutput : BaseDataOutput
{
    [Stored("rewards")] public RewardAmount[] Rewards { get; set; } = [];
    [Stored("trophies")] public PlayerTrophies? Trophies { get; set; }
}
