using Harbinet.Billing;
using Zivazo;

namespace Harbinet.Sorvel.Purchasing;

/// <summary>One thing for sale, as it stands for one player.</summary>
public sealed class PurchasableInstance : SaleInstance
{
    public PaymentAmount[]? costs;
    public RewardAmount[]? rewards;

    /// <summary>The server forbids buying it now.</summary>
    public bool locked;

    /// <summary>The id without its variant, which follows the last "@".</summary>
    public string Key => KeyOf(id);

    public PaymentAmount[] Costs => costs ?? [];

    public RewardAmount[] Rewards => rewards ?? [];

    public bool IsLocked => locked;

    /// <summary>The billing's product of a real-money purchasable, once somebody has asked the purchasing service for it.</summary>
    public Product? Product { get; set; }

    public static string KeyOf(string id) => id.LastIndexOf('@') is >= 0 and var mark ? id[..mark] : id;

    public bool IsAvailable(DateTime now) => !locked && IsOnSale(now);

    /// <summary>Begins a new period without asking the server.</summary>
    public PurchasableInstance ResetExpiration()
    {
        (remaining, expire, _expire) = (limit, "", default);
        return this;
    }

    public bool IsCurrency() => Array.Exists(Costs, cost => cost.IsCurrency());

    public bool IsItem() => Array.Exists(Costs, cost => cost.IsItem());

    public bool IsIap() => Costs is [var only] && only.IsIap();

    public bool IsVideo() => Costs is [var only] && only.IsVideo();

    public bool IsFree() => Costs is [] || Costs is [var only] && only.IsFree();

    public class PurchasableProperties;

    public class PurchasableOfferProperties : PurchasableProperties
    {
        public float discount;

        public float Discount => discount;
    }
}
