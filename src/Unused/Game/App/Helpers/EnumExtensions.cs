using System.ComponentModel;
using System.Reflection;

namespace Harbinet.App;

/// <summary>Between an enumeration's values and the texts of their <see cref="DescriptionAttribute"/>.</summary>
public static class EnumExtensions
{
    /// <summary>Empty for a value without one.</summary>
    public static string ToDescriptionString<T>(this T value) where T : struct, Enum =>
        DescriptionOf(typeof(T).GetField(value.ToString())) ?? "";

    /// <summary>A member without a description goes by its name.</summary>
    public static T GetValueFromDescription<T>(string description) where T : struct, Enum =>
        Array.Find(typeof(T).GetFields(BindingFlags.Public | BindingFlags.Static),
            member => (DescriptionOf(member) ?? member.Name) == description)
            ?.GetValue(null) as T? ?? throw new ArgumentException("Not found.", nameof(description));

    static string? DescriptionOf(FieldInfo? member) => member?.GetCustomAttribute<DescriptionAttribute>()?.Description;
}
