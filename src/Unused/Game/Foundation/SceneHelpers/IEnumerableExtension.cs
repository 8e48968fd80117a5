namespace Harbinet.FoodPalace.Extension;

/// <summary>The parts of split identifiers, of which some may be missing.</summary>
public static class IEnumerableExtension
{
    public static T? SecondOrDefault<T>(this IEnumerable<T> source) => source.ElementAtOrDefault(1);

    public static T? ThirdOrDefault<T>(this IEnumerable<T> source) => source.ElementAtOrDefault(2);

    public static T? FourthOrDefault<T>(this IEnumerable<T> source) => source.ElementAtOrDefault(3);
}
