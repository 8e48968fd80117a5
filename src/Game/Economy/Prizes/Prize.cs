using Harbinet.NewHome.RedeemChestPanel;

namespace Harbinet.Economy;

/// <summary>One reward as screens show it.</summary>
public class Prize(string id)
{
    /// <summary>A plain currency has lost its family here: "currency.coins" is "coins".</summary>
    public string Id { get; set; } = id;

    public long Amount { get; set; }

    public Sprite? Sprite { get; set; }

    public float Scale { get; set; } = 0.35f;

    public RedeemableType RedeemableType { get; set; }

    /// <summary>For prizes that aren't counted in pieces.</summary>
    public Func<long, string>? QuantityDescription { get; set; }

    public string Text => QuantityDescription?.Invoke(Amount) ?? CoreEngineFormatter.FormatNumber(Amount);

    public override string ToString() => $"{Id}: {Amount}; ";
}

/// <summary>What a prize id begins with.</summary>
public enum FamilyType
{
    Currency, Items, Collectibles, Avatar, Emoji, NoAds, RandomIngredient,
    RaceIngredient, HorseRace, League, CoinsFever, TableUnlock, RandomCollectible,
}

/// <summary>What follows "items." in a prize id.</summary>
public enum ItemType
{
    Medals, Coins_Booster, Emoji, Avatar, Coins_Placeholder, Tokens_Placeholder, Tokens, Coins, DoubleMatchCoins, MonthlyCoins,
    HorseRaceIngredient, HayBooster,
}
