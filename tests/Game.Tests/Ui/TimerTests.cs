using Harbinet.Engine;
using Harbinet.Foundation;
using Zivazo;

namespace Harbinet.Tests.Ui;

public sealed class TimerTests : IDisposable
{
    readonly HeadlessStage stage = new();
    readonly FrameClock clock = new();
    readonly TextLabel label;
    readonly TimerController timer;
    int ends;

    public TimerTests()
    {
        Log.Echo = false;
        ServiceLocator.NowProvider = clock;
        label = SceneObject.Rect("label").AddComponent<TextLabel>();
        timer = SceneObject.Rect("timer").AddComponent<TimerController>(it => it.timeFormat = TimeFormatType.Auto6Letters);
        timer.OnEndTimer.AddListener(() => ends++);
    }

    public void Dispose()
    {
        ServiceLocator.NowProvider = new SystemNowProvider();
        ServiceLocator.MainConfig.translations = [];
        stage.Dispose();
    }

    void Start(double seconds)
    {
        timer.Initialize(clock.UtcNow.AddSeconds(seconds), reset: true);
        timer.StartTimer(label);
    }

    [Fact]
    public void LabelFollowsEverySecondAndTheEndIsToldOnce()
    {
        Start(61.5);
        Assert.Equal("1m 01s", label.Text);
        stage.Run(1);
        Assert.Equal("1m 00s", label.Text);
        stage.Run(60);
        Assert.Equal(("0s", 0), (label.Text, ends));
        stage.Run(5);
        Assert.Equal((1, false), (ends, timer.IsExecuting));
    }

    [Fact]
    public void PastDateEndsWithTheNextFrameAndResetEndsWithoutAWord()
    {
        timer.Initialize(clock.UtcNow.AddSeconds(-5), reset: true);
        stage.Step();
        Assert.Equal(1, ends);

        Start(3);
        timer.ResetTimer();
        stage.Run(5);
        Assert.Equal(("3s", 1), (label.Text, ends));
    }

    [Fact]
    public void AClockThatRanOutWhileTheComputerSleptShowsNoTimeOfBefore()
    {
        Start(7200);
        clock.Slept = TimeSpan.FromHours(5);
        stage.Step();
        Assert.Equal(("0s", 1), (label.Text, ends));
    }

    [Fact]
    public void WhoWasOutOfSightAtTheEndHearsOfItWhenBack()
    {
        Start(5);
        timer.SceneObject.SetActive(false);
        stage.Run(10);
        Assert.Equal(0, ends);
        timer.SceneObject.SetActive(true);
        stage.Step();
        Assert.Equal(("0s", 1), (label.Text, ends));
    }

    /// <summary>Its clock may run behind the game's.</summary>
    [Fact]
    public void AServerThatGivesThePastDateAgainIsAskedLessAndLess()
    {
        var end = clock.UtcNow.AddSeconds(1);
        timer.OnEndTimer.AddListener(Renew);
        Renew();
        stage.Run(60);
        Assert.InRange(ends, 4, 7);

        void Renew()
        {
            timer.Initialize(end, reset: true);
            timer.StartTimer(label);
        }
    }

    [Theory]
    [InlineData("Ends in {0}!", "Ends in 30s!")]
    [InlineData("Still", "Still 30s")]
    [InlineData("", "30s")]
    [InlineData("{0} of {1}", "30s")]
    public void PhraseSurroundsTheTime(string phrase, string expected)
    {
        ServiceLocator.MainConfig.translations =
            [new() { ConfigName = "offer_ends", values = [new() { language = PhraseLocalization.CurrentLanguage, translation = phrase }] }];
        timer.preTimerSentence = "offer_ends";
        Start(30);
        Assert.Equal(expected, label.Text);
    }
}
