using System.Globalization;

namespace Harbinet.Server.Matches;

/// <summary>
/// What a player asks of the others: terms between blanks, each "properties.NAME:VALUE". One that begins with "+" must
/// hold and one with "-" must not; the others are preferred, by the weight after "^".
/// </summary>
sealed class MatchQuery
{
    const int MostTerms = 100;

    /// <summary>
    /// Games look for their player's id among those whom another blocks. Each piece is looked for in all that each of the others tells.
    /// </summary>
    const int MostPieces = 2, LongestPiece = 64;

    const string Path = "properties.";

    static readonly (string Sign, Comparison Kind)[] Signs =
        [(">=", Comparison.AtLeast), ("<=", Comparison.AtMost), (">", Comparison.Above), ("<", Comparison.Below)];

    readonly Term[] terms;

    /// <param name="ignored">A property by which nobody is chosen, whatever the text says.</param>
    /// <exception cref="CallFailed">The text is no query.</exception>
    public MatchQuery(string text, string? ignored = null)
    {
        var words = text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        if (words.Length > MostTerms)
            throw new CallFailed($"A query has {MostTerms} terms at most.");
        // What decides comes first: most candidates fail early.
        terms = [.. words.Where(word => word != "*").Select(Read).Where(term => term.Name != ignored).OrderBy(term => term.Wanted is null)];
        var pieces = Array.FindAll(terms, static term => term.Kind == Comparison.Contains);
        if (pieces.Length > MostPieces || Array.Exists(pieces, static piece => piece.Text.Length > LongestPiece))
            throw new CallFailed($"A query looks for {MostPieces} pieces of text at most, of {LongestPiece} characters each.");
    }

    enum Comparison { Equal, AtLeast, AtMost, Above, Below, Contains }

    /// <summary>How well the player suits; nothing when they don't.</summary>
    public int? Rate(PlayerProperties player)
    {
        var rating = 0;
        foreach (var term in terms)
        {
            var holds = term.HoldsFor(player);
            if (term.Wanted is { } wanted && holds != wanted)
                return null;
            rating += holds ? term.Weight : 0;
        }

        return rating;
    }

    static Term Read(string word)
    {
        bool? wanted = word[0] switch { '+' => true, '-' => false, _ => null };
        var rest = wanted is null ? word : word[1..];
        rest = rest.StartsWith("label.", StringComparison.Ordinal) ? rest["label.".Length..] : rest;
        if (!rest.StartsWith(Path, StringComparison.Ordinal) || rest[Path.Length..].Split(':', 2) is not [var name, var value])
            throw new CallFailed($"\"{word}\" is no term of a query.");
        var weight = 1;
        if (value.Split('^') is [var bare, var boost] && int.TryParse(boost, CultureInfo.InvariantCulture, out var given))
            (value, weight) = (bare, Math.Clamp(given, 0, 1000));
        if (value is ['/', '.', '*', .. var part, '.', '*', '/'])
            return new(wanted, name, Comparison.Contains, part, double.NaN, weight);
        var (sign, kind) = Array.Find(Signs, candidate => value.StartsWith(candidate.Sign, StringComparison.Ordinal));
        value = value[(sign?.Length ?? 0)..];
        return new(
            wanted, name, kind, value, double.TryParse(value, CultureInfo.InvariantCulture, out var number) ? number : double.NaN, weight);
    }

    sealed record Term(bool? Wanted, string Name, Comparison Kind, string Text, double Number, int Weight)
    {
        public bool HoldsFor(PlayerProperties player) => player.texts.TryGetValue(Name, out var text)
            ? Kind == Comparison.Contains ? text.Contains(Text, StringComparison.Ordinal) : Kind == Comparison.Equal && text == Text
            : player.numbers.TryGetValue(Name, out var number) && Kind switch
            {
                Comparison.Equal => number == Number,
                Comparison.AtLeast => number >= Number,
                Comparison.AtMost => number <= Number,
                Comparison.Above => number > Number,
                Comparison.Below => number < Number,
                _ => false,
            };
    }
}
