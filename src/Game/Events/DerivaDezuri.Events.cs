using Harbinet.Events;

namespace Zivazo;

public sealed partial class DerivaDezuri
{
    public MissionNormalConfig[] missionsNormal = [];
    public Serialization_SafeConfig safeConfig = new();
}
