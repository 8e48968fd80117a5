namespace Harbinet.Foundation;

public interface INowProvider
{
    DateTime LocalNow { get; }
    DateTime UtcNow { get; }
}

/// <summary>The device clock, which the player can turn.</summary>
public class SystemNowProvider : INowProvider
{
    public DateTime LocalNow => DateTime.Now;
    public DateTime UtcNow => DateTime.UtcNow;
}
