using System.Numerics;
using Harbinet.App;
using Harbinet.Engine;
using Harbinet.FoundationEngine;
using Harbinet.Ui.Gallery;

namespace Harbinet.Tests.Ui;

/// <summary>The components of the gallery, used as a player would.</summary>
public sealed class ScrollAndScratchTests : IDisposable
{
    readonly HeadlessStage stage = new(1080, 1920);

    public ScrollAndScratchTests()
    {
        Log.Echo = false;
        Preferences.UseMemory();
        GameStart.RegisterScenes();
        UnusedScenes.Register();
    }

    public void Dispose() => stage.Dispose();

    [Fact]
    public void PickerRestsOnOneElement()
    {
        SceneManager.Load("Gallery.Scrolling");
        var picker = stage.Find("Picker").GetComponent<SnapScroll>()!;
        var heard = new List<string>();
        picker.ElementCentered.AddListener((index, element) => heard.Add($"+{index}"));
        picker.ElementUncentered.AddListener((index, element) => heard.Add($"-{index}"));
        stage.Run(0.5);
        Assert.Equal("+2", string.Join(' ', heard));
        Drag("Picker", new Vector2(-40, 0), stopFirst: false);
        AssertCentered(3, "a flick goes on by one");
        Drag("Picker", new Vector2(500, 0), stopFirst: true);
        AssertCentered(1, "a long drag ends on the nearest");
        Drag("Picker", new Vector2(30, 0), stopFirst: true);
        AssertCentered(1, "a small one comes back");

        PointerInput.Scroll(0, -PointerInput.PixelsPerNotch);
        stage.Run(0.5);
        AssertCentered(2, "a notch of the wheel goes on by one");
        stage.Click("To Arjun");
        stage.Run(0.5);
        AssertCentered(8, "a shortcut");
        stage.Resize(1920, 1080);
        stage.Run(0.1);
        AssertCentered(8, "the other orientation");
        Assert.Equal("+2 -2 +3 -3 +1 -1 +1 -1 +2 -2 +8", string.Join(' ', heard));

        void AssertCentered(int index, string why)
        {
            Assert.True(picker.GetLastCenteredElement() == index, $"{why}: {picker.GetLastCenteredElement()}");
            Assert.Equal(picker.Transform.Position.X, picker.ScrollElements[index].Transform.Position.X, 1f);
        }
    }

    [Fact]
    public void LongListNeedsFewViews()
    {
        SceneManager.Load("Gallery.Scrolling");
        stage.Run(0.1);
        var scroll = stage.Find("Players").GetComponent<ScrollRect>()!;
        var content = scroll.Content!;
        Assert.Equal(300 * 122, content.Height);
        Drag("Players", new Vector2(0, 900), stopFirst: false);
        AssertListShows();
        scroll.GetComponent<AdaptiveScrollView<int>>()!.ResetElements(resetPosition: false);
        stage.Run(0.2);
        AssertListShows();
        scroll.VerticalNormalizedPosition = 0;
        stage.Run(1.5);
        AssertListShows();
        Assert.Contains(content.Children, view => RankOn(view) == "300");
        stage.Resize(1920, 1080);
        scroll.VerticalNormalizedPosition = 1;
        stage.Run(1.5);
        AssertListShows();

        // Whatever part of the list is in the window, each place shows its own item.
        void AssertListShows()
        {
            var top = content.AnchoredPosition.Y;
            for (var item = (int)(top / 122); item * 122 < top + 1000 && item < 300; item++)
                Assert.Equal(item < 3 ? "" : $"{item + 1}",
                    content.Find($"{item:000000000}") is { SceneObject.ActiveSelf: true } view ? RankOn(view) : $"nothing at {item}");
            Assert.Equal(13, content.ChildCount);
        }

        // The first three have medals instead.
        static string RankOn(Transform view) => view.SceneObject.Find("Rank")!.GetComponent<TextLabel>()!.Text;
    }

    [Fact]
    public void ScratchingEnoughOpensTheRest()
    {
        SceneManager.Load("Gallery.Scratch");
        stage.Run(0.1);
        var layer = stage.Find("Layer").GetComponent<Scratch>()!;
        var done = 0;
        layer.ScratchDone.AddListener(_ => done++);
        Drag("Layer", new Vector2(200, 0), stopFirst: true);
        var progress = layer.CalculateProgress();
        // A stroke of that length and the round spots at its ends, on 828 x 714.
        Assert.InRange(progress, 0.036f, 0.046f);
        Drag("Layer", new Vector2(200, 0), stopFirst: true);
        Assert.Equal(progress, layer.CalculateProgress(), 0.01f);
        Assert.Equal(0, done);

        for (var row = -270; row <= 270; row += 90)
            DragFrom(ScreenPoint(layer.Transform) + new Vector2(-390, row), new Vector2(780, 0), stopFirst: true);
        Assert.Equal(1, done);
        stage.Run(1);
        Assert.Equal(0, layer.GetComponent<Image>()!.FillAmount);
        stage.Click("Next");
        Assert.Equal((0, 1), (layer.CalculateProgress(), layer.GetComponent<Image>()!.FillAmount));
    }

    void Drag(string name, Vector2 way, bool stopFirst)
    {
        DragFrom(ScreenPoint(stage.Find(name).Transform), way, stopFirst);
        stage.Run(1.5);
    }

    static Vector2 ScreenPoint(Transform target) => target.TransformPoint(((RectTransform)target).Rect.Center);

    /// <param name="stopFirst">The pointer rests before it is released, so that nothing is thrown.</param>
    void DragFrom(Vector2 from, Vector2 way, bool stopFirst)
    {
        Move(from);
        stage.Step();
        PointerInput.Press();
        for (var i = 1; i <= 10; i++)
        {
            Move(from + way * i / 10);
            stage.Step();
        }

        if (stopFirst)
            stage.Run(0.3);
        PointerInput.Release();
        stage.Step();

        static void Move(Vector2 at) => PointerInput.Move(at.X, Screen.Height - at.Y);
    }
}
