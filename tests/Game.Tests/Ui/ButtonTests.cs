using System.Numerics;
using Harbinet.Engine;
using Harbinet.Ui;
using Zivazo;

namespace Harbinet.Tests.Ui;

public sealed class ButtonTests : IDisposable
{
    readonly HeadlessStage stage = new();
    readonly SceneObject place = SceneObject.Rect("button");

    public ButtonTests() => Log.Echo = false;

    public void Dispose() => stage.Dispose();

    [Fact]
    public void HeldButtonActsFasterAndInBursts()
    {
        var (acts, starts, stops) = (0, 0, 0);
        var button = place.AddComponent<RepeatButton>(it =>
        {
            // By the first burst the axis has moved by one step, by the second by two.
            it.step = 1;
            it.triggerCurve = AnimationCurve.Linear((1, 1), (2, 0.5f));
            it.donationCurve = AnimationCurve.Linear((1, 0.5f), (2, 2.5f));
            it.trigger.AddListener(() => acts++);
            it.startTriggering.AddListener(() => starts++);
            it.stopTriggering.AddListener(() => stops++);
        });
        button.OnPointerDown(new PointerEvent());
        Assert.Equal(1, acts);
        stage.Run(1.1);
        Assert.Equal(1, acts);
        stage.Run(0.5);
        Assert.Equal(3, acts);
        button.OnPointerExit(new PointerEvent());
        stage.Run(3);
        button.Interactable = false;
        button.OnPointerDown(new PointerEvent());
        button.OnPointerUp(new PointerEvent());
        stage.Run(3);
        Assert.Equal((3, 1, 2), (acts, starts, stops));
    }

    /// <summary>The sign for the sound is such a picture: it is pale while a clip is muted.</summary>
    [Fact]
    public void APictureOnAButtonKeepsTheColourThatItWasGivenLater()
    {
        var button = Kit.RoundButton("dark", "glyphs/sound")(place.Transform).GetComponent<Button>()!;
        var sign = button.GetComponentsInChildren<Image>().Last();
        stage.Step();
        var pale = sign.Color = Color.White.WithAlpha(0.35f);
        button.OnPointerEnter(new PointerEvent());
        button.OnPointerExit(new PointerEvent());
        Assert.Equal(pale, sign.Color);
        button.Interactable = false;
        Assert.NotEqual(pale, sign.Color);
        button.Interactable = true;
        Assert.Equal(pale, sign.Color);
    }

    [Fact]
    public void ATokenOnATealButtonIsTheOneThatShowsThere()
    {
        var button = Kit.TealButton("<sprite name=\"icons/token\"> 5", icon: "icons/token")(place.Transform);
        var inText = button.GetComponentInChildren<TextLabel>()!.SpriteAsset!;
        Assert.Equal(("icons/token-on-teal", "icons/token-on-teal", null),
            (button.GetComponentsInChildren<Image>().Last().Sprite!.Name,
                inText.GetSprite("icons/token")?.Name, inText.GetSprite("icons/coin")?.Name));
    }

    [Fact]
    public void SelectorSlidesUnderTheModeAndStaysThereInAnotherWidth()
    {
        var chosen = new List<int>();
        place.RectTransform!.SetSize(new Vector2(300, 50));
        var slider = SceneObject.Rect("slider", place.Transform).RectTransform!;
        (slider.AnchorMin, slider.AnchorMax) = (Vector2.Zero, new Vector2(0, 1));
        var selector = place.AddComponent<UISelector>(it =>
        {
            (it.containerTransform, it.slider) = (place.RectTransform, slider);
            it.texts = [.. Enumerable.Range(0, 3).Select(_ => SceneObject.Rect("mode", place.Transform).AddComponent<TextLabel>())];
        });
        selector.InitSelector(chosen.Add, 1);
        stage.Run(1);
        Assert.Equal((150, 110), (slider.AnchoredPosition.X, slider.Width));
        selector.SwitchMode(3);
        selector.SwitchMode(-1);
        selector.SwitchMode(2);
        stage.Run(1);
        Assert.Equal(250, slider.AnchoredPosition.X, 0.01);
        place.RectTransform.SetSize(new Vector2(600, 50));
        stage.Step();
        Assert.Equal((500, 210), (slider.AnchoredPosition.X, slider.Width));
        Assert.Equal([2], chosen);
        Assert.Equal([selector.alphaColor, selector.alphaColor, selector.whiteColor], selector.texts.Select(text => text.Color));
    }
}
