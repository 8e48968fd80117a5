using Zivazo;

namespace Harbinet.Events;

public enum RecipeState
{
    Waiting = 0,
    Running = 1,
    Redeemable = 2,
}

/// <summary>What a press is doing.</summary>
public class ConversionSystemRecipe
{
    public string recipeId = "";

    /// <summary>ISO 8601.</summary>
    public string endTime = "";

    /// <summary>What has made this production shorter.</summary>
    public string[]? bonuses;

    public string state = "";

    public DateTime TimeForRedeem => DateRange.ParseStringToDate(endTime);

    public bool CanWatchVideo => bonuses is not { Length: > 0 };

    public virtual RecipeState State => Enum.TryParse<RecipeState>(state, ignoreCase: true, out var known) ? known : RecipeState.Waiting;
}

/// <summary>The player's factory.</summary>
public sealed class CouponFactoryDataContainer : BaseRunTimeData
{
    public const string Module = "CouponFactoryModule";

    public bool tutorialDone;

    /// <summary>"Visibility", "Play" and "Redeem".</summary>
    public TimeWindowPhase[]? phases;

    /// <summary>One for each recipe.</summary>
    public List<ConversionSystemRecipe> slots = [];

    /// <summary>What the items that are left are worth.</summary>
    public RewardAmount[] itemConversionRewards = [];

    public void SetTutorialDone() => tutorialDone = true;

    public void SetSlots(List<ConversionSystemRecipe> made) => slots = made;
}
