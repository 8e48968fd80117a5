using Harbinet.Foundation;
using Harbinet.Protocol;

namespace Harbinet.Robots;

/// <summary>A robot's call, and in time what came of it.</summary>
public sealed class RobotCall(Envelope request)
{
    Action<RobotCall>? then;

    public Envelope Request => request;

    public Envelope? Reply { get; private set; }

    public bool IsDone => Reply is not null;

    /// <summary>Why the call was not carried out; null when it was answered.</summary>
    public CallFailure? Failure => Reply?.Kind == EnvelopeKind.Failure ? RecordJson.Read<CallFailure>(Reply.Payload) : null;

    /// <summary>The id of the answer's fatal "error"; null when it has none.</summary>
    public string? Refusal =>
        Reply?.Kind == EnvelopeKind.Answer && RecordJson.Read<Refused>(Reply.Payload).error is { isFatal: true } error ? error.id : null;

    public bool Succeeded => Reply?.Kind == EnvelopeKind.Answer && Refusal is null;

    /// <exception cref="InvalidOperationException">The call failed or was refused.</exception>
    public T Answer<T>() => Succeeded
        ? RecordJson.Read<T>(Reply!.Payload) : throw new InvalidOperationException($"{request.Name} came to {Reply?.Payload ?? "nothing"}");

    /// <summary>What to do when it is done, however it went.</summary>
    public void Then(Action<RobotCall> next) => then = next;

    internal void End(Envelope reply)
    {
        Reply = reply;
        then?.Invoke(this);
    }

    sealed record Refused(Error? error);

    sealed record Error(string id, bool isFatal);
}
