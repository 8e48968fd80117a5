/*
 * Declares the contract for showing a banner by its type, LOBBY being the one type defined.
 */
namespace Harbinet.Ads;

public enum BannerType
{
    LOBBY,
}

/// <summary>Shows advertising banners.</summary>
public interface IBannerService
{
    void ShowBanner(BannerType type);
}
