/*
 * Translates between typed moves and the match messages of the multiplayer service. Send
 * serializes a move and passes it to the service. An incoming message goes through Read to
 * OnArrived, where a subclass may hold it back, and reaches MoveReceived through Deliver; a
 * rejected one goes from Read straight to MoveRejected. Handlers listen from construction until
 * Dispose. SorvelMoveHandler wraps such a handler for callers that work with promises.
 */
using Harbinet.Foundation;
using Harbinet.Foundation.Async;
using Harbinet.Multiplayer.Transport;
using Harbinet.Protocol.Matches;

namespace Harbinet.Multiplayer.Handlers;

public interface IMoveHandlerAsync<T> : IDisposable
{
    /// <param name="reliable">Nothing for the handler's own habit.</param>
    Task Send(T move, bool? reliable = null);

    event EventHandler<SingleEventArgs<T>>? MoveReceived;
    event EventHandler<SingleEventArgs<T>>? MoveRejected;
    void ConfirmAllMoveReceived(int upTo);
}

/// <summary>Turns the messages of one code into moves and back.</summary>
public abstract class SorvelMoveHandlerAsync<T> : IMoveHandlerAsync<T> where T : Move
{
    protected static readonly ILogger Log = LogManager.GetLogger("MoveHandler");

    protected readonly ISorvelMultiplayerService _multiplayer;
    readonly long requestOpCode;
    readonly bool reliable;

    protected SorvelMoveHandlerAsync(OpCodeGroup group, bool reliable, ISorvelMultiplayerService multiplayer)
    {
        // The same code marks outgoing moves and picks out incoming ones, so a chat handler and a
        // game action handler can share one service.
        requestOpCode = OpCode.From(group, OpCode.Direction.ClientToServer, OpCode.Type.Request);
        this.reliable = reliable;
        _multiplayer = multiplayer;
        // Messages may arrive from here on, before a subclass's constructor body has run. Its
        // field initializers have run by then, so state that OnArrived needs belongs there.
        _multiplayer.ReceivedMatchState += MultiplayerOnReceivedMatchState;
        _multiplayer.MessageRejected += OnMessageRejected;
    }

    public event EventHandler<SingleEventArgs<T>>? MoveReceived;
    public event EventHandler<SingleEventArgs<T>>? MoveRejected;

    /// <summary>
    /// An override must call this one, or the service keeps the handler alive and goes on feeding
    /// it messages.
    /// </summary>
    public virtual void Dispose()
    {
        _multiplayer.ReceivedMatchState -= MultiplayerOnReceivedMatchState;
        _multiplayer.MessageRejected -= OnMessageRejected;
    }

    /// <summary>
    /// Raises no MoveReceived itself: a move shows up there only when a message with it comes in
    /// from the service.
    /// </summary>
    public Task Send(T move, bool? reliable = null)
    {
        Log.Debug("[MOVE HANDLER] sending {0}", move);
        return _multiplayer.SendMatchStateAsync(requestOpCode, Serialize(move), reliable: reliable ?? this.reliable);
    }

    /// <summary>The server keeps every move of a match, so there is nothing to let go of.</summary>
    public void ConfirmAllMoveReceived(int upTo) => Log.Verbose("[MOVE HANDLER] taken up to {0}", upTo);

    protected abstract ISorvelData Serialize(T move);

    /// <summary>
    /// Must read the positions that Serialize wrote, and report unreadable data with a
    /// FormatException, the only exception that Read turns into a skipped message.
    /// </summary>
    protected abstract T Deserialize(ISorvelData data, Player? sender);

    /// <summary>
    /// The hook for ordering. An override may call Deliver later, several times or not at all, as
    /// the one for game actions does to keep their ids in sequence.
    /// </summary>
    protected virtual void OnArrived(T move) => Deliver(move);

    protected void Deliver(T move)
    {
        Log.Debug("[MOVE HANDLER] Processing move: {0}", move);
        ExceptionHandler.Guard(() => MoveReceived.InvokeNotifyIfLost(this, new SingleEventArgs<T>(move), "MoveHandler.MoveReceived"));
    }

