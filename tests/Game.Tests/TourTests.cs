using Harbinet.Engine;
using Harbinet.Tools;
using Harbinet.Tools.Touring;
using Harbinet.Ui;
using Zivazo;
using static Harbinet.Ui.Kit;

namespace Harbinet.Tests;

public sealed class TourTests
{
    /// <summary>Faults are errors in the log, missing texts or pictures, texts without room, and buttons out of reach.</summary>
    [Theory]
    [Trait(DealtTests.Length, "120")]
    [InlineData(1280, 720, "English")]
    [InlineData(1280, 720, "French")]
    [InlineData(720, 1280, "English")]
    [InlineData(720, 1280, "French")]
    [InlineData(800, 800, "French")]
    [InlineData(1280, 720, "French", false)]
    public void EveryScreenIsReachedAndShowsAllThatItShould(int width, int height, string language, bool takesMoney = true)
    {
        var tour = new Tour((width, height), language, takesMoney: takesMoney);
        foreach (var leg in Tour.Legs)
            tour.Walk(leg);

        Assert.Empty(tour.Faults);
        Assert.Empty(tour.Unreached);
    }

    /// <summary>The tour's own option walks all legs in these ways.</summary>
    [Theory]
    [InlineData(typeof(DoubleClicks), "Chooser")]
    [InlineData(typeof(Turns), "Missions")]
    [InlineData(typeof(Overnight), "Coupons")]
    [InlineData(typeof(Overnight), "LuckyWheel")]
    public void QuickHandsATurnedWindowAndTimeThatPassesLeadNobodyAstray(Type way, string leg)
    {
        var tour = new Tour((1280, 720), "English", way: (Way)Activator.CreateInstance(way)!);
        tour.Walk(Tour.Legs.Single(it => it.Name == leg));
        Assert.Empty(tour.Faults);
    }

    [Fact]
    public void PlantedFaultsAreFound()
    {
        var tour = new Tour((720, 1280), "English");
        tour.Walk(new BadScreen());

        Assert.All(
            ["planted error", "no room for", "no picture in", "no text for 'no_such_phrase'",
                "Forgetful.part isn't set", "over lies over", "'nowhere' didn't come within reach"],
            (string fault) => Assert.Single(tour.Faults, found => found.Contains(fault)));
        Assert.Contains("StoreV3Panel", tour.Unreached);
    }

    sealed class Forgetful : Component
    {
        public SceneObject part = null!;
    }

    sealed class BadScreen : Leg
    {
        public override void Walk(Tourist you, GameRig rig)
        {
            Log.Error("planted error");
            ScreenScene.BuildCanvas("Bad", 0,
                Text("Far more words than there is room for").Size(100, 40),
                Area().With<Image>().Size(50, 50),
                Text("no_such_phrase".GetLocalization()),
                Area().With<Forgetful>(),
                CreamButton("under"),
                CreamButton("over"));
            you.See("bad").Tap("nowhere");
        }
    }
}
