namespace Harbinet.Sorvel;

/// <summary>The clock that the backend's client reads.</summary>
public abstract class ScriptableNowProvider : ITimeProvider
{
    public abstract DateTime GetUtcNow();
}
