using Harbinet.Restaurant;

namespace Harbinet.Server.Restaurant;

/// <summary>
/// Hiring and moving the cooks; what they cook begins in <see cref="Tower"/>. Either is bought first and placed by a second call, so a
/// credit lies between the two. One that was left lying is settled when the game next asks for the tower.
/// </summary>
sealed class Cooks : Feature
{
    public const string MoveSale = "fpMoveCook";

    PalaceCatalogue Catalogue => Server.Feature<PalaceCatalogue>();

    Tower Tower => Server.Feature<Tower>();

    /// <param name="number">From 1.</param>
    public static string SaleOfCook(int number) => $"fpCook{number}";

    public void SettleCredits(Caller player)
    {
        var (palace, credits) = (Tower.Of(player), player.Record<CookCredits>());
        if (credits.hasCook && IdleFloor() is { } idle)
        {
            palace.cooks.Add(new() { id = idle });
            credits.hasCook = false;
        }

        // Nobody can call a cook away from a floor that has left the catalogue.
        foreach (var cook in palace.cooks.Where(cook => Catalogue.Floors.GetById(cook.id) is null))
            cook.id = IdleFloor() ?? cook.id;
        player.Wallet.Grant(credits.movePrice.Select(cost => Amounts.Reward(cost.id, cost.amount)), because: "cookNotMoved");
        credits.movePrice = [];

        string? IdleFloor() => Tower.OpenFloors(player).FirstOrDefault(floor => !HasCook(palace, floor.ConfigId))?.ConfigId;
    }

    protected internal override void SetUp(Setup setup) => setup.Check(() =>
    {
        var sales = Server.Feature<PalaceSales>();
        foreach (var (index, tokens) in Catalogue.File.cooks.tokens.Index())
            sales.Add(SaleOfCook(index + 1), tokens == 0 ? [] : [Amounts.Cost(Goods.Tokens, tokens)],
                player => CanHire(player, index), player => player.Record<CookCredits>().hasCook = true, limit: 1);
        PaymentAmount[] price = [Amounts.Cost(Goods.Coins, Catalogue.File.cooks.move)];
        sales.Add(MoveSale, price, CanPayMove, player => player.Record<CookCredits>().movePrice = price);
    });

    static bool HasCook(ServerData_FoodPalace palace, string floorId) => palace.cooks.Exists(cook => cook.id == floorId);

    static bool CanPayMove(Caller player) => Tower.Of(player).cooks.Count > 0 && player.Record<CookCredits>().movePrice is [];

    bool CanHire(Caller player, int index) =>
        Tower.Of(player).cooks.Count == index && index < Tower.OpenFloors(player).Count() && !player.Record<CookCredits>().hasCook;

    [Call("FP_AddCook")]
    PalaceAnswer AddCook(Caller player, FP_AddCookEventDataInput request)
    {
        var (palace, credits) = (Tower.Enter(player), player.Record<CookCredits>());
        RequireIdleFloor(palace, request.FloorId);
        // The tutorial brings the first cook without a purchase.
        if (!credits.hasCook && palace.cooks.Count > 0)
            throw new Refusal("noCookHired");
        credits.hasCook = false;
        palace.cooks.Add(new() { id = request.FloorId });
        return Tower.Answer(player);
    }

    [Call("FP_MoveCook")]
    PalaceAnswer MoveCook(Caller player, FP_MoveCookEventDataInput request)
    {
        var (palace, credits) = (Tower.Enter(player), player.Record<CookCredits>());
        RequireIdleFloor(palace, request.FloorId);
        if (palace.cooks.Find(hired => hired.id == request.OriginId) is not { } cook)
            throw new Refusal("noCook");
        if (Tower.OpenFloor(palace, request.OriginId).recipes is [{ state: not ServerData_Recipe.Idle }, ..])
            throw new Refusal("cookIsBusy");
        if (credits.movePrice is [])
            throw new Refusal("moveNotPaid");
        credits.movePrice = [];
        cook.id = request.FloorId;
        return Tower.Answer(player);
    }

    void RequireIdleFloor(ServerData_FoodPalace palace, string floorId)
    {
        if (HasCook(palace, Tower.OpenFloor(palace, floorId).id))
            throw new Refusal("floorHasCook");
    }

    /// <summary>Paid, and not placed yet.</summary>
    sealed class CookCredits
    {
        public bool hasCook;

        /// <summary>Given back if no cook is moved.</summary>
        public PaymentAmount[] movePrice = [];
    }
}
