using Harbinet.Server;

namespace Harbinet.Robots;

/// <summary>
/// Kills a server under load again and again. Each call is repeated until it is answered, and must then have been carried out
/// exactly once.
/// </summary>
public static class KillProof
{
    /// <returns>The number of answered calls.</returns>
    /// <exception cref="InvalidOperationException">The books don't agree with the answers.</exception>
    public static long Run(int kills, int robots)
    {
        using var server = new ServerProcess("""{"messagesPerSecond": 100000}""").Start();
        using var crowd = new Crowd();
        var line = server.Connect();
        var chance = new Random(kills);
        var answered = new long[robots];
        var goesOn = true;
        var waiting = robots;

        void KeepCalling(int who) => crowd.Robots[who].Start(Teller.Call).Then(call =>
        {
            answered[who] += call.Succeeded ? 1 : throw new InvalidOperationException($"A call came to {call.Reply!.Payload}");
            if (goesOn)
                KeepCalling(who);
            else
                waiting--;
        });

        for (var who = 0; who < robots; who++)
        {
            crowd.Add(line);
            KeepCalling(who);
        }

        for (var kill = 0; kill < kills; kill++)
        {
            var before = answered.Sum();
            crowd.RunUntil(() => answered.Sum() > before + 2 * robots);
            crowd.RunFor(TimeSpan.FromMilliseconds(chance.Next(50, 500)));
            server.Kill();
            server.Start();
        }

        goesOn = false;
        crowd.RunUntil(() => waiting == 0);
        server.Kill();

        using var database = DatabaseFile.Open(server.DatabasePath);
        foreach (var (robot, expected) in crowd.Robots.Zip(answered))
        {
            var (paid, ledger) = database.First<(long, long)>(
                $"select sum(iif(reason = 'teller', change, 0)), sum(change) from ledger where account = {robot.Id} and currency = 'tokens'");
            var balance = database.First<long>($"select amount from balances where account = {robot.Id} and currency = 'tokens'");
            if (paid != expected || balance != ledger || balance != robot.Balances["tokens"])
                throw new InvalidOperationException(
                    $"{expected} calls were answered, {paid} paid; the ledger says {ledger}, the balance {balance}, the robot {robot.Balances["tokens"]}.");
        }

        return answered.Sum();
    }
}
