using Harbinet.Multiplayer.Transport;
using Harbinet.Protocol.Matches;

namespace Harbinet.Multiplayer;

public interface ISorvelSeedGenerator
{
    int GetSeed(ISorvelMatch match);
}

/// <summary>Takes the seed that the server wrote into the match's label.</summary>
public sealed class SorvelAuthoritativeMatchSeedGenerator(ISorvelSeedGenerator? fallback = null) : ISorvelSeedGenerator
{
    readonly ISorvelSeedGenerator fallback = fallback ?? new SorvelDefaultSeedGenerator();

    public int GetSeed(ISorvelMatch match) => MatchLabel.Read(match.Label) is { seed: not 0 and var seed } ? seed : fallback.GetSeed(match);
}

/// <summary>Makes a seed of the match's id.</summary>
public sealed class SorvelDefaultSeedGenerator : ISorvelSeedGenerator
{
    public int GetSeed(ISorvelMatch match) => Hash(match.Id);

    /// <summary>The same on every device and at every start, which a text's own hash code is not.</summary>
    public static int Hash(string text)
    {
        Span<int> halves = [5381, 5381];
        for (var i = 0; i < text.Length && text[i] != 0; i++)
            halves[i % 2] = unchecked(halves[i % 2] * 33) ^ text[i];
        return unchecked(halves[0] + halves[1] * 1566083941);
    }
}
