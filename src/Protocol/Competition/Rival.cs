namespace Harbinet.Competition;

/// <summary>The computer players and computer clubs that fill a contest. They take a place but no prize, and are nobody's friend.</summary>
public static class Rival
{
    public const string IdPrefix = "rival:";

    public static bool Is(string? id) => id?.StartsWith(IdPrefix, StringComparison.Ordinal) == true;
}
