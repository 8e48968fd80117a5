namespace Harbinet.Backend;

/// <summary>Hears one prefix of a type, made of the first <paramref name="used"/> segments; true goes on with the next.</summary>
public delegate bool ConfigTypeAction(string configType, string[] segments, int used);

/// <summary>A configuration's id is its type and its name, joined by a point; types have points of their own.</summary>
public static class ConfigUtils
{
    /// <summary>Each type within another is looked up and kept, and thousands of them in one id of a server's would take gigabytes.</summary>
    const int MostPoints = 10;

    public static string GetConfigTypeFromId(string configId) => configId.AsSpan().Count('.') is > 0 and <= MostPoints
        ? configId[..configId.LastIndexOf('.')]
        : throw new ArgumentException($"'{configId}' is no configuration id: it needs a point between its type and its name, and few others.");

    public static string GetConfigNameFromId(string configId) => configId[(configId.LastIndexOf('.') + 1)..];

    public static (string Type, string Name) DestructureConfigId(string configId) =>
        (GetConfigTypeFromId(configId), GetConfigNameFromId(configId));

    public static string GetConfigId(string configType, string name) => $"{configType}.{name}";

    public static string GetConfigId(Type configClass, string name) => GetConfigId(ConfigTypeRegistry.GetConfigType(configClass), name);

    public static string GetConfigId<T>(string name) where T : ConfigObject => GetConfigId(typeof(T), name);

    public static string NormalizeConfigId(string configType, string nameOrId) =>
        nameOrId.StartsWith(configType + ".", StringComparison.Ordinal) ? nameOrId : GetConfigId(configType, nameOrId);

    public static string NormalizeConfigId(Type configClass, string nameOrId) =>
        NormalizeConfigId(ConfigTypeRegistry.GetConfigType(configClass), nameOrId);

    public static string NormalizeConfigId<T>(string nameOrId) where T : ConfigObject => NormalizeConfigId(typeof(T), nameOrId);

    /// <summary>For a.b.c: a, a.b, a.b.c.</summary>
    public static void WalkDownConfigType(string configType, ConfigTypeAction action)
    {
        var segments = configType.Split('.');
        for (var used = 1; used <= segments.Length; used++)
            if (!action(string.Join('.', segments, 0, used), segments, used))
                return;
    }

    /// <summary>For a.b.c: a.b.c, a.b, a.</summary>
    public static void WalkUpConfigType(string configType, ConfigTypeAction action)
    {
        var segments = configType.Split('.');
        for (var used = segments.Length; used > 0; used--)
            if (!action(string.Join('.', segments, 0, used), segments, used))
                return;
    }
}
