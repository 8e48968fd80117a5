using System.Collections;
using Harbinet.Analytics.Events;
using Harbinet.Foundation;
using Harbinet.Foundation.Async;
using Harbinet.Multiplayer;
using Harbinet.Rules;
using Harbinet.Zivazo.Core.DataModel;
using EngineLog = Harbinet.Engine.Log;
using ILogger = Harbinet.Foundation.ILogger;
using Player = Harbinet.Multiplayer.Player;

/// <summary>The room of a live match: the moves of all four clients come back in the order that the live match gives them.</summary>
public partial class OnlineRoom : ICurrentRoom, IDisposable
{
    static readonly ILogger Log = LogManager.GetLogger<OnlineRoom>();

    readonly IUserManager userManager;
    readonly DerivaDezuri mainConfig;
    readonly IMultiplayer multiplayer;
    readonly IGameSession gameSession;
    readonly GameMode _gameMode;
    readonly Queue<GameAction> _startingMoveQueue;

    /// <summary>Kept here, since a live match that has gone away answers nothing any more.</summary>
    readonly IReadOnlyList<Player> MatchOrder;

    int playerIndex = -1;

    /// <summary>How many moves the loop has taken from the live match.</summary>
    int movesTaken;

    /// <param name="startingMoveQueue">The moves that a rejoined match begins with; they come before any live move.</param>
    public OnlineRoom(
        IUserManager userManager,
        DerivaDezuri mainConfig,
        IMultiplayer multiplayer,
        IGameSession gameSession,
        GameMode gameMode,
        GameTable table,
        Queue<GameAction>? startingMoveQueue = null)
    {
        this.userManager = userManager;
        this.mainConfig = mainConfig;
        this.multiplayer = multiplayer;
        this.gameSession = gameSession;
        _gameMode = gameMode;
        _startingMoveQueue = startingMoveQueue ?? new();
        MatchOrder = gameSession.ConnectedPlayersHandler.MatchOrder;
        if (Diagnostics.GamePlayAnalyticsActive)
            CheckForStuckMoves(_cancellationTokenSource.Token).Forget();
        RememberOpponents(table);
    }

    public event EventHandler<SingleEventArgs<ZivazoChatMove>>? ChatReceived;
    public event EventHandler? TimeOut;
    public event EventHandler<SingleEventArgs<int>>? TurnChanged;
    public event EventHandler<SingleEventArgs<int>>? TimerChanged;
    public event EventHandler? RoomDisposed;

    /// <summary>A deal has ended.</summary>
    public bool GameOver { get; set; }

    public int MyIndex => playerIndex >= 0 ? playerIndex : playerIndex = GetPlayerIndex(userManager.CurrentUser?.UserId);

    public void Initialize()
    {
        EngineLog.Info("<color=blue>Online room initializing!</color>");
        (clock, secondsLeft) = (gameSession.TurnTimerHandler.CurrentTurn, gameSession.TurnTimerHandler.LastValueReceived ?? 0);
        gameSession.ConnectedPlayersHandler.PlayerStateChanged += OnPlayerStateChanged;
        gameSession.TurnTimerHandler.TurnChanged += OnTurnTimerChanged;
        gameSession.TurnTimerHandler.Countdown += OnCountdown;
        gameSession.TurnTimerHandler.TurnTimeout += OnTurnTimeout;
        gameSession.ChatMoveHandler.MoveReceived += OnChatReceived;
        gameSession.Disposed += OnSessionDisposed;
    }

    public void Dispose()
    {
        EngineLog.Info("<color=blue>Online room disposing!</color>");
        _cancellationTokenSource.Cancel();
        // A live match that has gone away hands out its handlers no more, and calls nobody.
        if (gameSession.Alive)
        {
            gameSession.ConnectedPlayersHandler.PlayerStateChanged -= OnPlayerStateChanged;
            gameSession.TurnTimerHandler.TurnChanged -= OnTurnTimerChanged;
            gameSession.TurnTimerHandler.Countdown -= OnCountdown;
            gameSession.TurnTimerHandler.TurnTimeout -= OnTurnTimeout;
            gameSession.ChatMoveHandler.MoveReceived -= OnChatReceived;
            gameSession.Disposed -= OnSessionDisposed;
        }

        GC.SuppressFinalize(this);
    }

