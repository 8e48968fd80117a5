using Harbinet.Multiplayer;
using Harbinet.Multiplayer.Transport;

namespace Zivazo;

public sealed partial class ServiceLocator
{
    public static IMultiplayerAsync MultiplayerAsync => Kept<IMultiplayerAsync>(static () => new SorvelMultiplayerAsync(
        Services.Get<ISorvelClientV2>(),
        Services.Get<ISorvelMultiplayerService>(),
        Services.Get<IMatchmakerService>(),
        NowProvider,
        new ZivazoSorvelMatchArgsConverter())
    {
        ConnectionStatus = ConnectionStatusManager,
        AppLifecycleManager = AppLifecycleManager,
        SorvelMultiplayerConfig = static () => MainConfig.multiplayerConfig is { enabled: true } section ? section : new ZivazoSorvelMultiplayerConfig(),
        SorvelSeedGenerator = new SorvelAuthoritativeMatchSeedGenerator(),
        MatchPlayerGenerator = new SorvelAuthoritativeMatchPlayerGenerator(new ZivazoSorvelPlayerGenerator()),
    });

    public static IMultiplayer MultiPlayer => Kept(static () => new SorvelMultiplayer(MultiplayerAsync));

    internal static CustomConnectionStatusManager ConnectionStatusManager => Kept<CustomConnectionStatusManager>();
}
