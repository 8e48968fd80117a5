using System.Numerics;
using Harbinet.Engine;
using Zivazo;

namespace Harbinet.Tests.Ui;

public sealed class ProgressBarTests : IDisposable
{
    readonly HeadlessStage stage = new();
    readonly SceneObject frame = SceneObject.Rect("frame");
    readonly RectTransform bar;
    readonly TextLabel label;

    public ProgressBarTests()
    {
        Log.Echo = false;
        frame.RectTransform!.SetSize(new Vector2(200, 20));
        bar = SceneObject.Rect("bar", frame.Transform).RectTransform!;
        label = SceneObject.Rect("label", frame.Transform).AddComponent<TextLabel>();
    }

    public void Dispose() => stage.Dispose();

    BarFillerV2 Filler() => frame.AddComponent<BarFillerV2>(it => (it.bar, it.fullBar, it.Text) = (bar, frame.RectTransform!, label));

    [Theory]
    [InlineData(4, 10, 80, "4/10")]
    [InlineData(15, 10, 200, "10/10")]
    [InlineData(3, -5, 0, "0/0")]
    public void BarShowsNoMoreThanItsMaximum(float value, float maximum, float width, string text)
    {
        var filler = Filler();
        filler.MaxValue = maximum;
        filler.CurrentValue = value;
        Assert.Equal((width, text), (bar.Width, label.Text));
        frame.RectTransform!.SetSize(new Vector2(100, 20));
        stage.Step();
        Assert.Equal(width / 2, bar.Width);
    }

    [Fact]
    public void BarMovesToItsTargetAtItsSpeedAfterTheDelay()
    {
        var filler = Filler();
        var told = new List<string>();
        filler.onAnimationForwardStarted.AddListener(() => told.Add("forward"));
        filler.onAnimationBackwardStarted.AddListener(() => told.Add("backward"));
        filler.onAnimationCompleted.AddListener(() => told.Add("completed"));
        (filler.CurrentValue, filler.UnitPerSecondSpeed, filler.AnimationDelay) = (4, 2, 1);
        filler.Target = 9;
        stage.Run(0.9);
        Assert.Equal((4, 0), (filler.CurrentValue, told.Count));
        stage.Run(1.35);
        Assert.Equal(6.5, filler.CurrentValue, 0.1);
        stage.Run(1.4);
        Assert.Equal(("9/10", 180), (label.Text, bar.Width));
        Assert.Equal(["forward", "completed"], told);
    }

    [Fact]
    public void OlderBarCountsAlongAndKeepsItsTimerWhenTheWindowTurns()
    {
        SharedParts.Ensure();
        stage.Step();
        var filler = frame.AddComponent<BarFiller>(it => (it.bar, it.text) = (bar, label));
        filler.FillBarWithRate(3, 7, 10, animated: true);
        Assert.Equal(("3/10", 57f), (label.Text, MathF.Round(bar.Width)));
        stage.Run(0.8);
        Assert.Equal(("7/10", 133f), (label.Text, MathF.Round(bar.Width)));

        var rounds = 0;
        filler.StartTimer(2, () =>
        {
            rounds++;
            filler.StartTimer(10);
        });
        stage.Run(7);
        stage.Resize(1920, 1080);
        stage.Run(0.1);
        Assert.Equal(1, rounds);
        Assert.InRange(bar.Width, 85, 100);
    }
}
