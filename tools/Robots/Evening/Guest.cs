using Harbinet.Foundation;
using Harbinet.Server.Home;
using Harbinet.Server.Race;
using Zivazo;

namespace Harbinet.Robots;

/// <summary>A robot that spends its evenings as a player might, and keeps its own books of what it was told it has paid and won.</summary>
sealed class Guest
{
    /// <summary>Beginners, and players to whom more and more is open.</summary>
    static readonly long[] UnlockPoints = [0, 35, 75, 140, 140, 500];

    static readonly (string Currency, int Most)[] Pockets =
        [("tokens", 200), ("seasonCoupons", 6), ("monthlyCoins", 10), ("clubWarSword", 8), ("ScratchTicketLow", 3), ("PlayBlackOrRed", 3)];

    readonly IEnumerator<Func<bool>> errands;
    readonly IReadOnlyList<Guest> all;
    bool isResting;

    /// <param name="all">Everybody who comes, the later ones too.</param>
    public Guest(LocalServer server, int seed, IReadOnlyList<Guest> all)
    {
        (Server, Chance, this.all) = (server, new(seed), all);
        Seat = server.NewMatchRobot(Chance.Next(2) == 0 ? "ZIVAZO_1" : "COINCHE_1", coins: Chance.Next(1, 30) * 100, keepsHistory: false);
        Seat.ThinkTime = TimeSpan.FromSeconds(Chance.NextDouble());
        server.Run(core =>
        {
            var player = core.Player(Robot.Id);
            player.Data.Set("tableUnlockPoints", OneOf(UnlockPoints));
            if (Chance.Next(4) > 0)
                player.Data.Set(FirstSteps.Key, "[]");
        });
        Robot.Answered += NoteAnswer;
        errands = Live().GetEnumerator();
        errands.MoveNext();
    }

    public LocalServer Server { get; }

    public Random Chance { get; }

    public MatchRobot Seat { get; }

    public Robot Robot => Seat.Robot;

    public string Club => Robot.Data.GetValueOrDefault("club.id", "");

    public string SomebodyElse => OneOf(all).Robot.Id;

    /// <summary>It finishes what it is doing, and begins nothing new until it isn't tired any more.</summary>
    public bool IsTired { get; set; }

    public bool IsDone => isResting || HasLeftForGood;

    /// <summary>Its account is to be erased.</summary>
    public bool HasLeftForGood { get; private set; }

    /// <summary>How many clubs the guest was told that it has founded.</summary>
    public int ClubsFounded { get; set; }

    /// <summary>
    /// What the guest was told that it has paid, by the ledger's reason. A repeated answer takes the place of the first.
    /// </summary>
    public Dictionary<string, BaseAmount[]> Paid { get; } = [];

    public Dictionary<string, BaseAmount[]> Won { get; } = [];

    /// <summary>The calls that were carried out, by name.</summary>
    public Dictionary<string, int> Calls { get; } = [];

    public static Func<bool> Answer(RobotCall call) => () => call.IsDone;

    public void Step()
    {
        while (!HasLeftForGood && errands.Current())
            errands.MoveNext();
    }

    public Func<bool> Ask(string call, object? request = null) => Answer(Robot.Start(call, request));

    public Func<bool> After(int seconds)
    {
        var end = Server.Now.AddSeconds(seconds);
        return () => Server.Now >= end;
    }

    public T OneOf<T>(IReadOnlyList<T> choice) => choice[Chance.Next(choice.Count)];

    /// <summary>A little of everything that the evening's errands cost.</summary>
    public void FillPockets() => Server.Run(core =>
    {
        if (HasLeftForGood)
            return;
        var wallet = core.Player(Robot.Id).Wallet;
        foreach (var (currency, most) in Pockets)
            wallet.Add(currency, Chance.Next(most), because: "test");
        foreach (var ingredient in core.Feature<HorseRace>().Rules.feedIngredients.Take(6))
            wallet.Add(ingredient, Chance.Next(8), because: "test");
    });

    public void LeaveForGood()
    {
        Robot.Leave();
        HasLeftForGood = true;
    }

    public void Note(string reason, BaseAmount[] costs, BaseAmount[] rewards) => (Paid[reason], Won[reason]) = (costs, rewards);

    IEnumerable<Func<bool>> Live()
    {
        while (true)
        {
            isResting = IsTired;
            yield return () => !IsTired;
            isResting = false;
            yield return After(Chance.Next(1, 15));
            foreach (var wait in Errands.Any(Chance)(this))
                yield return wait;
        }
    }

    void NoteAnswer(RobotCall call)
    {
        if (!call.Succeeded)
            return;
        Calls[call.Request.Name] = Calls.GetValueOrDefault(call.Request.Name) + 1;
        if (call.Request.Name is not ("Match_Start" or "Match_End"))
            return;
        var reason = "match:" + RecordJson.ParseMap(call.Request.Payload)["matchId"];
        if (call.Request.Name == "Match_End" && call.Answer<EndMatchEventDataOutput>().outcomeRewards is { } prize)
            Won[reason] = [.. prize.win ?? [], .. prize.tie ?? [], .. prize.lose ?? []];
        else if (call.Answer<StartMatchEventDataOutput>() is { confirm: true } entry)
            Paid[reason] = entry.transaction?.costs ?? [];
    }
}
