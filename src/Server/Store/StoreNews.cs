using Harbinet.Sorvel.Purchasing;

namespace Harbinet.Server.Store;

/// <summary>
/// Keeps the games' copies of the store true. It remembers how everything stood for each player who is here, and pushes
/// what differs after a purchase, after a change of user data, and when a window or a period begins or ends.
/// </summary>
sealed class StoreNews : Feature
{
    readonly Dictionary<string, Watch> watched = [];

    Shop Shop => Server.Feature<Shop>();

    /// <summary>After the turn's answer: an offer that is sold out closes, and must have shown its success by then.</summary>
    public void Tell(Caller player)
    {
        if (!watched.TryGetValue(player.Id, out var before))
            return;
        var shelf = Shop.ShelfOf(player);
        var now = Remember(player, shelf);
        var changed = Shop.Entries.Where(entry => IsNews(before.Standings[entry.Number], now[entry.Number])).ToList();
        if (changed.Count == 0)
            return;

        // Whole containers, since a game doesn't look into them for a purchasable that comes alone.
        var news = new PurchasingNotification
        {
            containers = [.. changed.Select(entry => entry as ContainerEntry ?? ((PurchasableEntry)entry).Container)
                .OfType<ContainerEntry>().Distinct().Select(shelf.Show)],
            purchasables = [.. changed.OfType<PurchasableEntry>().Where(entry => entry.Container is null).Select(shelf.Show)],
        };
        player.Push(PurchasingConstants.NotificationCodes.UPDATE, news, afterAnswer: true);
    }

    protected internal override void SetUp(Setup setup)
    {
        setup.On<ServerStarted>(_ => watched.Clear());
        setup.On<Arrived>(arrived => Remember(arrived.Player, Shop.ShelfOf(arrived.Player)));
        setup.On<Departed>(departed => Server.WhenKept(() => Forget(departed.Player.Id)));
        setup.On<Purchased>(purchase => Tell(purchase.Player), order: int.MaxValue);
        setup.On<UserDataChanged>(change => TellSoon(change.Player.Id));
    }

    static bool IsNews(Standing before, Standing now) => before != now && (before.IsOffered || now.IsOffered);

    /// <summary>In a turn of its own, and once for all that this turn changes.</summary>
    void TellSoon(string account)
    {
        if (watched.GetValueOrDefault(account) is not { } watch || watch.NoticedIn == Server.Turn)
            return;
        watch.NoticedIn = Server.Turn;
        Server.Deadlines.After(TimeSpan.Zero, () => TellIfHere(account));
    }

    void TellIfHere(string account)
    {
        if (Server.Connections.IsOnline(account))
            Tell(Server.Player(account));
    }

    Standing[] Remember(Caller player, Shelf shelf)
    {
        var account = player.Id;
        Standing[] standings = [.. Shop.Entries.Select(shelf.Of)];
        var next = standings.Where(standing => standing.IsOffered)
            .SelectMany(standing => new[] { standing.PeriodEnd, standing.Window?.Start, standing.Window?.End })
            .Where(moment => moment > player.Now).Min();
        var running = watched.GetValueOrDefault(account)?.NextChange;
        var alarm = running?.Due == next ? running : next is { } due ? Server.Deadlines.At(due, () => TellIfHere(account)) : null;
        Server.WhenKept(() =>
        {
            if (running != alarm)
                running?.Cancel();
            watched[account] = new(standings, alarm);
        });
        return standings;
    }

    void Forget(string account)
    {
        if (!Server.Connections.IsOnline(account) && watched.Remove(account, out var watch))
            watch.NextChange?.Cancel();
    }

    sealed record Watch(Standing[] Standings, Deadline? NextChange)
    {
        public Turn? NoticedIn { get; set; }
    }
}
