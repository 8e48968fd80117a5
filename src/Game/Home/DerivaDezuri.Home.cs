using Harbinet.FTUE;
using Harbinet.Home;

namespace Zivazo;

public sealed partial class DerivaDezuri
{
    public FeatureBlockConfig featureBlockConfig = new();
    public MigrationBlockConfigElement migrationBlock = new();
    public Serialization_FTUEConfig progressionSystem = new();
    public HomeSerializationConfig homeCustomization = new();
    public ChooseTableCustomizationConfig chooseTableCustomizationConfig = new();
}
