namespace Harbinet.Foundation;

public static class StringExtension
{
    public static string? AsNullIfEmpty(this string? text) => string.IsNullOrEmpty(text) ? null : text;
}
