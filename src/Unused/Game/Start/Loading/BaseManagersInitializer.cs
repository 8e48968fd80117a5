using Harbinet.Foundation.Async;

namespace Harbinet.App;

/// <summary>A feature's manager that has nothing to wait for at the start.</summary>
public abstract class BaseManager
{
    public abstract void Initialize();

    public abstract Promise UpdateData();
}

public sealed class BaseManagersInitializer : AppLoadingOperation
{
    public BaseManager[] managers = [];

    public override void Run()
    {
        foreach (var manager in managers)
            manager.Initialize();
        Completed = true;
    }
}
