using Harbinet.Competition;

namespace Zivazo;

public sealed partial class DerivaDezuri
{
    public Serialization_HRConfig hr_config = new();
}
