namespace Harbinet.Ui;

public static partial class Kit
{
    /// <summary>Seconds in which an empty bar fills up.</summary>
    const float FullBarTime = 2;

    /// <summary>A progress bar. Its <see cref="BarFillerV2"/> moves it.</summary>
    /// <param name="format">What stands on the bar: {0} is the value, {1} the maximum.</param>
    /// <param name="tint">The bar's picture is multiplied by it.</param>
    public static Element ProgressBar(
        float value, float maximum = 1, string color = "mint", bool onDark = false, string? format = null, Color? tint = null) => parent =>
    {
        var built = Picture(onDark ? "ui/progress-track-dark" : "ui/progress-track").Named("Progress")(parent);
        // However short the bar is, it keeps to the track's round end.
        var room = Picture($"ui/progress-{color}").Inset(4)(built.Transform);
        room.AddComponent<Mask>(static mask => mask.ShowMaskGraphic = false);
        var bar = Picture($"ui/progress-{color}", tint ?? (onDark && format is not null ? Theme.MintUnderWhite : null))(room.Transform)
            .RectTransform!;
        bar.AnchorMin = Vector2.Zero;
        bar.AnchorMax = new Vector2(0, 1);
        bar.Pivot = new Vector2(0, 0.5f);
        bar.AnchoredPosition = Vector2.Zero;
        var text = format is null ? null
            : (onDark ? WhiteText("", Theme.SmallestText) : Text("", Theme.SmallestText, weight: FontWeight.ExtraBold))(built.Transform)
                .GetComponent<TextLabel>();
        room.AddComponent<BarFillerV2>(filler =>
        {
            (filler.bar, filler.fullBar, filler.Text) = (bar, room.RectTransform!, text);
            (filler.TextFormat, filler.BarAnimationEase, filler.UnitPerSecondSpeed) = (format ?? "", Ease.OutCubic, maximum / FullBarTime);
            filler.UpdateGraphic(value, maximum);
        });
        return built;
    };

    /// <summary>An on-off switch.</summary>
    public static Element Switch(bool isOn, Action<bool> changed) => parent =>
    {
        var built = Picture("ui/toggle-off").Named("Switch")(parent);
        var ground = built.GetComponent<Image>()!;
        ground.RaycastTarget = true;
        var knob = Picture("ui/toggle-knob")(built.Transform).RectTransform!;
        var look = built.AddComponent<UIGameToggle>(it =>
        {
            (it.handle, it.onHandlePosition, it.offHandlePosition) = (knob, 26, -26);
            (it.handleImage, it.handleOnSprite, it.handleOffSprite) = (ground, Sprites.Get("ui/toggle-on"), Sprites.Get("ui/toggle-off"));
            it.Init(changed, isOn);
        });
        built.AddComponent<Toggle>(toggle =>
        {
            toggle.IsTabStop = true;
            toggle.SetIsOnWithoutNotify(isOn);
            toggle.OnValueChanged.AddListener(value => look.Status = value);
        });
        built.AddComponent<UIAudioToggle>();
        return built;
    };

    /// <summary>A slider from 0 to 1.</summary>
    public static Element SlideBar(float value, Action<float> changed) => parent =>
    {
        var built = SceneObject.Rect("Slider", parent);
        built.RectTransform!.SizeDelta = new Vector2(360, 61);
        var track = Picture("ui/slider-track").Fill(0, 20, 0, 20)(built.Transform);
        track.GetComponent<Image>()!.RaycastTarget = true;
        var room = Area().Fill(28, 0, 28, 0)(built.Transform);
        var fill = Picture("ui/slider-fill")(track.Transform).RectTransform!;
        fill.Stretch();
        var knob = Picture("ui/slider-knob")(room.Transform);
        knob.GetComponent<Image>()!.RaycastTarget = true;
        built.AddComponent<Slider>(slider =>
        {
            slider.FillRect = fill;
            slider.HandleRect = knob.RectTransform;
            slider.IsTabStop = true;
            slider.Value = value;
            slider.OnValueChanged.AddListener(changed);
        });
        return built;
    };

