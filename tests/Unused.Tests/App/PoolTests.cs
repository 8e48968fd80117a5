using Harbinet.FoundationEngine;

namespace Harbinet.Tests.App;

public sealed class PoolTests
{
    sealed record Entry(double Weight, string Value) : IWeighted<string>;

    sealed class Sample(double fraction) : Random
    {
        public override double NextDouble() => fraction;
    }

    [Theory]
    [InlineData(0.2, "A")]
    [InlineData(0.5, "B")]
    [InlineData(0.9999999999999999, "B")]
    public void HeavierValuesAreDrawnMoreOften(double fraction, string expected)
    {
        var list = new WeightedList<string>([new Entry(1, "A"), new Entry(3, "B"), new Entry(0, "C")]);
        Assert.Equal(expected, list.Random(new Sample(fraction)));
        Assert.Equal(("A", "B"), (list.Min(), list.Max()));
        Assert.Null(new WeightedList<string>([]).Random());
    }
}
