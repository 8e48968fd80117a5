using System.Collections;
using System.Numerics;

namespace Harbinet.Tests;

public sealed class TweenTests : IDisposable
{
    readonly List<string> calls = [];
    float value;

    public TweenTests()
    {
        World.Reset();
        Log.Echo = false;
    }

    public void Dispose() => World.Reset();

    Tween To(float end, double seconds) => Tweens.To(() => value, next => value = next, end, seconds).SetEase(Ease.Linear);

    Action Note(string call) => () => calls.Add($"{call} {value:0.##}");

    string Taken()
    {
        var text = string.Join(", ", calls);
        calls.Clear();
        return text;
    }

    [Fact]
    public void WaitsMovesFromWhatItFindsAndCompletesOnce()
    {
        To(10, 1).SetDelay(0.5).OnStart(Note("start")).OnComplete(Note("complete")).OnKill(Note("kill"));
        World.Run(0.25);
        value = 5;
        World.Run(0.25);
        Assert.Equal("start 5", Taken());
        World.Run(0.5);
        Assert.Equal(7.5f, value, 3);
        World.Run(0.5);
        Assert.Equal("complete 10", Taken());
        World.Run(1);
        Assert.Equal("", Taken());
        Assert.Equal(0, Tweens.ActiveCount);
    }

    [Fact]
    public void ATweenMadeWithinAFrameStartsAtItsBeginning()
    {
        var place = new SceneObject("place");
        place.AddComponent<Starter>().First = () => To(1, 1);
        World.Run(0.1, 0.1);
        Assert.Equal(0, value);
        World.Run(0.1, 0.1);
        Assert.Equal(0.1f, value, 4);
    }

    sealed class Starter : Component
    {
        public Action? First;

        protected internal override void OnUpdate()
        {
            First?.Invoke();
            First = null;
        }
    }

    [Theory]
    [InlineData(LoopType.Restart, 0.25f, 0.5f, 1f)]
    [InlineData(LoopType.Yoyo, 0.75f, 0.5f, 1f)]
    [InlineData(LoopType.Incremental, 1.25f, 2.5f, 3f)]
    public void Loops(LoopType type, float inSecondRound, float inThirdRound, float atEnd)
    {
        To(1, 1).SetLoops(3, type);
        World.Run(1.25);
        Assert.Equal(inSecondRound, value, 3);
        World.Run(1.25);
        Assert.Equal(inThirdRound, value, 3);
        World.Run(1);
        Assert.Equal(atEnd, value, 4);
    }

    [Fact]
    public void KillingLeavesTheValueAndTellsOnlyTheKill()
    {
        var tween = To(1, 1).SetTarget(this).OnComplete(Note("complete"));
        tween.OnKill(() => calls.Add($"kill, active {tween.IsActive}"));
        World.Run(0.5);
        Assert.Equal(1, Tweens.Kill(this));
        Assert.Equal("kill, active True", Taken());
        World.Run(1);
        Assert.Equal(0.5f, value, 3);

        To(3, 1).SetTarget(this).OnComplete(Note("complete")).OnKill(Note("kill"));
        Tweens.Kill(this, complete: true);
        Assert.Equal("complete 3", Taken());
    }

    [Fact]
    public void EndsWithItsTarget()
    {
        var card = new SceneObject("card");
        card.Transform.TweenScale(2, 1).OnKill(Note("kill"));
        World.Run(0.5);
        EngineObject.Destroy(card);
        World.Run(0.1);
        Assert.Equal("kill 0", Taken());
    }

    [Fact]
    public void AFaultInOneCallbackStopsNothingElse()
    {
        To(1, 0.5).OnComplete(static () => throw new InvalidOperationException("broken")).OnComplete(Note("never"));
        var other = 0f;
        Tweens.To(() => other, next => other = next, 1, 1);
        World.Run(1);
        Assert.Equal(1, other);
    }

