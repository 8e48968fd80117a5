using Harbinet.Avatars;
using Harbinet.Players;

namespace Zivazo;

public sealed partial class DerivaDezuri
{
    public SerializationDivisionConfig[] divisions = [];
    public UserGradeConfig[] userGrades = [];
    public UserGradeMapConfig userGradesMap = new();
    public Serialization_AvatarsConfig[] avatarsConfigs = [];
}
