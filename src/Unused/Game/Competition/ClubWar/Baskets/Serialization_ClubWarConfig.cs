using Harbinet.Zivazo.Core.DataModel;

namespace Harbinet.ClubWars;

/// <summary>The settings of the war over eggs. The fields are the keys of the configuration.</summary>
public sealed class Serialization_ClubWarConfig
{
    public SerializedDateTimeInterval playInterval, viewInterval;
    public int maxMembersDelta;
    public float eggsForMember, thresholdToSteal;

    /// <summary>One prize for each league.</summary>
    public string[]? winnerPrize, loserPrize;

    public ClubWarConfigGameTables? tables;
    public ClubWarConfigTime time = new();
    public string? cardCollectionType, albumPrize;

    /// <summary>By rank.</summary>
    public string[]? leaderboardPrize;

    public string? seasonId;
    public int minEggsForPrize;

    public int MaxMembersDelta => maxMembersDelta;
    public float EggsForMember => eggsForMember;
    public float ThresholdToSteal => thresholdToSteal;
    public ClubWarConfigGameTables? Tables => tables;
    public string? CardCollectionType => cardCollectionType;
    public string? AlbumCompletedVG => albumPrize;
    public string? SeasonId => seasonId;
    public int MinEggsForPrize => minEggsForPrize == 0 ? 1 : minEggsForPrize;
    public int NumLeaderboardPrizes => leaderboardPrize?.Length ?? 0;

    public SerializedDateTimeInterval ViewInterval => time.viewInterval;
    public DateTimeInterval VisibilityInterval => ViewInterval;
    public DateAndDuration? FirstPlayInterval => time.playIntervals.FirstOrDefault();

    /// <summary>From the first war to the end of the last.</summary>
    public SerializedDateTimeInterval PlayInterval => time.PlayInterval;

    public DateTimeInterval PlayabilityInterval => PlayInterval;

    /// <summary>The war that goes on.</summary>
    public SerializedDateTimeInterval? CurrentWarInterval => CurrentWar?.Interval;

    public bool HasCurrentWarInterval => CurrentWar is not null;

    public SerializedDateTimeInterval? NextWarInterval => Array.Find(time.playIntervals, static war => war.Start > Now)?.Interval;

    public bool HasNextWarInterval => NextWarInterval is not null;

    /// <summary>That of the war that goes on.</summary>
    public SerializedDateTimeInterval? HappyHour => CurrentWar is { } war ? time.happyHour.In(war) : null;

    static DateTime Now => ServiceLocator.NowProvider.UtcNow;

    DateAndDuration? CurrentWar => Array.Find(time.playIntervals, static war => war.Start <= Now && Now <= war.End);

    public string? WinnerPrize(int leagueId) => OfLeague(winnerPrize, leagueId);

    public string? LoserPrize(int leagueId) => loserPrize is null or [] ? "" : OfLeague(loserPrize, leagueId);

    /// <param name="position">From 1.</param>
    public string? LeaderboardPrize(int position) => leaderboardPrize?.ElementAtOrDefault(position - 1);

    /// <inheritdoc cref="LeaderboardPrize"/>
    public string? MatchesLeaderboardPrize(int position) => LeaderboardPrize(position);

    /// <inheritdoc cref="LeaderboardPrize"/>
    public string? ContributionLeaderboardPrize(int position) => LeaderboardPrize(position);

    /// <summary>Leagues above the last entry share it.</summary>
    static string? OfLeague(string[]? prizes, int leagueId) =>
        prizes is null or [] || leagueId < 0 ? null : prizes[Math.Min(leagueId, prizes.Length - 1)];
}

/// <summary>The tables at which eggs are won.</summary>
public sealed class ClubWarConfigGameTables(ClubWarConfigTableName zivazo, ClubWarConfigTableName coinche)
{
    public ClubWarConfigTableName zivazo = zivazo, coinche = coinche;

    public ClubWarConfigTableName? GetTables(GameMode mode) => mode switch
    {
        GameMode.Zivazo => zivazo,
        GameMode.Coinche => coinche,
        _ => null,
    };
}

/// <param name="basket">The table for eggs of the common basket.</param>
/// <param name="steal">The table for those of the enemy.</param>
public sealed class ClubWarConfigTableName(string basket, string steal)
{
    public string basket = basket, steal = steal;

    public string Basket => basket;
    public string Steal => steal;
}

public sealed class ClubWarConfigTime
{
    public SerializedDateTimeInterval viewInterval;
    public DateAndDuration[] playIntervals = [];
    public InitialDelayAndDuration happyHour = new();

    bool _fullPlayConverted;
    SerializedDateTimeInterval _playInterval;

    internal SerializedDateTimeInterval PlayInterval
    {
        get
        {
            if (_fullPlayConverted || playIntervals.Length == 0)
                return _playInterval;
            _fullPlayConverted = true;
            return _playInterval =
                new DateTimeInterval(playIntervals.Min(static war => war.Start), playIntervals.Max(static war => war.End));
        }
    }
}

/// <summary>One war: when it starts, and how long it goes on.</summary>
public sealed class DateAndDuration
{
    public string start = "", duration = "";

    bool _startConverted, _durationConverted;
    DateTime _start;
    SerializedDateTimeInterval? _interval;

    public DateTime Start
    {
        get
        {
            if (!_startConverted)
                (_startConverted, _start) = (true, start.ToDateTime());
            return _start;
        }
    }

    public SerializedDateTimeInterval Interval
    {
        get
        {
            if (!_durationConverted)
                (_durationConverted, _interval) =
                    (true, new DateTimeInterval(Start, Start + Harbinet.App.Duration.ParseToTimeSpan(duration)));
            return _interval!.Value;
        }
    }

    internal DateTime End => Interval.To;
}

/// <summary>A part of each war, by how long after the war's start it begins.</summary>
public sealed class InitialDelayAndDuration
{
    public string startDuration = "", happyHourDuration = "";

    public string StartDuration => startDuration;
    public string HappyHourDuration => happyHourDuration;

    internal SerializedDateTimeInterval In(DateAndDuration war)
    {
        var begin = war.Start + Harbinet.App.Duration.ParseToTimeSpan(startDuration);
        return new DateTimeInterval(begin, begin + Harbinet.App.Duration.ParseToTimeSpan(happyHourDuration));
    }
}
