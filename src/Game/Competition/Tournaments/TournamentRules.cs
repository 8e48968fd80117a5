using Harbinet.Competition;

namespace Harbinet.Tournament;

/// <summary>What follows from a tournament's settings at this moment. The ends of its times belong to none of them.</summary>
public static class TournamentRules
{
    /// <summary>A match that was begun in time may end a little later.</summary>
    static readonly TimeSpan Buffer = TimeSpan.FromMinutes(15);

    static readonly DateTimeInterval Never = new(DateTime.MinValue, DateTime.MinValue.AddMinutes(1));

    static DateTime Now => ServiceLocator.NowProvider.UtcNow;

    extension(ITournamentConfig it)
    {
        public DateTimeInterval Visibility => it.TimeWindow is { } window ? new(window.StartUtc(), window.EndUtc()) : Never;

        /// <summary>The second phase; without one, what follows the first.</summary>
        public DateTimeInterval CanPlay => it.TimeWindow switch
        {
            null => Never,
            { Phases: [_, { } play, ..] } => play.ToDateTimeInterval(),
            { Phases: [{ } first, ..] } window => new(first.EndUtc(), window.EndUtc()),
            var window => new(window.StartUtc(), window.EndUtc()),
        };

        /// <summary>Its cup is drawn.</summary>
        public bool IsTimeMachine() => it.Type == TournamentData.TimeMachine;

        /// <summary>The level with the larger bracket and prize.</summary>
        public bool IsGold() => it.Stars > 2;

        public bool IsVisible() => it.Visibility.Contains(Now);

        public bool IsActive() => it.CanPlay.Contains(Now);

        public bool IsActiveWithBuffer() => it.CanPlay is var play && new DateTimeInterval(play.From, play.To + Buffer).Contains(Now);

        public bool CanPlayWithFriends() => it.InvitesFriends;

        public string Title
        {
            get
            {
                var name = it.TitleKey.GetLocalization() is { Length: > 0 } title ? title : "TOURNOI";
                return it.IsTimeMachine()
                    ? name
                    : $"{name} {(it.Stars == 1 ? "tournament_base" : "tournament_advanced").GetLocalization("")}".Trim();
            }
        }
    }
}
