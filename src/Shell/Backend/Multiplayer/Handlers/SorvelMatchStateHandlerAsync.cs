/*
 * Takes a match through its end and towards a rematch. EndMatch sends the seconds allowed for a
 * rematch, and an EndMatch message that is received starts the local countdown. AskRematch opens a
 * party and sends its id, and OnMessage gathers the ids that arrive. RematchReady completes once:
 * when as many players have asked as there are connected humans, when the countdown runs out, or
 * with false on Dispose.
 */
using Harbinet.Foundation;
using Harbinet.Multiplayer.Transport;
using Harbinet.Protocol.Matches;

namespace Harbinet.Multiplayer.Handlers;

public interface IMatchStateHandlerAsync : IDisposable
{
    MatchState CurrentState { get; }
    Task<IMatchOverHandlerAsync> EndMatch(int rematchTimeout);

    /// <summary>The party of each player who has asked for a rematch, by user id.</summary>
    IReadOnlyDictionary<string, string> RematchParties { get; }

    event EventHandler<ISorvelMatchState>? RestoreMoveRequested;
}

public interface IMatchOverHandlerAsync : IDisposable
{
    event EventHandler<SingleEventArgs<int>>? RematchCountdown;
    Task<bool> RematchReady { get; }
    Task<bool> AskRematch();
    bool Alive { get; }
}

/// <summary>Tells the others that the match is over, counts down the time for a rematch and gathers those who want one.</summary>
public sealed class SorvelMatchStateHandlerAsync : IMatchStateHandlerAsync, IMatchOverHandlerAsync
{
    const int PartySize = 4;

    static readonly ILogger Log = LogManager.GetLogger<SorvelMatchStateHandlerAsync>();

    readonly Dictionary<string, string> rematchParties = [];
    /// <summary>
    /// The last request, the end of the countdown and Dispose may come in any order, hence
    /// TrySetResult throughout: the first result stands and later ones are ignored.
    /// </summary>
    readonly TaskCompletionSource<bool> RematchReadySource = new();
    readonly IConnectedPlayersHandler playersHandler;
    readonly ISorvelMultiplayerService _multiplayer;
    readonly ISorvelSocketV2 _socket;
    bool disposed;

    public SorvelMatchStateHandlerAsync(
        IConnectedPlayersHandler playersHandler, ISorvelMultiplayerService multiplayer, ISorvelSocketV2 socket)
    {
        this.playersHandler = playersHandler;
        _socket = socket;
        _multiplayer = multiplayer;
        _multiplayer.ReceivedMatchState += OnMessage;
    }

    public event EventHandler<SingleEventArgs<int>>? RematchCountdown;
    public event EventHandler<ISorvelMatchState>? RestoreMoveRequested;

    /// <summary>
    /// Changed by this client's own EndMatch alone; a received EndMatch message starts the
    /// countdown but leaves this as it is. The turn timer takes new turns only while this is
    /// Running.
    /// </summary>
    public MatchState CurrentState { get; private set; } = MatchState.Running;
    public IReadOnlyDictionary<string, string> RematchParties => rematchParties;
    public Task<bool> RematchReady => RematchReadySource.Task;
    public bool Alive => !disposed;

    Player Me => playersHandler.MatchOrder[playersHandler.MyPeerId];

    public void Dispose()
    {
        disposed = true;
        _multiplayer.ReceivedMatchState -= OnMessage;
        // Whoever still awaits RematchReady gets false instead of waiting for ever.
        RematchReadySource.TrySetResult(false);
    }

    public async Task<IMatchOverHandlerAsync> EndMatch(int rematchTimeout)
    {
        CurrentState = MatchState.Ending;
        await _multiplayer.SendMatchStateAsync(OpCodes.EndMatch, new SorvelData().SetInt(1, rematchTimeout), reliable: true);
        // Reached only when the send has completed. If it throws, the caller gets the exception
        // and the state stays at Ending.
        CurrentState = MatchState.MatchOver;
        return this;
    }

    public async Task<bool> AskRematch()
    {
        ObjectDisposedException.ThrowIf(disposed, this);
        Log.Info("[MATCH OVER HANDLER] AskRematch");
        var party = await _socket.CreatePartyAsync(open: true, PartySize);
        // Entered before the request is sent, so the player's own wish already counts if another
        // player's request arrives during the send.
        rematchParties[Me.PlayerId] = party.Id;
        await _multiplayer.SendMatchStateAsync(OpCodes.AskRematch, new SorvelData().SetString(1, party.Id), reliable: true);
        return true;
    }

    void OnMessage(ISorvelMatchState message)
    {
        if (message.OpCode == OpCodes.EndMatch)
            CountDown(message.State.GetInt(1) ?? 0).Forget();
        else if (message.OpCode == OpCodes.AskRematch)
            OnRematchAsked(message.UserPresence?.UserId, message.State.GetString(1));
        else if (message.OpCode == OpCodes.RematchReady)
            Log.Info("[MATCH OVER HANDLER] Received RematchReady {0}", message.State);
        else if (message.OpCode == OpCodes.RestoreMoves)
        {
            Log.Info("[MOVE HANDLER] Requested moves database #{0}", message.State.GetInt(1) == 1);
            RestoreMoveRequested?.Invoke(this, message);
        }
    }

    void OnRematchAsked(string? userId, string? partyId)
    {
        if (userId is null || partyId is null)
            return;
        // Setting by key lets a repeated request replace the party without raising the count. With
        // three connected humans, the third different user id sets off the rematch.
        rematchParties[userId] = partyId;
        if (rematchParties.Count == playersHandler.ConnectedHumans)
            FireRematch();
    }

    /// <summary>
    /// Delays before each step and then reports what is left: 3 gives 2, 1 and 0, and after that
    /// the rematch fires. With 0, which also stands in for a missing value, there are no steps and
    /// nothing fires.
    /// </summary>
    async Task CountDown(int seconds)
    {
        for (var left = seconds - 1; left >= 0; left--)
        {
            await Frames.RealDelay(1);
            // The handler may have been disposed during the delay; the countdown then ends without
            // another event.
            if (disposed)
                return;
            Log.Verbose("[MATCH OVER HANDLER] Received RematchCountDown {0}", left);
            RematchCountdown?.Invoke(this, left);
        }

        if (seconds > 0)
            FireRematch();
    }

    /// <summary>
    /// The result is the local player's connection at this moment, so a player who is disconnected
    /// gets false even if everybody has asked.
    /// </summary>
    void FireRematch()
    {
        Log.Info("[MATCH OVER HANDLER] Firing RematchReady Autonomously: {0}", Me.Connected);
        RematchReadySource.TrySetResult(Me.Connected);
    }
}
