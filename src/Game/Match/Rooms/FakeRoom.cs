using Harbinet.Foundation;
using Harbinet.Foundation.Async;
using Harbinet.Rules;
using Harbinet.Zivazo.Core.DataModel;

namespace ZivazoV2.FakeImpl;

/// <summary>
/// The room of a game loop that runs on its own: every move comes back as it was sent, after the same way through bytes
/// as in a live match.
/// </summary>
public sealed class FakeRoom : Component, ICurrentRoom
{
    readonly Queue<byte[]> movesQueue = new();

    /// <summary>Counts the turns down, and the time to a rematch.</summary>
    public DefaultTimer timer = null!;

    /// <summary>In seconds.</summary>
    public int rematchTimeout = 60;

    public event EventHandler<SingleEventArgs<ZivazoChatMove>>? ChatReceived;
    public event EventHandler? TimeOut;
    public event EventHandler<SingleEventArgs<int>>? TurnChanged;
    public event EventHandler<SingleEventArgs<int>>? TimerChanged;
    public event EventHandler<SingleEventArgs<int>>? RematchCountdown;
    public event EventHandler? PlayerStateChanged;

    /// <summary>Never raised: this room doesn't go away.</summary>
    public event EventHandler? RoomDisposed { add { } remove { } }

    public PlayerInfo[] FakeMatchOrder { get; private set; } = [];
    public bool BlockAutoNavigation { get; set; }
    public bool GameOver { get; set; }
    public int MyIndex => 0;
    public bool IsOnline => false;
    public string MatchId => "FAKE_MATCH";
    public int Humans => 1;
    public int CurrentTurn { get; private set; }
    public int? ServerTimer => null;

    protected override void OnWakeUp() => Init();

    void Init()
    {
        timer ??= SceneObject.GetOrAdd<DefaultTimer>();
        FakeMatchOrder = [.. Enumerable.Range(0, 4).Select(i => PlayerInfo.Fake($"{i}", $"Player {i}", 1, 1, Texture.Blank(120, 120), 0))];
        timer.TimerChanged += (_, secondsLeft) => OnTimerChanged(secondsLeft);
        timer.TimeOut += (_, args) => OnTimeOut(args);
        timer.RematchCountdown += (_, secondsLeft) => OnRematchCountdown(secondsLeft);
    }

    public void Send(GameAction action)
    {
        var bytes = ProtobufWrapper.SerializeToByteArray(action);
        Log.Info($"FakeRoom sending action {bytes} move {action}");
        movesQueue.Enqueue(bytes);
    }

    public GameAction? Receive()
    {
        if (!movesQueue.TryDequeue(out var bytes))
            return null;
        var action = ProtobufWrapper.Deserialize(bytes);
        Log.Info($"FaskeRoom Receive GameAction={action} from {bytes}");
        return action;
    }

    public Promise SendChat(string? text, byte[]? binary)
    {
        ChatReceived?.Invoke(this, new ZivazoChatMove(text, binary, MyIndex));
        return Promise.Fulfilled();
    }

    public bool IsBot(int index) => index != MyIndex;

    public void OnGameStateChange(object? sender, GameStateChangedEventArgs args) { }

    public Promise LeaveRoom() => Promise.Fulfilled();

    public void OnMatchEnded()
    {
        timer.StartRematch(rematchTimeout);
        timer.TimeOut += (_, _) => AskRematchSafely();
    }

    public void OnGameEnded() { }

    void AskRematchSafely()
    {
        try
        {
            AskRematch();
        }
        catch (NotImplementedException error)
        {
            Log.Warning(error.Message);
        }
    }

    public void AskRematch() => throw new NotImplementedException("The loop-back room offers no rematch.");

    public void LeaveGame() => throw new InvalidOperationException("use leavegame signal");

    public void SetTurn(int turn, int timeout)
    {
        CurrentTurn = turn;
        OnTurnChanged(timeout);
        timer.Restart(timeout);
    }

    public PlayerInfo? GetUserByIndex(int index) => FakeMatchOrder.ElementAtOrDefault(index);

    public PlayerInfo? GetUserById(string userId) => Array.Find(FakeMatchOrder, player => player.id == userId);

    public void OnTurnChanged(SingleEventArgs<int> seconds) => TurnChanged?.Invoke(this, seconds);

    public void OnTimerChanged(SingleEventArgs<int> secondsLeft) => TimerChanged?.Invoke(this, secondsLeft);

    public void OnTimeOut(EventArgs args) => TimeOut?.Invoke(this, args);

    public void OnRematchCountdown(SingleEventArgs<int> secondsLeft) => RematchCountdown?.Invoke(this, secondsLeft);

    public void OnPlayerStateChanged(EventArgs args) => PlayerStateChanged?.Invoke(this, args);
}
