namespace Harbinet.Engine;

/// <summary>Where the game's luck comes from, on the main thread. With a seed, the same input leads to the same run again.</summary>
public static class Chance
{
    static Random? seeded;

    public static Random Shared => seeded ?? Random.Shared;

    /// <summary>Null leaves it to real chance again.</summary>
    public static void Seed(int? seed) => seeded = seed is { } value ? new(value) : null;

    public static float Between(float least, float most) => least + (most - least) * Shared.NextSingle();

    /// <summary>For ids from which something follows, as the deals do from a match's.</summary>
    public static Guid NewId()
    {
        if (seeded is null)
            return Guid.NewGuid();
        Span<byte> bytes = stackalloc byte[16];
        seeded.NextBytes(bytes);
        return new(bytes);
    }
}
