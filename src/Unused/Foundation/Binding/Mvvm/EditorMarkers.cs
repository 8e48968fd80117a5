namespace Harbinet.MVVM;

// Marks on the members that scene data fills. They tell whoever writes that data; nothing reads them at run time.

/// <summary>The type that the JSON of a <see cref="JsonEditor"/> member describes.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class JsonEditorAttribute(Type targetType) : Attribute
{
    public Type TargetType { get; } = targetType;
}

/// <summary>A reference that the scene data must fill.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class RequiredAttribute : Attribute;

/// <summary>A reference to a shared data asset.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class AutoConnect(string? assetName = null) : Attribute
{
    public string? AssetName { get; } = assetName;
}

[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class NotEditableAttribute : Attribute;
