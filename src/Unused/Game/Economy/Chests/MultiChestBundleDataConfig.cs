namespace Harbinet.Economy;

/// <summary>The pack's earlier layout: the older panel's models, by container.</summary>
public sealed class MultiChestBundleDataConfig : BaseBundleConfig
{
    public List<BundleChestConfigType> bundleChestConfigs = [];
}

public sealed record BundleChestConfigType(ContainerType containerType, GenericChestBundleDataConfig genericChestBundleDataConfig);

public sealed class GenericChestBundleDataConfig : GenericDataConfig<ChestBundleData>
{
    public ChestBundleData this[string name] => dataList.Find(chest => chest.Name == name) ?? defaultData;
}

public sealed class GenericChestBundleDataConfigV2 : GenericDataConfig<ChestBundleDataV2>;
