using Harbinet.Foundation;

namespace Harbinet.DataModel.Implementation;

public interface IStatistics
{
    int GamePlayed { get; set; }
    int GameWon { get; set; }
    int GameDraw { get; set; }
    int GameLeft { get; set; }
    int PointsDone { get; set; }
    long MaxCoins { get; set; }
    long TimeOnline { get; set; }
    long MaxSkill { get; set; }
}

public interface IGroupedStatistics<T>
{
    T Monthly { get; set; }
    T Total { get; set; }
}

/// <summary>The counters that every game has. None of them is ever negative.</summary>
public class Statistics : IStatistics
{
    [Stored("gPlayed")] public int GamePlayed { get => ValidateValue(field); set; }
    [Stored("gWon")] public int GameWon { get => ValidateValue(field); set; }
    [Stored("gDraw")] public int GameDraw { get => ValidateValue(field); set; }
    [Stored("gLeft")] public int GameLeft { get => ValidateValue(field); set; }
    [Stored("pDone")] public int PointsDone { get => ValidateValue(field); set; }
    [Stored("maxCoins")] public long MaxCoins { get => ValidateValue(field); set; }
    [Stored("tOnline")] public long TimeOnline { get => ValidateValue(field); set; }
    [Stored("maxSkill")] public long MaxSkill { get => ValidateValue(field); set; }

    protected static int ValidateValue(int value) => Math.Max(0, value);

    protected static long ValidateValue(long value) => Math.Max(0, value);
}

/// <summary>The same counters for this month and for all time.</summary>
public class TimedStatistics<T> : IGroupedStatistics<T> where T : class, new()
{
    [Stored("monthly")] public T Monthly { get => field ??= new(); set; }
    [Stored("total")] public T Total { get => field ??= new(); set; }
}
