using Harbinet.Robots;
using Harbinet.Server;

namespace Harbinet.Bench;

/// <summary>Which editions of which events a player could have joined, and did.</summary>
sealed class Attendance(LocalServer server, Robot robot)
{
    /// <summary>The calendar's events that ask for something to be done.</summary>
    public static readonly string[] Events =
        ["fire", "adventure", "tournament", "plinko", "factory", "championship", "race", "hay", "war", "wheel", "fever"];

    /// <summary>Visits during each edition.</summary>
    readonly Dictionary<(string Event, int Edition), int> visits = [];
    readonly HashSet<(string Event, int Edition)> joined = [];

    /// <summary>
    /// Not the first, which may have been nearly over when the event opened for the player, and none that was only looked in on.
    /// </summary>
    IEnumerable<(string Event, int Edition)> Offered => visits.Where(static entry => entry.Value > 2).Select(static entry => entry.Key)
        .GroupBy(static edition => edition.Event).SelectMany(static editions => editions.Order().Skip(1));

    public void Visit()
    {
        foreach (var name in Events.Where(IsOn))
            visits[EditionOf(name)] = visits.GetValueOrDefault(EditionOf(name)) + 1;
    }

    public void Join(params string[] events) => joined.UnionWith(events.Where(IsOn).Select(EditionOf));

    public bool HasJoined(string name) => joined.Contains(EditionOf(name));

    public (int Offered, int Joined) Of(string name) =>
        (Offered.Count(edition => edition.Event == name), Offered.Count(edition => edition.Event == name && joined.Contains(edition)));

    public bool IsOn(string name) => server.Run(core =>
        core.Feature<Calendar>().IsOpenFor(core.Player(robot.Id), name) && core.Feature<Calendar>().At(name).Play.Holds(core.Now));

    (string, int) EditionOf(string name) => (name, server.Run(core => core.Feature<Calendar>().At(name).Number));
}
