using Harbinet.Sorvel.Purchasing;

namespace Zivazo.StoreV2;

public enum SectionType
{
    UNKNOWN,
    OFFER,
    COOK,
    BUNDLE,
    COINS,
    TOKENS,
    FREECHEST,
    COLLECTIBLES,
    COUPONS,
    HOME,
    MONTHLY_STARS,
    EXPRESSTICKET
}

public static class SectionTypes
{
    /// <summary>By its name in any case; <see cref="SectionType.UNKNOWN"/> for any other text.</summary>
    public static SectionType Named(string? name) =>
        Enum.GetValues<SectionType>().FirstOrDefault(type => type.ToString().Equals(name, StringComparison.OrdinalIgnoreCase));
}

/// <summary>Opens "StoreV3Panel" scrolled to a section.</summary>
public sealed record StoreTargetSection(SectionType Section) : ISceneContext;

/// <summary>Opens "HomeOfferPopup" on an offer. When that is left for good, exactly one of the two actions is called.</summary>
public sealed record HomeOfferSceneContext(ContainerInstance? Container, Action? OnRefuse = null, Action? OnPurchaseComplete = null)
    : IEndingContext
{
    bool hasSold;

    public void NoteSale() => hasSold = true;

    public void OnLeft() => (hasSold ? OnPurchaseComplete : OnRefuse)?.Invoke();
}
