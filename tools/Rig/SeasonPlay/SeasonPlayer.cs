using Harbinet.Engine;
using Harbinet.Server.Tables;
using Harbinet.Tools.RandomPlay;
using Zivazo;

namespace Harbinet.Tools.SeasonPlay;

/// <summary>
/// Plays the game for weeks of turned time, from an empty profile and by clicks alone: some matches a day, a visit to whatever carries a
/// badge, and a look at something else. The server is off at night, and once for two weeks. A run goes on after a fault.
/// </summary>
public sealed class SeasonPlayer : IDisposable
{
    const int MatchesADay = 6, VisitsToABadge = 3, OtherVisits = 3, MostPopupsAtOnce = 2;

    /// <summary>The home's large tiles, one of which the player looks at each day.</summary>
    static readonly string[] Tiles = ["events", "club", "race"];

    /// <summary>
    /// Marks that tell of something else than news: the home proposes a match, and the safe is nearly full until it is paid for.
    /// </summary>
    static readonly string[] StandingMarks = ["play", "safe"];

    /// <summary>A Monday.</summary>
    static readonly DateTime Start = new(2027, 3, 8, 17, 0, 0, DateTimeKind.Utc);

    static readonly TimeSpan Holidays = TimeSpan.FromDays(14);

    readonly int seed;
    readonly Session session;
    readonly Hands hands;
    readonly Visitor visitor;
    readonly Regular regular;
    readonly Inspection inspection;
    readonly Dictionary<string, SeasonFault> faults = [];
    readonly List<SeasonWeek> weeks = [];
    readonly HashSet<string> met = [];
    Dictionary<string, int> visitsBefore = [], tablesBefore = [];

    public SeasonPlayer(int seed)
    {
        this.seed = seed;
        session = new(new()
        {
            Seed = seed,
            Size = seed % 2 == 0 ? (1280, 720) : (540, 960),
            Language = seed % 2 == 0 ? "French" : "English",
            Now = Start,
            IsNewPlayer = true,
            MeetsWelcome = true,
            MeetsNotices = true,
            MeetsOffers = true,
            MeetsEvents = true,
            MeetsChampionship = true,
            MeetsRating = true,
        });
        hands = new(session) { Avoids = Visitor.Avoids };
        visitor = new(session, hands);
        var person = new TablePerson(seed) { LongestThought = 1, IsSkilled = true };
        regular = new(session, hands, visitor, person);
        inspection = new(session, hands, person) { IsObliging = true };
    }

    /// <summary>Raised while the game still shows the fault.</summary>
    public event Action<SeasonFault>? Faulted;

    public event Action<SeasonWeek>? WeekEnded;

    /// <summary>The player has looked at the screen, and is about to do something.</summary>
    public event Action? Acts
    {
        add => session.Diary.Acts += value;
        remove => session.Diary.Acts -= value;
    }

    /// <summary>Each step of the player.</summary>
    public event Action<string>? Noted
    {
        add => session.Diary.Noted += value;
        remove => session.Diary.Noted -= value;
    }

    public GameRig Rig => session.Rig;

    /// <summary>From 1.</summary>
    public int Day => 1 + (Rig.Server.Now.Date - Start.Date).Days;

    public SeasonReport Play(int days)
    {
        Rig.Launch(wait: false);
        for (var hasBeenAway = false; Day <= days;)
        {
            LiveADay();
            var next = Rig.Server.Now.Date.AddDays(1).AddHours(session.Between(8, 22));
            if (Day > 30 && !hasBeenAway)
                (next, hasBeenAway) = (next + Holidays, true);
            SumUp(next, days);
            Sleep(next);
        }

        var points = weeks.Count == 0 ? 0 : weeks[^1].Points;
        return new(seed, weeks, [.. faults.Values],
            [.. Rung.Ladder.Where(rung => rung.Points <= points && !met.Contains(rung.Feature)).Select(static rung => rung.Feature)]);
    }

    public void Dispose() => session.Dispose();

    void LiveADay()
    {
        visitor.BeginADay();
        Try(Arrive);
        for (var match = 0; match < MatchesADay; match++)
        {
            Try(PlayAMatch);
            Try(inspection.GoHome);
            Try(AnswerABadge);
        }

        Try(AnswerAllBadges);
        Try(() => VisitTile(Tiles[Day % Tiles.Length]));
        Try(() => VisitTile("events"));
        for (var visit = 0; visit < OtherVisits; visit++)
            Try(() => Visit(null));
        Try(() =>
        {
            inspection.GoHome();
            inspection.CompareCounters(isGiving: false);
            inspection.CheckTheBooks();
        });
        Rig.ForgetLog();
    }

    void Arrive()
    {
        for (var tries = 0; !Rig.IsLoaded; tries++)
        {
            if (tries > 60)
                throw new FaultFoundException($"The game doesn't get beyond {Rig.Scene}.");
            hands.ClickNamed("accept", "save", "guest", "go on");
            session.Wait(1);
        }

        session.Wait(3);
        // Some days the player wants to see what comes, on others only the way to the tables.
        if (Day > 1 && session.Happens(0.5))
            CloseWhatComes();
        else
            visitor.LookAround(4);
        // A new player is in the lesson now.
        if (Rig.Scene == "MatchScene" && session.WaitUntil(() => session.IsAtTheTable, within: 30))
            regular.PlayToTheEnd();
        inspection.GoHome();
    }

    void PlayAMatch()
    {
        if (!regular.PlayAMatch())
            throw new FaultFoundException(
                $"There is no way to a table, with {Rig.OnServer(static player => player.Wallet.Balance("coins"))} coins.");
    }

