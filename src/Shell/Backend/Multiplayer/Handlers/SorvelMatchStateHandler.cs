/*
 * Wraps the two task-based handlers of a match's end and offers them through the promise
 * interfaces as well as the task interfaces. It holds no state of its own: properties and event
 * subscriptions go straight through to the inner handlers. Where both kinds of interface have a
 * member of the same name but another return type, the public one gives a promise and the explicit
 * one the inner task.
 */
using Harbinet.Foundation;
using Harbinet.Foundation.Async;
using Harbinet.Multiplayer.Transport;

namespace Harbinet.Multiplayer.Handlers;

/// <summary>The awaitable handlers of a match's end in promises, and as they are.</summary>
public sealed class SorvelMatchStateHandler(
    IMatchStateHandlerAsync _matchStateHandlerImplementation, IMatchOverHandlerAsync _matchOverHandlerImplementation)
    : IMatchStateHandler, IMatchOverHandler, IMatchStateHandlerAsync, IMatchOverHandlerAsync
{
    public event EventHandler<SingleEventArgs<int>>? RematchCountdown
    {
        // Subscribers are attached to the inner handler itself, so the sender they get is whatever
        // it passes, not this wrapper.
        add => _matchOverHandlerImplementation.RematchCountdown += value;
        remove => _matchOverHandlerImplementation.RematchCountdown -= value;
    }

    public event EventHandler<ISorvelMatchState>? RestoreMoveRequested
    {
        add => _matchStateHandlerImplementation.RestoreMoveRequested += value;
        remove => _matchStateHandlerImplementation.RestoreMoveRequested -= value;
    }

    public MatchState CurrentState => _matchStateHandlerImplementation.CurrentState;
    public IReadOnlyDictionary<string, string> RematchParties => _matchStateHandlerImplementation.RematchParties;
    public bool Alive => _matchOverHandlerImplementation.Alive;
    public Promise<bool> RematchReady => _matchOverHandlerImplementation.RematchReady.AsPromise();

    Task<bool> IMatchOverHandlerAsync.RematchReady => _matchOverHandlerImplementation.RematchReady;

    /// <summary>
    /// Drops the handler that the inner task yields and gives this wrapper instead, so the caller
    /// can go on with promises.
    /// </summary>
    public Promise<IMatchOverHandler> EndMatch(int rematchTimeout) =>
        _matchStateHandlerImplementation.EndMatch(rematchTimeout).AsPromise().Then(IMatchOverHandler (_) => this);

    public Promise<bool> AskRematch() => _matchOverHandlerImplementation.AskRematch().AsPromise();

    Task<IMatchOverHandlerAsync> IMatchStateHandlerAsync.EndMatch(int rematchTimeout) =>
        _matchStateHandlerImplementation.EndMatch(rematchTimeout);

    Task<bool> IMatchOverHandlerAsync.AskRematch() => _matchOverHandlerImplementation.AskRematch();

    public void Dispose()
    {
        // Both may be the same object, as SorvelMatchStateHandlerAsync has both interfaces; its
        // Dispose can run twice without a second effect.
        _matchStateHandlerImplementation.Dispose();
        _matchOverHandlerImplementation.Dispose();
    }
}
