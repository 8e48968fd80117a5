using System.Globalization;
using System.Reflection;
using Harbinet.Foundation;

namespace Harbinet.App;

public enum UserPropertyType
{
    Currency = 0,
    Item = 1,
    Userdata = 2,
    Account = 3,
}

/// <summary>Ties a member of the player to a value of the backend.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class UserPropertyAttribute(UserPropertyType propertyType, string id) : Attribute
{
    public UserPropertyType PropertyType { get; } = propertyType;

    public string Id { get; } = id;
}

/// <summary>Writes the backend's values into the marked members of a player, and reads them out again.</summary>
public static class UserPropertyRegistry
{
    sealed record UserProperty(UserPropertyType Kind, string Id, Type Type, Func<object, object?> Get, Action<object, object?> Set);

    static readonly (string Prefix, UserPropertyType Kind)[] Prefixes =
    [
        ("currency.", UserPropertyType.Currency), ("items.", UserPropertyType.Item),
        ("user.", UserPropertyType.Userdata), ("acct.", UserPropertyType.Account),
    ];

    static readonly Dictionary<Type, UserProperty[]> Tables = [];

    /// <summary>Asks each reader that is given for all members of its kind.</summary>
    public static T ApplyProperties<T>(
        T user, Func<string, long>? currencies, Func<string, IEnumerable<Item>>? items, Func<string, string>? userdata)
        where T : class
    {
        foreach (var member in MembersOf(user))
        {
            if (member.Kind == UserPropertyType.Currency && currencies is not null)
                Write(user, member, () => currencies(member.Id));
            if (member.Kind == UserPropertyType.Item && items is not null)
                Write(user, member, () => items(member.Id));
            if (member.Kind == UserPropertyType.Userdata && userdata is not null)
                Write(user, member, () => ConvertType(userdata(member.Id), member.Type));
        }

        return user;
    }

    public static T ApplyPropertiesCurrencies<T>(T user, IReadOnlyDictionary<string, long> values) where T : class =>
        Apply(user, UserPropertyType.Currency, values, static (value, _) => value);

    public static T ApplyPropertiesItems<T>(T user, IReadOnlyDictionary<string, IEnumerable<Item>> values) where T : class =>
        Apply(user, UserPropertyType.Item, values, static (value, _) => value);

    public static T ApplyPropertiesUserdata<T>(T user, IReadOnlyDictionary<string, string> values) where T : class =>
        Apply(user, UserPropertyType.Userdata, values, ConvertType);

    public static T ApplyPropertiesAccount<T>(T user, IReadOnlyDictionary<string, string> values) where T : class =>
        Apply(user, UserPropertyType.Account, values, ConvertType);

    /// <summary>Each key begins with its kind: "currency.", "items.", "user." or "acct.".</summary>
    public static T ApplyPropertiesDataSource<T>(T user, IReadOnlyDictionary<string, string> values) where T : class
    {
        foreach (var (prefix, kind) in Prefixes)
        {
            var own = values.Where(entry => entry.Key.StartsWith(prefix, StringComparison.Ordinal))
                .ToDictionary(entry => entry.Key[prefix.Length..], static entry => entry.Value);
            Apply(user, kind, own, kind == UserPropertyType.Item ? static (text, _) => RecordJson.Read<Item[]>(text) : ConvertType);
        }

        return user;
    }

    public static T ApplyPropertiesDataSource<T>(T user, string json) where T : class =>
        ApplyPropertiesDataSource(user, RecordJson.ParseMap(json)
            .ToDictionary(static entry => entry.Key, static entry => entry.Value as string ?? RecordJson.Write(entry.Value)));

    public static Dictionary<string, long> GetPropertiesCurrencies(object user) => Get<long>(user, UserPropertyType.Currency);

    public static Dictionary<string, IEnumerable<Item>> GetPropertiesItems(object user) =>
        Get<IEnumerable<Item>>(user, UserPropertyType.Item);

    public static Dictionary<string, object?> GetPropertiesUserdata(object user) => Get<object?>(user, UserPropertyType.Userdata);

    public static Dictionary<string, object?> GetPropertiesAccount(object user) => Get<object?>(user, UserPropertyType.Account);

    public static string GetPropertiesDataSourceJson(object user) =>
        RecordJson.Write(
            MembersOf(user).DistinctBy(static member => member.Id).ToDictionary(static member => member.Id, member => member.Get(user)));

    /// <summary>A flag or number that can't be read is false or zero.</summary>
    public static object? ConvertType(string text, Type type) => Type.GetTypeCode(type) switch
    {
        TypeCode.Boolean => bool.TryParse(text, out var flag) && flag,
        TypeCode.Int16 => short.TryParse(text, CultureInfo.InvariantCulture, out var number) ? number : (short)0,
        TypeCode.Int32 => int.TryParse(text, CultureInfo.InvariantCulture, out var number) ? number : 0,
        TypeCode.Int64 => long.TryParse(text, CultureInfo.InvariantCulture, out var number) ? number : 0,
        TypeCode.Double => double.TryParse(text, CultureInfo.InvariantCulture, out var number) ? number : 0,
        _ => Convert.ChangeType(text, type, CultureInfo.InvariantCulture),
    };

    static T Apply<T, TValue>(
        T user, UserPropertyType kind, IReadOnlyDictionary<string, TValue> values, Func<TValue, Type, object?> convert)
        where T : class
    {
        foreach (var member in MembersOf(user).Where(member => member.Kind == kind && values.ContainsKey(member.Id)))
            Write(user, member, () => convert(values[member.Id], member.Type));
        return user;
    }

    /// <summary>A member that can't be written doesn't keep the others from it.</summary>
    static void Write(object user, UserProperty member, Func<object?> value) => ExceptionHandler.Guard(() => member.Set(user, value()));

    static Dictionary<string, T> Get<T>(object user, UserPropertyType kind) =>
        MembersOf(user).Where(member => member.Kind == kind).ToDictionary(static member => member.Id, member => (T)member.Get(user)!);

    static UserProperty[] MembersOf(object user)
    {
        const BindingFlags own = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
        var type = user.GetType();
        return Tables.TryGetValue(type, out var known) ? known
            : Tables[type] = [.. type.GetMembers(own).Concat(type.BaseType!.GetMembers(own)).Select(Describe).OfType<UserProperty>()];
    }

    static UserProperty? Describe(MemberInfo member) => (member, member.GetCustomAttribute<UserPropertyAttribute>()) switch
    {
        (FieldInfo field, { } mark) => new(mark.PropertyType, mark.Id, field.FieldType, field.GetValue, field.SetValue),
        (PropertyInfo property, { } mark) => new(mark.PropertyType, mark.Id, property.PropertyType, property.GetValue, property.SetValue),
        _ => null,
    };
}