    void CloseWhatComes()
    {
        List<string> popups = [];
        // The question whether to quit answers a key that came too late for a popup.
        while (session.WaitUntil(() => Rig.Scene is not (Inspection.Home or Inspection.QuitQuestion), within: 4)
            && popups.Count <= MostPopupsAtOnce)
        {
            // From another panel the player enters the home anew.
            if (SceneManager.ActiveScene.IsPopup())
                popups.Add(Rig.Scene);
            else
                popups.Clear();
            for (var scene = Rig.Scene; Rig.Scene == scene; session.Wait(1))
            {
                hands.GoBack();
                session.Wait(1);
                if (Rig.Scene == scene)
                    hands.ClickSomething();
            }
        }

        if (popups.Count > MostPopupsAtOnce)
            Report($"Too much comes unasked: {string.Join(", ", popups)}.");
    }

    void AnswerABadge()
    {
        if (Badges().FirstOrDefault() is { Target.Object: not null } badge)
            Visit(badge.Target);
    }

    void AnswerAllBadges()
    {
        inspection.GoHome();
        session.Wait(2);
        var fruitless = new Dictionary<string, int>();
        while (Badges().FirstOrDefault(badge => fruitless.GetValueOrDefault(badge.Target.Name) < VisitsToABadge)
            is { Target.Object: not null } next)
        {
            // One that came back has been answered: a dish takes ten seconds.
            var wasAnswered = false;
            Visit(next.Target, () =>
                wasAnswered |= next.Target.Object is { ActiveInHierarchy: true } && Visitor.BadgeOf(next.Target) != next.Text);
            wasAnswered |= !Badges().Any(badge => badge.Target.Name == next.Target.Name && badge.Text == next.Text);
            fruitless[next.Target.Name] = wasAnswered ? VisitsToABadge + 1 : fruitless.GetValueOrDefault(next.Target.Name) + 1;
        }

        foreach (var (target, text) in Badges().ToArray())
        {
            if (fruitless.GetValueOrDefault(target.Name) != VisitsToABadge)
                continue;
            // The fault's picture shall show what the badge leads to.
            hands.Click(target);
            session.Wait(4);
            Report($"Visits don't clear the badge \"{text}\" of {target}.");
            inspection.GoHome();
            session.Wait(2);
        }
    }

    IEnumerable<(Target Target, string Text)> Badges() =>
        from target in Reach.Pressables()
        let text = Visitor.BadgeOf(target)
        where text is not null && !StandingMarks.Contains(target.Name)
        select (target, text);

    /// <param name="place">Without one, something on the home that was seldom pressed.</param>
    void Visit(Target? place, Action? eachClick = null)
    {
        if (place is { } target)
            hands.Click(target);
        else
            hands.ClickSomething(static target => target.Name is not ("play" or "switch-mode"));
        session.Wait(2);
        visitor.LookAround(25, eachClick);
        if (session.IsAtTheTable)
            regular.PlayToTheEnd();
        inspection.GoHome();
        session.Wait(2);
        inspection.CompareCounters(isGiving: false);
    }

    void VisitTile(string name)
    {
        inspection.GoHome();
        session.Wait(2);
        if (Reach.Pressables().Find(target => target.Name == name) is { Object: not null } tile)
            Visit(tile);
    }

    void Sleep(DateTime until) => Rig.Relaunch(() =>
    {
        Rig.Server.Stop();
        Rig.Server.Advance(until - Rig.Server.Now);
        Rig.Server.Start();
    }, wait: false);

    /// <summary>After a fault the game is started again, so that it is met once and not again and again.</summary>
    void Try(Action part)
    {
        try
        {
            part();
        }
        catch (Exception error)
        {
            Report(error is FaultFoundException ? error.Message : error.ToString());
            session.Errors.Forget();
            Rig.ForgetErrors();
            session.Kill();
            session.WaitUntil(() => Rig.IsLoaded, within: 60);
        }
    }

    void Report(string what)
    {
        var key = string.Concat(what.Split('\n')[0].Where(static letter => !char.IsDigit(letter)));
        if (faults.ContainsKey(key))
            return;
        faults[key] = new(Day, Rig.Server.Now, what, [.. session.Diary.LastSteps]);
        Faulted?.Invoke(faults[key]);
    }

    /// <summary>At the end of a week, or of the run.</summary>
    void SumUp(DateTime next, int days)
    {
        var (today, then) = (Day, 1 + (next.Date - Start.Date).Days);
        if ((today - 1) / 7 == (then - 1) / 7 && then <= days)
            return;
        var signs = session.Diary.Visits.Keys.Concat(hands.Presses.Keys).ToHashSet();
        var news = Rung.Ladder.Where(rung => rung.Signs.Any(signs.Contains) && met.Add(rung.Feature))
            .Select(static rung => rung.Feature).ToList();
        var (points, coins, tokens, played, won) =
            Rig.OnServer(static player => (player.Data.Number(UnlockPoints.Key), player.Wallet.Balance("coins"),
                player.Wallet.Balance("tokens"), player.Data.Number("stat.total.matchesPlayed"),
                player.Data.Number("stat.total.matchesWon")));
        weeks.Add(new((today + 6) / 7, points, coins, tokens, (int)played, (int)won, news,
            Since(session.Diary.Visits, ref visitsBefore), Since(regular.Tables, ref tablesBefore)));
        WeekEnded?.Invoke(weeks[^1]);
    }

    static Dictionary<string, int> Since(IReadOnlyDictionary<string, int> now, ref Dictionary<string, int> before)
    {
        var (earlier, gained) = (before, new Dictionary<string, int>());
        foreach (var (name, count) in now)
            if (count > earlier.GetValueOrDefault(name))
                gained[name] = count - earlier.GetValueOrDefault(name);
        before = new(now);
        return gained;
    }
}
