using Harbinet.Zivazo.Core.Rules;

namespace Harbinet.Robots;

/// <summary>Matches, live and on the device.</summary>
static class Tables
{
    static readonly string[] Special = ["SUPER_ZIVAZO_1", "TIMED_BOT_ZIVAZO", "MONTHLY_ZIVAZO", "ZIVAZO_3"];

    public static IEnumerable<Func<bool>> PlayLive(Guest guest)
    {
        var (seat, chance) = (guest.Seat, guest.Chance);
        var (former, tooLong) = (seat.Course, guest.After(40));
        seat.Find();
        yield return () => (seat.Course is not null && seat.Course != former) || tooLong();

        // Some walk out in the middle.
        var fedUp = guest.After(chance.Next(8) == 0 ? chance.Next(60) : 900);
        yield return () => seat.Course is null || seat.Course == former || seat.EndReport is { IsDone: true } || fedUp();
        if (seat.MatchId is not null)
            yield return Guest.Answer(seat.Leave());
    }

    public static IEnumerable<Func<bool>> PlayOnDevice(Guest guest) =>
        PlayAt(guest, guest.Chance.Next(2) == 0 ? guest.Seat.Table.shortCode : guest.OneOf(Special));

    public static IEnumerable<Func<bool>> PlayAt(Guest guest, string table, string tournamentId = "-")
    {
        var (matchId, wins) = ($"device-{guest.Chance.NextInt64():x}", guest.Chance.Next(2) == 0);
        yield return guest.Ask("Match_Start", new { matchConfigKey = table, matchId, tournamentId, tableMultiplier = 1 });
        yield return guest.After(guest.Chance.Next(10, 90));
        var matchResult = new
        {
            result = wins ? MatchResult.Won : MatchResult.Lost, totalPoints = wins ? 520 : 200,
            oppositeTeamTotalPoints = wins ? 200 : 520, playManches = 2, wonTricks = 9,
        };
        for (var reports = guest.Chance.Next(3); reports > 0; reports--)
            yield return guest.Ask("Match_End", new { matchId, matchResult });
    }
}
