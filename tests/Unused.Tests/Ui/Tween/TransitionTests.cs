using System.Numerics;
using Harbinet.Engine;
using Zivazo;

namespace Harbinet.Tests.Ui;

public sealed class TransitionTests : IDisposable
{
    readonly HeadlessStage stage = new();

    public void Dispose() => stage.Dispose();

    [Fact]
    public void PopupThatComesBackWhileItLeavesStays()
    {
        var place = SceneObject.Rect("popup");
        var popup = place.AddComponent<PopupTweenMoveAndFade>(it =>
            (it.toMove, it.toFade) = (place.RectTransform!, place.AddComponent<CanvasGroup>()));
        var (entered, left) = (0, 0);
        popup.animationEnterConcluded.AddListener(() => entered++);
        popup.animationExitStart.AddListener(() => left++);
        popup.AnimationEnter();
        stage.Run(0.5);
        popup.AnimationExit("");
        popup.AnimationExit("");
        stage.Run(0.1);
        popup.AnimationEnter();
        for (var frame = 0; frame < 30; frame++)
        {
            var before = place.RectTransform!.AnchoredPosition.Y;
            stage.Step();
            Assert.InRange(place.RectTransform.AnchoredPosition.Y, -400, before + 60);
        }

        Assert.Equal((2, 2, -54f, 1f), (entered, left, place.RectTransform!.AnchoredPosition.Y, popup.toFade.Alpha));
    }

    [Fact]
    public void ScreenWithSequencesTellsEachEntranceOnce()
    {
        var screen = new SceneObject("screen");
        var player = screen.AddComponent<StepSequencePlayer>(it =>
            it.Steps.Add(new("", static moved => moved.Transform.TweenScale(2, 0.2))));
        var way = screen.AddComponent<SequencedAnimationBehaviour>(it => it.enterSequence = player);
        var entered = 0;
        way.animationEnterFinished.AddListener(() => entered++);
        for (var i = 0; i < 3; i++)
        {
            way.AnimationEnter();
            stage.Run(0.3);
        }

        Assert.Equal((3, 0.2f, 0f), (entered, way.EnterTime, way.ExitTime));
    }

    [Fact]
    public void ScalerComesBackToTheScaleThatItFoundAtRest()
    {
        var place = new SceneObject("sign").Transform;
        place.LocalScale = new Vector3(0.8f);
        var scaler = place.SceneObject.AddComponent<TweenScaler>(it => (it.fromCurrentValue, it.durationIn) = (true, 0.2f));
        scaler.Scale(false);
        stage.Run(0.5);
        scaler.Scale(false);
        scaler.Scale(true);
        stage.Run(0.1);
        scaler.Scale(false);
        scaler.Scale(true);
        stage.Run(2);
        Assert.Equal(0.8f, place.LocalScale.X, 4);
    }
}