    public void Send(GameAction action)
    {
        if (_startingMoveQueue.Count > 0)
            return;
        if (!gameSession.Alive)
        {
            Log.Warning("Trying to send a move while game session dead");
            return;
        }

        var bytes = ProtobufWrapper.SerializeToByteArray(action);
        var host = ServiceLocator.CgaController.OrNull()
            ?? throw new InvalidOperationException("A move needs the currency animations' object, whose routines send it.");
        host.StartRoutine(SendInNextFrame(bytes, movesTaken));
    }

    IEnumerator SendInNextFrame(byte[] bytes, int after)
    {
        yield return null;
        if (!gameSession.Alive)
        {
            Log.Warning("Trying to send a move while game session dead");
            yield break;
        }

        // Another client's move for the same turn has come meanwhile; this one would go out as the next turn's.
        if (movesTaken != after)
            yield break;
        gameSession.GameActionHandler.Send(new MoveData(bytes)).Done(CountMove, CountRejectedMove);
    }

    public GameAction? Receive()
    {
        if (!gameSession.Alive)
            return null;
        if (_startingMoveQueue.TryDequeue(out var restored))
            return restored;
        if (!gameSession.GameActionHandler.TryReceive(out var move))
            return null;
        movesTaken++;
        CountMove();
        return move.ToGameAction();
    }

    public Promise SendChat(string? text, byte[]? binary) =>
        gameSession.Alive ? gameSession.ChatMoveHandler.Send(new ChatMove(text, binary, null)) : Promise.Fulfilled();

    public bool IsBot(int index) => MatchOrder.ElementAtOrDefault(index) is { Status: PlayerStatus.Bot };

    public void OnGameStateChange(object? sender, GameStateChangedEventArgs args)
    {
        if (args.GameStateChange is EndGame)
            GameOver = true;
    }

    public Promise LeaveRoom()
    {
        // Whoever leaves needn't be told that the room is gone.
        gameSession.Disposed -= OnSessionDisposed;
        _cancellationTokenSource.Cancel();
        return multiplayer.Leave(gameSession);
    }

    public void OnMatchEnded()
    {
        if (!gameSession.Alive)
            return;
        var rematchTimeout = mainConfig.gameTimeoutsV2.ConfigForMode(_gameMode)?.Rematch ?? 0;
        gameSession.MatchStateHandler.EndMatch(rematchTimeout)
            .Done(_ => _cancellationTokenSource.Cancel(), ExceptionHandler.HandleException);
    }

    public PlayerInfo? GetUserByIndex(int index) => MatchOrder.InfoOf(index);

    /// <summary>The seat of a user; -1 for somebody who isn't in the match.</summary>
    public int GetPlayerIndex(string? userId) => MatchOrder.ToList().FindIndex(player => player.PlayerId == userId);

    /// <summary>Opponents shouldn't meet too often, except at the duel tables.</summary>
    void RememberOpponents(GameTable table)
    {
        // A match that was entered again wasn't looked for, and its players have been counted.
        if (gameSession.MatchArgs is not ZivazoMatchArgs)
            return;
        if (ServiceLocator.DuelsDataGetter.GetUnlockedTablesForMode(_gameMode).All(duel => duel.ShortCode != table.ShortCode))
            MatchmakingIpBlockDataModel.AddMatchPlayers([.. MatchOrder.Select(player => player.PlayerId)]);
    }

    void OnSessionDisposed(object? sender, EventArgs args) => OnGameSessionDisposed(EventArgs.Empty);

    void OnChatReceived(object? sender, SingleEventArgs<ChatMove> chat) =>
        ChatReceived?.Invoke(this, new ZivazoChatMove(chat.Value.Text, chat.Value.Binary, GetPlayerIndex(chat.Value.Sender?.PlayerId)));

    void OnPlayerStateChanged(object? sender, PlayerStateChangedEventArgs change)
    {
        var userId = change.Player.PlayerId;
        if (change.NewStatus == change.OldStatus || userId == userManager.CurrentUser?.UserId)
            return;
        if (change.NewStatus == PlayerStatus.Bot)
            ServiceLocator.Analytics.SendEvent(
                GameplayAddbot.GetWith(userId, change.Player.Connected ? "pause_received" : "no_connection"));
        else
            ServiceLocator.Analytics.SendEvent(GameplayRemovebot.GetWith(userId));
    }

    protected virtual void OnGameSessionDisposed(EventArgs args) => RoomDisposed?.Invoke(this, args);

    protected virtual void OnTimeOut(EventArgs args) => TimeOut?.Invoke(this, args);
}
