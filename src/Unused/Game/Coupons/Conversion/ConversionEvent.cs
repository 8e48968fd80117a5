namespace Harbinet.ConversionEvent.Server;

// An event that makes a currency of its own into prizes. No server sends one, and no screen reads it.

public enum RecipeType
{
    RecipeSmall = 0,
    RecipeMedium = 1,
    RecipeLarge = 2,
}

public enum RecipeState
{
    Idle = 0,
    Production = 1,
    Ready = 2,
}

public sealed class ConversionEventConfig
{
    public SerializedDateTimeInterval visibleInterval;
    public SerializedDateTimeInterval playableInterval;
    public string eventCollectionId = "";
    public string tableZivazoId = "";
    public string tableCoincheId = "";
    public long eventCurrencyMatchCost;
    public long firstTimeCurrencyGift;
    public HappyHourInterval[] happyHourIntervals = [];
    public string baseMatchMakingShortcode = "";
    public MatchmakingGroup[] matchMakingDivisionGroups = [];

    public SerializedDateTimeInterval VisibleInterval => visibleInterval;
    public SerializedDateTimeInterval PlayableInterval => playableInterval;
    public string CollectionId => eventCollectionId;
    public long MatchCost => eventCurrencyMatchCost;
    public HappyHourInterval[] HappyHourIntervals => happyHourIntervals;
    public long FirstTimeCurrencyGift => firstTimeCurrencyGift;
    public string TableZivazoId => tableZivazoId;
    public string TableCoincheId => tableCoincheId;
    public string BaseMatchMakingShortcode => baseMatchMakingShortcode;
    public MatchmakingGroup[] MatchMakingDivisionGroups => matchMakingDivisionGroups;
}

public sealed class MatchmakingGroup
{
    public int[] group = [];

    public int[] Group => group;
}

/// <summary>When recipes of a size take less time.</summary>
public sealed class HappyHourInterval
{
    public string recipeType = "";
    public string from = "";
    public string to = "";

    public RecipeType RecipeType => Enum.Parse<RecipeType>(recipeType, ignoreCase: true);
    public DateTime From => from.ToDateTime();
    public DateTime To => to.ToDateTime();

    public bool Holds(RecipeType type, DateTime moment) => RecipeType == type && From < moment && moment < To;
}

public sealed class ConversionEventRunTimeData : BaseRunTimeData
{
    public List<RunTimeRecipe> recipes = [];
    public long eventCurrency;
    public bool firstTimeExperience;

    /// <summary>Tells one state from another.</summary>
    public string GetStringCode() =>
        $"{eventCurrency}{(firstTimeExperience ? "true" : "false")}{string.Concat(recipes.Select(static recipe => recipe.GetStringCode()))}";
}

public sealed class RunTimeRecipe
{
    public string id = "";
    public string state = "";
    public string completionDate = "";
    public long prize;
    public long duration;

    /// <summary>During a happy hour.</summary>
    public long enhancedDuration;

    public RunTimeRecipeIngredient[] ingredients = [];

    public RecipeType RecipeType => Enum.Parse<RecipeType>(id, ignoreCase: true);
    public RecipeState RecipeState => Enum.Parse<RecipeState>(state, ignoreCase: true);
    public DateTime CompletionDate => completionDate.ToDateTime();

    public string GetStringCode() => $"{id}{state}{completionDate}{prize}{duration}{enhancedDuration}"
        + string.Concat(ingredients.Select(static ingredient => $"{ingredient.id}{ingredient.qty}"));
}

public sealed class RunTimeRecipeIngredient
{
    public string id = "";
    public long qty;

    public string ID => id;
    public long Quantity => qty;
}

/// <param name="Delta">What the match has changed.</param>
public sealed record EventTransactionInfo(long Total, long Delta);

/// <summary>A recipe as it is now: a happy hour may shorten it, and its time may be over.</summary>
public sealed class ClientConversionRecipe(RunTimeRecipe recipe, HappyHourInterval[] happyHours)
{
    public RecipeType RecipeType => recipe.RecipeType;
    public RunTimeRecipeIngredient[] Ingredients => recipe.ingredients;
    public DateTime CompletionDate => recipe.CompletionDate;
    public long Prize => recipe.prize;
    public bool IsHappyHour => HappyHour is not null;
    public long Duration => IsHappyHour ? recipe.enhancedDuration : recipe.duration;

    public RecipeState RecipeState =>
        recipe.RecipeState is RecipeState.Production && Now >= CompletionDate ? RecipeState.Ready : recipe.RecipeState;

    static DateTime Now => ServiceLocator.NowProvider.UtcNow;

    HappyHourInterval? HappyHour => Array.Find(happyHours, hour => hour.Holds(RecipeType, Now));

    public DateTime? GetHappyHourStartDate() => HappyHour?.From;

    public DateTime? GetHappyHourEndDate() => HappyHour?.To;

    public override bool Equals(object? other) => other is ClientConversionRecipe recipe && Identity.SequenceEqual(recipe.Identity);

    public override int GetHashCode() => Identity.Aggregate(0, HashCode.Combine);

    IEnumerable<object> Identity =>
        [RecipeType, Duration, Prize, .. Ingredients.SelectMany(static part => new object[] { part.id, part.qty })];
}
