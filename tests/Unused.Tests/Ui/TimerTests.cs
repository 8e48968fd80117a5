using Harbinet.Engine;
using Harbinet.Foundation;
using R3;
using Zivazo;

namespace Harbinet.Tests.Ui;

public sealed class TimerTests : IDisposable
{
    readonly HeadlessStage stage = new();
    readonly FrameClock clock = new();

    public TimerTests()
    {
        Log.Echo = false;
        ServiceLocator.NowProvider = clock;
    }

    public void Dispose()
    {
        ServiceLocator.NowProvider = new SystemNowProvider();
        stage.Dispose();
    }

    [Fact]
    public void TimerOfASourceFollowsItsDate()
    {
        var ends = 0;
        var label = SceneObject.Rect("label").AddComponent<TextLabel>();
        var container = SceneObject.Rect("container");
        var source = SceneObject.Rect("offer", active: false);
        var offer = source.AddComponent<Offer>(it => it.Expiration = clock.UtcNow.AddSeconds(20));
        source.AddComponent<TimerControllerV2>(it =>
        {
            (it.timerText, it.timeContainer, it.timeFormat) = (label, container, TimerControllerV2.Format.AutoFormat6WithLettersCap24H);
            it.OnEndTimer.AddListener(() => ends++);
        });
        source.SetActive(true);
        Assert.Equal(("20s", true), (label.Text, container.ActiveSelf));
        offer.Change(clock.UtcNow.AddHours(30));
        Assert.Equal("1d 06h 00m", label.Text);
        offer.Change(clock.UtcNow.AddSeconds(2));
        stage.Run(2.1);
        Assert.Equal(("0s", 1), (label.Text, ends));
        offer.Change(clock.UtcNow);
        Assert.False(container.ActiveSelf);
    }

    [Fact]
    public void SharedTimerStandsStillWhilePaused()
    {
        using var shared = new ObservableTimer(1, timeProvider: new global::Zivazo.TimeProvider().Get());
        var (left, expired, running) = (new List<double>(), 0, new List<bool>());
        shared.Tic.Subscribe(span => left.Add(Math.Round(span.TotalSeconds)));
        shared.Expired.Subscribe(_ => expired++);
        shared.Running.Subscribe(running.Add);
        shared.StartTimer(TimeSpan.FromSeconds(3));
        stage.Run(1.5);
        shared.PauseTimer(true);
        stage.Run(0.6);
        Assert.Equal(2, left[^1]);
        shared.PauseTimer(false);
        stage.Run(3);
        Assert.Equal((0, 1), (left[^1], expired));
        Assert.Equal([false, true, false, true, false], running);
    }

    sealed class Offer : Component, ITimerSource
    {
        public DateTime Expiration { get; set; }

        public event TimerChanged? OnTimerChanged;

        public void Change(DateTime expiration) => OnTimerChanged?.Invoke(Expiration = expiration);
    }
}
