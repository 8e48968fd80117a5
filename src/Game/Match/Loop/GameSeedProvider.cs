/// <summary>The seed of a deal. Every client of a match deals the same cards from it.</summary>
public sealed class GameSeedProvider(int seed)
{
    public int Seed { get; } = seed;
}
