using System.Collections.Concurrent;

namespace Harbinet.Server;

/// <summary>
/// The loop. Inputs come from any thread and wait; <see cref="Pump"/> takes them one after the other, each as a turn that
/// is kept or undone whole, commits once for all, and only then lets anything leave. It knows no transport.
/// </summary>
public sealed partial class ServerCore
{
    /// <summary>Enough to share a commit well, and few enough that a burst of slow calls holds up no move for long.</summary>
    const int MostTurnsPerCommit = 96;

    /// <summary>Those whose turns are done wait no longer for the others'.</summary>
    static readonly TimeSpan LongestBatch = TimeSpan.FromMilliseconds(4);

    /// <summary>A turn that usually takes longer has a commit of its own, since nobody's answer shall wait for it.</summary>
    static readonly TimeSpan LongestShared = TimeSpan.FromMilliseconds(1);

    const int MostAddressesAtWork = 64;

    readonly ServerParts parts;
    readonly Outbox outbox;
    readonly ConcurrentQueue<Input> inputs = new();
    readonly TurnCosts costs = new();
    readonly Lanes lanes;

    readonly Allowances allowances;
    readonly SideWork searches = new(threads: 2);
    readonly SideWork webWork = new(threads: 1, MostAddressesAtWork);

    /// <summary>The same for those whom strangers mustn't keep waiting.</summary>
    readonly SideWork expectedWork = new(threads: 1, MostAddressesAtWork);

    readonly List<Input> batch = [];

    /// <summary>The account whose allowance the present turn counts against.</summary>
    string? payer;

    List<Action> leaving = [];

    /// <summary>The sockets that close with this batch, however it ends.</summary>
    readonly List<IPeer> dismissed = [];

    /// <summary>Why nothing can be stored at the moment. Every player who comes back meets it, and the log has it once.</summary>
    string? trouble;

    GameServer server;

    /// <exception cref="ServerStartException">The catalogue or the database can't be used.</exception>
    public ServerCore(ServerParts parts, Outbox? outbox = null)
    {
        (this.parts, this.outbox) = (parts, outbox ?? new(parts.Database, parts.Log));
        (lanes, allowances) = (new(costs), new(parts.Clock, parts.Settings.messagesPerSecond));
        try
        {
            Start();
        }
        catch (Exception error) when (Database.IsStorageFailure(error))
        {
            throw new ServerStartException(DatabaseFile.Explain(error, parts.Database.Path), error);
        }
    }

    /// <summary>Raised on the sender's thread whenever an input has come.</summary>
    public event Action? InputWaiting;

    public bool HasInput => !inputs.IsEmpty || !lanes.IsEmpty;

    public DateTime? NextDeadline => server.Deadlines.Next;

    DateTime Now => parts.Clock.GetUtcNow().UtcDateTime;

    /// <summary>Runs what is due and what waits. Only one thread at a time may pump.</summary>
    /// <returns>False when the storage failed, and everything since the last pump was given up.</returns>
    public bool Pump()
    {
        var isStored = true;
        try
        {
            var now = Now;
            // Once an hour all features tidy up, and the players have their turns in between.
            for (var (start, turns) = (parts.Clock.GetTimestamp(), 0);
                turns < MostTurnsPerCommit && parts.Clock.GetElapsedTime(start) < LongestBatch
                    && server.Deadlines.TakeDue(now) is { } deadline; turns++)
                TakeTurn("A deadline", deadline.Run, now: deadline.IsStored ? deadline.Due : now);
            LineUpInputs();
            for (var (start, isShared) = (parts.Clock.GetTimestamp(), true);
                isShared && !lanes.IsEmpty && batch.Count < MostTurnsPerCommit && parts.Clock.GetElapsedTime(start) < LongestBatch;)
            {
                isShared = lanes.Next <= LongestShared;
                if (isShared || batch.Count == 0)
                    TakeNext();
                LineUpInputs();
            }

            CommitAndLetLeave();
        }
        catch (Exception error) when (Database.IsStorageFailure(error))
        {
            GiveUpBatch(error);
            isStored = false;
        }

        batch.Clear();
        return isStored;
    }

    /// <summary>Runs a turn between two pumps and commits it: for tools and tests, on the pumping thread.</summary>
    public T Run<T>(Func<GameServer, T> turn)
    {
        T result = default!;
        if (TakeTurn(null, () => result = turn(server)) is { } error)
            System.Runtime.ExceptionServices.ExceptionDispatchInfo.Throw(error);
        CommitAndLetLeave();
        return result;
    }

