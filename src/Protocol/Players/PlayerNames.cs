using System.Globalization;

namespace Harbinet.Players;

/// <summary>What game and server both know about display names.</summary>
public static class PlayerNames
{
    /// <summary>Begins the name of a new account. Labels show the word "guest" of the reader's language for it.</summary>
    public const string GuestMarker = "$GUEST$";

    /// <summary>The longest name that a player may choose, in whole characters.</summary>
    public const int LongestName = 24;

    /// <summary>Counts what a reader sees as one character: an emoji or an accented letter may take several code units.</summary>
    public static int LengthOf(string text) => new StringInfo(text).LengthInTextElements;

    /// <summary>The first whole characters of a text, followed by the mark if anything was cut off.</summary>
    public static string Cut(string text, int length, string mark = "") =>
        LengthOf(text) <= length ? text : new StringInfo(text).SubstringByTextElements(0, length) + mark;
}
