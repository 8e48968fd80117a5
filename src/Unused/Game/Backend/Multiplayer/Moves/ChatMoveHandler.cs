using Harbinet.Foundation;
using Harbinet.Foundation.Async;

namespace Harbinet.Multiplayer;

public interface IChatMoveHandler
{
    Promise Send(MoveData data);
    event EventHandler<SingleEventArgs<ChatMove>>? MoveReceived;
}

/// <summary>A chat move handler for callers that have only text or bytes.</summary>
public class ChatMoveHandler : IChatMoveHandler
{
    static readonly ILogger Log = LogManager.GetLogger<ChatMoveHandler>();

    readonly IMoveHandler<ChatMove> MoveHandler;

    public ChatMoveHandler(IMoveHandler<ChatMove> moveHandler)
    {
        MoveHandler = moveHandler ?? throw new ArgumentNullException(nameof(moveHandler));
        moveHandler.MoveReceived += OnMoveReceived;
    }

    public event EventHandler<SingleEventArgs<ChatMove>>? MoveReceived;

    public Promise Send(MoveData data) => new((resolve, reject) =>
    {
        Log.Info("Sending Move {0}", data);
        MoveHandler.Send(new(data.Text, data.Binary, null)).Done(resolve, reject);
    });

    protected virtual void OnMoveReceived(object? sender, SingleEventArgs<ChatMove> move)
    {
        Log.Debug("Move {0} received from {1}", move, sender);
        MoveReceived?.Invoke(this, move);
    }
}
