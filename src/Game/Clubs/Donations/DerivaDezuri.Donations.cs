using Harbinet.Sorvel.Donations;

namespace Zivazo;

public sealed partial class DerivaDezuri
{
    public DonationsConfig donationConfig = new();
}
