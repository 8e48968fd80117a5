using Harbinet.Engine;
using Harbinet.Tools;
using Harbinet.Ui.Gallery;

namespace Harbinet.Tests.Home;

public sealed class TutorialTests
{
    public TutorialTests() => UnusedScenes.Register();

    [Fact]
    public void AStepTutorialLeavesItsElementsAsTheyWere()
    {
        using var rig = new GameRig();
        rig.Open("Gallery.Tutorials");
        var taught = rig.Find("switches");
        var before = Touchable();
        rig.Tap("Steps");
        rig.Run(1);
        Assert.DoesNotContain(true, Touchable());

        rig.Tap("continue");
        rig.Tap("continue");
        rig.Run(1);
        Assert.Equal(before, Touchable());
        Assert.Null(taught.GetComponent<Canvas>());
        Assert.False(rig.Shows("SampleTutorial"));

        bool[] Touchable() => [.. taught.GetComponentsInChildren<Graphic>().Select(graphic => graphic.RaycastTarget)];
    }

    [Fact]
    public void ASlideShowWaitsForItsHostEachTimeAndEndsAfterItsLastSlide()
    {
        using var rig = new GameRig();
        rig.Open("Gallery.Tutorials");
        for (var show = 0; show < 2; show++)
        {
            rig.Click("Slides");
            rig.Run(0.3);
            Assert.False(rig.Shows("next-slide"));
            rig.Run(0.5);
            rig.Tap("next-slide");
            rig.Tap("next-slide");
            rig.Run(0.5);
            Assert.False(rig.Shows("slides"));
        }
    }
}