    [Fact]
    public void ScaledTimeCountsUnlessRealTimeIsAskedFor()
    {
        var real = 0f;
        Time.Scale = 2;
        To(1, 1);
        Tweens.To(() => real, next => real = next, 1, 1).SetEase(Ease.Linear).SetUpdate(unscaled: true);
        World.Run(0.25);
        Assert.Equal((0.5f, 0.25f), (MathF.Round(value, 3), MathF.Round(real, 3)));
    }

    [Fact]
    public void ASequencePlaysItsStepsInTime()
    {
        new Sequence()
            .AppendCallback(Note("first"))
            .Append(To(1, 1))
            .AppendCallback(Note("between"))
            .AppendInterval(0.5)
            .Append(To(3, 1).OnStart(Note("second")))
            .OnComplete(Note("complete"));
        World.Run(0.5);
        Assert.Equal("first 0", Taken());
        Assert.Equal(0.5f, value, 3);
        World.Run(0.75);
        Assert.Equal("between 1", Taken());
        World.Run(0.75);
        Assert.Equal("second 1", Taken());
        Assert.Equal(2, value, 3);
        World.Run(0.6);
        Assert.Equal("complete 3", Taken());
    }

    [Fact]
    public void OneLongFramePassesEveryStepInOrder()
    {
        new Sequence().Append(To(1, 0.1)).AppendCallback(Note("a")).Append(To(2, 0.1)).AppendCallback(Note("b")).OnComplete(Note("end"));
        World.Run(0.3, 0.3);
        Assert.Equal("a 1, b 2, end 2", Taken());
    }

    [Fact]
    public void ALoopingSequenceStartsEachRoundAnewAndRepeatsItsCalls()
    {
        var sequence = new Sequence().Append(To(1, 1)).AppendCallback(Note("round")).SetLoops(-1);
        World.Run(2.25);
        Assert.Equal("round 1, round 1", Taken());
        Assert.Equal(0.25f, value, 3);
        Assert.True(sequence.IsPlaying);
        sequence.Kill();

        value = 0;
        new Sequence().Append(To(1, 1)).Append(To(3, 1)).SetLoops(2, LoopType.Yoyo);
        World.Run(2.5);
        Assert.Equal(2, value, 3);
        World.Run(1);
        Assert.Equal(0.5f, value, 3);
    }

    [Fact]
    public void ASequenceWithinALoopingOneRepeatsItsCallsOnceARound()
    {
        var inner = new Sequence().Append(To(1, 0.3)).AppendCallback(Note("in")).Append(To(2, 0.7).OnComplete(Note("moved")));
        new Sequence().AppendInterval(1.1).Append(inner).SetLoops(2);
        World.Run(5);
        Assert.Equal("in 1, moved 2, in 1, moved 2", Taken());
    }

    [Fact]
    public void ALoopWithoutEndEndsWithAllThatItMoves()
    {
        var card = new SceneObject("card");
        new Sequence().Append(card.Transform.TweenScale(2, 0.5)).AppendCallback(Note("round")).SetLoops(-1);
        World.Run(0.6);
        EngineObject.Destroy(card);
        World.Run(2);
        Assert.Equal(0, Tweens.ActiveCount);
    }

    [Fact]
    public void CanBeWaitedFor()
    {
        var place = new SceneObject("place").AddComponent<Starter>();
        place.StartRoutine(Wait());
        var killed = Tweens.Call(5, static () => { });
        var task = killed.ToTask();
        World.Run(0.9);
        Assert.Equal(("", false), (Taken(), task.IsCompleted));
        killed.Kill();
        World.Run(0.2);
        Assert.Equal(("routine 1", true), (Taken(), task.IsCompleted));

        IEnumerator Wait()
        {
            yield return To(1, 1);
            Note("routine")();
        }
    }

    [Fact]
    public void WhoeverWaitsForSeveralGoesOnInTheNextFrameWithoutAnotherThread()
    {
        var thread = 0;
        Task.WhenAll(To(1, 0.5).ToTask(), To(2, 1).ToTask())
            .ContinueWith(_ => thread = Environment.CurrentManagedThreadId, TaskContinuationOptions.ExecuteSynchronously);
        World.Run(1.1);
        Assert.Equal(Environment.CurrentManagedThreadId, thread);
    }

