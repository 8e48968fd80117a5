namespace Zivazo;

/// <summary>Says which types may be chosen for a member in a scene editor. The running game takes no notice.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class TypeAttribute(
    bool allowAbstract,
    bool isInclusiveAttributes,
    Type[]? attributeTypes,
    bool isInclusiveDerivation,
    Type[]? derivationTypes,
    bool isInclusiveNamespaces,
    string[]? namespaces) : Attribute
{
    public bool AllowAbstract => allowAbstract;
    public bool IsInclusiveAttributes => isInclusiveAttributes;
    public Type[]? AttributeTypes => attributeTypes;
    public bool IsInclusiveDerivation => isInclusiveDerivation;
    public Type[]? DerivationTypes => derivationTypes;
    public bool IsInclusiveNamespaces => isInclusiveNamespaces;
    public string[]? Namespaces => namespaces;

    /// <summary>Choices are the same when all they allow is.</summary>
    public override bool Equals(object? obj) => obj is TypeAttribute other && other.Describe() == Describe();

    public override int GetHashCode() => Describe().GetHashCode(StringComparison.Ordinal);

    string Describe() =>
        $"{AllowAbstract}{IsInclusiveAttributes}{IsInclusiveDerivation}{IsInclusiveNamespaces}"
        + $"{NamesOf(AttributeTypes)}{NamesOf(DerivationTypes)}{string.Join(", ", Namespaces ?? [])}";

    static string NamesOf(Type[]? types) => string.Concat((types ?? []).Select(static type => type.AssemblyQualifiedName));
}

/// <summary>Lets several values of an enumeration be chosen in a scene editor.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class EnumFlagAttribute(string? enumName = null) : Attribute
{
    public string? enumName { get; } = enumName;
}

/// <summary>Lets a text be chosen among the names of the scenes.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class SceneSelectionAttribute : Attribute;
