namespace Zivazo;

public enum ShortEventType
{
    ShortEventCoins = 0,
    ShortEventClubChest = 1,
}

/// <summary>The short events, among them the one that rewards won matches in a row.</summary>
public sealed class ShortEventDataGetter
{
    public bool HasFireState { get; set; }
    public bool WillWinFireStateOnNextVictory { get; set; }

    public List<ShortEventData> Events { get; } = [];

    public ShortEventData? GetEvent(ShortEventType type) => Events.Find(shortEvent => shortEvent.Type == type);
}

public sealed class ShortEventData
{
    public bool isExtended;

    public ShortEventType Type { get; set; }
    public SerializedDateTimeInterval PlayInterval { get; set; }
    public bool IsPlayable { get; set; }
    public float Multiplier { get; set; } = 1;
    public float MultiplierPercentage { get; set; } = 1;

    /// <summary>The wins in a row that light the event.</summary>
    public ShortEventMission Mission { get; set; } = new(0);
}

public sealed record ShortEventMission(int target);

/// <summary>What "ShortEventsExtensionPopup" is told.</summary>
public sealed class ShortEventExtensionPopupContext : ISceneContext
{
    public bool fromAuthority;
}
