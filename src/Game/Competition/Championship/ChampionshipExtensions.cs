using Harbinet.DataModel.Implementation;
using Harbinet.Foundation;

namespace Harbinet.Competition;

public static class ChampionshipExtensions
{
    extension(Metadata player)
    {
        public ExternalIds ExternalIds => string.IsNullOrWhiteSpace(player.Social) ? new() : RecordJson.Read<ExternalIds>(player.Social);
    }
}
