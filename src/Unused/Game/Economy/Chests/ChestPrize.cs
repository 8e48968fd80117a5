namespace Harbinet.NewHome.RedeemChestPanel;

/// <summary>A prize with its own picture and its own way to write the quantity.</summary>
public sealed record ChestPrize(string ShortCode, Sprite? Sprite, long Quantity, float Scale, Func<long, string?>? QuantityToText = null)
{
    public ChestPrize(ChestPrize prize, long quantity)
        : this(prize.ShortCode, prize.Sprite, quantity, prize.Scale, prize.QuantityToText) { }

    public string Text => QuantityToText?.Invoke(Quantity) ?? CoreEngineFormatter.FormatNumber(Quantity);
}
