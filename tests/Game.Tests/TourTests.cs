using Harbinet.Tools.Touring;

namespace Harbinet.Tests;

public sealed class TourTests
{
    /// <summary>Faults are errors in the log, missing texts or pictures, texts without room, and buttons out of reach.</summary>
    [Theory]
    [InlineData(1280, 720, "English")]
    [InlineData(1280, 720, "French")]
    [InlineData(720, 1280, "English")]
    [InlineData(720, 1280, "French")]
    [InlineData(800, 800, "French")]
    public void EveryScreenIsReachedAndShowsAllThatItShould(int width, int height, string language)
    {
        var tour = new Tour((width, height), language);
        foreach (var leg in Tour.Legs)
            tour.Walk(leg);

        Assert.True(tour.Faults.Count == 0, string.Join('\n', tour.Faults));
        Assert.Empty(tour.Unreached);
    }
}
