using Harbinet.Multiplayer;

namespace Zivazo;

public sealed partial class ServiceLocator
{
    public static IMultiplayerAsync MultiplayerAsync => Kept(Services.Get<IMultiplayerAsync>);
    public static IMultiplayer MultiPlayer => Kept(() => new SorvelMultiplayer(MultiplayerAsync));
}
