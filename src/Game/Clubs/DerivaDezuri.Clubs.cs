using Harbinet.Sorvel.Clubs;

namespace Zivazo;

public sealed partial class DerivaDezuri
{
    public ClubsConfig clubs = new();
}
