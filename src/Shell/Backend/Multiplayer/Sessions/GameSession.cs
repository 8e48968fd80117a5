using System.Runtime.CompilerServices;
using Harbinet.Foundation.Async;

namespace Harbinet.Multiplayer;

/// <summary>A live match's handlers, which go when it goes.</summary>
public sealed class GameSession(
    string sessionID,
    IGameActionHandler gameActionHandler,
    IMoveHandler<ChatMove> chatMoveHandler,
    ITurnTimerHandler turnTimerHandler,
    IMatchStateHandler matchStateHandler,
    IConnectedPlayersHandler connectedPlayersHandler,
    IReadOnlyList<int>? matchSeed,
    Promise<string> rejoinData,
    MatchArgs matchArgs) : IGameSession, IDisposable
{
    bool disposed;

    public event EventHandler? Disposed;

    public string SessionId { get => WhileAlive(field); } = Given(sessionID);
    public IGameActionHandler GameActionHandler { get => WhileAlive(field); } = Given(gameActionHandler);
    public IMoveHandler<ChatMove> ChatMoveHandler { get => WhileAlive(field); } = Given(chatMoveHandler);
    public ITurnTimerHandler TurnTimerHandler { get => WhileAlive(field); } = Given(turnTimerHandler);
    public IMatchStateHandler MatchStateHandler { get => WhileAlive(field); } = Given(matchStateHandler);
    public IConnectedPlayersHandler ConnectedPlayersHandler { get => WhileAlive(field); } = Given(connectedPlayersHandler);
    public IReadOnlyList<int> MatchSeed { get => WhileAlive(field); } = matchSeed ?? [];
    public Promise<string> RejoinData { get => WhileAlive(field); } = Given(rejoinData);
    public MatchArgs MatchArgs { get => WhileAlive(field); } = Given(matchArgs);

    public bool Alive => !disposed;

    public void Dispose()
    {
        if (disposed)
            return;
        object[] handlers = [GameActionHandler, ChatMoveHandler, TurnTimerHandler, MatchStateHandler, ConnectedPlayersHandler];
        disposed = true;
        foreach (var handler in handlers.OfType<IDisposable>())
            handler.Dispose();
        Disposed?.Invoke(this, EventArgs.Empty);
    }

    static T Given<T>(T value, [CallerArgumentExpression(nameof(value))] string name = "") =>
        value ?? throw new ArgumentNullException(name);

    T WhileAlive<T>(T value) => disposed ? throw new ObjectDisposedException(GetType().FullName) : value;
}
