using Harbinet.MiniGames;
using static Zivazo.ServiceLocator;

namespace Zivazo;

[LocatorRegister]
public static class PlinkoLocator
{
    extension(ServiceLocator)
    {
        public static NewPlinkoDataModel PlinkoDataModel => Kept<NewPlinkoDataModel>();
    }
}
