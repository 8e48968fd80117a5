namespace Harbinet.Tools.Touring;

/// <summary>
/// How the tour goes along its legs. People don't only click once, in a window that keeps its shape, on a single day. Found
/// by reflection; what differs on purpose stands in <see cref="Exemption"/>.
/// </summary>
public abstract class Way
{
    public static IReadOnlyList<Way> All { get; } = Tour.AllOf<Way>(static way => way.Name);

    public string Name => GetType().Name;

    /// <summary>Goes along the leg as often as that takes, and notes in the tour what was wrong.</summary>
    public abstract void Walk(Leg leg, Tour tour);
}

/// <summary>By single clicks, and every stop is checked.</summary>
sealed class Plain : Way
{
    public override void Walk(Leg leg, Tour tour) => tour.Go(leg, (rig, stop) =>
    {
        tour.Picture(stop, rig);
        tour.Check(stop, rig);
    });
}
