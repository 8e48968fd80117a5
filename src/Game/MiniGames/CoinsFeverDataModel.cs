using R3;
using Zivazo;

namespace Harbinet.Events;

/// <summary>The Deruv Ezodu event, during which tables pay more. None is held yet.</summary>
public sealed class CoinsFeverDataModel
{
    public ReactiveProperty<bool> IsEventRunning { get; } = new(false);

    /// <summary>The player's bracket, by the coins spent.</summary>
    public int CoinsSpentSegment => 0;

    /// <summary>What the event adds to that table's jackpot.</summary>
    public long CalculateCoinsFeverIncrease(GameTable table) => 0;
}
