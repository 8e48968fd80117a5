namespace Harbinet.Home;

/// <summary>A mint bar that reads "n/target".</summary>
public sealed class ScoreBar : Component
{
    public Slider slider = null!;
    public TextLabel text = null!;

    public static Element Build(bool onDark = true, float textSize = 26) =>
        Picture(onDark ? "ui/progress-track-dark" : "ui/progress-track").Named("bar").With<ScoreBar>(bar =>
        {
            RectTransform fill = null!;
            bar.Transform.Build(
                Area(Picture("ui/progress-mint", onDark ? Theme.MintUnderWhite : null).Fill()
                    .Do(built => fill = built.RectTransform!)).Inset(4),
                (onDark ? WhiteText("", textSize, shadow: Theme.Night) : Text("", textSize, weight: FontWeight.ExtraBold)).Named("score")
                    .Out<TextLabel>(label => bar.text = label));
            bar.slider = bar.SceneObject.AddComponent<Slider>(it =>
                (it.FillRect, it.Interactable, it.Transition) = (fill, false, SelectableTransition.None));
            // A stretched picture can't be narrower than its round ends.
            bar.slider.OnValueChanged.AddListener(value => fill.SceneObject.SetActive(value > 0));
            fill.SceneObject.SetActive(false);
        });

    /// <summary>Starts empty and fills up to the score; it never reads more than the target.</summary>
    public void CountUp(long score, long target, float seconds, float delay = 0)
    {
        Tweens.Kill(slider);
        (slider.MaxValue, slider.Value) = (target, 0);
        Write();
        if (score > 0)
            slider.TweenValue(Math.Min(score, target), seconds).SetDelay(delay).OnUpdate(Write).OnComplete(Write);

        void Write() => text.Text = $"{Math.Round(slider.Value, MidpointRounding.ToEven)}/{target}";
    }
}
