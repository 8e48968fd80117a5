using Harbinet.Competition;

namespace Harbinet.Events;

/// <summary>A row of the standings.</summary>
public abstract class HorseRaceData;

/// <summary>The title of the clubs that go up, stay or go down.</summary>
public sealed class HeaderData(string key, bool rightTextActive, HeaderData.ArrowIndicatorType indicator, bool showArrow) : HorseRaceData
{
    /// <summary>Where a place leads. The value is the arrow's turn in degrees.</summary>
    public enum ArrowIndicatorType
    {
        None = -1,
        Up = 0,
        Down = 180,
    }

    public string key { get; } = key;

    public object[] args { get; } = [];

    public bool rightTextActive { get; } = rightTextActive;

    public ArrowIndicatorType indicator { get; } = indicator;

    public bool ShowArrow { get; } = showArrow;
}

/// <summary>A club at its place.</summary>
public class OpponentData(GSData_ClubLeaderboardEntry entry, HeaderData.ArrowIndicatorType indicator, int maxScore, RaceConfig? raceConfig)
    : HorseRaceData
{
    public GSData_ClubLeaderboardEntry Entry { get; } = entry;

    public int MaxScore { get; } = maxScore;

    public RaceConfig? RaceConfig { get; } = raceConfig;

    /// <summary>Changes when clubs pass each other.</summary>
    public HeaderData.ArrowIndicatorType Indicator { get; private set; } = indicator;

    /// <inheritdoc cref="Indicator"/>
    public int Rank { get; private set; } = entry.rank;

    /// <summary>The club's score, with what the player has given since.</summary>
    public virtual int Score => Entry.score;

    /// <summary>Whoever has more has passed it. A computer's club stands behind others with the same score.</summary>
    public int ScoreToBeat => Rival.Is(Entry.id) ? Score - 1 : Score;

    public void ChangePlaces(OpponentData other) =>
        (Indicator, other.Indicator, Rank, other.Rank) = (other.Indicator, Indicator, other.Rank, Rank);
}

/// <summary>The player's own club.</summary>
public sealed class PlayerData(
    GSData_ClubLeaderboardEntry entry, HeaderData.ArrowIndicatorType indicator, int maxScore, RaceConfig? raceConfig)
    : OpponentData(entry, indicator, maxScore, raceConfig)
{
    /// <summary>For the leader.</summary>
    public const int NoTarget = int.MaxValue;

    /// <summary>The <see cref="OpponentData.ScoreToBeat"/> of the club before it.</summary>
    public int NextScore { get; set; } = NoTarget;

    public Action? OnTakeOver { get; init; }

    /// <summary>What the player has given since the server told the score.</summary>
    public int Given { get; set; }

    /// <summary>How many more units bring it past the next club; nothing for the leader.</summary>
    public int? UnitsToNext => NextScore == NoTarget ? null : Math.Max(1, NextScore - Score + 1);

    public override int Score => base.Score + Given;
}
