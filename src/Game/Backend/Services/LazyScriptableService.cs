namespace Zivazo;

/// <summary>Makes its service when it is first asked for.</summary>
public abstract class LazyScriptableService<T> : IServiceProvider<T> where T : class
{
    protected T? instance;

    public Type ServiceType => typeof(T);

    public bool CanGet() => true;

    public bool Exists() => instance is not null;

    public T Get() => instance ??= CreateInstance();

    public virtual void TearDown() => instance = null;

    protected abstract T CreateInstance();
}
