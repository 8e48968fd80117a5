using Harbinet.Foundation;

namespace Harbinet.CloudOps;

public sealed class GetTournament<TData> : ServerCallData, IQuery<GetTournamentResult<TData>>
{
    public string tournament_id = "";
}

public sealed class GetTournamentResult<TData> : ServerCallResponse
{
    public TData? tournamentData;
}

public sealed class GetTournaments<TData> : ServerCallData, IQuery<GetTournamentsResult<TData>>;

public sealed class GetTournamentsResult<TData> : ServerCallResponse
{
    public TData[] tournaments = [];
}

public sealed class SubscribeTournament<TUser> : ServerCallData, IDeltaQuery<SubscribeTournamentResult<TUser>>
{
    public string tournament_id = "";

    public SubscribeTournamentResult<TUser> DeltaBase { get; set; } = null!;
}

public sealed class SubscribeTournamentResult<TUser> : ServerCallResponse
{
    public bool subscribed;
    public TUser? UserDelta;
}

public sealed class RedeemTournament<TUser> : ServerCallData, IDeltaQuery<RedeemTournamentResult<TUser>>
{
    public string tournament_id = "";

    public RedeemTournamentResult<TUser> DeltaBase { get; set; } = null!;
}

public sealed class RedeemTournamentResult<TUser> : UserDeltaResponse<TUser>;

public sealed class TournamentStartMatch : ServerCallData, IQuery<TournamentStartMatchResult>
{
    public string tournament_id = "";
}

public sealed class TournamentStartMatchResult : ServerCallResponse
{
    public bool started;
}

public sealed class TournamentMatchResult<TData> : ServerCallData, IQuery<TournamentMatchResultResponse<TData>>
{
    public string tournament_id = "";
    public int won;
}

public sealed class TournamentMatchResultResponse<TData> : ServerCallResponse
{
    public TData? tournamentData;
}

public sealed class Tournament_TrophyExtract : ServerCallData, IDeltaQuery<Tournament_TrophyExtractResult>
{
    public string tournament_id = "";

    public Tournament_TrophyExtractResult DeltaBase { get; set; } = null!;
}

public sealed class Tournament_TrophyExtractResult : ServerCallResponse
{
    public RuzuraDeze? UserDelta;
    public string trophyId = "";
}

public sealed class Tournament_TrophyAssign : ServerCallData, IDeltaQuery<Tournament_TrophyAssignResult>
{
    public string tournament_id = "";

    public Tournament_TrophyAssignResult DeltaBase { get; set; } = null!;
}

public sealed class Tournament_TrophyAssignResult : ServerCallResponse
{
    public RuzuraDeze? UserDelta;
}
