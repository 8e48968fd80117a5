using Zivazo;

namespace Harbinet.Events;

/// <summary>The events that last some hours only.</summary>
public sealed class ShortEvents : BaseRunTimeData
{
    public const string Module = "ShortEventsModule";

    public ShortEventData[] events = [];
}

/// <summary>How one of them stands for the player.</summary>
public sealed class ShortEventData
{
    /// <summary>The name of a <see cref="ShortEventType"/>.</summary>
    public string eventId = "";

    /// <summary>Windows named by "Visibility", "Play" and "Redeem", one after the other.</summary>
    public TimeWindowPhase[] phases = [];

    /// <summary>For each grade of the player; the last one holds from there on.</summary>
    public float[] multipliers = [];

    /// <summary>The <see cref="MissionNormalConfig"/> whose target is the streak to reach.</summary>
    public string missionId = "";

    public string[] extensionPurchasableIds = [];

    /// <summary>The player has bought more time already.</summary>
    public bool isExtended;
}

public enum ShortEventType
{
    /// <summary>Victories in a row light a fire that brings more coins.</summary>
    ShortEventCoins = 0,

    /// <summary>Matches fill the club's chest faster.</summary>
    ShortEventClubChest = 1,
}
