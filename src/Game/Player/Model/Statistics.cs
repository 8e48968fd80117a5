using Harbinet.Foundation;

namespace Harbinet.DataModel.Implementation;

/// <summary>The counters that every game has. None of them is ever negative.</summary>
public class Statistics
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
public class TimedStatistics<T> where T : class, new()
{
    [Stored("monthly")] public T Monthly { get => field ??= new(); set; }
    [Stored("total")] public T Total { get => field ??= new(); set; }
}
