using Harbinet.Foundation.RandomExtensions;

namespace Harbinet.Tests;

/// <summary>
/// Each client deals the cards itself from the match seed. These known values keep a change of
/// runtime from dealing other cards than the clients that are already installed.
/// </summary>
public class GeneratorTests
{
    [Fact]
    public void SeededGeneratorKeepsItsSequence()
    {
        var random = new Random(0);
        Assert.Equal([72, 81, 76, 55, 20, 55, 90, 44, 97, 27], Enumerable.Range(0, 10).Select(_ => random.Next(100)));
        Assert.Equal(new Random(int.MaxValue).Next(), new Random(int.MinValue).Next());
    }

    [Theory]
    [InlineData(0, 2, new[] { 1, 19, 18, 2, 21, 7, 3, 27, 28, 10, 24, 26, 4, 20, 14, 13, 0, 17, 8, 12, 9, 22, 6, 30, 11, 29, 15, 5, 16, 31, 25, 23 })]
    [InlineData(-7, 1, new[] { 11, 7, 26, 21, 30, 14, 13, 3, 4, 25, 16, 24, 0, 17, 5, 31, 6, 15, 2, 8, 22, 9, 29, 20, 23, 28, 18, 10, 1, 19, 27, 12 })]
    public void SeedDealsTheSameCardsAndStarter(int seed, int starter, int[] deck)
    {
        Assert.Equal(starter, new Random(seed).Next(0, 4));
        Assert.Equal(deck, Enumerable.Range(0, 32).ToList().Shuffle(new Random(seed).Next));
    }

    [Fact]
    public void RandomSetLeavesItsSourceAlone()
    {
        var source = new List<int> { 1, 2, 3, 4, 5 };
        var set = source.RandomSet(3, new Random(4).Next).ToList();

        Assert.Equal([1, 2, 3, 4, 5], source);
        Assert.Equal(3, set.Distinct().Count());
        Assert.Subset(source.ToHashSet(), set.ToHashSet());
    }
}