    /// <summary>A field for one line of text.</summary>
    public static Element TextField(string hint, string text = "", Action<string>? submitted = null, int limit = 0) =>
        TextField<InputField>(hint, text, submitted, limit);

    /// <inheritdoc cref="TextField(string, string, Action{string}?, int)"/>
    /// <param name="side">What stays free at both ends, for a sign or a button.</param>
    public static Element TextField<T>(string hint, string text = "", Action<string>? submitted = null, int limit = 0, float side = 30)
        where T : InputField, new() => parent =>
    {
        var built = Picture("ui/field").Named("Field").Size(520, 84)(parent);
        var ground = built.GetComponent<Image>()!;
        ground.RaycastTarget = true;
        var placeholder = Text(hint, Theme.BodyText, Theme.Muted, FontWeight.SemiBold, TextAlignment.CapitalLeft)
            .Fill(side, 0, side, 0)(built.Transform);
        var words = Text(text, Theme.BodyText, Theme.Ink, FontWeight.SemiBold, TextAlignment.CapitalLeft)
            .Fill(side, 0, side, 0)(built.Transform);
        words.GetComponent<TextLabel>()!.AutoSize = false;
        built.AddComponent<T>(field =>
        {
            field.IsTabStop = true;
            field.TextLabel = words.GetComponent<TextLabel>();
            field.Placeholder = placeholder.GetComponent<TextLabel>();
            field.CharacterLimit = limit;
            field.Text = text;
            field.Transition = SelectableTransition.SpriteSwap;
            field.SpriteState = new SpriteState(null, Sprites.Get("ui/field-active"), Sprites.Get("ui/field-active"), null);
            if (submitted is not null)
                field.OnSubmit.AddListener(submitted);
        });
        return built;
    };

    /// <summary>A switch between a few choices on one pill; the chosen one is sunny.</summary>
    public static Element Choice(int chosen, Action<int> changed, params string[] texts) => parent =>
    {
        var built = Picture("ui/pill-dark").Named("Choice").Size(280 * texts.Length, 82)(parent);
        var sun = Picture("ui/pill-sun").Named("Chosen")(built.Transform).RectTransform!;
        (sun.AnchorMin, sun.AnchorMax, sun.SizeDelta) = (Vector2.Zero, new Vector2(0, 1), new Vector2(0, -12));
        var selector = built.AddComponent<UISelector>(it =>
        {
            (it.containerTransform, it.slider, it.sliderMargin) = (built.RectTransform!, sun, -14);
            (it.whiteColor, it.alphaColor) = (Theme.OnSun, Theme.Mist);
        });
        for (var i = 0; i < texts.Length; i++)
        {
            var index = i;
            var part = Slot(i, Area())(built.Transform);
            part.Name = texts[i];
            part.AddComponent<Image>(image => image.Color = Color.Clear);
            part.AddComponent<Button>(button =>
            {
                button.IsTabStop = true;
                button.OnClick.AddListener(() =>
                {
                    if (selector.activeText != selector.texts[index])
                        selector.SwitchMode(index);
                });
            });
            part.AddComponent<UIAudioButton>(audio => audio.soundId = SoundId.tab);
        }

        // Above the buttons, which they can cover while the choice must wait.
        selector.texts = [.. texts.Select((text, i) =>
            Slot(i, Text(text, 34, i == chosen ? Theme.OnSun : Theme.Mist, FontWeight.ExtraBold))(built.Transform)
                .GetComponent<TextLabel>()!)];
        selector.InitSelector(changed, chosen);
        return built;

        Element Slot(int index, Element content) => content.Do(it =>
            (it.RectTransform!.AnchorMin, it.RectTransform.AnchorMax) =
                (new Vector2((float)index / texts.Length, 0), new Vector2((index + 1f) / texts.Length, 1)));
    };
}
