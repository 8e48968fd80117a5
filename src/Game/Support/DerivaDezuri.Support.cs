using Harbinet.Support;

namespace Zivazo;

public sealed partial class DerivaDezuri
{
    public SupportConfig support = new();
}
