using System.Numerics;
using Harbinet.Engine;
using Harbinet.Ui;
using Zivazo;

namespace Harbinet.Tests.Ui;

public sealed class ToastTests : IDisposable
{
    readonly HeadlessStage stage = new();
    readonly LoggedErrors log = new();

    public ToastTests()
    {
        Log.Echo = false;
        SharedParts.Ensure();
        stage.Step();
    }

    public void Dispose()
    {
        log.Dispose();
        stage.Dispose();
    }

    bool IsShowing => stage.Find("Toast").ActiveInHierarchy;

    [Fact]
    public void OneToastAtATime()
    {
        ToastManager.Show("first", ToastType.Info, 1);
        ToastManager.Show("second", ToastType.Info, 1);
        Assert.Equal("first", stage.TextOf("Toast text"));

        // It has grown and still shows; the next one is free to come when it has gone.
        stage.Run(1.1);
        ToastManager.Show("third", ToastType.Info, 1);
        Assert.Equal("first", stage.TextOf("Toast text"));
        stage.Run(0.2);
        Assert.False(IsShowing);
        ToastManager.Show("fourth", ToastType.Info, 1);
        Assert.Equal("fourth", stage.TextOf("Toast text"));
    }

    [Fact]
    public void ATallPopupDucksUnderAToastAndRisesAgain()
    {
        stage.Resize(1920, 1080);
        Popup.Open(ScreenScene.BuildCanvas("screen", 0).Transform, "tall", new Vector2(972, 920), Kit.Area().Named("paper"));
        stage.Run(1);
        var standing = Edge("paper", 0.5f);

        ToastManager.Show("news", ToastType.Info, 1);
        stage.Run(0.5);
        var (toast, top, bottom) = (Edge("Toast", -0.5f), Edge("paper", 0.5f), Edge("paper", -0.5f));
        Assert.True(standing > toast, $"The popup's top stood at {standing}, below the toast at {toast}.");
        Assert.True(top < toast && bottom > 0, $"The popup reaches from {bottom} to {top}, the toast down to {toast}.");

        stage.Run(1.5);
        Assert.Equal(standing, Edge("paper", 0.5f), 0.1f);

        float Edge(string name, float side) =>
            stage.Find(name).RectTransform!.TransformPoint(new Vector2(0, side * stage.Find(name).RectTransform!.Height)).Y;
    }

    [Fact]
    public void UnknownTypeDoesNotBlockLaterToasts()
    {
        Assert.Throws<ArgumentOutOfRangeException>(() => ToastManager.Show("odd", (ToastType)99, 1));
        ToastManager.Show("next", ToastType.Key, 1);
        Assert.Equal("next", stage.TextOf("Toast text"));
    }

    [Fact]
    public void ErrorsAreReportedOnceOrWithTheirKeyTwice()
    {
        ToastManager.Show("lost", ToastType.Error, 1);
        Assert.Single(log.Texts, text => text.Contains("Toast exception lost"));
        ToastManager.ShowLocalized("RequestError", ToastType.Error, 1);
        Assert.Equal(2, log.Texts.Count(text => text.Contains("Toast exception " + "RequestError".GetLocalization())));
    }

    [Fact]
    public void ToastMovesToTheScreensPlaceWhenTheWindowTurns()
    {
        var anchor = new SceneObject("anchor").Transform;
        anchor.Position = new(300, 400, 0);
        ToastManager.Show("here", ToastType.Info, 5, anchor);
        var body = stage.Find("Toast").Transform;
        Assert.Equal(300, body.Position.X, 1f);

        stage.Resize(1920, 1080);
        stage.Run(0.1);
        Assert.Equal(960, body.Position.X, 1f);
    }
}
