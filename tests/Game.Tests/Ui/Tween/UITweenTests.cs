using System.Numerics;
using Harbinet.Engine;
using Harbinet.TweenLibrary;

namespace Harbinet.Tests.Ui;

public sealed class UITweenTests : IDisposable
{
    readonly HeadlessStage stage = new();
    readonly List<string> told = [];

    public void Dispose() => stage.Dispose();

    UITweenScale Build(UITweenScaleSequence sequence)
    {
        sequence.TweenPlayEvent = () => told.Add("play");
        sequence.TweenCompletedEvent = new SceneEvent();
        sequence.TweenCompletedEvent.AddListener(() => told.Add("complete"));
        return SceneObject.Rect("target").AddComponent<UITweenScale>(it => it.uiTweenSequence = sequence);
    }

    static UITweenScaleData To(float scale, float seconds, float delay = 0) =>
        new(seconds, AnimationCurve.Linear((0, 0), (1, 1)), delay, new Vector3(scale));

    [Fact]
    public void EndIsToldOnceWithTheLastStepOfTheList()
    {
        var tween = Build(new(TweenActivationEvent.Custom, To(2, 1), To(2, 0.2f, 0.5f)));
        var task = tween.ForcePlaySequence();
        stage.Run(0.65);
        Assert.Equal(["play"], told);
        stage.Run(0.1);
        Assert.Equal(["play", "complete"], told);
        stage.Run(0.5);
        Assert.Equal((true, 2, 2f), (task.IsCompleted, told.Count, tween.Transform.LocalScale.X));
    }

    [Fact]
    public void NewPlayGoesOnFromWhereTheOldOneWasUnlessItGivesTheValueBack()
    {
        var tween = Build(new(TweenActivationEvent.Custom, To(3, 1)) { FireOnCompleteEventOnKill = true });
        tween.ForceKillSequence(initialize: true);
        tween.uiTweenSequence.ResetInitialValueOnKill = true;
        tween.ForceKillSequence();
        Assert.Equal((1f, "complete"), (tween.Transform.LocalScale.X, Assert.Single(told)));

        tween.uiTweenSequence.ResetInitialValueOnKill = false;
        var first = tween.ForcePlaySequence();
        stage.Run(0.5);
        tween.UpdateTweenDelay(0.4f);
        tween.UpdateTweenDelay(9, tweenIndex: 1);
        tween.ForcePlaySequence();
        stage.Run(0.3);
        Assert.True(first.IsCompleted);
        Assert.InRange(tween.Transform.LocalScale.X, 1.9f, 2.1f);

        tween.TryTween();
        Assert.InRange(tween.Transform.LocalScale.X, 1.9f, 2.1f);
        stage.Run(2);
        Assert.Equal(3, tween.Transform.LocalScale.X);
        tween.TryTween();
        Assert.InRange(tween.Transform.LocalScale.X, 1.9f, 2.1f);
    }

    [Fact]
    public void EnablingAgainKeepsOneSequenceWhichEndsWithItsOwner()
    {
        var tween = Build(new(TweenActivationEvent.WhenEnabled, To(2, 1)) { RepeatTween = true, ResetInitialValueOnKill = true });
        for (var i = 0; i < 5; i++)
        {
            stage.Run(0.3);
            tween.SceneObject.SetActive(false);
            tween.SceneObject.SetActive(true);
        }

        stage.Run(0.1);
        Assert.Equal(1, Tweens.ActiveCount);
        Assert.Equal(Task.CompletedTask, tween.ForcePlaySequence());
        tween.ForceKillSequence();
        Assert.Equal(1, tween.Transform.LocalScale.X);

        tween.SceneObject.SetActive(false);
        tween.SceneObject.SetActive(true);
        EngineObject.Destroy(tween.SceneObject);
        stage.Run(0.1);
        Assert.Equal(0, Tweens.ActiveCount);
    }
}
