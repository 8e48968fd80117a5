using System.Numerics;
using Harbinet.Engine;
using Zivazo;

namespace Harbinet.Ui.Kit;

public static partial class Kit
{
    /// <summary>A progress bar. Its <see cref="ProgressFill"/> moves it.</summary>
    public static Element ProgressBar(float share, string color = "mint", bool onDark = false, string text = "") =>
        Picture(onDark ? "ui/progress-track-dark" : "ui/progress-track").Named("Progress").Containing(
            Area(Picture($"ui/progress-{color}")).Inset(4).With<ProgressFill>(fill => fill.Share = share),
            WhiteText(text, Theme.SmallestText));

    /// <summary>An on-off switch.</summary>
    public static Element Switch(bool isOn, Action<bool> changed) => parent =>
    {
        var built = Picture("ui/toggle-off").Named("Switch")(parent);
        var ground = built.GetComponent<Image>()!;
        ground.RaycastTarget = true;
        var knob = Picture("ui/toggle-knob")(built.Transform).RectTransform!;
        built.AddComponent<Toggle>(toggle =>
        {
            toggle.IsTabStop = true;
            toggle.SetIsOnWithoutNotify(isOn);
            toggle.OnValueChanged.AddListener(value => Show(value, 0.12f));
            toggle.OnValueChanged.AddListener(changed);
        });
        built.AddComponent<UIAudioToggle>();
        Show(isOn, 0);
        return built;

        void Show(bool value, float seconds)
        {
            ground.Sprite = Sprites.Get(value ? "ui/toggle-on" : "ui/toggle-off");
            var place = new Vector2(value ? 26 : -26, 0);
            if (seconds == 0)
                knob.AnchoredPosition = place;
            else
                knob.TweenAnchorPosition(place, seconds).SetEase(Ease.OutQuad);
        }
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
    public static Element TextField(string hint, string text = "", Action<string>? submitted = null, int limit = 0) => parent =>
    {
        var built = Picture("ui/field").Named("Field").Size(520, 84)(parent);
        var ground = built.GetComponent<Image>()!;
        ground.RaycastTarget = true;
        var placeholder = Text(hint, Theme.BodyText, Theme.Muted, FontWeight.SemiBold, TextAlignment.CapitalLeft).Fill(30, 0, 30, 0)(built.Transform);
        var words = Text(text, Theme.BodyText, Theme.Ink, FontWeight.SemiBold, TextAlignment.CapitalLeft).Fill(30, 0, 30, 0)(built.Transform);
        words.GetComponent<TextLabel>()!.AutoSize = false;
        built.AddComponent<InputField>(field =>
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
        var labels = new TextLabel[texts.Length];
        var current = -1;
        for (var i = 0; i < texts.Length; i++)
        {
            var index = i;
            var part = SceneObject.Rect(texts[i], built.Transform);
            part.RectTransform!.AnchorMin = new Vector2((float)i / texts.Length, 0);
            part.RectTransform.AnchorMax = new Vector2((i + 1f) / texts.Length, 1);
            part.RectTransform.SizeDelta = Vector2.Zero;
            part.AddComponent<Image>(image => image.Color = Color.Clear);
            labels[i] = Text(texts[i], 34, Theme.Mist)(part.Transform).GetComponent<TextLabel>()!;
            part.AddComponent<Button>(button =>
            {
                button.IsTabStop = true;
                button.OnClick.AddListener(() => Choose(index, 0.18f));
            });
            part.AddComponent<UIAudioButton>(audio => audio.soundId = SoundId.tab);
        }

        Choose(chosen, 0);
        return built;

        void Choose(int index, float seconds)
        {
            if (index == current)
                return;
            var isFirst = current < 0;
            current = index;
            if (isFirst)
                PlaceSun(index);
            else
                Tweens.To(() => sun.AnchorMin.X * texts.Length, PlaceSun, index, seconds).SetEase(Ease.OutCubic).SetTarget(sun);
            for (var i = 0; i < labels.Length; i++)
            {
                labels[i].Color = i == index ? Theme.OnSun : Theme.Mist;
                labels[i].Weight = i == index ? FontWeight.ExtraBold : FontWeight.Bold;
            }

            if (!isFirst)
                changed(index);
        }

        void PlaceSun(float at)
        {
            sun.AnchorMin = new Vector2(at / texts.Length, 0);
            sun.AnchorMax = new Vector2((at + 1) / texts.Length, 1);
            sun.SizeDelta = new Vector2(-14, -12);
            sun.AnchoredPosition = Vector2.Zero;
        }
    };
}
