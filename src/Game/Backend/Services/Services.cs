namespace Zivazo;

/// <summary>Makes one service, and knows whether it can.</summary>
public interface IServiceProvider
{
    /// <summary>The interface by which the service is asked for.</summary>
    Type ServiceType { get; }

    bool CanGet();

    /// <summary>Whether the service was made already.</summary>
    bool Exists();

    /// <summary>Lets the service go; the next one who asks gets a new one.</summary>
    void TearDown();
}

public interface IServiceProvider<out T> : IServiceProvider where T : class
{
    T Get();
}

/// <summary>The one way to the backend's services: each is found by its interface.</summary>
public static class Services
{
    static readonly Dictionary<Type, IServiceProvider> _serviceProviders = [];

    /// <summary>Takes the place of an earlier provider of the same service, which is torn down.</summary>
    public static void Register(IServiceProvider serviceProvider)
    {
        Remove(serviceProvider.ServiceType);
        _serviceProviders.Add(serviceProvider.ServiceType, serviceProvider);
    }

    public static bool Remove(Type serviceType)
    {
        if (!_serviceProviders.TryGetValue(serviceType, out var provider))
            return false;
        provider.TearDown();
        return _serviceProviders.Remove(serviceType);
    }

    /// <summary>Whether the service is there or can be made now.</summary>
    public static bool CanGet<T>() where T : class => _serviceProviders.TryGetValue(typeof(T), out var provider) && provider.CanGet();

    public static T Get<T>() where T : class
    {
        if (!_serviceProviders.TryGetValue(typeof(T), out var provider))
            throw new ArgumentException($"No provider is registered for the service {typeof(T).Name}.");
        if (!provider.CanGet())
            throw new ArgumentException($"The provider of the service {typeof(T).Name} can't give it yet.");
        return ((IServiceProvider<T>)provider).Get() ?? throw new ArgumentException($"The provider of the service {typeof(T).Name} gave nothing.");
    }
}
