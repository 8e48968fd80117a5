using Harbinet.Ads;
using Harbinet.Engine;
using Harbinet.Foundation.Async;
using Zivazo;

namespace Harbinet.Tests.Ui;

public sealed class LoadingOverlayTests : IDisposable
{
    readonly HeadlessStage stage = new();
    readonly Visits visits = new();

    public LoadingOverlayTests()
    {
        Log.Echo = false;
        SharedParts.Ensure();
        stage.Step();
    }

    public void Dispose()
    {
        visits.Dispose();
        stage.Dispose();
    }

    static bool IsShowing => BlackOverlayLoadingComponent.Instance!.hideableCanvas.IsActive;

    [Fact]
    public void StaysUntilTheLastHolderLetsGo()
    {
        BlackOverlayLoadingComponent.Show();
        using (BlackOverlayLoadingComponent.Show())
            stage.Run(1);
        stage.Run(1);
        Assert.True(IsShowing);
        BlackOverlayLoadingComponent.Hide();
        stage.Run(0.3);
        Assert.True(IsShowing);
        stage.Run(0.1);
        Assert.False(IsShowing);
    }

    [Fact]
    public void TakesInputAtOnceButDarkensOnlyWhatTakesAWhile()
    {
        var overlay = BlackOverlayLoadingComponent.Show();
        stage.Run(0.3);
        Assert.Equal(0, overlay.canvas.Alpha);
        Assert.True(EventSystem.Raycast(new(Screen.Width / 2, Screen.Height / 2))!.Transform.IsChildOf(overlay.container.Transform));
        stage.Run(0.5);
        Assert.Equal(1, overlay.canvas.Alpha);
    }

    [Fact]
    public void ShowingDuringTheFadeBringsItBack()
    {
        BlackOverlayLoadingComponent.Show();
        stage.Run(1);
        BlackOverlayLoadingComponent.Hide();
        stage.Run(0.2);
        BlackOverlayLoadingComponent.Show();
        stage.Run(1);
        Assert.True(IsShowing);
        Assert.Equal(1, BlackOverlayLoadingComponent.Instance!.canvas.Alpha);
    }

    [Fact]
    public void KeyboardStaysWithTheOverlay()
    {
        var pressed = 0;
        var below = SceneObject.Rect("below").AddComponent<Button>(button => button.OnClick.AddListener(() => pressed++));
        below.Select();
        BlackOverlayLoadingComponent.Show();
        Press(Key.Enter);
        Assert.Equal(0, pressed);

        BlackOverlayLoadingComponent.Hide();
        stage.Run(0.5);
        Press(Key.Enter);
        Assert.Equal(1, pressed);
    }

    /// <summary>A clip takes the keyboard from an overlay that goes, and gives it back when that is long gone.</summary>
    [Fact]
    public void TheBackKeyIsFreeAgainAfterAClipThatBeganUnderTheOverlay()
    {
        var pressed = 0;
        EventSystem.BackPressed += () => pressed++;
        BlackOverlayLoadingComponent.Show();
        stage.Run(0.1);
        var clip = ClipPlayer.Play(HouseClips.All[0], 5, isRewarded: false);
        stage.Run(0.1);
        BlackOverlayLoadingComponent.Hide();
        stage.Run(1);
        clip.Dismiss();
        stage.Run(1);
        Press(Key.Escape);
        Assert.Equal(1, pressed);
    }

    [Theory]
    [InlineData(true, 2)]
    [InlineData(false, 31)]
    public void GuardedWaitEndsWithItsConditionOrATimeOut(bool comesTrue, double after)
    {
        var completed = 0;
        BlackOverlayLoadingComponent.ShowUntil(() => comesTrue && Time.Now > 1.5, () => completed++);
        stage.Run(1);
        Assert.True(IsShowing);
        stage.Run(after);
        Assert.Equal(comesTrue ? 1 : 0, completed);
        Assert.Equal(comesTrue ? [] : ["HomePanel"], visits);
        Assert.Equal(!comesTrue, stage.Find("Toast").ActiveInHierarchy);
        stage.Run(0.5);
        Assert.False(IsShowing);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void RejectedPromiseCountsAsTimeOut(bool isKept)
    {
        var source = new PromiseResolutionSource();
        BlackOverlayLoadingComponent.ShowWithPromise(source.Promise, 3, "RequestError", "Elsewhere");
        stage.Run(1);
        if (isKept)
            source.Fulfill();
        else
            source.Reject(new IOException("lost"));
        stage.Run(1);
        Assert.Equal(!isKept, IsShowing);
        stage.Run(2);
        Assert.Equal(isKept ? [] : ["Elsewhere"], visits);
    }

    void Press(Key key)
    {
        Keyboard.Press(key);
        Keyboard.Release(key);
        stage.Step();
    }
}
