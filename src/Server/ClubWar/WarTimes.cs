using Harbinet.TowerClubWar.Server;

namespace Harbinet.Server.ClubWar;

/// <summary>When one war is announced, fought and over.</summary>
/// <param name="NextWarsHappyHour">The first one. After the last of this war, games count down to it.</param>
sealed record WarTimes(Edition War, Edition Battles, Window[] HappyHours, Window NextWarsHappyHour)
{
    public const string Entry = "war", BattlesEntry = "warBattles", HappyHourEntry = "warHappyHour";

    public int Number => War.Number;

    public static WarTimes Of(Calendar calendar, Edition war)
    {
        var hours = new List<Window>();
        for (var hour = calendar.At(HappyHourEntry, war.Start); hour.Start < war.End; hour = calendar.Of(HappyHourEntry, hour.Number + 1))
            hours.Add(hour.Play);
        var battles = calendar.At(BattlesEntry, war.Start);
        // A war that is moved while it runs may go on with the next ones.
        for (var next = battles; next.Start < war.End; next = calendar.Of(BattlesEntry, next.Number + 1))
            battles = next;
        return new(war, battles, [.. hours], calendar.At(HappyHourEntry, calendar.Of(Entry, war.Number + 1).Start).Play);
    }

    /// <summary>As games see it: neither end belongs to the hour.</summary>
    public bool IsHappyHour(DateTime moment) => Array.Exists(HappyHours, hour => hour.Start < moment && moment < hour.End);

    /// <summary>When the state of everybody's war changes next.</summary>
    public DateTime? NextChange(DateTime now) =>
        ((DateTime[])[War.Start, Battles.Start, Battles.End, War.End]).Where(moment => moment > now)
            .Select(static moment => (DateTime?)moment).FirstOrDefault();

    public TowerClubWarDates ToRecord() => new()
    {
        eventVisibility = War.Visible.ToRecord(), eventPlayability = War.Play.ToRecord(),
        war = War.Play.ToRecord(), battles = Battles.Play.ToRecord(),
        happyHours = [.. HappyHours.Append(NextWarsHappyHour).Select(static hour => (DateRange)hour.ToRecord())],
    };
}
