using Harbinet.Robots;
using Harbinet.Server;

namespace Harbinet.Bench;

/// <summary>How somebody plays who never pays money.</summary>
/// <param name="Stakes">How many stakes the player wants to own before sitting down at a table.</param>
/// <param name="Skill">The share of matches at the tables that are won.</param>
/// <param name="IsGambler">Raises every stake as far as it goes.</param>
sealed record Temper(string Name, int Stakes, double Skill, bool IsGambler, bool WatchesVideos);

/// <summary>Three months of ten matches a day, with a look at everything that costs no money.</summary>
sealed class Life
{
    public const int Days = 90;

    /// <summary>The sittings of a day: hours after its first, and matches.</summary>
    static readonly (double Hour, int Matches)[] Sittings = [(0, 3), (4.5, 2), (9, 2), (13.5, 3)];

    readonly LocalServer server;
    readonly Robot robot;
    readonly GiftTaker gifts;
    readonly CastleVisitor castle;
    readonly ClubMember club;
    readonly FactoryHand factory;
    readonly SpecialTables specials;
    int turn;

    Life(LocalServer server, int seed, Temper temper)
    {
        (this.server, robot) = (server, server.NewRobot(keepsHistory: false));
        (var luck, Events) = (new Random(seed), new(server, robot));
        Tables = new(server, robot, luck, temper.Stakes) { Skill = temper.Skill, IsGambler = temper.IsGambler };
        (Restaurant, Missions, Stickers) = (new(server, robot), new(server, robot), new(robot));
        (Adventure, Cups) = (new(server, robot, luck, Traveller.Zivazo, Events), new(server, robot, luck, Events));
        (factory, specials) = (new(server, robot, luck, Events), new(server, robot, luck));
        (club, castle) = (new(server, robot, Events), new(server, robot, luck, Events, temper.WatchesVideos));
        gifts = new(server, robot, temper.WatchesVideos);
    }

    public Attendance Events { get; }

    public TablePlayer Tables { get; }

    public Restaurateur Restaurant { get; }

    public Traveller Adventure { get; }

    public CupPlayer Cups { get; }

    public MissionTaker Missions { get; }

    public StickerCollector Stickers { get; }

    public MoneyFlow Money { get; private set; } = new([]);

    public static Life Live(int seed, Temper temper)
    {
        var money = new CashBook();
        using var server = new LocalServer(
            seed: seed, prepare: static it => it.Settings.stakesWonOnTrustPerDay = new ServerSettings().stakesWonOnTrustPerDay,
            extraFeatures: () => [money]);
        var (life, start) = (new Life(server, seed, temper), server.Now);
        life.robot.Buy("starterPack");
        for (var day = 1; day <= Days; day++)
            foreach (var (hour, matches) in Sittings)
                life.Sit(day, start.AddDays(day - 1).AddHours(hour), matches);
        life.Money = money.Flow;
        return server.Errors.Count == 0 ? life : throw new InvalidOperationException(string.Join('\n', server.Errors));
    }

    void Sit(int day, DateTime when, int matches)
    {
        if (when > server.Now)
            server.Advance(when - server.Now);
        robot.Call("openapp");
        Events.Visit();
        gifts.Visit();
        for (var i = 0; i < matches; i++)
        {
            if (i % 2 == 1 && day > 1 && PlaySomethingElse())
                continue;
            Tables.Play();
            Events.Join("fire", "championship", "fever", "hay");
            Missions.Collect();
            Tables.OpenNext(day);
        }

        castle.Visit();
        Stickers.Visit();
        Restaurant.Visit(day, spare: Tables.Spare);
        factory.Tend();
        club.Visit();
    }

    /// <summary>Whatever is on, in turns.</summary>
    bool PlaySomethingElse()
    {
        Func<bool>[] choice = [() => Cups.Play() || Adventure.Play(), factory.Play, specials.Play];
        turn++;
        return Enumerable.Range(turn, choice.Length).Any(next => choice[next % choice.Length]());
    }
}
