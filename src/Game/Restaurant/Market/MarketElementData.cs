using Harbinet.Economy;

namespace Harbinet.Restaurant;

/// <summary>What a place on the market's shelves shows: a box, or the offer of one more.</summary>
/// <param name="SlotIndex">The place of the market's box that it stands for.</param>
public abstract record GenericMarketElementData(int SlotIndex)
{
    /// <summary>None for what can't be bought.</summary>
    public abstract Currency? CurrencyCost { get; }

    /// <summary>Names it in analytics.</summary>
    public abstract string MarketElementID { get; }
}

/// <summary>A box of one ingredient.</summary>
public sealed record IngredientBoxData(string ID, int Quantity, int SlotIndex, bool Purchased, PaymentAmount[] SlotCosts)
    : GenericMarketElementData(SlotIndex)
{
    public IngredientBoxData(ServerData_Slot slot, int slotIndex) : this(slot.id, slot.qty, slotIndex, slot.purchased, slot.slotCosts) { }

    public override string MarketElementID => "Ingredient Box";

    public PaymentAmount? Price =>
        new ServerData_Slot { slotCosts = SlotCosts }.PriceWith(ServiceLocator.FoodPalaceManager.GetIngredientTokenMultiplier(ID));

    public override Currency? CurrencyCost =>
        Price is { } price ? new(price.id.Contains("coins") ? CurrencyType.Coins : CurrencyType.Tokens, price.amount) : null;
}

/// <summary>The offer of one more box, for tokens or, with a purchasable, for money.</summary>
/// <param name="OnComplete">After a purchase with money.</param>
public sealed record BuyableMarketSlotData(int SlotIndex, long TokenCost, string VgShortCode = "", Action? OnComplete = null)
    : GenericMarketElementData(SlotIndex)
{
    public BuyableMarketSlotData(int slotIndex, string vgShortCode, Action onComplete) : this(slotIndex, 0, vgShortCode, onComplete) { }

    public bool IsIap => VgShortCode.Length > 0;

    public override Currency CurrencyCost => new(CurrencyType.Tokens, TokenCost);

    public override string MarketElementID => "Market Slot";
}

/// <summary>A place in a row of the shelves.</summary>
public enum BoxPosition { Left, Center, Right, Invalid }

public enum SlotType { Ingredient, Slot }
