using System.Collections.Frozen;
using System.Text;

namespace Harbinet.Server;

/// <summary>Names as they are typed on any keyboard, for searches: without capitals and accents.</summary>
static class PlainLetters
{
    /// <summary>The runtime's own knowledge of letters is switched off in the server, where even Normalize changes nothing.</summary>
    static readonly FrozenDictionary<char, string> Typed = new (string Typed, string Letters)[]
    {
        ("a", "àáâãäåāăąǎạảấầẩẫậắằẳẵặ"), ("ae", "æ"), ("c", "çćĉċč"), ("d", "ďđð"), ("e", "èéêëēĕėęěẹẻẽếềểễệ"), ("g", "ĝğġģǧ"), ("h", "ĥħ"),
        ("i", "ìíîïĩīĭįİıǐỉị"), ("ij", "ĳ"), ("j", "ĵ"), ("k", "ķ"), ("l", "ĺļľŀł"),
        ("n", "ñńņňŋ"), ("o", "òóôõöøōŏőơǒọỏốồổỗộớờởỡợ"), ("oe", "œ"),
        ("r", "ŕŗř"), ("s", "śŝşšș"), ("ss", "ß"), ("t", "ţťŧț"), ("th", "þ"), ("u", "ùúûüũūŭůűųưǔụủứừửữự"), ("w", "ŵẁẃẅ"),
        ("y", "ýÿŷỳỵỷỹ"), ("z", "źżž"), ("α", "ά"), ("ε", "έ"), ("η", "ή"), ("ι", "ίϊΐ"), ("ο", "ό"), ("σ", "ς"), ("υ", "ύϋΰ"), ("ω", "ώ"),
        ("г", "ѓ"), ("е", "ёѐ"), ("и", "йѝ"), ("і", "ї"), ("к", "ќ"), ("у", "ў"),
    }.SelectMany(static row => row.Letters, static (row, letter) => (letter, row.Typed))
        .ToFrozenDictionary(static pair => pair.letter, static pair => pair.Typed);

    public static string Of(string text)
    {
        var typed = new StringBuilder(text.Length);
        foreach (var letter in text.ToLowerInvariant())
            if (char.IsAscii(letter))
                typed.Append(letter);
            else if (Typed.TryGetValue(letter, out var plain))
                typed.Append(plain);
            else if (!IsAccent(letter))
                typed.Append(letter);
        return typed.ToString();
    }

    /// <summary>An accent that stands on its own, behind its letter.</summary>
    static bool IsAccent(char letter) => letter is >= '\u0300' and <= '\u036F';
}
