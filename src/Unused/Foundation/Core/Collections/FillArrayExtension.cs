namespace Harbinet.Foundation;

public static class FillArrayExtension
{
    /// <summary>A copy of exactly <paramref name="length"/> elements: cut when too long, filled up by the factory when too short.</summary>
    public static T[] Fill<T>(this T[] array, int length, Func<T> factory)
    {
        ArgumentNullException.ThrowIfNull(array);
        ArgumentOutOfRangeException.ThrowIfNegative(length);

        var result = new T[length];
        var kept = Math.Min(array.Length, length);
        Array.Copy(array, result, kept);
        for (var i = kept; i < length; i++)
            result[i] = factory();
        return result;
    }

    public static T[] Fill<T>(this T[] array, int length) where T : new() => array.Fill(length, () => new T());
}
