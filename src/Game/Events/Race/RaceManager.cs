namespace Zivazo;

/// <summary>The horse race of the clubs.</summary>
public sealed class RaceManager
{
    public int LeagueCount { get; set; }

    public Serialization_HRConfig? hrConfig { get; set; }

    /// <summary>How often the player's club was first before the last race, and with it.</summary>
    public int previousClubFirstPlace, currentClubFirstPlace;

    public string IngredientForDay => "";

    /// <summary>Whether matches bring hay, which a booster multiplies.</summary>
    public bool IsIngredientEventActive => false;

    public float HayBoosterMultiplier => 1;

    public DateTime GetHayBoosterEndDate() => DateTime.MinValue;

    /// <summary>The hay that the player has.</summary>
    public int GetHorseRaceSpecialIngredientAmount() => 0;

    public R3.Observable<int> ObserveSpecialIngredientAmount() => R3.Observable.Return(0);

    /// <param name="callback">Gets the id of the ingredient that this week's race takes; not called between two races.</param>
    public void GetRaceIngredient(Action<string> callback) { }

    /// <summary>From when a player who has changed clubs may donate again.</summary>
    public DateTime CanDonateRace => DateTime.MinValue;

    /// <summary>Nothing between two races.</summary>
    public DateTime? RaceEndDate => null;
}

public sealed class Serialization_HRConfig
{
    public string startClamp = "";

    public bool IsRaceStarted => ServiceLocator.NowProvider.UtcNow > startClamp.ToDateTime();
}