    /// <summary>Writes the move's text at the position, and its bytes at the next.</summary>
    protected static ISorvelData Write(ISorvelData data, int position, MoveData move) => data
        .SetString(position, move.IsText ? move.Text : null)
        .SetString(position + 1, move.Binary is { } bytes ? Convert.ToBase64String(bytes) : null);

    /// <summary>
    /// Bad base64 throws a FormatException, which makes Read drop the whole move.
    /// </summary>
    protected static byte[]? Bytes(string? base64) => base64 is null ? null : Convert.FromBase64String(base64);

    void MultiplayerOnReceivedMatchState(ISorvelMatchState message)
    {
        if (Read(message) is { } move)
            OnArrived(move);
    }

    /// <summary>
    /// Skips OnArrived, since a rejected move has no place in the sequence. Subscribers get the
    /// move with its content, so GameActionHandler can tell by the id whether its own number is
    /// free again.
    /// </summary>
    void OnMessageRejected(ISorvelMatchState message)
    {
        if (Read(message) is { } move)
            MoveRejected?.Invoke(this, move);
    }

    /// <summary>
    /// Gives null both for messages with another code and for those that cannot be read, so callers
    /// need only one check. A message without a presence yields a move without a sender.
    /// </summary>
    T? Read(ISorvelMatchState message)
    {
        if (message.OpCode != requestOpCode)
            return null;
        try
        {
            return Deserialize(message.State, message.UserPresence is { } from ? new SorvelPlayer(from.UserId, from.Username) : null);
        }
        catch (FormatException error)
        {
            Log.Warning("[MOVE HANDLER] {0} from {1} is no move: {2}", message.State, message.UserPresence?.UserId, error.Message);
            return null;
        }
    }
}

/// <summary>Chat is delivered as it comes, and not sent again when it is lost.</summary>
public sealed class SorvelChatMoveHandlerAsync(ISorvelMultiplayerService multiplayer)
    : SorvelMoveHandlerAsync<ChatMove>(OpCodeGroup.Chat, reliable: false, multiplayer)
{
    /// <summary>
    /// Text goes to position 1 and bytes to 2. Game actions sit one position further on, because
    /// their id comes first.
    /// </summary>
    protected override ISorvelData Serialize(ChatMove move) => Write(new SorvelData(), 1, move);

    protected override ChatMove Deserialize(ISorvelData data, Player? sender) => new(data.GetString(1), Bytes(data.GetString(2)), sender);
}

/// <summary>An awaitable move handler in promises.</summary>
public abstract class SorvelMoveHandler<T>(IMoveHandlerAsync<T> _moveHandlerImplementation) : IMoveHandler<T>, IDisposable
{
    /// <summary>
    /// Subscribers are attached to the inner handler itself, so the sender they see is that handler
    /// and not this wrapper.
    /// </summary>
    public event EventHandler<SingleEventArgs<T>>? MoveReceived
    {
        add => _moveHandlerImplementation.MoveReceived += value;
        remove => _moveHandlerImplementation.MoveReceived -= value;
    }

    public event EventHandler<SingleEventArgs<T>>? MoveRejected
    {
        add => _moveHandlerImplementation.MoveRejected += value;
        remove => _moveHandlerImplementation.MoveRejected -= value;
    }

    public Promise Send(T move) => _moveHandlerImplementation.Send(move).AsPromise();

    public void ConfirmAllMoveReceived(int upTo) => _moveHandlerImplementation.ConfirmAllMoveReceived(upTo);

    /// <summary>
    /// The wrapper owns the inner handler: disposing it ends the inner one's subscriptions to the
    /// service too.
    /// </summary>
    public void Dispose() => _moveHandlerImplementation.Dispose();
}

public sealed class SorvelGameActionMoveHandler(IMoveHandlerAsync<GameActionMove> handler) : SorvelMoveHandler<GameActionMove>(handler);

public sealed class SorvelChatMoveHandler(IMoveHandlerAsync<ChatMove> handler) : SorvelMoveHandler<ChatMove>(handler);
