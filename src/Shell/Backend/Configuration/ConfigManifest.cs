namespace Harbinet.Backend;

/// <summary>Which configuration objects the server has, and in which versions.</summary>
public sealed class ConfigManifest
{
    readonly Dictionary<string, string> _manifest;

    /// <summary>An id stands under its type and under each of that type's ancestors.</summary>
    readonly Dictionary<string, List<string>> _typeManifest = [];

    public ConfigManifest(Dictionary<string, string> versions)
    {
        _manifest = versions;
        foreach (var group in versions.Keys.GroupBy(ConfigUtils.GetConfigTypeFromId))
            ConfigUtils.WalkDownConfigType(group.Key, (type, _, _) =>
            {
                if (!_typeManifest.TryGetValue(type, out var ids))
                    _typeManifest[type] = ids = [];
                ids.AddRange(group);
                return true;
            });
        Log.Info($"ConfigManifest created with {_manifest.Count} config objects ({_typeManifest.Count} distinct config types)");
    }

    public IReadOnlyCollection<string> GetAllConfigIds() => _manifest.Keys;

    public IReadOnlyCollection<string> GetConfigIdsForType(string configType) => _typeManifest.GetValueOrDefault(configType) ?? [];

    public IReadOnlyCollection<string> GetConfigIdsForType<T>() where T : ConfigObject =>
        GetConfigIdsForType(ConfigTypeRegistry.GetConfigType<T>());

    public bool TryGetVersion(string configId, out string version) => _manifest.TryGetValue(configId, out version!);

    public string GetVersion(string configId) =>
        TryGetVersion(configId, out var version) ? version : throw new ArgumentException($"Config {configId} does not exist");

    public bool HasCatalogueOf(Dictionary<string, string> versions) =>
        versions.GetValueOrDefault(RawConfigObject.Catalogue) == _manifest.GetValueOrDefault(RawConfigObject.Catalogue);

    public void UpdateConfigVersion(string configId, string version)
    {
        Log.Warning($"Forcing version of config {configId} to {version} (was {GetVersion(configId)})");
        _manifest[configId] = version;
    }
}
