namespace Harbinet.Home;

/// <summary>What a player is told on touching a feature that is switched off.</summary>
[ConfigType("featureBlocks")]
public sealed class FeatureBlockConfig : ConfigObject
{
    public FeatureBlock[] blocks = [];
}

public sealed class FeatureBlock
{
    public string id = "";
    public string messageKey = "";
}
