namespace Harbinet.Robots;

/// <summary>
/// Makes lines misbehave by a seed: messages come late or twice, lines are cut and stay down, and now and then the server is killed.
/// </summary>
public sealed class BadWeather : IDisposable
{
    const double SecondsBetweenCuts = 30;
    const double SecondsBetweenKills = 150;

    readonly LocalServer server;
    readonly Random chance;
    readonly Dictionary<LocalLine, DateTime> downUntil;
    DateTime nextSecond;

    public BadWeather(LocalServer server, int seed, params IEnumerable<LocalLine> lines)
    {
        (this.server, chance, nextSecond) = (server, new(seed), server.Now);
        downUntil = lines.ToDictionary(line => line, _ => DateTime.MinValue);
        foreach (var line in downUntil.Keys)
        {
            line.Delay = _ => TimeSpan.FromSeconds(chance.NextDouble() * (chance.Next(40) == 0 ? 3 : 0.2));
            line.Copies = _ => chance.Next(20) == 0 ? 2 : 1;
        }

        server.Pumped += Strike;
    }

    public int Cuts { get; private set; }

    public void Dispose()
    {
        server.Pumped -= Strike;
        foreach (var line in downUntil.Keys)
            (line.Delay, line.Copies, line.IsDown) = (null, null, false);
    }

    void Strike()
    {
        if (server.Now < nextSecond)
            return;
        nextSecond = server.Now.AddSeconds(1);
        if (chance.NextDouble() < 1 / SecondsBetweenKills)
            server.Restart();
        foreach (var line in downUntil.Keys)
        {
            if (chance.NextDouble() < 1 / SecondsBetweenCuts)
            {
                line.Cut();
                downUntil[line] = server.Now.AddSeconds(chance.Next(5));
                Cuts++;
            }

            line.IsDown = server.Now < downUntil[line];
        }
    }
}
