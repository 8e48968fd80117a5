namespace Harbinet.Server.Store;

/// <summary>The chest that comes back every few hours. Its wait is the period of its limit, and a video shortens it once.</summary>
sealed class FreeChest : Feature
{
    public const string Id = "freeChest";

    const string ShortenId = "freeChestShortenDuration";

    /// <summary>As the game's FreeChestSectionController and the text "free_chest_reduce" say.</summary>
    static readonly TimeSpan ShortenedBy = TimeSpan.FromHours(2);

    PurchasableEntry chest = null!;
    PurchasableEntry shorten = null!;

    protected internal override void SetUp(Setup setup)
    {
        var shop = setup.Feature<Shop>();
        setup.Check(() =>
        {
            chest = shop.Find(Id) ?? throw Catalogue.Fault(StoreCatalogue.File, Id, "it is missing");
            shorten = shop.Find(ShortenId) ?? throw Catalogue.Fault(StoreCatalogue.File, ShortenId, "it is missing");
            shorten.IsUnlocked = player => shop.Remaining(player, chest) == 0;
        });
        setup.On<Purchased>(OnPurchased);
    }

    [Call("ConsumeChest")]
    ConsumeChestEventDataOutput Open(Caller player)
    {
        Server.Feature<Checkout>().Sell(player, Id);
        return new();
    }

    void OnPurchased(Purchased purchase)
    {
        if (purchase.Purchasable == shorten)
            purchase.Player.Record<PurchaseCounts>().Shorten(chest, ShortenedBy);
        if (purchase.Purchasable != chest)
            return;
        purchase.Player.Record<PurchaseCounts>().Reset(shorten);
        purchase.Player.Data.Set("lastChest", purchase.Player.Now);
    }
}
