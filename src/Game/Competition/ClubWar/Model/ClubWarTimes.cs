namespace Harbinet.TowerClubWar.Server;

/// <summary>What follows from a record and the clock.</summary>
static class ClubWarTimes
{
    extension(TowerClubWarResponse war)
    {
        public bool IsHappyHour(DateTime now) => war.happyHoursInterval?.Any(hour => hour.Contains(now)) == true;

        /// <summary>When the last of the known hours is over, they repeat with the length of the war.</summary>
        public DateTime NextHappyHourSwitch(DateTime now)
        {
            var hours = (war.happyHoursInterval ?? []).OrderBy(static hour => hour.From).ToArray();
            if (hours.FirstOrDefault(hour => hour.To > now) is { To.Ticks: > 0 } next)
                return next.Contains(now) ? next.To : next.From;
            var length = war.warDates is { war: var range } ? range.End - range.Start : default;
            return hours is [var first, ..] && length > TimeSpan.Zero
                ? first.From + length * Math.Ceiling((now - first.From) / length)
                : now.AddDays(1);
        }

        public bool CanAttackTower(int tower, DateTime now) =>
            war.subScores[tower].ClubShields <= 0 && (tower != TowerClubWarResponse.SpecialTower || war.IsHappyHour(now));
    }
}
