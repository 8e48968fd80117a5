using System.Globalization;

namespace Harbinet.Players;

/// <summary>Reached when one of the player's statistics has grown to the threshold.</summary>
public sealed class ZivazoAchievement
{
    /// <summary>The name of the icon, a dot and the number that the texts show: "wins.50".</summary>
    public string id = "";

    public string nameKey = "";
    public string descriptionKey = "";
    public int threshold;

    /// <summary>"Monthly" or "Total".</summary>
    public string statTime = "";

    /// <summary>The name of the counter's property, for example "MatchesPlayed".</summary>
    public string statisticKey = "";

    /// <summary>The counter as it stood when the list was last drawn.</summary>
    public float statValue;

    public string ID => id;
    public string NameKey => nameKey;
    public string DescriptionKey => descriptionKey;
    public string StatTime => statTime;
    public string StatisticKey => statisticKey;

    public string Multiplier => id.IndexOf('.') is >= 0 and var dot ? id[(dot + 1)..] : "";

    public int IntMultiplier => int.TryParse(Multiplier, CultureInfo.InvariantCulture, out var number) ? number : 0;

    /// <summary>From 0 to 1.</summary>
    public float Progress => threshold == 0 ? 0 : Math.Clamp(statValue / threshold, 0, 1);

    public bool isCompleted => 1 - Progress < 0.00001f;
}
