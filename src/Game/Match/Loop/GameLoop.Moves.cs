using Harbinet.Analytics;
using Harbinet.Analytics.Events;
using Harbinet.Multiplayer;
using Harbinet.Rules;
using Harbinet.Zivazo.Core.DataModel;
using Harbinet.Zivazo.Core.Rules;
using EngineLog = Harbinet.Engine.Log;

namespace ZivazoV2;

/// <summary>The way of a move: judged and sent, received, judged again and applied.</summary>
public partial class GameLoop
{
    bool isConnected;

    /// <summary>A move is being applied: the game is between two states, and can neither judge another nor take one.</summary>
    bool isProcessing;

    /// <summary>The newest move that could not be sent, with the turn that it was made for.</summary>
    GameAction? _blockedGameAction;
    Turn _blockedTurn = new();

    /// <summary>When the connection was lost; the earliest date while it is up.</summary>
    DateTime _recoveryStartTime;

    /// <summary>Each move once it is applied. With the seed they make up the whole deal.</summary>
    public event Action<GameAction>? MoveApplied;

    protected override void OnUpdate()
    {
        if (game is null || game.GameState.gamePhase < GamePhase.FirstTurnForContractProposal)
            return;
        ReceiveMove();
        if (_blockedGameAction is not null)
            SendAction(_blockedGameAction, _blockedTurn);
        PlayIfTimeIsUp();
    }

    /// <summary>Takes one move from the room and applies it.</summary>
    public void ReceiveMove()
    {
        if (NextMove() is { } action)
            Process(action);
    }

    GameAction? NextMove() => IsDone ? null : room.Receive();

    /// <summary>Applies a move if it is valid; one that isn't is reported and dropped.</summary>
    public void Process(GameAction action)
    {
        var validity = game.Validate(action);
        if (validity == ActionValidity.Ok)
        {
            Apply(action);
            MoveApplied?.Invoke(action);
            return;
        }

        var message = $"Invalid GameAction! ActionValidity={validity}, Action={action}";
        ServiceLocator.GameplayAnalyticsSender.SendInvalidMoveProcessed(message);
        EngineLog.Error(message);
    }

    void Apply(GameAction action)
    {
        isProcessing = true;
        try
        {
            game.Process(action);
        }
        finally
        {
            isProcessing = false;
        }
    }

    /// <summary>Sends a move of this client: the player's own, or one that was made for somebody.</summary>
    public void SendAction(GameAction action) => SendAction(action, _turn);

    void SendAction(GameAction action, Turn turn)
    {
        if (isProcessing)
        {
            (_blockedGameAction, _blockedTurn) = (action, turn);
            return;
        }

        if (!IsStillValid(action, turn))
            return;
        if (!isConnected && !CheckConnectionStatus() && room is not OfflineRoom)
        {
            if (_blockedGameAction is null)
                EngineLog.Info("[GameLoop] Blocking SendAction while not connected");
            (_blockedGameAction, _blockedTurn) = (action, turn);
            return;
        }

        if (game.GameState.gamePhase is GamePhase.Undefined or GamePhase.Shuffle)
            return;
        if (NextMove() is { } pending)
        {
            DebugLog("Consuming pending moves before sending");
            Process(pending);
        }

        // The move just taken may have ended the turn, and the player may even have won the trick and lead the next.
        if (!IsStillValid(action, turn))
            return;
        DebugLog($"Sending Action: {action}");
        room.Send(action);
        if (action != _blockedGameAction)
            return;
        EngineLog.Info("[GameLoop] Blocked move sent");
        _blockedGameAction = null;
    }

    bool IsStillValid(GameAction action, Turn turn)
    {
        var validity = turn == _turn ? game.Validate(action) : ActionValidity.NotYourTurn;
        if (validity == ActionValidity.Ok)
            return true;
        if (turn == _turn)
            EngineLog.Warning($"Trying to send invalid move {validity} -> {action}");
        // What has become wrong while it was held back won't become right again.
        if (action == _blockedGameAction)
            _blockedGameAction = null;
        return false;
    }

    /// <summary>Brings the connection up to date and shows it.</summary>
    public bool CheckConnectionStatus()
    {
        isConnected = setup.multiplayer?.IsConnected() ?? true;
        marshall?.ConnectionStatus(isConnected, room is OnlineRoom);
        return isConnected;
    }

    void Multiplayer_ConnectionStatusChanged(object? sender, ConnectionStatusChangedEventArgs change)
    {
        CheckConnectionStatus();
        var isTimed = _recoveryStartTime != DateTime.MinValue;
        if (change.Connected != isTimed)
            return;
        _recoveryStartTime = isTimed ? DateTime.MinValue : ServiceLocator.NowProvider.UtcNow;
        var network = Application.NetworkReachability switch
        {
            NetworkReachability.NotReachable => "offline",
            NetworkReachability.ReachableViaCarrier => "3G",
            _ => "wifi",
        };
        Analytics.SendEvent(LogIssue.GetWith(network, isTimed ? "GameRecoveryEnd" : "GameRecoveryStart"), MatchFeature);
    }

    /// <summary>
    /// A fault in what is shown or counted must not stop a move half-way: this client's deal would differ from the others'.
    /// </summary>
    void Game_StateChange(object? sender, GameStateChangedEventArgs args)
    {
        if (MatchCourse.BeginsTurn(args.GameStateChange, matchState))
        {
            matchConfig.movesCounter++;
            _turn = new();
        }

        ExceptionHandler.Guard(() => args.GameStateChange.Accept<object?>(this, game.GameState));
    }
}
