namespace Harbinet.Server;

/// <summary>
/// A reply to a web request that may need long work first. The work runs beside the loop, and what follows from it is a turn again.
/// </summary>
public sealed class SlowReply
{
    SlowReply()
    {
    }

    internal WebReply? Ready { get; private init; }

    internal Func<Func<SlowReply>>? Work { get; private init; }

    internal Func<SlowReply>? Busy { get; private init; }

    internal bool IsExpected { get; private init; }

    public static implicit operator SlowReply(WebReply reply) => new() { Ready = reply };

    /// <param name="work">Touches nothing of the server.</param>
    /// <param name="answer">A later turn.</param>
    /// <param name="busy">Takes the place of both when too much is waiting: the turn that says so, and gives back what was counted.</param>
    /// <param name="isExpected">The sender's line is known for this, and doesn't wait for strangers.</param>
    public static SlowReply After<T>(Func<T> work, Func<T, SlowReply> answer, Func<WebReply> busy, bool isExpected = false) => new()
    {
        Work = () =>
        {
            var result = work();
            return () => answer(result);
        },
        Busy = () => busy(),
        IsExpected = isExpected,
    };
}
