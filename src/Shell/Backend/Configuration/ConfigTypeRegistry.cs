using System.Reflection;

namespace Harbinet.Backend;

/// <summary>Knows the class of each configuration type. A subtype without a class of its own takes its nearest ancestor's.</summary>
public static class ConfigTypeRegistry
{
    static readonly Dictionary<string, (Type Class, bool Exact)> _configTypeToClass = [];
    static readonly Dictionary<Type, string> _classToConfigType = [];
    static readonly Dictionary<string, List<Type>> _tagToClasses = [];

    static ConfigTypeRegistry()
    {
        foreach (var configClass in typeof(ConfigObject).Assembly.GetTypes().Concat(GameTypes.All))
            if (configClass.IsSubclassOf(typeof(ConfigObject)) && configClass.IsDefined(typeof(ConfigTypeAttribute), inherit: false))
                Add(configClass);
        Log.Info($"ConfigTypeRegistry loaded with {_configTypeToClass.Count} classes");
    }

    extension(IConfigObject config)
    {
        public Type ConfigClass => GetConfigClass(config.ConfigType);

        /// <summary>False where the type has no class of its own and that of an ancestor stands in.</summary>
        public bool IsExactClass => IsExactClassKnown(config.ConfigType);
    }

    public static string GetConfigType<T>() where T : ConfigObject => GetConfigType(typeof(T));

    public static string GetConfigType(Type configClass)
    {
        if (!configClass.IsSubclassOf(typeof(ConfigObject)))
            throw new ArgumentException($"Class {configClass.Name} does not extend ConfigObject");
        return _classToConfigType.GetValueOrDefault(configClass) ?? throw new ArgumentException(
            $"Class {configClass.Name} is not a valid ConfigObject class. Did you add the ConfigTypeAttribute attribute?");
    }

    public static Type GetConfigClass(string configType) =>
        Find(configType)
        ?? throw new ArgumentException($"{configType} is not a valid config type. Did you add the ConfigTypeAttribute attribute?");

    public static bool IsClassKnown(string configType) => Find(configType) is not null;

    public static bool IsExactClassKnown(string configType) => Find(configType) is not null && _configTypeToClass[configType].Exact;

    public static ConfigObject GetConfigClassInstance(string configType) =>
        (ConfigObject)Activator.CreateInstance(GetConfigClass(configType))!;

    public static IReadOnlyList<Type> GetConfigClassesByTag(string tag) =>
        string.IsNullOrEmpty(tag) ? throw new ArgumentNullException(nameof(tag)) : _tagToClasses.GetValueOrDefault(tag) ?? [];

    public static IEnumerable<string> GetConfigTypesByTag(string tag) => GetConfigClassesByTag(tag).Select(GetConfigType);

    public static IEnumerable<(Type Class, string ConfigType)> GetAllRegisteredClasses() =>
        _classToConfigType.Select(static pair => (pair.Key, pair.Value));

    static Type? Find(string configType)
    {
        if (string.IsNullOrEmpty(configType))
            throw new ArgumentNullException(nameof(configType));
        if (_configTypeToClass.TryGetValue(configType, out var known))
            return known.Class;
        if (!configType.Contains('.') || Find(ConfigUtils.GetConfigTypeFromId(configType)) is not { } inherited)
            return null;
        _configTypeToClass[configType] = (inherited, false);
        return inherited;
    }

    static void Add(Type configClass)
    {
        var segments = new Stack<string>();
        for (var ancestor = configClass; ancestor is not null; ancestor = ancestor.BaseType)
        {
            if (ancestor.GetCustomAttribute<ConfigTypeAttribute>(inherit: false) is not { } declared)
                continue;
            if (string.IsNullOrEmpty(declared.ConfigType))
                throw Misdeclared($"Empty config type on class '{ancestor.Name}'");
            if (declared.ConfigType.Contains('.'))
                throw Misdeclared(
                    $"Illegal config type '{declared.ConfigType}' on class '{ancestor.Name}': it cannot contain '.' (period) characters.");
            segments.Push(declared.ConfigType);
            foreach (var tag in declared.Tags)
                _tagToClasses[tag] = [.. GetConfigClassesByTag(tag), configClass];
        }

        var configType = string.Join('.', segments);
        if (!_configTypeToClass.TryAdd(configType, (configClass, true)))
            throw Misdeclared(
                $"Both {_configTypeToClass[configType].Class.Name} and {configClass.Name} claim the config type '{configType}'");
        _classToConfigType.Add(configClass, configType);
    }

    static ArgumentException Misdeclared(string message)
    {
        Log.Error(message);
        return new(message);
    }
}
