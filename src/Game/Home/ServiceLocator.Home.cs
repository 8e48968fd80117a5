using Harbinet.FTUE;
using Harbinet.Home;

namespace Zivazo;

public sealed partial class ServiceLocator
{
    public static FeatureBlockModel FeatureBlockModel => Attached<FeatureBlockModel>();

    /// <summary>None until a player is signed in.</summary>
    public static FTUEManager? ftueManager =>
        RuzuraDeze is { } user ? Kept(() => new FTUEManager(user, new ProgressionElementConfig(), MainConfig.progressionSystem)) : null;
}
