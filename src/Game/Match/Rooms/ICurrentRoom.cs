using Harbinet.Foundation;
using Harbinet.Foundation.Async;
using Harbinet.Rules;
using Harbinet.Zivazo.Core.DataModel;

/// <summary>
/// The game loop's way to the other seats. A move is never applied when it is made: it is sent here and applied when it
/// comes back, so that every client applies the same moves in the same order. Seats are numbered as in the rules.
/// </summary>
public interface ICurrentRoom
{
    /// <summary>Brings the move to every seat, this one included.</summary>
    void Send(GameAction action);

    /// <summary>The next move to apply, if one is there.</summary>
    GameAction? Receive();

    Promise SendChat(string? text, byte[]? binary);
    event EventHandler<SingleEventArgs<ZivazoChatMove>>? ChatReceived;

    /// <summary>Whether this client plays for that seat.</summary>
    bool IsBot(int index);

    /// <summary>The local player's seat.</summary>
    int MyIndex { get; }

    /// <summary>Hears of every change of the game, after the game loop.</summary>
    void OnGameStateChange(object? sender, GameStateChangedEventArgs args);

    Promise LeaveRoom();
    void OnMatchEnded();

    /// <summary>Starts the turn's count-down. Turns are numbered through the match; the time is in seconds.</summary>
    void SetTurn(int turn, int timeout);

    PlayerInfo? GetUserByIndex(int index);

    /// <summary>The turn's time is up.</summary>
    event EventHandler? TimeOut;

    /// <summary>A turn's count-down has begun; the value is its length in seconds.</summary>
    event EventHandler<SingleEventArgs<int>>? TurnChanged;

    /// <summary>The seconds left to the turn.</summary>
    event EventHandler<SingleEventArgs<int>>? TimerChanged;

    /// <summary>The match behind the room is gone.</summary>
    event EventHandler? RoomDisposed;
}
