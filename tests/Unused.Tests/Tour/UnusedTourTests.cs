using Harbinet.Tools.Touring;
using Harbinet.Ui.Gallery;

namespace Harbinet.Tests;

public sealed class UnusedTourTests
{
    static readonly Leg[] Legs =
        [new EggWar(), new OlderWar(), new OlderInvitations(), new WarPieces(), new ClubRanking(), new SmallScreens()];

    /// <summary>As the tour does with the game's own screens.</summary>
    [Theory]
    [InlineData(1280, 720, "English")]
    [InlineData(1280, 720, "French")]
    [InlineData(720, 1280, "English")]
    [InlineData(720, 1280, "French")]
    [InlineData(800, 800, "French")]
    public void EveryScreenShowsAllThatItShould(int width, int height, string language)
    {
        UnusedScenes.Register();
        var tour = new Tour((width, height), language);
        foreach (var leg in Legs)
            tour.Walk(leg);

        Assert.Empty(tour.Faults);
    }
}
