using Harbinet.Zivazo.Core.DataModel;

namespace Harbinet.Home;

public sealed class GameModeEngineEvent : SceneEvent<GameMode>;

/// <summary>The chooser's switch between Zivazo and Coinche.</summary>
public sealed class ChangeModeSelector : Component
{
    public TextLabel zivazoMode = null!;
    public TextLabel coincheMode = null!;
    public RectTransform slider = null!;
    public Color whiteColor = Theme.OnSun;
    public Color alphaColor = Theme.Mist;
    public float zivazoPosition = -116;
    public float coinchePosition = 116;
    public float changeModeDuration = 0.16f;
    public Ease changeModeCurve = Ease.OutCubic;

    /// <summary>When the marker has arrived.</summary>
    public GameModeEngineEvent onGameModeChanged = new();

    public static Element Build() =>
        Picture("ui/pill-dark").Size(480, 84).Named("mode").With<ChangeModeSelector>(static it => it.Transform.Build(
            Area().Named("switch-mode").Pressable(it.SwitchMode).Out<UIAudioButton>(static audio => audio.soundId = SoundId.tab),
            // The marker lies over the button: only the other half switches.
            Picture("ui/pill-sun").Size(236, 72).At(new Vector2(0.5f)).Blocking().Do(built => it.slider = built.RectTransform!),
            Label(GameMode.Zivazo, it.zivazoPosition).Out<TextLabel>(label => it.zivazoMode = label),
            Label(GameMode.Coinche, it.coinchePosition).Out<TextLabel>(label => it.coincheMode = label)));

    public void SetMode(bool isZivazo)
    {
        slider.AnchoredPosition = slider.AnchoredPosition with { X = isZivazo ? zivazoPosition : coinchePosition };
        (zivazoMode.Color, coincheMode.Color) = isZivazo ? (whiteColor, alphaColor) : (alphaColor, whiteColor);
    }

    public void SwitchMode()
    {
        var isZivazo = SettingsController.ZivazoGameMode.Value = !SettingsController.ZivazoGameMode.Value;
        Tweens.Kill(slider);
        slider.TweenAnchorPositionX(isZivazo ? zivazoPosition : coinchePosition, changeModeDuration).SetEase(changeModeCurve)
            .OnComplete(() => onGameModeChanged.Invoke(SettingsController.Mode));
        zivazoMode.TweenColor(isZivazo ? whiteColor : alphaColor, changeModeDuration).SetDelay(changeModeDuration).SetTarget(slider);
        coincheMode.TweenColor(isZivazo ? alphaColor : whiteColor, changeModeDuration).SetDelay(changeModeDuration).SetTarget(slider);
    }

    protected override void OnEnable() => SetMode(SettingsController.ZivazoGameMode.Value);

    static Element Label(GameMode mode, float x) =>
        Text(mode.ToString(), 34, weight: FontWeight.ExtraBold).Size(220, 60).At(new Vector2(0.5f), x, 1);
}
