using Harbinet.Engine;
using Harbinet.FoundationEngine;
using Harbinet.Ui;
using static Harbinet.FoundationEngine.DisplayOrientation;

namespace Harbinet.Tests.Ui;

public sealed class OrientationTests : IDisposable
{
    readonly HeadlessStage stage = new(1080, 1920);
    readonly List<string> heard = [];

    public OrientationTests()
    {
        Log.Echo = false;
        OrientationManager.OrientationChanged += (_, e) =>
            heard.Add($"now {e.oldOrientation} {e.newOrientation} while {OrientationManager.CurrentOrientation}");
        OrientationManager.OrientationChangedOneFrameAgo += (_, e) => heard.Add($"late {e.oldOrientation} {e.newOrientation}");
    }

    public void Dispose() => stage.Dispose();

    [Fact]
    public void BothEventsFollowTheScreen()
    {
        new SceneObject("orientation").AddComponent<OrientationManager>();
        stage.Step();
        Assert.Equal(["now Unknown Portrait while Unknown", "late Unknown Portrait"], heard);

        heard.Clear();
        stage.Resize(1080, 2000);
        stage.Step();
        stage.Step();
        Assert.Empty(heard);

        stage.Resize(1920, 1080);
        stage.Step();
        Assert.Equal(["now Portrait LandscapeLeft while Portrait"], heard);
        stage.Step();
        Assert.Equal("late Portrait LandscapeLeft", heard[^1]);
    }

    [Fact]
    public void FailingSubscriberDoesNotKeepTheOldOrientation()
    {
        new SceneObject("orientation").AddComponent<OrientationManager>();
        OrientationManager.OrientationChanged += (_, _) => throw new InvalidOperationException("broken screen");
        stage.Step();
        Assert.Equal(Portrait, OrientationManager.CurrentOrientation);
        stage.Resize(1920, 1080);
        stage.Run(0.1);
        Assert.Equal(LandscapeLeft, OrientationManager.CurrentOrientation);
        Assert.Equal("late Portrait LandscapeLeft", heard[^1]);
    }

    [Fact]
    public void WhatOneShapeHidesComesBackInTheOther()
    {
        var part = Kit.Area().Shaped(static (rect, isWide) => rect.SceneObject.SetActive(isWide))(SceneObject.Rect("canvas").Transform);
        stage.Step();
        Assert.False(part.ActiveSelf);
        foreach (var isWide in (bool[])[true, false, true])
        {
            stage.Resize(isWide ? 1920 : 1080, isWide ? 1080 : 1920);
            Assert.Equal(isWide, part.ActiveSelf);
        }

        EngineObject.DestroyImmediate(part);
        stage.Resize(1080, 1920);
    }
}
