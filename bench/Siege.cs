using Harbinet.ClubWarTower.V2;
using Harbinet.Robots;
using Harbinet.Server;

namespace Harbinet.Bench;

/// <summary>
/// A server with all that makes an attack dear: two full clubs in the middle of their war, and as many analytics events as are kept. Nobody
/// reads what it complains of.
/// </summary>
sealed class Siege : IDisposable
{
    const int ClubSize = 50;
    const int Events = 380_000, BytesOfEvent = 600;

    public Siege()
    {
        Console.WriteLine("Two clubs gather, and the analytics' table fills …");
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
    }

    public ServerProcess Server { get; } = new() { Program = "zivazo-bench", IsHeard = false };

    /// <summary>Of both clubs. They are robots of the time before the attack, whose secrets open the accounts in it.</summary>
    public List<Robot> Members { get; } = [];

    /// <summary>The first one's, who founded it.</summary>
    public string Club { get; } = "";

    /// <summary>Yesterday, so that the battles go on all day.</summary>
    static DateTime WarBegins => DateTime.UtcNow.Date.AddDays(-1);

    /// <summary>The server's program, with a war that runs now.</summary>
    public static Task<int> RunServer(string[] args) => Harbinet.Server.Host.ServerProgram.Run(args, static () => [new Teller(), new WarNow()]);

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
