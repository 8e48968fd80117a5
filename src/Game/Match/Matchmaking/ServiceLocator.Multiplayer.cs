using Harbinet.Multiplayer;
using Harbinet.Multiplayer.Transport;
using static Zivazo.ServiceLocator;

namespace Zivazo;

[LocatorRegister]
public static class MultiplayerLocator
{
    extension(ServiceLocator)
    {
        public static IMultiplayerAsync MultiplayerAsync => Kept<IMultiplayerAsync>(static () => new SorvelMultiplayerAsync(
            Services.Get<ISorvelClientV2>(),
            Services.Get<ISorvelMultiplayerService>(),
            Services.Get<IMatchmakerService>(),
            ServiceLocator.NowProvider,
            new ZivazoSorvelMatchArgsConverter())
        {
            ConnectionStatus = ServiceLocator.ConnectionStatusManager,
            AppLifecycleManager = ServiceLocator.AppLifecycleManager,
            SorvelMultiplayerConfig = static () =>
                ServiceLocator.MainConfig.multiplayerConfig is { enabled: true } section ? section : new ZivazoSorvelMultiplayerConfig(),
            SorvelSeedGenerator = new SorvelAuthoritativeMatchSeedGenerator(),
            MatchPlayerGenerator = new SorvelAuthoritativeMatchPlayerGenerator(new ZivazoSorvelPlayerGenerator()),
        });

        public static IMultiplayer MultiPlayer => Kept(static () => new SorvelMultiplayer(ServiceLocator.MultiplayerAsync));

        internal static CustomConnectionStatusManager ConnectionStatusManager => Kept<CustomConnectionStatusManager>();
    }
}
