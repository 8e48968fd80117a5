namespace Harbinet.Sorvel;

/// <summary>The clock that the backend's client reads.</summary>
public abstract class ScriptableNowProvider
{
    public abstract DateTime GetUtcNow();
}