    [System.Diagnostics.CodeAnalysis.MemberNotNull(nameof(server))]
    void Start()
    {
        server = new(parts);
        try
        {
            Run(started =>
            {
                started.Setup.Schema.BringUpToDate(parts.Database);
                started.Deadlines.LoadStored();
                started.Raise(new ServerStarted());
                return true;
            });
        }
        catch
        {
            parts.Database.UndoBatch();
            throw;
        }
    }

    // Between two turns, too: whoever comes now may go before those who wait.
    void LineUpInputs()
    {
        while (inputs.TryDequeue(out var input))
            lanes.Add(
                input.Sender is IPeer peer
                    ? server.Connections.Find(peer)?.AccountId ?? (object)new Doorstep(peer.Address)
                    : input.Sender,
                input);
    }

    void TakeNext()
    {
        var turn = lanes.Take();
        batch.Add(turn.Input);
        payer = null;
        var start = parts.Clock.GetTimestamp();
        try
        {
            turn.Input.Take();
        }
        finally
        {
            var own = costs.Judge(turn.Input.Kind, parts.Clock.GetElapsedTime(start));
            lanes.Charge(turn, own);
            if (payer is not null)
                allowances.Charge(payer, own);
        }
    }

    /// <param name="name">What the log calls the turn, should it break; null when the caller reports that.</param>
    /// <param name="seal">Runs last inside the turn, when all else is written.</param>
    /// <param name="answer">Leaves between the turn's messages.</param>
    /// <returns>What made the turn fail; null when it was kept.</returns>
    Exception? TakeTurn(string? name, Action work, Action? seal = null, Action? answer = null, DateTime? now = null)
    {
        var turn = server.Turn = new(now ?? Now);
        var first = new List<(Connection To, Envelope Message)>();
        try
        {
            work();
            for (var i = 0; i < turn.AtItsEnd.Count; i++)
                turn.AtItsEnd[i]();
            foreach (var player in turn.Players.Values)
                player.Save(first);
            seal?.Invoke();
        }
        catch (Exception error) when (!Database.IsStorageFailure(error))
        {
            parts.Database.UndoTurn();
            if (name is not null && error is not (Refusal or CallFailed))
                parts.Log.Error($"{name} broke", error);
            return error;
        }

        parts.Database.KeepTurn();
        for (var i = 0; i < turn.WhenKept.Count; i++)
            parts.Log.Guard("What follows a turn", turn.WhenKept[i]);
        leaving.Add(() =>
        {
            Deliver(first);
            Deliver(turn.Before);
            answer?.Invoke();
            Deliver(turn.After);
        });
        foreach (var connection in turn.SentAway)
            Dismiss(connection.Peer);
        return null;
    }

    static void Deliver(List<(Connection To, Envelope Message)> messages)
    {
        foreach (var (to, message) in messages)
            to.Peer.Deliver(message);
    }

    void CommitAndLetLeave()
    {
        var hasCommitted = parts.Database.Commit();
        if (hasCommitted)
            trouble = null;
        dismissed.Clear();
        var messages = leaving;
        if (!hasCommitted && messages.Count == 0)
            return;
        leaving = [];
        outbox.Send(messages, hasCommitted);
    }

    // Memory is ahead of the database now. Everybody is told and sent away, and the features start again from what is stored.
    void GiveUpBatch(Exception error)
    {
        var sentence = DatabaseFile.Explain(error, parts.Database.Path);
        if (sentence != trouble)
            parts.Log.Error(trouble = sentence);
        leaving.Clear();
        // Where the file lies is nobody else's business.
        var refusal = new CallFailure(Database.IsFull(error) ? CallFailure.DiskFull : CallFailure.Unavailable,
            DatabaseFile.Explain(error, Path.GetFileName(parts.Database.Path)));
        foreach (var input in batch)
            parts.Log.Guard("A refusal", () => input.Fail(refusal));
        foreach (var peer in server.Connections.Peers.Concat(dismissed))
            peer.Close(unauthorized: false);
        dismissed.Clear();
        parts.Database.UndoBatch();
        Start();
    }

    /// <param name="kind">A word of the server's own, or the name of a call that exists: what each takes is remembered.</param>
    void Post(object sender, string kind, Action take, Action<CallFailure>? fail = null)
    {
        inputs.Enqueue(new(sender, kind, take, fail ?? (static _ => { })));
        InputWaiting?.Invoke();
    }

    /// <summary>
    /// The lane of a line's sockets that aren't let in yet. An arrival is told everything, which costs more than most calls, so a rush at
    /// the door must not get a turn for each of its sockets.
    /// </summary>
    sealed record Doorstep(string Address);
}
