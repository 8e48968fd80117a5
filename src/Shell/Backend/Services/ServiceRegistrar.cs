using IServiceProvider = Zivazo.IServiceProvider;

namespace Harbinet.Backend;

/// <summary>Keeps its providers in <see cref="Services"/> for as long as its object lives.</summary>
public sealed class ServiceRegistrar : Component
{
    /// <summary>Makes every service at once: those that listen to the server must be there before the first login.</summary>
    public bool forceServiceCreation;

    [Implements(typeof(IServiceProvider))]
    public object[] services = [];

    protected override void OnWakeUp()
    {
        foreach (var provider in services.OfType<IServiceProvider>())
            Services.Register(provider);
        if (!forceServiceCreation)
            return;
        foreach (var provider in services.OfType<IServiceProvider<object>>())
            if (provider.CanGet())
                provider.Get();
    }

    /// <summary>Last first, so that each service still finds those on which it was built.</summary>
    protected override void OnDestroy()
    {
        foreach (var provider in services.OfType<IServiceProvider>().Reverse())
            ExceptionHandler.Guard(() => Services.Remove(provider));
    }
}
