using Harbinet.Economy;
using static Zivazo.TagMultiplierExtensions;

namespace ZivazoV2;

/// <summary>What the panel at the end of a match shows, and what its buttons do. The local team always comes first.</summary>
public sealed class EndMatchPanelArgs
{
    public int team0score;
    public int team1score;
    public long wonCoins;
    public long wonTokens;
    public Texture? userPic;
    public Texture? playerLeftPic;
    public Texture? playerTopPic;
    public Texture? playerRightPic;
    public PlayerInfo? playerLeftRankInfo;
    public PlayerInfo? playerTopRankInfo;
    public PlayerInfo? playerRightRankInfo;
    public bool win;
    public bool tie;

    /// <summary>The server hasn't taken the result yet.</summary>
    public bool isPrizeLate;

    /// <summary>The server hasn't answered, so the balances are still without the gains.</summary>
    public bool isUnpaid;

    public Action<MultiplierType>? newGameAction;
    public Action? backAction;
    public Action? continueAction;
    public bool hideBack;
    public bool hideNewGame;
    public bool canAffordRematch;

    /// <summary>Replaces the localization key of the button for the next match.</summary>
    public string? buttonKeyOverride;

    public GameTable? table;
    public MatchType matchType;

    /// <summary>The name of the table's material; "NoMaterial" marks a table without a look of its own.</summary>
    public string tableMaterial = "";

    public bool isChampionshipTable;
    public float coinMultiplier = 1;
    public TableMultiplier? tableMultiplier;

    public bool hasFireBonus;
    public float fireBonusPercentage = 1;
    public bool tableHasFireEvent;
    public bool fireStateChange;

    public object? collectibles;
    public RewardAmount[]? ingredients;
    public RewardAmount[]? couponFactory;

    /// <summary>
    /// The flights of the ingredients that have come by the time the counters may change. An answer that comes later brings its own.
    /// </summary>
    public BaseCurrencyAnimationParams[] ingredientFlights = [];

    /// <summary>How many race ingredients the match gave.</summary>
    public long raceIngredient;

    /// <summary>The way to the next table, while there is one.</summary>
    public TablePoints? tablePoints;

    /// <summary>Replaces the prize and everything that the panel shows of it.</summary>
    public void SetMatchPrize(CleanMatchPrize prize)
    {
        MatchPrize = prize;
        ingredients = prize.Ingredients;
        couponFactory = prize.CouponFactory;
        raceIngredient = prize.RaceIngredient;
    }

    public CleanMatchPrize MatchPrize { get; private set; } = new();
}

/// <summary>News for the panel while it is already open.</summary>
public sealed class EndMatchPanelArgsUpdate
{
    public long raceIngredient;
}
