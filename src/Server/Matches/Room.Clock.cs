using Harbinet.Protocol.Matches;

namespace Harbinet.Server.Matches;

/// <summary>The turn's clock. Clients announce a turn when they have come to it; the first to do so starts it for all.</summary>
sealed partial class Room
{
    static readonly TimeSpan Second = TimeSpan.FromSeconds(1);

    int clockTurn;
    int secondsLeft;
    Deadline? nextTick;

    bool IsTimeUp => clockTurn == course.Turn && secondsLeft == 0;

    /// <summary>
    /// The room counts the turns as the clients do, so none can be ahead of it. Nor can a client hurry the others: it gets
    /// no shorter time than the configuration gives.
    /// </summary>
    void TakeTurn(Seat sender, SorvelData payload)
    {
        if (payload.GetInt(1) is not { } turn || turn > course.Turn)
        {
            Send(sender, Message(OpCodes.Reject, payload.ToString()));
            return;
        }

        var seconds = times.Clamp(payload.GetInt(2) ?? 0, mayBePause: turn < course.Turn);
        // Made anew: what else the sender has written would go to the others unread.
        var announcement = Message(OpCodes.Turn, SorvelData.Answering(payload).SetInt(1, turn).SetInt(2, seconds).ToString()!, sender);
        if (turn <= clockTurn)
        {
            Send(sender, announcement);
            return;
        }

        store.SaveClock(match.alias, turn, seconds);
        (clockTurn, secondsLeft) = (turn, seconds);
        Relay(announcement);
        // The turn's first second is a whole one.
        RunClock(false);
        RunClock(!IsOver);
    }

    void RunClock(bool runs)
    {
        if (!runs)
            nextTick?.Cancel();
        nextTick = runs ? nextTick ?? server.Deadlines.After(Second, Tick) : null;
    }

    /// <summary>Goes on at 0, for the list of those present. After a restart a turn has its whole time again, unless that was up.</summary>
    void Tick()
    {
        if (secondsLeft == 1)
            store.SaveClock(match.alias, clockTurn, 0);
        secondsLeft = Math.Max(0, secondsLeft - 1);
        var present = RecordJson.Write(Present.Select(seat => seat.userId).ToArray());
        Relay(Message(OpCodes.TurnTimer, new SorvelData().SetInt(1, clockTurn).SetInt(2, secondsLeft).SetString(3, present).ToString()!));
        nextTick = server.Deadlines.After(Second, Tick);
    }
}

/// <summary>The seconds that the games of one mode are told to allow.</summary>
sealed class TurnTimes
{
    public int normalTurn = 15;
    public int firstTurn = 15;
    public int contractTurn = 20;
    public int continueMatch = 6;
    public int rematch = 20;

    public int Clamp(int seconds, bool mayBePause)
    {
        ReadOnlySpan<int> allowed = [normalTurn, firstTurn, contractTurn, mayBePause ? continueMatch : normalTurn];
        var (least, most) = (int.MaxValue, 1);
        foreach (var time in allowed)
            (least, most) = (Math.Min(least, time), Math.Max(most, time));
        // A clock that starts at 0 would never be heard to reach it.
        return Math.Clamp(seconds, Math.Max(1, least), most);
    }
}
