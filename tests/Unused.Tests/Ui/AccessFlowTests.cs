using com.Harbinet.Layout;
using Harbinet.Engine;
using Zivazo;

namespace Harbinet.Tests.Ui;

public sealed class AccessFlowTests : IDisposable
{
    readonly HeadlessStage stage = new();
    readonly Visits visits = new();
    readonly SceneObject chest;
    readonly SceneObject[] panels;
    readonly SnappedScroll scroll;
    readonly HomeAccessFlowPopupController popup;

    /// <summary>A home screen with a chest and a list, and a popup that can explain the chest and the play button.</summary>
    public AccessFlowTests()
    {
        Log.Echo = false;
        var home = SceneObject.Rect("home");
        home.AddComponent<Canvas>();
        chest = SceneObject.Rect("chest", home.Transform);
        var list = SceneObject.Rect("list", home.Transform);
        list.AddComponent<ScrollRect>(it => it.Content = SceneObject.Rect("content", list.Transform).RectTransform);
        scroll = list.AddComponent<SnappedScroll>();
        var root = SceneObject.Rect("popup", home.Transform);
        panels =
            [SceneObject.Rect("chest panel", root.Transform, active: false), SceneObject.Rect("play panel", root.Transform, active: false)];
        popup = root.AddComponent<HomeAccessFlowPopupController>(it =>
        {
            it.backButton = SceneObject.Rect("back", root.Transform);
            it.enhancer = root.AddComponent<ObjectEnhancer>();
            it.keyPanelList = [new(AccessFlowType.ChestButton, panels[0]), new(AccessFlowType.PlayButton, panels[1])];
        });
        stage.Step();
    }

    public void Dispose()
    {
        visits.Dispose();
        stage.Dispose();
    }

    (bool Lifted, bool Locked, bool Back) State => (popup.enhancer!.HasEnhanced(chest), scroll.Locked, popup.backButton.ActiveSelf);

    HomeAccessFlowPopupContext Flow(AccessFlowType type) => new() { accessFlowType = type, objToEnhance = chest, scroll = scroll };

    [Fact]
    public void HomeScreenIsHeldUntilThePopupGoes()
    {
        popup.SetContext(Flow(AccessFlowType.ChestButton));
        Assert.Equal((true, true, false), State);
        popup.SetContext(Flow(AccessFlowType.PlayButton));
        Assert.Equal([false, true], panels.Select(panel => panel.ActiveSelf));
        Assert.Equal((true, true, false), State);
        popup.OnBackButtonClicked();
        Assert.Equal((false, false, false), State);
        Assert.Equal([Visits.Back], visits);

        // Left by another way, it lets go as well.
        popup.SetContext(Flow(AccessFlowType.ChallengesButton));
        Assert.Equal((true, true, false), State);
        popup.SceneObject.SetActive(false);
        Assert.Equal((false, false, false), State);
    }

    [Fact]
    public void NothingToExplainClosesThePopup()
    {
        popup.SetContext(new GenericPopupDataContext());
        popup.SetContext(null);
        Assert.Equal([Visits.Back, Visits.Back], visits);
        Assert.DoesNotContain(panels, panel => panel.ActiveSelf);
    }
}
