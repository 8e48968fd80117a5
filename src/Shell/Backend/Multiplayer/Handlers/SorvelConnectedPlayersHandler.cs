/*
 * Works out the status of the human seats from presence events, the user list in the timer
 * message, and the leave and pause messages. These routes end in Change, which sets a player's two
 * flags and raises PlayerStateChanged only if the resulting status differs. In the other
 * direction, the app's focus and pause events pass through OnBackground, which sends the local
 * player's own state to the match. The constructor subscribes to both sides, and Dispose has to be
 * called to let go of them.
 */
using Harbinet.Foundation;
using Harbinet.Multiplayer.Transport;
using Harbinet.Protocol.Matches;

namespace Harbinet.Multiplayer.Handlers;

/// <summary>Keeps track of who is at the table and who is played for, and tells the others when this player is away.</summary>
public sealed class SorvelConnectedPlayersHandler : IConnectedPlayersHandler, IDisposable
{
    /// <summary>Where the server's clock message lists the present users.</summary>
    const int Presences = 3;

    static readonly ILogger Log = LogManager.GetLogger<SorvelConnectedPlayersHandler>();

    readonly string MyUserId;
    readonly Player[] Players;
    readonly IAppLifecycleManager AppLifecycleManager;
    readonly ISorvelMultiplayerService _multiplayer;
    bool background;

    public SorvelConnectedPlayersHandler(
        SorvelMatchmakerMatched matched, Player[] players, IAppLifecycleManager appLifecycleManager, ISorvelMultiplayerService multiplayer)
    {
        MyUserId = matched.Self.Presence.UserId;
        Players = players;
        AppLifecycleManager = appLifecycleManager;
        _multiplayer = multiplayer;
        AppLifecycleManager.OnApplicationFocus(this, focused => OnBackground(!focused, "focus"));
        AppLifecycleManager.OnApplicationPause(this, paused => OnBackground(paused, "pause"));
        _multiplayer.ReceivedMatchPresence += OnPresence;
        _multiplayer.ReceivedMatchState += OnMessage;
        _multiplayer.Reconnected += OnReconnected;
        // The match may begin while the player looks elsewhere.
        OnBackground(World.IsPaused, "start");
    }

    public event EventHandler<PlayerStateChangedEventArgs>? PlayerStateChanged;

    public IReadOnlyList<Player> MatchOrder => Players;
    public int Humans => Players.Count(player => player is SorvelPlayer);
    public int ConnectedHumans => Players.Count(player => player.Status == PlayerStatus.Human);
    public int MyPeerId => SeatOf(MyUserId);

    public void Dispose()
    {
        _multiplayer.ReceivedMatchPresence -= OnPresence;
        _multiplayer.ReceivedMatchState -= OnMessage;
        _multiplayer.Reconnected -= OnReconnected;
        AppLifecycleManager.Remove(this);
    }

    public int MatchOrderForPlayer(Player player) => SeatOf(player.PlayerId);

    /// <summary>Tells the others, who play for the seat from then on.</summary>
    public Task Leave() => _multiplayer.SendMatchStateAsync(OpCodes.Leave, new SorvelData());

    /// <summary>
    /// A seat is the index in Players. FindIndex gives -1 for an unknown id, which fails the
    /// pattern and throws, so MyPeerId and MatchOrderForPlayer never hand out an invalid index.
    /// </summary>
    int SeatOf(string playerId) => Array.FindIndex(Players, player => player.PlayerId == playerId) is >= 0 and var seat
        ? seat
        : throw new KeyNotFoundException($"The player {playerId} has no seat in this match.");

    /// <summary>
    /// Gives null for a missing presence, an unknown id or a seat that isn't a SorvelPlayer; the
    /// callers skip the message or presence in that case.
    /// </summary>
    SorvelPlayer? Human(SorvelMatchmakerPresence? presence) =>
        Array.Find(Players, player => player.PlayerId == presence?.UserId) as SorvelPlayer;

