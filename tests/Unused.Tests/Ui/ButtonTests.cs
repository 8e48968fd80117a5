using Harbinet.Engine;
using Zivazo;

namespace Harbinet.Tests.Ui;

public sealed class ButtonTests : IDisposable
{
    readonly HeadlessStage stage = new();
    readonly SceneObject place = SceneObject.Rect("button");

    public ButtonTests() => Log.Echo = false;

    public void Dispose() => stage.Dispose();

    [Fact]
    public void TapsAreReportedTogetherAfterAPause()
    {
        var reports = new List<int>();
        var button = place.AddComponent<Button>();
        place.AddComponent<MultiTapButtonController>(it => it.asyncronousResult.AddListener(reports.Add));
        button.OnClick.Invoke();
        stage.Run(0.9);
        button.OnClick.Invoke();
        stage.Run(0.9);
        Assert.Empty(reports);
        stage.Run(0.2);
        button.OnClick.Invoke();
        stage.Run(1.1);
        Assert.Equal([2, 1], reports);
    }

    [Fact]
    public void ObjectHidesWhileTheScreenIsTouchedAndForAWhileAfter()
    {
        var hidden = SceneObject.Rect("hint");
        place.AddComponent<DisableOnClick>(it => (it.objectToDisable, it.ReEnableDelay) = (hidden, 1));
        PointerInput.Move(5, 5);
        PointerInput.Press();
        stage.Run(3);
        Assert.False(hidden.ActiveSelf);
        PointerInput.Release();
        stage.Run(0.9);
        Assert.False(hidden.ActiveSelf);
        stage.Run(0.2);
        Assert.True(hidden.ActiveSelf);
    }
}
