using Harbinet.Foundation;
using Harbinet.Protocol;
using Harbinet.Robots;
using static Harbinet.Bench.ServerBench;

namespace Harbinet.Bench;

/// <summary>
/// What a flood of wrong passwords does to those who play. Every try comes from another address, as behind a proxy, since one address is
/// soon closed. Fails when the others get less than seven tenths of their calls done.
/// </summary>
[Bench("logins", IsCrowded = true)]
static class LoginsBench
{
    const int AtOnce = 64;
    const double LeastLeft = 0.7;

    public static void Run(string[] args)
    {
        using var server = ServerWith(accounts: 100);
        using var crowd = new Crowd();
        var calls = Calls(server, crowd);
        var (line, judged) = (server.Connect(), 0L);
        using var flood = new Flood(AtOnce, async chance => Interlocked.Add(ref judged, await Guess(line, chance) ? 1 : 0));
        var rounds = InTurns(calls, time =>
        {
            flood.IsActive = true;
            var done = calls(time);
            flood.IsActive = false;
            return done;
        });
        var (usual, left) = (rounds.Median(static rates => rates[0]), rounds.Median(static rates => rates[1] / rates[0]));
        Console.WriteLine($"""
            {usual:N0} calls a second without an attack
            {left:0.00} of that during {judged:N0} wrong passwords and {flood.Done - judged:N0} that were refused unjudged
            """);
        if (left < LeastLeft)
            Environment.ExitCode = 1;
    }

    /// <returns>Whether the guess was judged.</returns>
    static async Task<bool> Guess(IServerLine line, Random chance)
    {
        var reply = await line.Request(
            WebCall.Post(LoginPath.Enter, RecordJson.Write(new LoginRequest($"name{chance.Next()}", "a wrong password")))
                .With("X-Forwarded-For", $"10.{chance.Next(256)}.{chance.Next(256)}.{chance.Next(1, 255)}"));
        // Whoever was refused tries again a little later; more than that is for a firewall.
        if (reply.Status == CallFailure.TooMany)
            await Task.Delay(50);
        return reply.Status == CallFailure.Unauthorized;
    }
}
