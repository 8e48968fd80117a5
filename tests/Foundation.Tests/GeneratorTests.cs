namespace Harbinet.Tests;

public class GeneratorTests
{
    [Fact]
    public void SeededGeneratorKeepsItsSequence() => Assert.Equal(534011718, new Random(1).Next());
}
