using Harbinet.Events;

namespace Zivazo;

public sealed partial class DerivaDezuri
{
    public AdventureConfig adventureConfig = new();
    public StepConfig[] adventureSteps = [];
}
