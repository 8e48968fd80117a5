using System.Numerics;
using com.Harbinet.Layout;
using Harbinet.Engine;
using Zivazo;

namespace Harbinet.Tests.Ui;

public sealed class ScrollHelperTests : IDisposable
{
    readonly HeadlessStage stage = new(1000, 1000);

    public ScrollHelperTests() => Preferences.UseMemory();

    public void Dispose() => stage.Dispose();

    /// <summary>The canvas is twice as large as its units, which must not count.</summary>
    [Theory]
    [InlineData(0, 1)]
    [InlineData(100, 0.5)]
    [InlineData(-150, 0.25)]
    [InlineData(230, 0)]
    public void ElementsTellHowNearTheMiddleTheyAre(float away, float expected)
    {
        var canvas = SceneObject.Rect("canvas");
        canvas.AddComponent<Canvas>(it => it.ScaleFactor = 2);
        var view = SceneObject.Rect("view", canvas.Transform);
        view.RectTransform!.SetSize(new Vector2(400));
        var element = SceneObject.Rect("element", view.Transform);
        element.RectTransform!.AnchoredPosition = new Vector2(away, 300);
        var scroll = view.AddComponent<ScrollRect>(it => (it.Viewport, it.Vertical) = (view.RectTransform, false));
        element.AddComponent<TextLabel>();
        element.AddComponent<ScrollPositionFontSizeLerp>(it => (it.startSize, it.endSize, it.onDisable) = (10, 13, -1));
        element.AddComponent<ScrollPositionScaleLerp>(it => it.startScale = Vector3.Zero);
        var lerp = element.AddComponent<ScrollPositionLerp>();
        lerp.FillListeners();
        stage.Step();
        Assert.Equal(expected, element.Transform.LocalScale.X, 0.001);
        // 11.5 goes to the even size.
        Assert.Equal(MathF.Round(10 + 3 * expected), element.GetComponent<TextLabel>()!.FontSize);

        scroll.Enabled = false;
        stage.Step();
        Assert.Equal(1, element.Transform.LocalScale.X);
        lerp.Enabled = false;
        Assert.Equal((0, 13), (element.Transform.LocalScale.X, element.GetComponent<TextLabel>()!.FontSize));
    }

    /// <summary>A list of 200 x 400 in a window of 200 x 300 that gives 20 at the top and 50 at the bottom.</summary>
    [Theory]
    [InlineData(-300, 0.5, -20, 0)]
    [InlineData(300, 0.5, 150, 0)]
    [InlineData(0, 0.05, 0, 1)]
    [InlineData(0, 0.2, 0, 0)]
    public void RowsCanBeTappedAndPulledAsFarAsTheListGives(float pull, double seconds, float place, int taps)
    {
        var canvas = SceneObject.Rect("canvas");
        canvas.AddComponent<Canvas>();
        var view = SceneObject.Rect("view", canvas.Transform);
        view.RectTransform!.SetSize(new Vector2(200, 300));
        var content = SceneObject.Rect("content", view.Transform).RectTransform!;
        content.AnchorMin = content.AnchorMax = content.Pivot = new Vector2(0.5f, 1);
        content.SetSize(new Vector2(200, 400));
        content.AnchoredPosition = Vector2.Zero;
        var list = view.AddComponent<ElasticScrollRectClamp>(it =>
        {
            it.Content = content;
            it.Horizontal = false;
            it.MovementType = MovementType.Unrestricted;
            it.TopLimit = 20;
            it.BotLimit = 50;
        });
        var row = SceneObject.Rect("row", content);
        row.RectTransform!.SetSize(new Vector2(200));
        row.AddComponent<Image>();
        var tapped = 0;
        row.AddComponent<UserInputScollClickHandler>(it => it.scroll = list).onClick.AddListener(() => tapped++);
        stage.Step();

        PointerInput.Move(500, 500);
        PointerInput.Press();
        stage.Step();
        foreach (var share in new[] { 0.1f, 1 })
        {
            PointerInput.Move(500, 500 - pull * share);
            stage.Step(seconds / 2);
        }

        Assert.Equal(place, content.AnchoredPosition.Y, 0.01);
        PointerInput.Release();
        stage.Step();
        Assert.Equal(taps, tapped);
    }
}
