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

/// <summary>The base of providers that are no scene components.</summary>
public abstract class ScriptableService : IServiceProvider
{
    public abstract Type ServiceType { get; }

    public virtual bool CanGet() => true;

    public virtual bool Exists() => true;

    public virtual void TearDown() { }
}

public abstract class ScriptableService<T> : ScriptableService, IServiceProvider<T> where T : class
{
    public override Type ServiceType => typeof(T);

    public abstract T Get();
}

/// <summary>Makes its service when it is first asked for.</summary>
public abstract class LazyScriptableService<T> : ScriptableService<T> where T : class
{
    protected T? instance;

    public override bool Exists() => instance is not null;

    public override T Get() => instance ??= CreateInstance();

    public override void TearDown() => instance = null;

    protected abstract T CreateInstance();
}

/// <summary>Makes its service with a function. The tear-down action runs only for a service that was made.</summary>
public sealed class DefaultServiceProvider<T>(Func<T>? factory, Action<T>? tearDown = null) : LazyScriptableService<T> where T : class
{
    public override bool CanGet() => factory is not null;

    public override void TearDown()
    {
        if (instance is not null)
            tearDown?.Invoke(instance);
        base.TearDown();
    }

    protected override T CreateInstance() => factory!();
}
