using Harbinet.Tools.Touring;

namespace Harbinet.Tools.Listening;

/// <summary>Walks a leg of the tour with its sound on.</summary>
public static class Listener
{
    const double Frame = 1 / 60.0;

    public static SoundReport Walk(Leg leg)
    {
        using var rig = new GameRig(leg.Start) { LongestFrame = Frame };
        using var ear = new Ear(leg.Name);
        leg.Walk(new Tourist(rig, static _ => { }), rig);
        return ear.Report();
    }
}
