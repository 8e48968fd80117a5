namespace Zivazo;

/// <summary>The one way to the backend's services: each is found by its interface.</summary>
public static class Services
{
    static readonly OrderedDictionary<Type, IServiceProvider> _serviceProviders = [];

    /// <summary>Takes the place of an earlier provider of the same service, which is torn down.</summary>
    public static void Register(IServiceProvider serviceProvider, bool overrideExisting = true)
    {
        var type = serviceProvider.ServiceType;
        if (!overrideExisting && IsRegistered(type))
            throw new ArgumentException($"Service of type {type.Name} is already registered");
        Remove(type);
        _serviceProviders.Add(type, serviceProvider);
    }

    public static void RegisterFactory<T>(Func<T> factory, Action<T>? tearDown = null, bool overrideExisting = true) where T : class =>
        Register(new DefaultServiceProvider<T>(factory, tearDown), overrideExisting);

    public static void RegisterInstance<T>(T instance, Action<T>? tearDown = null, bool overrideExisting = true) where T : class =>
        RegisterFactory(() => instance, tearDown, overrideExisting);

    public static bool IsRegistered(Type serviceType) => _serviceProviders.ContainsKey(serviceType);

    public static bool IsRegistered<T>() where T : class => IsRegistered(typeof(T));

    /// <summary>Whether the service was made already.</summary>
    public static bool Exists(Type serviceType) => _serviceProviders.TryGetValue(serviceType, out var provider) && provider.Exists();

    public static bool Exists<T>() where T : class => Exists(typeof(T));

    /// <summary>Whether the service is there or can be made now.</summary>
    public static bool CanGet(Type serviceType) => _serviceProviders.TryGetValue(serviceType, out var provider) && provider.CanGet();

    public static bool CanGet<T>() where T : class => CanGet(typeof(T));

    public static T Get<T>() where T : class
    {
        if (!_serviceProviders.TryGetValue(typeof(T), out var provider))
            throw new ArgumentException($"No Service provider of type {typeof(T).Name} found");
        if (!provider.CanGet())
            throw new ArgumentException($"Service provider for type {typeof(T).Name} cannot get a service instance");
        return ((IServiceProvider<T>)provider).Get() ?? throw new ArgumentException($"Service of type {typeof(T).Name} is null");
    }

    /// <summary>Never makes the service: the way to it while the game shuts down.</summary>
    public static T? GetIfExists<T>() where T : class => Exists<T>() ? Get<T>() : null;

    public static T? GetIfRegistered<T>() where T : class => IsRegistered<T>() ? Get<T>() : null;

    public static bool Remove(Type serviceType, bool tearDown = true) =>
        _serviceProviders.TryGetValue(serviceType, out var provider) && Remove(provider, tearDown);

    public static bool Remove<T>(bool tearDown = true) where T : class => Remove(typeof(T), tearDown);

    /// <summary>Removes this very provider; another that has taken its place stays.</summary>
    public static bool Remove(IServiceProvider serviceProvider, bool tearDown = true)
    {
        if (!_serviceProviders.TryGetValue(serviceProvider.ServiceType, out var registered)
            || !ReferenceEquals(registered, serviceProvider))
            return false;
        if (tearDown)
            serviceProvider.TearDown();
        return _serviceProviders.Remove(serviceProvider.ServiceType);
    }

    public static void RemoveAll(bool tearDown = true)
    {
        if (tearDown)
            foreach (var provider in _serviceProviders.Values.ToArray())
                provider.TearDown();
        _serviceProviders.Clear();
    }
}
