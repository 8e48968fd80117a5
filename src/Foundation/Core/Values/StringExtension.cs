namespace Harbinet.Foundation;

public static class StringExtension
{
    public static string? AsNullIfEmpty(this string? text) => string.IsNullOrEmpty(text) ? null : text;

    /// <summary>A hash that is the same on every device and in every run, which that of the runtime is not.</summary>
    public static int StableHash(this string text)
    {
        int even = 5381, odd = 5381;
        for (var i = 0; i < text.Length; i++)
            if (i % 2 == 0)
                even = unchecked(even * 33) ^ text[i];
            else
                odd = unchecked(odd * 33) ^ text[i];
        return unchecked(even + odd * 1566083941);
    }
}
