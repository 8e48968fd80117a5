using Harbinet.Engine;
using Zivazo;

namespace Harbinet.Tests.Ui;

public sealed class TransitionTests : IDisposable
{
    readonly HeadlessStage stage = new();

    public void Dispose() => stage.Dispose();

    [Fact]
    public void HelperEndsWhatItsTargetWasDoingWithoutAWord()
    {
        var place = new SceneObject("coin").Transform;
        var ends = "";
        place.DOScaleExtension(3, 1, null, () => ends += "first ");
        stage.Run(0.5);
        var reached = place.LocalScale.X;
        place.DOScaleExtension(reached, 0.1f, null, () => ends += "second ", delay: 0.5f);
        stage.Run(0.55);
        Assert.Equal(("", reached), (ends, place.LocalScale.X));
        stage.Run(0.1);
        Assert.Equal("second ", ends);
    }

    [Fact]
    public void ExplanationGoesOnByItselfOrByClicksAndClosesOnce()
    {
        using var visits = new Visits();
        var pace = InfoPopupAnimationParameters.Default;
        var popup = SceneObject.Rect("popup").AddComponent<InfoPopupAnimationController>();
        for (var i = 0; i < 3; i++)
        {
            var block = SceneObject.Rect($"{i}", popup.Transform);
            SceneObject.Rect("text", block.Transform).AddComponent<TextLabel>();
            var step = block.AddComponent<InfoPopupStep>();
            step.Setup(pace.StepCurve);
            step.Format(i);
            popup.InfoPopupSteps.Add(step);
        }

        string Shown() => string.Join(' ', popup.InfoPopupSteps.Select(step =>
            step.Transform.LocalScale.X == 1 && step.text.Color.A == 1 ? "full" : step.Transform.LocalScale.X == 0 ? "-" : "coming"));
        Assert.Equal(-610, popup.InfoPopupSteps[2].RectTransform.AnchoredPosition.Y);
        popup.Initialize();
        stage.Run(pace.FirstStepDelay - 0.1);
        Assert.Equal("- - -", Shown());
        popup.OnClick();
        stage.Run(0.1);
        Assert.Equal("full coming -", Shown());
        stage.Run(pace.InterStepDelay);
        Assert.Equal("full full coming", Shown());
        popup.OnClick();
        popup.OnClick();
        Assert.Equal("full full full", Shown());
        Assert.Equal([Visits.Back], visits);
    }
}
