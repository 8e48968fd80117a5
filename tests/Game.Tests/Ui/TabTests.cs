using System.Numerics;
using Harbinet.Engine;

namespace Harbinet.Tests.Ui;

public sealed class TabTests : IDisposable
{
    readonly HeadlessStage stage = new();
    readonly SceneObject screen = SceneObject.Rect("screen", active: false);
    readonly TabController controller;
    readonly List<int> opened = [];

    /// <summary>Three pages 800 wide, the first one open by default, and a fourth that nobody may open.</summary>
    public TabTests()
    {
        Log.Echo = false;
        controller = screen.AddComponent<TabController>(it => it.onTabChenged = new());
        controller.onTabChenged!.Subscribe(tab => opened.Add(tab.TabIndex));
        var group = screen.AddComponent<ToggleGroup>();
        controller.tabs = [.. Enumerable.Range(0, 4).Select(i =>
        {
            var page = SceneObject.Rect($"page {i}", screen.Transform).RectTransform!;
            page.SetSize(new Vector2(800, 500));
            var toggle = SceneObject.Rect($"tab {i}", screen.Transform).AddComponent<Toggle>(it => it.Group = group);
            toggle.OnValueChanged.AddListener(isOn =>
            {
                if (isOn)
                    controller.SetTab(i);
            });
            return new TabController.Tab(page, i, i == 0, i == 3, toggle);
        })];
    }

    public void Dispose() => stage.Dispose();

    string Shown => string.Join(' ', controller.tabs.Where(tab => tab.Container.SceneObject.ActiveSelf)
        .Select(tab => $"{tab.TabIndex}@{MathF.Round(tab.Container.AnchoredPosition.X)}"));

    int Lit => Assert.Single(controller.tabs, tab => tab.ToggleP.IsOn).TabIndex;

    void Press(int tab) => controller.tabs[tab].ToggleP.OnSubmit();

    [Fact]
    public void HigherTabsComeFromTheRightAndLowerOnesFromTheLeft()
    {
        screen.SetActive(true);
        Assert.Equal(("0@0", 0), (Shown, Lit));
        Press(2);
        Assert.Equal("0@0 2@800", Shown);
        Press(1);
        stage.Run(0.25);
        Assert.Equal("0@-400 2@400", Shown);
        stage.Run(0.3);
        Assert.Equal("2@0", Shown);

        Press(0);
        Assert.Equal("0@-800 2@0", Shown);
        stage.Run(0.6);
        Press(3);
        stage.Run(0.6);
        Assert.Equal("0@0", Shown);
        Assert.Equal([0, 2, 0], opened);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    public void ScreenOpensOnTheTabThatItWasGiven(int tab)
    {
        controller.SetTabFromContext(tab);
        screen.SetActive(true);
        controller.SetTab(2);
        stage.Run(0.6);
        Assert.Equal(($"{tab}@0", tab), (Shown, Lit));
        Assert.Equal([tab], opened);
        // The toggles work again, and the next time it opens as ever.
        Press(2);
        stage.Run(0.2);
        screen.SetActive(false);
        screen.SetActive(true);
        Assert.Equal(("0@0", 0), (Shown, Lit));
        Press(2);
        stage.Run(0.6);
        Assert.Equal(("2@0", 2), (Shown, Lit));
    }

    [Fact]
    public void TabThatIsNotThereIsReportedAndBlocksNothing()
    {
        using var log = new LoggedErrors();
        screen.SetActive(true);
        controller.SetTabFromContext(7);
        controller.SetTabFromContext(3);
        Press(1);
        stage.Run(0.6);
        Assert.Equal(("1@0", 1), (Shown, Lit));
        Assert.Contains("Tab index doesn't exist", Assert.Single(log.Texts));
    }

    [Fact]
    public void LastOfTwoQuickRequestsWins()
    {
        screen.SetActive(true);
        controller.SetTab(1);
        stage.Run(0.2);
        controller.SetTab(2);
        stage.Run(0.7);
        Assert.Equal(("2@0", 2), (Shown, Lit));
    }
}
