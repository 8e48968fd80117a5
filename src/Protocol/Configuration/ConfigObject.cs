namespace Zivazo;

public interface IConfigObject
{
    /// <summary>Subtypes follow their type after a point: "currency.partial".</summary>
    string ConfigType { get; }

    string ConfigName { get; }

    /// <summary>Type and name, joined by a point.</summary>
    string ConfigId { get; }

    string ConfigVersion { get; }
}

/// <summary>
/// A part of the remote configuration. A derived class names its type with <see cref="ConfigTypeAttribute"/>; its public
/// fields are the keys, and keep their defaults where the server sends none. Equal means same id and version.
/// </summary>
public abstract class ConfigObject : IConfigObject
{
    public string ConfigType { get; set; } = "";
    public string ConfigName { get; set; } = "";
    public string ConfigId { get; set; } = "";
    public string ConfigVersion { get; set; } = "";

    public static bool operator ==(ConfigObject? left, ConfigObject? right) => Equals(left, right);

    public static bool operator !=(ConfigObject? left, ConfigObject? right) => !Equals(left, right);

    public void SetMetadata(string type, string name, string id, string version) =>
        (ConfigType, ConfigName, ConfigId, ConfigVersion) = (type, name, id, version);

    public override bool Equals(object? obj) =>
        obj is ConfigObject other && ConfigId == other.ConfigId && ConfigVersion == other.ConfigVersion;

    public override int GetHashCode() => unchecked(ConfigId.GetHashCode() * 397) ^ ConfigVersion.GetHashCode();
}

/// <summary>The last segment of a class's configuration type; its base classes give the segments before it.</summary>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
public sealed class ConfigTypeAttribute(string configType, params string[] tags) : Attribute
{
    public string ConfigType => configType;

    public IReadOnlyList<string> Tags => tags;
}
