
namespace Zivazo;

public sealed partial class DerivaDezuri
{
    public MetaCollection[] collectiblesCollection = [];
    public MetaCollectionGeneric collectiblesConfig = new();
}
