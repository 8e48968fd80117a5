namespace Zivazo;

public enum ShortEventType
{
    ShortEventCoins,
}

/// <summary>The short events, among them the one that rewards won matches in a row.</summary>
public sealed class ShortEventDataGetter
{
    public bool HasFireState { get; set; }

    public ShortEventData? GetEvent(ShortEventType type) => null;
}

public sealed class ShortEventData
{
    public bool IsPlayable { get; set; }
    public float MultiplierPercentage { get; set; } = 1;
}
