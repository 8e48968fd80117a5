using System.Text;

namespace Harbinet.Events;

/// <summary>How leagues are numbered in texts.</summary>
public static class LeagueHelper
{
    const int Largest = 3999;

    static readonly (int Value, string Numeral)[] Numerals =
    [
        (1000, "M"), (900, "CM"), (500, "D"), (400, "CD"), (100, "C"), (90, "XC"),
        (50, "L"), (40, "XL"), (10, "X"), (9, "IX"), (5, "V"), (4, "IV"), (1, "I"),
    ];

    /// <summary>Empty for a number that has no Roman form.</summary>
    public static string GetRomanValue(int number)
    {
        var roman = new StringBuilder();
        foreach (var (value, numeral) in Numerals)
            for (; number is > 0 and <= Largest && number >= value; number -= value)
                roman.Append(numeral);
        return roman.ToString();
    }

    /// <summary>The number by which a league's text is found, where that is another.</summary>
    public static int GetAncientGeekLeagueText(int value) =>
        value switch { 4 => 14, 6 => 41, 7 => 42, 8 => 43, 9 => 16, 10 => 6, _ => value };
}
