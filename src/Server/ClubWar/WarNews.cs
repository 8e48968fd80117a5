using Harbinet.ClubWarTower.V2;
using Harbinet.Competition;
using Harbinet.Server.Clubs;
using Harbinet.Server.Tables;

namespace Harbinet.Server.ClubWar;

/// <summary>
/// Tells the members who are there how their war stands: after what a member has done, each blow of a computer club, and
/// each change of the war's state.
/// </summary>
sealed class WarNews : Feature
{
    /// <summary>Two full clubs are a hundred games, and each gets both rosters.</summary>
    static readonly TimeSpan Pause = TimeSpan.FromSeconds(1);

    /// <summary>The rest of a large club follows a moment later, so that others get their turn.</summary>
    const int ToldAtOnce = 10;

    static readonly TimeSpan Breath = TimeSpan.FromMilliseconds(20);

    readonly Dictionary<string, Bulletin> bulletins = [];
    readonly Dictionary<string, Deadline> watches = [];

    /// <summary>The number of each member's last act. Its answer has told them more than news that were on their way then.</summary>
    readonly Dictionary<string, long> lastActs = [];

    long acts;

    ClubWars Wars => Server.Feature<ClubWars>();

    ClubRegister Clubs => Server.Feature<ClubRegister>();

    Calendar Calendar => Server.Feature<Calendar>();

    /// <summary>Both clubs hear of it: at once, or together with all else that happens in the second after the last news.</summary>
    /// <param name="by">Whose own answer says it all.</param>
    public void Tell(WarSides sides, Caller by)
    {
        Server.WhenKept(() => lastActs[by.Id] = ++acts);
        Announce(
            [.. new[] { sides.Own.Id, sides.Enemy?.Id }.OfType<string>()
                .Where(static club => !Rival.Is(club)).Order(StringComparer.Ordinal)],
            by.Id);
    }

    /// <summary>While a member is there, the server wakes for each blow and each change of the war's state.</summary>
    public void Watch(WarView view)
    {
        if (view.Sides is not { Own.Id: var club } || IsWatched(club) || !Server.Connections.IsOnline(view.Player.Id)
            || Server.Feature<WarClubs>().NextEvent(view.Sides, view.Times) is not { } due)
            return;
        var watch = Server.Deadlines.At(due, () => Tell(MembersOf(club)));
        Server.WhenKept(() => watches[club] = watch);
    }

    protected internal override void SetUp(Setup setup)
    {
        // After a start of the server, or a cut, the game needn't ask again.
        setup.On<Arrived>(arrived =>
        {
            var player = arrived.Player;
            if (player.Club() is { } club && !IsWatched(club.Id) && Calendar.IsOpenFor(player, WarTimes.Entry)
                && Wars.Times.War.Visible.Holds(Server.Now))
                Watch(Wars.ViewOf(player));
        });
        setup.On<ClubJoined>(joined => Tell([joined.Player.Id]), order: 10);
        setup.On<ClubLeft>(left => Tell([left.Player.Id]), order: 10);
        setup.On<UnlockPointsRisen>(risen =>
        {
            if (Calendar.Opens(risen, WarTimes.Entry))
                Tell([risen.Player.Id]);
        });
        setup.Hourly(() => Server.WhenKept(lastActs.Clear));
    }

    /// <summary>A watch whose time has come no longer counts: its own turn sets the next.</summary>
    bool IsWatched(string club) => watches.TryGetValue(club, out var watch) && watch.Due > Server.Now;

    IEnumerable<string> MembersOf(string club) => Clubs.MembersOf(club).Select(static member => member.Account);

    /// <param name="clubs">In an order that doesn't depend on who tells, since both share the first one's bulletin.</param>
    void Announce(string[] clubs, string by)
    {
        var last = bulletins.GetValueOrDefault(clubs[0]);
        if (last is { HasLeft: false })
        {
            Server.WhenKept(() => last.By = by);
            return;
        }

        var next = new Bulletin(last is not null && last.At + Pause > Server.Now ? last.At + Pause : Server.Now) { By = by };
        Server.WhenKept(() => bulletins[clubs[0]] = next);
        Server.Deadlines.At(next.At, () =>
        {
            // Even if this turn breaks, others must follow.
            next.HasLeft = true;
            Tell(clubs.SelectMany(MembersOf).Where(member => member != next.By));
        });
    }

    void Tell(IEnumerable<string> accounts) => Tell([.. accounts.Where(Server.Connections.IsOnline)], null, [], acts);

    /// <summary>Both sides are worked out once, and what games get is written once for all who may do the same.</summary>
    /// <param name="known">The last act of which it tells.</param>
    void Tell(string[] accounts, WarSides? sides, Dictionary<(string?, object, object, object), Envelope> written, long known)
    {
        foreach (var account in accounts.Take(ToldAtOnce)
            .Where(account => Server.Connections.IsOnline(account) && lastActs.GetValueOrDefault(account) <= known))
        {
            if (Wars.ViewOf(Server.Player(account), sides) is not { IsOpen: true } view)
                continue;
            if (view.Sides?.Own.Id != sides?.Own.Id)
                Watch(view);
            sides = view.Sides;
            var standing = (view.Sides?.Own.Id, view.CampaignState(), view.WarState, view.ShieldsPurchasability);
            if (!written.TryGetValue(standing, out var news))
                written[standing] = news = GameServer.PushOf((int)NotificationCodeId.MedievalClubWar, Describe(view));
            foreach (var connection in Server.Connections.Of(account))
                Server.Send(connection, news, afterAnswer: true);
        }

        if (accounts.Length > ToldAtOnce)
            Server.Deadlines.After(Breath, () => Tell(accounts[ToldAtOnce..], sides, written, known));
    }

    static ClubWarData Describe(WarView view)
    {
        var record = new ClubWarData { matchmakingState = view.MatchmakingState };
        view.FillStanding(record);
        return record;
    }

    /// <param name="At">When it leaves, or has left.</param>
    sealed record Bulletin(DateTime At)
    {
        /// <summary>Who has done the last of what it tells.</summary>
        public string By { get; set; } = "";

        public bool HasLeft { get; set; }
    }
}
