namespace Harbinet.Engine;

/// <summary>
/// Knows which parts of a text run from right to left: Hebrew and Arabic letters, and what stands between two of them without a letter of
/// another kind. They lie in a text that runs from left to right, as the game's own languages do, unless it has no other letters.
/// </summary>
readonly struct WritingDirection
{
    /// <summary>
    /// For each character 1 where it runs to the left, and 2 in a number there, which runs to the right again. Most texts have none.
    /// </summary>
    readonly byte[]? depths;

    public WritingDirection(string text)
    {
        if (!text.AsSpan().ContainsAnyInRange('\u0590', '\uFFFF'))
            return;
        var (start, last, isMixed) = (0, -1, false);
        for (var i = 0; i <= text.Length; i++)
        {
            if (i == text.Length || text[i] == '\n')
            {
                // A line without other letters is theirs as a whole, with the question mark at its end.
                if (last >= 0 && !isMixed)
                    Turn(text, start, Math.Min(i + 1, text.Length));
                (start, last, isMixed) = (i + 1, -1, false);
            }
            else if (RunsLeft(text[i]))
            {
                depths ??= new byte[text.Length];
                Turn(text, last < 0 ? i : last + 1, i + 1);
                last = i;
            }
            else if (char.IsLetter(text[i]) || text[i] == TextMarkup.Picture)
            {
                (last, isMixed) = (-1, true);
            }
        }
    }

    public int Deepest => depths is null ? 0 : 2;

    public int DepthAt(int character) => depths?[character] ?? 0;

    void Turn(string text, int from, int to)
    {
        for (var at = from; at < to; at++)
            depths![at] = (byte)(IsInNumber(text, at) ? 2 : 1);
    }

    /// <summary>Not the Arabic digits, nor the signs between them: some systems put those into every number.</summary>
    static bool RunsLeft(char sign) => sign
        is (>= '\u0590' and < '\u0900' and not ('\u061C' or (>= '\u0660' and <= '\u066C') or (>= '\u06F0' and <= '\u06F9')))
        or (>= '\uFB1D' and < '\uFE00') or (>= '\uFE70' and < '\uFEFF')
        // The first halves of rarer letters, such as Adlam's.
        or '\uD802' or '\uD803' or '\uD83A';

    static bool IsInNumber(string text, int at) => char.IsDigit(text[at])
        || (text[at] is '.' or ',' or ':' or '/' or '-' or '\u066B' or '\u066C'
            && at > 0 && at + 1 < text.Length && char.IsDigit(text[at - 1]) && char.IsDigit(text[at + 1]));
}
