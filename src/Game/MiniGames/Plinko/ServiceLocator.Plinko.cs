using Harbinet.MiniGames;

namespace Zivazo;

public sealed partial class ServiceLocator
{
    public static NewPlinkoDataModel PlinkoDataModel => Kept<NewPlinkoDataModel>();
}
