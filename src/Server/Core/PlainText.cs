using System.Globalization;
using System.Text;

namespace Harbinet.Server;

/// <summary>What players write for others to read.</summary>
static class PlainText
{
    /// <summary>There is something to see, and nothing that would change the text around it or can't be stored.</summary>
    public static bool IsShowable(string text)
    {
        var isVisible = false;
        for (var i = 0; i < text.Length;)
        {
            if (!Rune.TryGetRuneAt(text, i, out var rune) || IsControl(rune))
                return false;
            isVisible |= Rune.IsLetterOrDigit(rune) || Rune.IsSymbol(rune) || Rune.IsPunctuation(rune);
            i += rune.Utf16SequenceLength;
        }

        return isVisible;
    }

    /// <summary>Also what turns the direction of the text around it; the joiner is let through, since emoji are made with it.</summary>
    static bool IsControl(Rune rune) => rune.Value != 0x200D && Rune.GetUnicodeCategory(rune)
        is UnicodeCategory.Control or UnicodeCategory.Format or UnicodeCategory.LineSeparator or UnicodeCategory.ParagraphSeparator;
}