    [Fact]
    public void PunchesAndShakesComeBackToWhereTheyBegan()
    {
        var card = new SceneObject("card").Transform;
        card.LocalPosition = new Vector3(10, 20, 0);
        card.TweenPunchScale(new Vector3(0.5f), 1, vibrations: 0, elasticity: 0);
        card.TweenShakePosition(new Vector3(30, 30, 0), 1);
        var (largest, smallest, away) = (1f, 1f, 0f);
        for (var frame = 0; frame < 70; frame++)
        {
            World.Run(1 / 60.0);
            largest = Math.Max(largest, card.LocalScale.X);
            smallest = Math.Min(smallest, card.LocalScale.X);
            away = Math.Max(away, Vector3.Distance(card.LocalPosition, new Vector3(10, 20, 0)));
        }

        Assert.InRange(largest, 1.4f, 1.5001f);
        Assert.Equal(1, smallest);
        Assert.InRange(away, 5, 43);
        Assert.Equal((Vector3.One, new Vector3(10, 20, 0)), (card.LocalScale, card.LocalPosition));

        card.TweenPunchScale(new Vector3(0.5f), 1);
        World.Run(0.1);
        Assert.NotEqual(Vector3.One, card.LocalScale);
        Tweens.Kill(card);
        Assert.Equal(Vector3.One, card.LocalScale);
    }

    [Fact]
    public void APathRunsThroughItsPointsAtAnEvenPace()
    {
        var card = new SceneObject("card").Transform;
        card.TweenPath([new Vector3(30, 0, 0), new Vector3(30, 10, 0)], 4, PathType.Straight).SetEase(Ease.Linear);
        World.Run(2);
        Assert.Equal(20, card.LocalPosition.X, 2);
        World.Run(1.5);
        Assert.Equal(5, card.LocalPosition.Y, 2);
        World.Run(1);
        Assert.Equal(new Vector3(30, 10, 0), card.LocalPosition);
    }

    [Fact]
    public void TurnsTheShortWayOrTheFullWay()
    {
        var (needle, wheel) = (new SceneObject("needle").Transform, new SceneObject("wheel").Transform);
        needle.LocalRotation = wheel.LocalRotation = 350;
        needle.TweenRotation(10, 1).SetEase(Ease.Linear);
        wheel.TweenRotation(new Vector3(0, 0, 10), 1).SetEase(Ease.Linear);
        World.Run(0.5);
        Assert.Equal((360f, 180f), (MathF.Round(needle.LocalRotation, 2), MathF.Round(wheel.LocalRotation, 2)));
    }

    [Fact]
    public void EveryEaseRunsFromStartToEnd()
    {
        foreach (var ease in Enum.GetValues<Ease>())
        {
            Assert.Equal((0f, 1f), (ease.Evaluate(0), ease.Evaluate(1)));
            Assert.True(MathF.Abs(ease.Evaluate(0.0001f)) < 0.02f, $"{ease} jumps at its start: {ease.Evaluate(0.0001f)}");
            Assert.True(MathF.Abs(ease.Evaluate(0.9999f) - 1) < 0.02f, $"{ease} jumps at its end: {ease.Evaluate(0.9999f)}");
        }
    }

    [Fact]
    public void CurvesPassTheirKeys()
    {
        var straight = AnimationCurve.Linear((0, 0), (1, 2), (2, 0));
        Assert.Equal((1f, 2f, 1f, 0f), (straight.Evaluate(0.5f), straight.Evaluate(1), straight.Evaluate(1.5f), straight.Evaluate(9)));
        var smooth = AnimationCurve.EaseInOut();
        Assert.Equal(0.5f, smooth.Evaluate(0.5f), 4);
        Assert.InRange(smooth.Evaluate(0.1f), 0, 0.04f);
        Assert.Equal(Ease.OutBack.Evaluate(0.6f), AnimationCurve.Of(Ease.OutBack).Evaluate(0.6f), 2);
    }
}
