using System.Globalization;
using System.Text;

namespace Harbinet.Server;

/// <summary>What players write for others to read.</summary>
static class PlainText
{
    /// <summary>The limit for one letter. No writing stacks more, and a tower of them covers the lines above.</summary>
    const int MostAccents = 4;

    /// <summary>Letters and symbols to Unicode, and nothing to the eye.</summary>
    const string Blanks = "\u115F\u1160\u2800\u3164\uFFA0";

    /// <summary>There is something to see, and nothing that would change the text around it or can't be stored.</summary>
    public static bool IsShowable(string text)
    {
        var (isVisible, isFlag, accents) = (false, false, 0);
        for (var i = 0; i < text.Length;)
        {
            if (!Rune.TryGetRuneAt(text, i, out var rune))
                return false;
            // The flags of England, Scotland and Wales are a black flag and tags, which are invisible anywhere else.
            isFlag = rune.Value == 0x1F3F4 || (isFlag && rune.Value is >= 0xE0020 and <= 0xE007F);
            if (IsControl(rune) && !isFlag)
                return false;
            accents = Rune.GetUnicodeCategory(rune) is UnicodeCategory.NonSpacingMark or UnicodeCategory.EnclosingMark ? accents + 1 : 0;
            if (accents > MostAccents)
                return false;
            isVisible |= (Rune.IsLetterOrDigit(rune) || Rune.IsSymbol(rune) || Rune.IsPunctuation(rune))
                && !(rune.IsBmp && Blanks.Contains((char)rune.Value));
            i += rune.Utf16SequenceLength;
        }

        return isVisible;
    }

    /// <summary>
    /// Also what turns the direction of the text around it. The joiners are let through: emoji are made with them, and Persian words.
    /// </summary>
    static bool IsControl(Rune rune) => rune.Value is not (0x200C or 0x200D) && Rune.GetUnicodeCategory(rune)
        is UnicodeCategory.Control or UnicodeCategory.Format or UnicodeCategory.LineSeparator or UnicodeCategory.ParagraphSeparator;
}
