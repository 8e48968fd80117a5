using Harbinet.Engine;

namespace Zivazo;

/// <summary>A step of the start-up. It does its work in <see cref="Run"/> and ends by setting <see cref="Completed"/>.</summary>
public abstract class AppLoadingOperation : Component
{
    bool _completed;

    public bool Completed
    {
        get => _completed;
        set
        {
            if (value && !_completed)
                Log.Info($"[AppLoadingOperation] END: {Name}");
            _completed = value;
        }
    }

    public abstract void Run();
}