    void OnPresence(IReadOnlyList<SorvelMatchmakerPresence> joined, IReadOnlyList<SorvelMatchmakerPresence> left)
    {
        // Whoever is still present has come back on another connection.
        foreach (var presence in left.Where(presence => !_multiplayer.IsPresent(presence.UserId)))
            SetConnected(Human(presence), false);
        // Joins are applied after departures, so a user found in both lists ends up connected.
        foreach (var presence in joined)
            SetConnected(Human(presence), true);
    }

    /// <summary>
    /// A leave marks the player both disconnected and paused. A pause carries its flag in field 1,
    /// where 0 or a missing value means not paused.
    /// </summary>
    void OnMessage(ISorvelMatchState message)
    {
        if (message.OpCode == OpCodes.TurnTimer)
            CorrectPresences(message.State.GetString(Presences));
        else if (message.OpCode == OpCodes.Ping)
            _multiplayer.SendMatchStateAsync(OpCodes.Pong, new SorvelData()).Forget();
        else if (message.OpCode == OpCodes.Leave && Human(message.UserPresence) is { } leaver)
            Change(leaver, connected: false, paused: true);
        else if (message.OpCode == OpCodes.Pause && Human(message.UserPresence) is { } player)
            OnPlayerPauseReceived(player, message.State.GetInt(1) is not (null or 0));
    }

    void OnPlayerPauseReceived(SorvelPlayer player, bool paused)
    {
        // A pause message says nothing about the connection, so that flag is passed on as it is.
        Change(player, player.Connected, paused);
        // Whoever can hear that they are away isn't.
        if (paused && player.PlayerId == MyUserId)
            SendPause(false);
    }

    /// <summary>
    /// Brings the Connected flags into line with the server's JSON array of user ids. With [a, b],
    /// a connected c is set to disconnected and a disconnected b to connected, while an a that
    /// already agrees is left alone. A blank list is no news, and doesn't mean that everybody has
    /// gone.
    /// </summary>
    void CorrectPresences(string? json)
    {
        if (string.IsNullOrWhiteSpace(json))
            return;
        var present = RecordJson.Read<string[]>(json);
        foreach (var player in Players)
            if (player is SorvelPlayer human && present.Contains(human.PlayerId) != human.Connected)
                SetConnected(human, !human.Connected);
    }

    /// <summary>
    /// Connecting clears the pause, while disconnecting keeps it as it was: a paused player who
    /// drops out stays paused, and is unpaused on coming back.
    /// </summary>
    void SetConnected(SorvelPlayer? player, bool connected)
    {
        if (player is not null)
            Change(player, connected, paused: !connected && player.Paused);
    }

    void Change(SorvelPlayer player, bool connected, bool paused)
    {
        // The status is compared only after both flags are set, so listeners get one event for the
        // pair, and none if the same message is applied twice.
        var before = player.Status;
        player.SetConnected(connected);
        player.SetPaused(paused);
        if (player.Status == before)
            return;
        Log.Info("[Multiplayer] {0} is now {1} (connected: {2}, paused: {3})", player.PlayerId, player.Status, connected, paused);
        PlayerStateChanged.InvokeNotifyIfLost(this, new(player, before, player.Status), "ConnectedPlayersHandler.PlayerStateChanged");
    }

    void OnBackground(bool isInBackground, string trigger)
    {
        Log.Info("OnBackground ({0}), was {1}, trigger = {2}", isInBackground, background, trigger);
        // Focus and pause can both report the same change. Losing focus and then being paused
        // sends one message, and the constructor's call sends none if the world isn't paused, as
        // the field starts out false.
        if (isInBackground == background)
            return;
        background = isInBackground;
        SendPause(background);
    }

    /// <summary>A join clears the pause, also that of a window that is still minimised.</summary>
    void OnReconnected(bool isBack)
    {
        if (isBack && background)
            SendPause(true);
    }

    /// <summary>
    /// Field 1 holds 1 for away and 0 for back, the coding that OnMessage reads. The send isn't
    /// awaited, so lifecycle callbacks return without waiting for it.
    /// </summary>
    void SendPause(bool away) => _multiplayer.SendMatchStateAsync(OpCodes.Pause, new SorvelData().SetInt(1, away ? 1 : 0)).Forget();
}
