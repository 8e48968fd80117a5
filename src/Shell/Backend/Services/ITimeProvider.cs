namespace Zivazo;

public interface ITimeProvider
{
    DateTime GetUtcNow();
}

/// <summary>The device's clock.</summary>
public sealed class UtcNowTimeProvider : ITimeProvider
{
    public DateTime GetUtcNow() => DateTime.UtcNow;
}
