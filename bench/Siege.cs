using Harbinet.ClubWarTower.V2;
using Harbinet.Foundation;
using Harbinet.Protocol;
using Harbinet.Protocol.Matches;
using Harbinet.Robots;
using Harbinet.Server;

namespace Harbinet.Bench;

/// <summary>
/// A full server with what else makes an attack dear: two clubs in the middle of their war, and as many analytics events as are kept.
/// Nobody reads what it complains of.
/// </summary>
sealed class Siege : IDisposable
{
    const int ClubSize = 50;
    const int Events = 380_000, BytesOfEvent = 600;

    public Siege()
    {
        Console.WriteLine("A hundred clubs gather, two go to war, four players pass without end, and the analytics' table fills …");
        using var core = new LocalServer(WarIsOn, start: WarBegins.AddHours(-12), database: DatabaseFile.Open(Server.DatabasePath));
        for (var club = 0; club < 2; club++)
        {
            var members = Enumerable.Range(0, ClubSize).Select(_ => core.NewClubRobot(points: 130, keepsHistory: false)).ToArray();
            var id = members[0].FoundClub($"Besieged {club}").id;
            foreach (var member in members[1..])
                member.JoinClub(id);
            Club = Club.Length == 0 ? id : Club;
            members[0].Call(ClubWarData.GetDataCall);
            Members.AddRange(members);
        }

        Founders = FullServer.Fill(core);
        Clubs = core.Run(static server => server.Database.Query<string>($"select id from clubs limit 100")).ToArray();
        core.Advance(WarBegins.AddHours(2) - core.Now);
        foreach (var member in Members)
        {
            member.Call(ClubWarData.SetTutorialDoneCall);
            core.Give(member.Id, "clubWarSword", 1_000_000);
        }

        if (Members[0].Call<ClubWarData>(ClubWarData.GetDataCall) is not { warState: "Ready", enemyClubData.members.Length: ClubSize })
            throw new InvalidOperationException("The two clubs are not at war.");
        core.Run(static server => server.Database.Execute($"""
            with recursive numbers(number) as (select 1 union all select number + 1 from numbers where number < {(long)Events})
            insert into events(eid, stage, at, line, packed) select 'old' || number, 'live', {server.Now}, '', randomblob({(long)BytesOfEvent}) from numbers
            """));
        core.Advance(DateTime.UtcNow.AddMinutes(-20) - core.Now);
        Endless = FullServer.PlayWithoutEnd(core);
    }

    public ServerProcess Server { get; } = new() { Program = "zivazo-bench", IsHeard = false };

    /// <summary>The members of both clubs. They are robots of the time before the attack, whose secrets open the accounts in it.</summary>
    public List<Robot> Members { get; } = [];

    /// <summary>The founders of the other clubs.</summary>
    public Robot[] Founders { get; }

    public string[] Clubs { get; }

    /// <summary>The four at the match that doesn't end.</summary>
    public MatchRobot[] Endless { get; }

    /// <summary>The club of the first member, who founded it.</summary>
    public string Club { get; } = "";

    /// <summary>Yesterday, so that the battles go on all day.</summary>
    static DateTime WarBegins => DateTime.UtcNow.Date.AddDays(-1);

    /// <summary>The server's program, with a war that runs now.</summary>
    public static Task<int> RunServer(string[] args) =>
        Harbinet.Server.Host.ServerProgram.Run(args, static () => [new Teller(), new WarNow()]);

    /// <summary>Tries all calls, the dearest first. It does so with a copy, since some leave little as it was.</summary>
    public List<(Envelope Call, TimeSpan Cost)> CallsByCost()
    {
        using var copy = new ServerProcess();
        File.Copy(Server.DatabasePath, copy.DatabasePath);
        using var core = new LocalServer(WarIsOn, start: DateTime.UtcNow, database: DatabaseFile.Open(copy.DatabasePath));
        Robot[] Again(IEnumerable<Robot> robots) => [.. robots.Select(robot => core.NewRobot(secret: robot.Secret, keepsHistory: false))];
        var (members, founders, endless) = (Again(Members), Again(Founders), Again(Endless.Select(static player => player.Robot)));
        FullServer.Wait(core);
        string[][] known =
        [
            [.. founders.Select(static founder => founder.Id)],
            core.Run(static server => server.Database.Query<string>($"select id from clubs")).ToArray(),
            [Endless[0].MatchId!]
        ];
        var costs = new[] { members, founders, endless }.SelectMany(callers => HostileCalls.Dearest(core, callers, known)).ToList();
        foreach (var (callers, call) in new[] { (founders, SearchForAMatch), (endless, MovesAgain) })
            costs.Add((call, HostileCalls.CostOf(core, callers, call.Name, call.Payload)));
        return [.. costs.OrderByDescending(static entry => entry.Cost).DistinctBy(static entry => entry.Call.Name)];
    }

    /// <summary>The dearest search that the server accepts.</summary>
    public static Envelope SearchForAMatch =>
        Envelope.Call("", MatchOps.AddTicket, RecordJson.Write(FullServer.DearestTicket(Horde.Number)));

    public Envelope MovesAgain => Envelope.Call("", MatchOps.Message, RecordJson.Write(new MatchMessage
    {
        matchId = Endless[0].MatchId!, opCode = OpCodes.RestoreMoves, data = new SorvelData().SetInt(1, 1).SetInt(2, 0).ToString()!,
    }));

    public void Dispose() => Server.Dispose();

    static void WarIsOn(LocalServer server) => MoveWar(server.Catalogue);

    static void MoveWar(Catalogue catalogue) => catalogue.Edit("calendar", static calendar =>
    {
        calendar["war"]!["first"] = $"{WarBegins:s}Z";
        calendar["warBattles"]!["first"] = $"{WarBegins.AddHours(1):s}Z";
    });

    sealed class WarNow : Feature
    {
        // By then the catalogue is checked, and nobody has asked for the war yet.
        protected override void SetUp(Setup setup) => setup.On<ServerStarted>(_ => MoveWar(Server.Catalogue), order: int.MinValue);
    }
}
