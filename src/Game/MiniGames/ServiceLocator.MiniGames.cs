using static Zivazo.ServiceLocator;

namespace Zivazo;

[LocatorRegister]
public static class MiniGamesLocator
{
    extension(ServiceLocator)
    {
        [AtStart]
        public static Harbinet.MiniGames.CoinsFeverDataModel CoinsFeverDataModel =>
            Attached<Harbinet.MiniGames.CoinsFeverDataModel>();
        [AtStart] public static RedOrBlackHandIn RedOrBlackHandIn => Attached<RedOrBlackHandIn>();
    }
}
