using Harbinet.Zivazo.Core.Rules;

namespace Zivazo;

/// <summary>The rewards that the server promises, and later grants, for each outcome of a match.</summary>
public sealed class CurrentMatchPrize
{
    public RewardAmount[]? win;
    public RewardAmount[]? tie;
    public RewardAmount[]? lose;

    /// <summary>Nothing where the match doesn't count for the next table.</summary>
    public TablePoints? tablePoints;

    public RewardAmount[]? Win => win;
    public RewardAmount[]? Tie => tie;
    public RewardAmount[]? Lose => lose;

    public CleanMatchPrize this[MatchResult result] => new(result switch
    {
        MatchResult.Won => win,
        MatchResult.Lost => lose,
        _ => tie,
    });
}

/// <summary>How far the player had come to the next table when the match began, and what its end will add.</summary>
public sealed class TablePoints
{
    public long collected;
    public long needed;
    public long forVictory;
    public long otherwise;

    public long For(MatchResult result) => result switch
    {
        MatchResult.Won => forVictory,
        MatchResult.Unfinished => 0,
        _ => otherwise,
    };
}

/// <summary>One outcome's rewards, sorted by what they are.</summary>
public sealed class CleanMatchPrize
{
    public CleanMatchPrize() : this(null) { }

    public CleanMatchPrize(RewardAmount[]? rewards)
    {
        if (rewards is null)
            return;
        Coins = Exactly(rewards, "currency.coins");
        Tokens = Exactly(rewards, "currency.tokens");
        AdventureScore = (int)Of(rewards, "adventure.score");
        MonthlyPassPoints = (int)Of(rewards, "currency.passPoints");
        CouponFactory = StartingWith(rewards, "items.couponFactory");
        Ingredients = StartingWith(rewards, "currency.ingredient");
        PartialLowTicketGained = Of(rewards, "currency.partial.ScratchTicketLow");
        ClubChestPoints = Of(rewards, "clubChestPoint");
        RaceIngredient = Of(rewards, "horseRace.donation");
        ChampionshipPoints = Of(rewards, "league.coinPoint");
        ClubSwords = Exactly(rewards, "currency.clubWarSword");
        HorseRaceSpecialIngredient = Exactly(rewards, "items.horseRaceIngredient");
    }

    public long Coins { get; set; }
    public long Tokens { get; set; }
    public int AdventureScore { get; set; }
    public int MonthlyPassPoints { get; set; }
    public RewardAmount[]? CouponFactory { get; set; }
    public RewardAmount[]? Ingredients { get; set; }
    public long PartialLowTicketGained { get; set; }
    public long ClubChestPoints { get; set; }
    public long RaceIngredient { get; set; }
    public long ChampionshipPoints { get; set; }
    public long ClubSwords { get; set; }
    public long HorseRaceSpecialIngredient { get; set; }

    static long Exactly(RewardAmount[] rewards, string id) => Array.Find(rewards, reward => reward.id == id)?.amount ?? 0;

    static long Of(RewardAmount[] rewards, string id) =>
        (Array.Find(rewards, reward => reward.id == id)
            ?? Array.Find(rewards, reward => reward.id.StartsWith(id, StringComparison.Ordinal)))?.amount ?? 0;

    static RewardAmount[] StartingWith(RewardAmount[] rewards, string id) =>
        Array.FindAll(rewards, reward => reward.id.StartsWith(id, StringComparison.Ordinal));
}

/// <summary>The ingredients of a match, with a text form for logs.</summary>
public sealed class FoodPalaceMatchPrize
{
    public FoodPalaceIngredientPrize[]? ingredients;

    public override string ToString() =>
        "[FoodPalaceMatchPrize] ingredients: "
        + (ingredients is null ? " NULL" : string.Concat(ingredients.Select(static it => $"{it.id}x{it.qty} ")));
}

public sealed record FoodPalaceIngredientPrize(string id = "", int qty = 0);
