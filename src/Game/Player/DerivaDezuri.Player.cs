using Harbinet.Players;

namespace Zivazo;

public sealed partial class DerivaDezuri
{
    public SerializationDivisionConfig[] divisions = [];
    public UserGradeConfig[] userGrades = [];
}
