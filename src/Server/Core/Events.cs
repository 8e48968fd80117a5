namespace Harbinet.Server;

/// <summary>The features are set up and the tables stand: the time to fill memory from the database.</summary>
public sealed record ServerStarted;

public sealed record AccountCreated(Caller Player);

/// <summary>
/// An account is about to be erased, and its rows go with it. Features that hold the player elsewhere (in memory, in shared records,
/// in files) let go of them now.
/// </summary>
public sealed record AccountErasing(Caller Player);

/// <summary>A socket has opened and is about to get the whole inventory and user data: the time to roll periods over.</summary>
public sealed record Arriving(Caller Player, Connection Connection);

/// <summary>A socket has opened and got the whole inventory and user data; features add their pushes.</summary>
public sealed record Arrived(Caller Player, Connection Connection);

/// <summary>A socket has closed. The player may have others.</summary>
public sealed record Departed(Caller Player, Connection Connection);

/// <summary>
/// A player's call is about to be carried out. Whoever minds throws a <see cref="CallFailed"/>: not every answer is read for an error.
/// </summary>
public sealed record Calling(Caller Player, string Name);

/// <summary>A player's call went well; its answer is about to be sent.</summary>
public sealed record CallAnswered(Caller Player, string Name)
{
    /// <summary>
    /// What travels with the answer beside what the handler returned, such as a sticker that came on the way. No handler uses these keys.
    /// </summary>
    public Dictionary<string, object> Parts { get; } = [];
}

/// <param name="Currency">Without "currency.".</param>
public sealed record BalanceChanged(Caller Player, string Currency, long Before, long After, string Reason);

/// <summary>A user datum has taken another value.</summary>
public sealed record UserDataChanged(Caller Player, string Key, string Before);

/// <summary>Who hears what. Features meet here, so that none has to know who cares.</summary>
sealed class EventHub
{
    readonly Dictionary<Type, List<(int Order, Delegate Hear)>> listeners = [];

    public void Add<TEvent>(Action<TEvent> hear, int order)
    {
        if (!listeners.TryGetValue(typeof(TEvent), out var list))
            listeners[typeof(TEvent)] = list = [];
        list.Insert(list.FindLastIndex(other => other.Order <= order) + 1, (order, hear));
    }

    public void Raise<TEvent>(TEvent happened)
    {
        if (listeners.TryGetValue(typeof(TEvent), out var list))
            foreach (var (_, hear) in list)
                ((Action<TEvent>)hear)(happened);
    }
}
