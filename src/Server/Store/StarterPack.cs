namespace Harbinet.Server.Store;

/// <summary>What a new player begins with. Whoever has taken it isn't sent back to the lesson.</summary>
sealed class StarterPack : Feature
{
    public const string Id = "starterPack";

    protected internal override void SetUp(Setup setup) => setup.On<Purchased>(purchase =>
    {
        if (purchase.Purchasable.id == Id)
            purchase.Player.Data.Set("matchTutorialDone", true);
    });

    [Call("StarterPack")]
    StarterPackEventDataOutput Claim(Caller player)
    {
        Server.Feature<Checkout>().Sell(player, Id);
        return new();
    }
}
