using System.Reflection;

namespace Zivazo;

/// <summary>
/// The configuration of the whole game, one public field for each section; an area declares its own in a file of its
/// folder. An array gets every object of its class, any other field the one named "default". A section that the server
/// doesn't send is what its declaration says: nothing, or a new one with its defaults.
/// </summary>
public sealed partial class DerivaDezuri : ShellConfig
{
    /// <summary>The times of a match, one entry for each game mode.</summary>
    public SerializationGameTimeoutsConfigV2[] gameTimeoutsV2 = [];

    public ReferralRewardsData referralRewards = new();

    public Serialization_EmojiConfig[] emoji = [];

    public void LoadFromCache() => SetConfigs(Services.Get<ISorvelConfig>().GetAllCachedConfigs());

    public async Task LoadFromServer() => SetConfigs(await Services.Get<ISorvelConfig>().GetAllConfigs());

    /// <summary>Fills every section anew.</summary>
    public void SetConfigs(IReadOnlyList<IConfigObject> configs)
    {
        var declared = new DerivaDezuri();
        foreach (var section in typeof(DerivaDezuri).GetFields(BindingFlags.Public | BindingFlags.Instance))
        {
            try
            {
                var sectionClass = section.FieldType.GetElementType() ?? section.FieldType;
                var configType = ConfigTypeRegistry.GetConfigType(sectionClass);
                section.SetValue(
                    this, section.FieldType.IsArray ? All(sectionClass, configs) : One(configType, configs) ?? section.GetValue(declared));
            }
            catch (Exception error)
            {
                ExceptionHandler.HandleException(new InvalidOperationException($"The section {section.Name} can't be filled.", error));
            }
        }
    }

    static object? One(string configType, IReadOnlyList<IConfigObject> configs) =>
        configs.FirstOrDefault(config => config.ConfigType == configType && config.ConfigName == "default")
        ?? configs.FirstOrDefault(config => config.ConfigType == configType);

    /// <summary>Objects of a derived class are in their base class's list as well.</summary>
    static Array All(Type sectionClass, IReadOnlyList<IConfigObject> configs)
    {
        var found = configs.Where(sectionClass.IsInstanceOfType).ToArray();
        var list = Array.CreateInstance(sectionClass, found.Length);
        Array.Copy(found, list, found.Length);
        return list;
    }
}
