namespace Harbinet.Foundation;

public static class JoinToStringExtension
{
    public static string JoinToString<T>(this IEnumerable<T> list, string? separator = ", ", Func<T, string?>? conversion = null)
    {
        ArgumentNullException.ThrowIfNull(list);
        return string.Join(separator ?? ", ", list.Select(conversion ?? (item => item!.ToString())));
    }
}
