using System.Numerics;
using Harbinet.App;
using Harbinet.Engine;
using Harbinet.FoundationEngine;

namespace Harbinet.Tests.Foundation;

/// <summary>The components of the gallery, used as a player would.</summary>
public sealed class ScrollAndScratchTests : IDisposable
{
    readonly HeadlessStage stage = new(1080, 1920);
    readonly SnapScroll picker;
    readonly List<string> heard = [];

    public ScrollAndScratchTests()
    {
        Log.Echo = false;
        Preferences.UseMemory();
        SceneBuilders.Register(typeof(GameStart).Assembly);
        SceneManager.Load("Gallery.ScrollAndScratch");
        picker = stage.Find("Picker").GetComponent<SnapScroll>()!;
        picker.ElementCentered.AddListener((index, element) => heard.Add($"+{index}"));
        picker.ElementUncentered.AddListener((index, element) => heard.Add($"-{index}"));
        stage.Run(0.5);
    }

    public void Dispose() => stage.Dispose();

    [Fact]
    public void PickerRestsOnOneElement()
    {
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
        stage.Click("To turban");
        stage.Run(0.5);
        AssertCentered(8, "a shortcut");
        stage.Resize(1920, 1080);
        stage.Run(0.1);
        AssertCentered(8, "the other orientation");
        Assert.Equal("+2 -2 +3 -3 +1 -1 +1 -1 +2 -2 +8", string.Join(' ', heard));
    }

    [Fact]
    public void LongListNeedsFewViews()
    {
        var scroll = stage.Find("Players").GetComponent<ScrollRect>()!;
        var content = scroll.Content!;
        Assert.Equal(300 * 122, content.Height);
        Drag("Players", new Vector2(0, 900), stopFirst: false);
        AssertListShows();
        scroll.VerticalNormalizedPosition = 0;
        stage.Run(1.5);
        AssertListShows();
        Assert.Equal("Player 300", content.Children.Select(view => view.SceneObject.Find("Name")!.GetComponent<TextLabel>()!.Text).Max());
        stage.Resize(1920, 1080);
        scroll.VerticalNormalizedPosition = 1;
        stage.Run(1.5);
        AssertListShows();

        // Whatever part of the list is in the window, each place shows its own item.
        void AssertListShows()
        {
            var top = content.AnchoredPosition.Y;
            for (var item = (int)(top / 122); item * 122 < top + 600 && item < 300; item++)
                Assert.Equal($"Player {item + 1}", content.Find($"{item:000000000}")?.SceneObject is { ActiveSelf: true } view
                    ? view.Find("Name")!.GetComponent<TextLabel>()!.Text
                    : $"nothing at {item}");
            Assert.Equal(12, content.ChildCount);
        }
    }

    [Fact]
    public void ScratchingEnoughOpensTheRest()
    {
        var layer = stage.Find("Layer").GetComponent<Scratch>()!;
        var done = 0;
        layer.ScratchDone.AddListener(_ => done++);
        Drag("Layer", new Vector2(200, 0), stopFirst: true);
        var progress = layer.CalculateProgress();
        // A stroke of that length and the round spots at its ends, on 600 x 340.
        Assert.InRange(progress, 0.09f, 0.13f);
        Drag("Layer", new Vector2(200, 0), stopFirst: true);
        Assert.Equal(progress, layer.CalculateProgress(), 0.01f);
        Assert.Equal(0, done);

        for (var row = -140; row <= 140; row += 70)
            DragFrom(ScreenPoint(layer.Transform) + new Vector2(-280, row), new Vector2(560, 0), stopFirst: true);
        Assert.Equal(1, done);
        stage.Run(1);
        Assert.Equal(0, layer.GetComponent<Image>()!.FillAmount);
        layer.Hide();
        stage.Step();
        Assert.Equal((0, 1), (layer.CalculateProgress(), layer.GetComponent<Image>()!.FillAmount));
    }

    void AssertCentered(int index, string why)
    {
        var middle = picker.Transform.Position.X;
        Assert.True(picker.GetLastCenteredElement() == index, $"{why}: {picker.GetLastCenteredElement()}");
        Assert.Equal(middle, picker.ScrollElements[index].Transform.Position.X, 1f);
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
