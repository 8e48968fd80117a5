using Harbinet.Restaurant;
using Harbinet.Server.Store;

namespace Harbinet.Server.Restaurant;

/// <summary>
/// The market. Its boxes are filled anew only when the game asks for them after some hours, or pays for it: whoever
/// buys gets the box that was shown.
/// </summary>
sealed class Market : Feature
{
    public const string BoxSale = "fpMarketBox";

    PalaceCatalogue Catalogue => Server.Feature<PalaceCatalogue>();

    Tower Tower => Server.Feature<Tower>();

    MarketEntry Rules => Catalogue.File.market;

    /// <summary>Reloads get dearer until the end of the day.</summary>
    public void BeginDay(ServerData_Market market)
    {
        if (market.LastChanged.Date < Server.Now.Date)
            market.reloadIndex = 0;
        market.reloadTokenCost = Catalogue.Market.GetCostByIndex(market.reloadIndex);
    }

    protected internal override void SetUp(Setup setup) => setup.Check(() =>
    {
        // On a server without real money the last box is like the others.
        if (Catalogue.Market.slots[^1].purchasable != BoxSale)
            return;
        var sales = Server.Feature<PalaceSales>();
        sales.Add(BoxSale, Server.Feature<Shop>().Money(Rules.lastBox.product, Rules.lastBox.tokensInstead),
            player => NextBox(Tower.Of(player).market)?.purchasable == BoxSale,
            player => AddBox(player, Tower.Of(player).market), limit: 1);
    });

    [Call("FP_Market_GetInfo")]
    PalaceAnswer GetInfo(Caller player)
    {
        var market = Tower.Enter(player).market;
        if (Tower.IsOver(market.LastChanged + Catalogue.Market.RefreshDelay))
            Fill(player, market);
        return Tower.Answer(player);
    }

    [Call("FP_Market_BuyIngredient")]
    PalaceAnswer BuyIngredient(Caller player, FP_Market_BuyIngredientEventDataInput request)
    {
        var box = Tower.Enter(player).market.slots.ElementAtOrDefault(request.MarketSlotIndex) ?? throw new Refusal("noSuchBox");
        var price = box.PriceWith(Catalogue.Ingredients.First(ingredient => ingredient._id == box.id).tokenMultiplier)
            ?? throw new Refusal("noSuchBox");
        if (request.Ingredient is { } shown
            && (shown, request.Quantity, request.Price?.id, request.Price?.amount) != (box.id, box.qty, price.id, price.amount))
            throw new Refusal("boxHasChanged") { Toast = "market_box_changed" };
        if (box.purchased)
            throw new Refusal("boxIsSold");
        if (Server.Feature<Pantry>().IsFullForMarket(player))
            throw new Refusal("pantryIsFull");
        player.Wallet.Pay([price], because: "market:" + box.id);
        player.Wallet.Add(box.id, box.qty, because: "market");
        box.purchased = true;
        return Tower.Answer(player);
    }

    [Call("FP_Market_BuySlot")]
    PalaceAnswer BuySlot(Caller player)
    {
        var market = Tower.Enter(player).market;
        if (NextBox(market) is not { costs: [_, ..] costs })
            throw new Refusal("noBoxToBuy");
        player.Wallet.Pay(costs, because: "marketBox");
        AddBox(player, market);
        return Tower.Answer(player);
    }

    [Call("FP_Market_Reload")]
    PalaceAnswer Reload(Caller player)
    {
        var market = Tower.Enter(player).market;
        BeginDay(market);
        player.Wallet.Pay([Amounts.Cost(Goods.Tokens, market.reloadTokenCost)], because: "marketReload");
        Fill(player, market);
        market.reloadIndex++;
        return Tower.Answer(player);
    }

    MarketSlot? NextBox(ServerData_Market market) => Catalogue.Market.slots.ElementAtOrDefault(Rules.freeBoxes + market.boughtSlots);

    /// <summary>The others stay as they are.</summary>
    void AddBox(Caller player, ServerData_Market market)
    {
        market.boughtSlots++;
        if (market.slots.Count > 0)
            market.slots.Add(Draw(player, market.slots));
    }

    void Fill(Caller player, ServerData_Market market)
    {
        BeginDay(market);
        market.slots = [];
        while (market.slots.Count < Rules.freeBoxes + market.boughtSlots)
            market.slots.Add(Draw(player, market.slots));
        market.LastChanged = Server.Now;
    }

    /// <summary>An ingredient that no other box has, while there are any.</summary>
    ServerData_Slot Draw(Caller player, List<ServerData_Slot> others)
    {
        var wanted = Server.Feature<Pantry>().Wanted(player);
        var id = Server.Chance.Pick(
            [.. wanted.Except(others.Select(box => box.id)).DefaultIfEmpty(wanted[Server.Chance.Next(wanted.Length)])], _ => 1);
        var count = Server.Chance.Next(Rules.least, Rules.most + 1);
        var coins = count * Catalogue.Ingredients.First(ingredient => ingredient._id == id).marketValue[0].amount;
        return new()
        {
            id = id,
            qty = count,
            slotCosts = [Server.Chance.NextDouble() < Rules.pricedInTokens
                ? Amounts.Cost(Goods.Tokens, (coins + PalaceCatalogue.CoinsPerToken - 1) / PalaceCatalogue.CoinsPerToken)
                : Amounts.Cost(Goods.Coins, coins)],
        };
    }
}
