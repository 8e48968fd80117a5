using System.Collections.Concurrent;
using System.Reflection;
using System.Runtime.CompilerServices;

namespace Harbinet.Foundation;

/// <summary>Which fields of a class travel, under which keys, and how a blank one is made.</summary>
sealed class RecordShape
{
    const BindingFlags Own = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    static readonly ConcurrentDictionary<Type, RecordShape> Known = new();

    readonly Type type;
    readonly ConstructorInfo? constructor;
    readonly Func<object?>[] unset;
    Dictionary<string, int>? bounds;

    RecordShape(Type type)
    {
        this.type = type;
        constructor = type.GetConstructor(Own, [])
            ?? (HasValueSemantics(type) ? type.GetConstructors().MinBy(c => c.GetParameters().Length) : null);
        unset = [.. constructor?.GetParameters().Select(Unset) ?? []];
        Fields = [.. FieldsOf(type)];
        foreach (var (key, field) in Fields)
            ByKey[key] = field;
    }

    public (string Key, FieldInfo Field)[] Fields { get; }

    public Dictionary<string, FieldInfo> ByKey { get; } = [];

    /// <summary>The bounds of the fields that have one of their own.</summary>
    public Dictionary<string, int> Bounds => bounds ??= Fields
        .Select(static entry => (entry.Key, MemberOf(entry.Field).GetCustomAttribute<BoundAttribute>()?.Most))
        .Where(static entry => entry.Most is not null).ToDictionary(static entry => entry.Key, static entry => entry.Most!.Value);

    public static RecordShape Of(Type type) => Known.GetOrAdd(type, static type => new RecordShape(type));

    /// <summary>Some records offer a dictionary's interface; only the runtime's and the compiler's own collections are none.</summary>
    public static bool IsRecord(Type type)
    {
        if (type.IsArray || type.IsEnum || type.IsInterface || type == typeof(object))
            return false;
        if (type.Name.StartsWith('<'))
            return IsAnonymous(type);
        return type.Namespace?.StartsWith("System", StringComparison.Ordinal) != true || type.Namespace == "System.Numerics";
    }

    public object Blank() => constructor is null
        ? RuntimeHelpers.GetUninitializedObject(type)
        : constructor.Invoke([.. unset.Select(static value => value())]);

    /// <summary>A positional record's text or list that the JSON lacks is empty, unless it is declared as optional.</summary>
    static Func<object?> Unset(ParameterInfo parameter)
    {
        var kind = parameter.ParameterType;
        if (parameter.HasDefaultValue)
        {
            var value = parameter.DefaultValue;
            return () => value;
        }

        if (kind.IsValueType || new NullabilityInfoContext().Create(parameter).ReadState == NullabilityState.Nullable)
            return static () => null;
        if (kind == typeof(string))
            return static () => "";
        return IsRecord(kind) || kind == typeof(object) ? static () => null : () => RecordReader.Empty(kind);
    }

    static bool IsAnonymous(Type type) => type.Name.Contains("AnonymousType", StringComparison.Ordinal);

    static bool HasValueSemantics(Type type) => IsAnonymous(type) || type.GetMethod("PrintMembers", Own) is not null;

    /// <summary>An automatic property's field bears none of its attributes.</summary>
    static MemberInfo MemberOf(FieldInfo field) =>
        (MemberInfo?)(field.Name.StartsWith('<') ? field.DeclaringType!.GetProperty(field.Name[1..field.Name.IndexOf('>')], Own) : null)
        ?? field;

    static IEnumerable<(string, FieldInfo)> FieldsOf(Type type)
    {
        if (type.BaseType is { } parent && IsRecord(parent))
            foreach (var inherited in FieldsOf(parent))
                yield return inherited;

        foreach (var field in type.GetFields(Own).OrderBy(static field => field.MetadataToken))
        {
            var member = MemberOf(field);
            if (member.IsDefined(typeof(NotStoredAttribute)) || field.FieldType.IsSubclassOf(typeof(Delegate)))
                continue;
            if (member.GetCustomAttribute<StoredAttribute>() is { } stored)
                yield return (stored.Key ?? member.Name, field);
            else if (field.IsPublic || (member is PropertyInfo { GetMethod.IsPublic: true } && HasValueSemantics(type)))
                yield return (member.Name, field);
        }
    }
}
