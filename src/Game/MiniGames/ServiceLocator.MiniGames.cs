namespace Zivazo;

public sealed partial class ServiceLocator
{
    [AtStart] public static Harbinet.MiniGames.CoinsFeverDataModel CoinsFeverDataModel => Attached<Harbinet.MiniGames.CoinsFeverDataModel>();
    [AtStart] public static RedOrBlackHandIn RedOrBlackHandIn => Attached<RedOrBlackHandIn>();
}
