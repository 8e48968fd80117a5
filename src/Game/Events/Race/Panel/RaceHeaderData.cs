namespace Harbinet.Events;

/// <summary>What the race's header shows until the next refresh.</summary>
public sealed class RaceHeaderData
{
    public RaceState RaceState { get; init; }

    public RaceConfig? RaceConfig { get; init; }

    /// <summary>What the player has given in this race, by the server's count.</summary>
    public int DonatedAmount { get; init; }

    /// <summary>What entitles to the club's prize.</summary>
    public int MinDonationAmount { get; init; }

    /// <summary>Whether the player joined the club in time for its prize.</summary>
    public bool CanRedeemForTime { get; init; } = true;

    /// <summary>The day's own ingredient comes first.</summary>
    public string[] AllowedIngredients { get; init; } = [];

    public DateTime EventFinishDate { get; init; }

    /// <summary>What the first, second and third place win.</summary>
    public RewardAmount[][] Prizes { get; init; } = [];

    /// <summary>Gets the ingredient and how many units of it.</summary>
    public Action<string, int>? DonateAction { get; init; }

    /// <summary>Gets whether the player has given enough for the prize.</summary>
    public Action<bool>? NavigateToWonPopup { get; init; }

    /// <summary>As it stands in the list now.</summary>
    public Func<PlayerData?>? OwnClub { get; init; }

    public Action? CenterScrollAction { get; init; }

    public bool ShowAnyIngredientsTutorial { get; init; }
}
