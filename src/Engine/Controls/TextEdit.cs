using System.Globalization;

namespace Harbinet.Engine;

/// <summary>
/// A text being written: the caret, the selection and what keys do to them. Places are indices between characters, and
/// what the eye sees as one sign is never cut apart.
/// </summary>
public sealed class TextEdit
{
    public string Text { get; private set; } = "";

    public int Caret { get; private set; }

    /// <summary>The selection's other end; at the caret while nothing is selected.</summary>
    public int Anchor { get; private set; }

    public int Start => Math.Min(Caret, Anchor);

    public int End => Math.Max(Caret, Anchor);

    public bool HasSelection => Caret != Anchor;

    public string Selected => Text[Start..End];

    /// <summary>0 for any length.</summary>
    public int Limit { get; set; }

    public bool MultiLine { get; set; }

    /// <summary>Each of a password's characters counts, also those that nobody sees.</summary>
    public bool IsSecret { get; set; }

    /// <summary>Replaces everything and puts the caret at the end.</summary>
    public void SetText(string text)
    {
        Text = Fit(Clean(text), Limit > 0 ? Limit : int.MaxValue);
        Caret = Anchor = Text.Length;
    }

    /// <summary>Writes over the selection, as much as the limit lets in.</summary>
    public void Insert(string text)
    {
        text = Fit(Clean(text), Limit > 0 ? Limit - (Text.Length - (End - Start)) : int.MaxValue);
        if (text.Length > 0)
            Replace(Start, End, text);
    }

    public void MoveTo(int index, bool extend = false)
    {
        Caret = Math.Clamp(index, 0, Text.Length);
        if (!extend)
            Anchor = Caret;
    }

    public void Select(int from, int to)
    {
        MoveTo(from);
        MoveTo(to, extend: true);
    }

    public void SelectAll() => Select(0, Text.Length);

    /// <summary>The word, the gap or the signs around that place.</summary>
    public void SelectWord(int index)
    {
        if (Text.Length == 0)
            return;
        index = Math.Clamp(index, 0, Text.Length - 1);
        var kind = KindAt(index);
        var (from, to) = (index, index);
        while (from > 0 && KindAt(from - 1) == kind)
            from--;
        while (to < Text.Length && KindAt(to) == kind)
            to++;
        Select(from, to);
    }

    /// <summary>One sign or word back or on. Without <paramref name="extend"/>, a selection first collapses to that end.</summary>
    public void Step(int direction, bool word, bool extend)
    {
        if (HasSelection && !extend && !word)
            MoveTo(direction < 0 ? Start : End);
        else
            MoveTo(Neighbour(direction, word), extend);
    }

    /// <summary>Removes the selection, or the sign or word beside the caret.</summary>
    public void Delete(int direction, bool word)
    {
        if (HasSelection)
            Replace(Start, End, "");
        else if (Neighbour(direction, word) is var to && to != Caret)
            Replace(Math.Min(Caret, to), Math.Max(Caret, to), "");
    }

    void Replace(int from, int to, string text)
    {
        Text = string.Concat(Text.AsSpan(0, from), text, Text.AsSpan(to));
        MoveTo(from + text.Length);
    }

    int Neighbour(int direction, bool word)
    {
        var at = Caret;
        if (!word)
            return direction < 0 ? PreviousSign(at) : at + (at < Text.Length ? StringInfo.GetNextTextElementLength(Text, at) : 0);
        if (direction < 0)
        {
            while (at > 0 && KindAt(at - 1) == Kind.Space)
                at--;
            var before = at > 0 ? KindAt(at - 1) : default;
            while (at > 0 && KindAt(at - 1) == before)
                at--;
            return at;
        }

        var after = at < Text.Length ? KindAt(at) : default;
        while (at < Text.Length && KindAt(at) == after)
            at++;
        while (at < Text.Length && KindAt(at) == Kind.Space)
            at++;
        return at;
    }

    int PreviousSign(int before)
    {
        var at = 0;
        while (at < before)
        {
            var next = at + StringInfo.GetNextTextElementLength(Text, at);
            if (next >= before)
                return at;
            at = next;
        }

        return at;
    }

    enum Kind { Space, Word, Sign }

    /// <summary>An accent of its own, or a joined part, is of the kind of the sign that it belongs to.</summary>
    Kind KindAt(int index)
    {
        var first = Text[PreviousSign(index + 1)];
        return char.IsWhiteSpace(first) ? Kind.Space
            : char.IsLetterOrDigit(first) || char.IsSurrogate(first) || first is '_' or '\'' or '’' ? Kind.Word
            : Kind.Sign;
    }

    /// <summary>Control characters have no place in a text; line ends only in one with several lines.</summary>
    string Clean(string text)
    {
        if (!IsSecret)
            text = WithoutUnseen(text);
        text = text.Replace("\r\n", "\n").Replace('\r', '\n').Replace('\t', ' ');
        if (!MultiLine)
            text = text.Replace('\n', ' ');
        return text.Any(IsUnwanted) ? string.Concat(text.Where(c => !IsUnwanted(c))) : text;

        static bool IsUnwanted(char c) => char.IsControl(c) && c != '\n';
    }

    /// <summary>
    /// Copied words bring along soft hyphens, line ends of other kinds and the like. The joiners belong to emoji, and to words in Persian
    /// or Hindi.
    /// </summary>
    static string WithoutUnseen(string text) => string.Concat(text.ReplaceLineEndings("\n")
        .Where(static c => c is '\u200C' or '\u200D' || char.GetUnicodeCategory(c) != UnicodeCategory.Format));

    /// <summary>As many whole signs as fit.</summary>
    static string Fit(string text, int room)
    {
        if (text.Length <= room)
            return text;
        var length = 0;
        for (var next = 0; next <= room; next += StringInfo.GetNextTextElementLength(text, next))
            length = next;
        return text[..length];
    }
}
