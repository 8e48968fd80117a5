using Harbinet.Multiplayer;

namespace Zivazo;

/// <summary>
/// Carries the players of the coming match from the search to the match scene: a live session, or the seats on this device.
/// </summary>
public sealed class GameConfig : IOfflineMatchOrderProvider, IOfflineMatchOrderSetter, IGameSessionProvider, IGameSessionSetter
{
    /// <summary>Who sits at the table when no search has seated anybody. The game loop puts the player into the first seat.</summary>
    public FakeUser[] fakeUsers =
        [new("you", "", "default"), new("bot-1", "Amina", "scarf"), new("bot-2", "Bruno", "cap"), new("bot-3", "Ines", "braids")];

    PlayerInfo[]? matchOrder;
    IGameSession? gameSession;

    public PlayerInfo[] MatchOrder
    {
        get => matchOrder ??=
            [.. fakeUsers.Select(user => PlayerInfo.Fake(user.id, user.name, user.level, user.division, user.pic, user.grade))];
        set => matchOrder = value;
    }

    /// <summary>Nothing once the session has ended.</summary>
    public IGameSession? GameSession
    {
        get => gameSession = gameSession is { Alive: true } ? gameSession : null;
        set => gameSession = value;
    }
}

public sealed record FakeUser(string id, string name, string portrait, int level = 1, int division = 1, int grade = 0)
{
    public Texture pic => Sprites.Get($"portraits/{portrait}").Texture;
}

/// <summary>Who sits where in a match on this device.</summary>
public interface IOfflineMatchOrderProvider
{
    PlayerInfo[] MatchOrder { get; }
}

public interface IOfflineMatchOrderSetter
{
    PlayerInfo[] MatchOrder { set; }
}

public interface IGameSessionProvider
{
    IGameSession? GameSession { get; }
}

public interface IGameSessionSetter
{
    IGameSession? GameSession { set; }
}
