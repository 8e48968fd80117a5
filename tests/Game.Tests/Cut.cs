using Harbinet.Tools;

namespace Harbinet.Tests;

/// <summary>What can come between a game and its server.</summary>
public enum Cut
{
    Socket,
    Network,
    Game,
    Server,
}

static class CutExtension
{
    /// <summary>Longer than a call is tried again.</summary>
    const double WithoutNetwork = 19;

    /// <summary>Ends the connection, and lets both sides find each other again.</summary>
    /// <param name="wait">How the player spends so many seconds without a network.</param>
    public static void Suffer(this GameRig rig, Cut cut, Action<double>? wait = null)
    {
        rig.Line.Cut();
        switch (cut)
        {
            case Cut.Network:
                rig.Line.IsDown = true;
                (wait ?? (seconds => rig.Run(seconds, MatchRoad.LongFrame)))(WithoutNetwork);
                rig.Line.IsDown = false;
                break;
            case Cut.Game:
                rig.Kill();
                rig.Launch();
                break;
            case Cut.Server:
                rig.Server.Restart();
                break;
        }
    }
}
