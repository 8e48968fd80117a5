namespace Harbinet.App;

/// <summary>What opens the safe.</summary>
[ConfigType("piggy")]
public sealed class Serialization_SafeConfig : ConfigObject
{
    public string purchasableId = "";
}
