using Harbinet.Competition;
using Harbinet.Robots;

namespace Harbinet.Bench;

/// <summary>Plays for the weekend's cups, with coupons that tokens buy when there are none.</summary>
sealed class CupPlayer(LocalServer server, Robot robot, Random luck, Attendance events)
{
    public int Cups { get; private set; }

    public bool Play()
    {
        if (!events.IsOn("tournament") || NextCup() is not { } cup || !Coupons.Has(robot))
            return false;
        if (cup.playerTournament is not { subscribed: true } standing || standing.results.Contains(PlayerTournament.Lost))
            robot.Call("Tournaments_SubscribeTournament", new { cup.tournamentId });
        if (!PlayedMatch.To301(server, robot, cup.tableShortCode, wins: luck.Next(2) == 0, cup.tournamentId))
            return false;
        events.Join("tournament");
        if (robot.Try("Tournaments_RedeemTournament", new { cup.tournamentId }).Refusal is null)
            Cups++;
        return true;
    }

    TournamentData? NextCup() => robot.Call<GetTournamentsEventDataOutput>("Tournaments_GetTournaments").Tournaments
        .FirstOrDefault(static cup => cup.tableShortCode.EndsWith("ZIVAZO", StringComparison.Ordinal)
            && cup.playerTournament is not { redeemed: true });
}
