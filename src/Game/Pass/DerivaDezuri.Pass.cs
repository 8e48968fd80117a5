using Harbinet.Events;

namespace Zivazo;

public sealed partial class DerivaDezuri
{
    public MonthlyPassConfig? monthlyPass;
}
