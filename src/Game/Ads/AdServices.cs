namespace Harbinet.Ads;

public static class AdServices
{
    public static object[] Providers() =>
    [
        AdConsentInitializer.Provider(),
        new ZivazoAdMediationServiceProvider(),
        new ZivazoBannerServiceProvider(),
    ];

    /// <summary>
    /// Attribution exists as soon as it is registered, and consent must be there before: so it gets a later registrar of its own.
    /// </summary>
    public static void RegisterAttribution(SceneObject holder) =>
        holder.AddComponent<ServiceRegistrar>(registrar => registrar.services = [holder.AddComponent<AttributionManager>()]);
}
