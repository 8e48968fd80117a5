namespace Harbinet.Engine;

public static class MarkupExtension
{
    /// <summary>For what somebody has typed, inside a text that may hold tags: it shows as it was written.</summary>
    public static string EscapeMarkup(this string text) => text.Replace("<", TextMarkup.EscapedBracket);
}
