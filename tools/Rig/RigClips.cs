using Harbinet.Ads;
using Harbinet.Engine;

namespace Harbinet.Tools;

public static class RigClips
{
    /// <summary>Until a clip has faded in.</summary>
    public static void WaitForClip(this GameRig rig)
    {
        rig.RunUntil(static () => SceneManager.FindComponent<ClipPlayer>() is { Enabled: true }, within: 5);
        rig.Run(0.5);
    }
}
