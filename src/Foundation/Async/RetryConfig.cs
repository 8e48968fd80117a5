/*
 * Holds an attempt count and a delay as one immutable value, without checking either.
 */
namespace Harbinet.Foundation.Async;

public readonly struct RetryConfig(int maxAttempts, TimeSpan delay)
{
    public int MaxAttempts { get; } = maxAttempts;
    public TimeSpan Delay { get; } = delay;

    public override string ToString() => $"[RetryConfig: MaxAttempts={MaxAttempts}, Delay={Delay}]";
}
