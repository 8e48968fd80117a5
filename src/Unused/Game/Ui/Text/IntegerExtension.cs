namespace Zivazo;

public static class IntegerExtension
{
    const string cardinal1Key = "number_cardinal_first";
    const string cardinal2Key = "number_cardinal_second";
    const string cardinal3Key = "number_cardinal_third";
    const string cardinalAfter3Key = "number_cardinal_after_third";

    /// <summary>What stands behind the number of a place: the "st" of 1st. Raised for rich text.</summary>
    public static string GetCardinalSymbol(this int number, bool useRichTextTag = true)
    {
        var symbol = (number switch { 1 => cardinal1Key, 2 => cardinal2Key, 3 => cardinal3Key, _ => cardinalAfter3Key }).GetLocalization();
        return useRichTextTag ? $"<sup>{symbol}</sup>" : symbol;
    }
}
