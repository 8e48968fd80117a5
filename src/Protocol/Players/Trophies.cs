using Zivazo;

namespace Harbinet.Players;

public sealed class PlayerTrophies : BaseRunTimeData
{
    public const string Module = "TrophiesModule";

    public Trophy[] trophies = [];

    public Trophy[] Trophies => trophies;
}

/// <summary>The cup of a tournament, and how often it was won.</summary>
public sealed class Trophy
{
    public string id = "";
    public int times;

    /// <summary>When the cup was last won.</summary>
    public string date = "";

    public int stars;

    /// <summary>Universal time; the minimum date where there is none.</summary>
    public DateTime WonDate => DateRange.ParseStringToDate(date);

    public override string ToString() => $"[TournamentWon] id: {id} times: {times} date: {date}";
}

/// <summary>The properties of an inventory item of the type "medals".</summary>
public sealed class MedalItemProperty
{
    public const string ItemType = "medals";

    public int year;

    /// <summary>"Bronze", "Silver" or "Gold".</summary>
    public string material = "";

    /// <summary>"Winter", "Spring", "Summer" or "Autumn".</summary>
    public string season = "";

    public string locKey = "";

    /// <summary>The size, from 1 to 3.</summary>
    public long amount;
}
