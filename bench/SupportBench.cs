using Harbinet.Robots;
using Harbinet.Server;
using Harbinet.Server.Support;
using Harbinet.Support;

namespace Harbinet.Bench;

/// <summary>Whether what every game asks of the support's features stays as quick when there are many accounts.</summary>
[Bench("support", IsCrowded = true)]
static class SupportBench
{
    static readonly string[] Asked = ["Ban_GetData"];

    public static void Run(string[] args)
    {
        using var small = ServerBench.ServerWith(accounts: 100);
        using var large = ServerBench.ServerWith(accounts: 100_000);
        foreach (var server in (ServerProcess[])[small, large])
            BanEveryTenth(server);
        foreach (var name in Asked)
        {
            using Crowd ofSmall = new(), ofLarge = new();
            var rounds = ServerBench.InTurns(ServerBench.Calls(small, ofSmall, name), ServerBench.Calls(large, ofLarge, name));
            Console.WriteLine($"{name}: {rounds.Median(rates => rates[0]):N0} a second with 100 accounts, "
                + $"{rounds.Median(rates => rates[1] / rates[0]):0.00} of that with 100,000");
            small.Kill();
            large.Kill();
        }

        HelpDeskBench.Run(small, large);
    }

    static void BanEveryTenth(ServerProcess server)
    {
        using var core = new LocalServer(database: DatabaseFile.Open(server.DatabasePath));
        core.Run(turn =>
        {
            foreach (var id in turn.Database.Query<string>($"select id from accounts where guest_number % 10 = 0"))
                turn.Feature<Bans>().Begin(turn.Player(id), BanType.Chat, time: null);
        });
    }
}
