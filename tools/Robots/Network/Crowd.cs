using System.Collections.Concurrent;
using System.Diagnostics;
using System.Runtime.CompilerServices;
using Harbinet.Protocol;

namespace Harbinet.Robots;

/// <summary>
/// Robots on real sockets. They take their steps on the thread that calls <see cref="RunUntil"/>, each when something has come
/// for it.
/// </summary>
public sealed class Crowd : IDisposable
{
    readonly BlockingCollection<Action> woken = [];

    public List<Robot> Robots { get; } = [];

    public Robot Add(IServerLine line, bool keepsHistory = false)
    {
        var robot = new Robot(line) { WaitUntil = done => RunUntil(done, wanted: "an answer"), History = keepsHistory ? [] : null };
        Action wake = null!;
        wake = () => woken.Add(() =>
        {
            robot.Step(wake);
            if (robot.IsIdle)
                Task.Delay(50).ContinueWith(_ => wake(), TaskScheduler.Default);
        });
        wake();
        Robots.Add(robot);
        return robot;
    }

    /// <summary>Does something later, on the thread on which the robots take their steps.</summary>
    public void After(TimeSpan time, Action action) => Task.Delay(time).ContinueWith(_ => woken.Add(action), TaskScheduler.Default);

    /// <param name="wanted">What is waited for: the first argument as it stands in the code.</param>
    /// <exception cref="TimeoutException">It didn't come true within a minute, or the time given.</exception>
    public void RunUntil(Func<bool> done, TimeSpan? within = null, [CallerArgumentExpression(nameof(done))] string wanted = "")
    {
        for (var waited = Stopwatch.StartNew(); !done();)
        {
            if (waited.Elapsed > (within ?? TimeSpan.FromMinutes(1)))
                throw new TimeoutException($"The robots are still waiting for {wanted}");
            if (woken.TryTake(out var step, 5))
                step();
        }
    }

    public void RunFor(TimeSpan time)
    {
        var waited = Stopwatch.StartNew();
        RunUntil(() => waited.Elapsed >= time, time + TimeSpan.FromMinutes(1));
    }

    public void Dispose() => Robots.ForEach(robot => robot.Leave());
}
