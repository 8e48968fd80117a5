using System.Numerics;
using Harbinet.Engine;
using Harbinet.FoundationEngine;

namespace Harbinet.Tests.Ui;

public sealed class OrientationTests : IDisposable
{
    readonly HeadlessStage stage = new(1080, 1920);

    public OrientationTests() => new SceneObject("orientation").AddComponent<OrientationManager>();

    public void Dispose() => stage.Dispose();

    [Fact]
    public void RectangleTakesThePlaceOfEachOrientation()
    {
        var parent = SceneObject.Rect("parent").Transform;
        var panel = SceneObject.Rect("panel", parent);
        panel.RectTransform!.AnchoredPosition = new Vector2(0, 300);
        var dual = panel.AddComponent<DualRectTransform>();
        dual.Initialize();
        dual.landscape!.AnchoredPosition = new Vector2(-500, 0);
        dual.landscape.SizeDelta = new Vector2(200, 40);
        stage.Step();
        Assert.Equal(["panel", "panel P", "panel L"], parent.Children.Select(child => child.Name));

        stage.Resize(1920, 1080);
        stage.Step();
        Assert.Equal((new Vector2(-500, 0), new Vector2(200, 40)), (panel.RectTransform.AnchoredPosition, panel.RectTransform.Size));
        stage.Resize(1080, 1920);
        stage.Step();
        Assert.Equal((new Vector2(0, 300), new Vector2(100)), (panel.RectTransform.AnchoredPosition, panel.RectTransform.Size));
    }

    [Fact]
    public void ColumnBecomesARow()
    {
        var panel = SceneObject.Rect("panel", SceneObject.Rect("parent").Transform);
        var dual = panel.AddComponent<DualLayoutGroup>();
        dual.Initialize();
        dual.portrait!.SceneObject.AddComponent<VerticalLayoutGroup>().Spacing = 5;
        dual.landscape!.SceneObject.AddComponent<HorizontalLayoutGroup>().Spacing = 9;
        stage.Run(0.1);
        Assert.Equal(5, Assert.IsType<VerticalLayoutGroup>(Assert.Single(panel.GetComponents<LayoutGroup>())).Spacing);

        stage.Resize(1920, 1080);
        stage.Run(0.1);
        Assert.Equal(9, Assert.IsType<HorizontalLayoutGroup>(Assert.Single(panel.GetComponents<LayoutGroup>())).Spacing);
    }

    [Fact]
    public void EachComponentTakesItsOwnValues()
    {
        var panel = SceneObject.Rect("panel", SceneObject.Rect("parent").Transform);
        panel.AddComponent<DualSizeDelta>(size =>
            (size.x, size.portrait, size.landscape) = (false, new Vector2(1, 50), new Vector2(1, 70)));
        var label = panel.AddComponent<TextLabel>();
        panel.AddComponent<DualFontSize>(font =>
        {
            font.portraitSize = 30;
            font.landscapeSize = 20;
            font.landscapeBestFit = true;
            font.landscapeMinSize = 12;
        });
        panel.AddComponent<DualEnable>(it => (it.component, it.portrait) = (label, true));
        var grid = SceneObject.Rect("grid", panel.Transform).AddComponent<GridLayoutGroup>();
        grid.SceneObject.AddComponent<DualGridSpacing>(it =>
        {
            (it.portrait, it.landscape) = (new Vector2(3), new Vector2(4));
            (it.constraintLandscape, it.constraintCountLandscape) = (GridConstraint.FixedRowCount, 5);
        });
        stage.Step();
        Assert.Equal((new Vector2(100, 50), 30, false, true), (panel.RectTransform!.Size, label.FontSize, label.AutoSize, label.Enabled));
        Assert.Equal((new Vector2(3), GridConstraint.Flexible), (grid.Spacing, grid.Constraint));

        stage.Resize(1920, 1080);
        stage.Step();
        Assert.Equal((new Vector2(100, 70), 20, 20, 12, false),
            (panel.RectTransform.Size, label.FontSize, label.MaxSize, label.MinSize, label.Enabled));
        Assert.Equal((new Vector2(4), GridConstraint.FixedRowCount, 5), (grid.Spacing, grid.Constraint, grid.ConstraintCount));
    }

    [Fact]
    public void ReferenceWithoutWhatIsCopiedChangesNothing()
    {
        var panel = SceneObject.Rect("panel", SceneObject.Rect("parent").Transform);
        var own = panel.AddComponent<LayoutElement>();
        var dual = panel.AddComponent<DualLayoutElement>();
        dual.Initialize();
        dual.portrait!.SizeDelta = dual.landscape!.SizeDelta = new Vector2(300);
        dual.landscape.SceneObject.AddComponent<LayoutElement>().PreferredWidth = 80;
        stage.Step();
        Assert.Equal((new Vector2(100), -1), (panel.RectTransform!.Size, own.PreferredWidth));
        stage.Resize(1920, 1080);
        stage.Step();
        Assert.Equal((new Vector2(300), 80), (panel.RectTransform.Size, own.PreferredWidth));
    }

    [Fact]
    public void ChildrenTakeTheirOrderAndHiddenOnesStay()
    {
        var row = SceneObject.Rect("row").Transform;
        var children = "abcd".Select(name => SceneObject.Rect(name.ToString(), row).Transform).ToArray();
        children[1].SceneObject.SetActive(false);
        row.SceneObject.AddComponent<DualChildrenOrder>(order => order.portrait = [children[3], children[1], children[0]]);
        Assert.Equal("dbac", string.Concat(row.Children.Select(child => child.Name)));
    }
}
