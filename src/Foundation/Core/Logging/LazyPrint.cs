namespace Harbinet.Foundation;

/// <summary>A costly piece of a log line, worked out only by a logger that really writes it. Its text form never throws.</summary>
public sealed class LazyPrint(Func<object?>? factory, string? fallback = null)
{
    public LazyPrint(object? value, string? fallback = null) : this(() => value, fallback) { }

    public Func<object?>? Factory { get; } = factory;
    public string Fallback { get; } = fallback ?? "(null)";

    public override string ToString()
    {
        try
        {
            return Factory?.Invoke()?.ToString() ?? Fallback;
        }
        catch (Exception error)
        {
            return error.ToString();
        }
    }
}
