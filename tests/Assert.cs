using System.Diagnostics;

namespace Harbinet.Tests;

/// <summary>
/// xUnit's own would cut each error that a game or a server has logged after 50 letters, before it says what has gone wrong.
/// </summary>
abstract class Assert : Xunit.Assert
{
    // Hidden, so that the first line told is the test's own.
    [StackTraceHidden]
    public static void Empty(IEnumerable<string?> texts)
    {
        string?[] found = [.. texts];
        True(found.Length == 0, $"Expected none, found {found.Length}:\n{string.Join('\n', found)}");
    }
}
