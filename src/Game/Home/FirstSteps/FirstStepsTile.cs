using Harbinet.Home;

namespace Harbinet.FTUE;

/// <summary>The home's tile that names the next of the first steps and leads to their screen. It goes when all are done.</summary>
public sealed class FirstStepsTile : Component
{
    TextLabel next = null!;
    ScoreBar progress = null!;
    FTUEManager? manager;

    public static Element Build() => Area().Named("first-steps").With<FirstStepsTile>(static tile =>
    {
        Area(
            HomeLook.Ground("teal", new(0, 0.5f, 124), new(0, 0.5f, 124)),
            Picture("home/tile-first-steps").Size(222, 200).In(new(0, 0.5f, 134, 4), new(0, 0.5f, 126, 6, 0.74f)),
            WhiteText("", 48, align: TextAlignment.CapitalLeft).Phrase("ftue_title").Size(324, 60)
                .In(new(0, 0.5f, 440, 56), new(0, 0.5f, 392, 28, 0.92f)),
            WhiteText("", 27, FontWeight.Bold, TextAlignment.CapitalLeft).Named("next-step")
                .Size(324, 36).In(new(0, 0.5f, 440, 10), new(0, 0.5f, 405, -20))
                .Out<TextLabel>(label => tile.next = label),
            ScoreBar.Build().Size(306, 44).In(new(0, 0.5f, 431, -42), new(0, 0.5f, 790, 4))
                .Shaped(static (bar, isWide) => bar.SizeDelta = new Vector2(isWide ? 420 : 306, 44))
                .Out<ScoreBar>(bar => tile.progress = bar)
                .With<FTUEHomeBarFiller>(static it => (it.slider, it.minAmount) = (it.GetComponent<Slider>()!, 0)),
            Icon("chests/gift-big", 124).In(new(1, 0.5f, 0, 0, 0), new(1, 0.5f, -88, 8)),
            FirstStepHand.Build(FirstStepIds.ShowStore).At(new Vector2(1, 0), -40, 44),
            FirstStepHand.Build(FirstStepIds.FinalPrize).At(new Vector2(1, 0), -40, 44)
        ).Named("Face")(tile.Transform);
    }).Pressable().With<LoadSceneButton>(static it => it.sceneName = FTUESceneController.SceneName);

    protected override void OnEnable()
    {
        manager = ServiceLocator.ftueManager;
        manager?.tutorialElementChanged += Show;
        Show();
    }

    protected override void OnDisable() => manager?.tutorialElementChanged -= Show;

    void Show()
    {
        SceneObject.GetOrAdd<HomeSlot>().IsShown = manager is { completed: false };
        if (manager is not { completed: false, Roadmap: var roadmap })
            return;
        // The last entry is the prize for all others, so the bar is full before it.
        var missions = Math.Max(1, roadmap.Length - 1);
        progress.slider.MaxValue = missions / (missions + 1f);
        var done = roadmap.Take(missions)
            .Count(step => manager.GetProgressElementState(step.id) == ProgressionElement.ElementState.Completed);
        progress.text.Text = $"{done}/{missions}";
        next.Text = Array.Find(roadmap, step => step.id == manager.currentType)?.locKey.GetLocalization() ?? "";
    }
}

/// <summary>Moves a bar to the share of the first steps that is done.</summary>
public sealed class FTUEHomeBarFiller : Component
{
    public Slider slider = null!;
    public float minAmount = 0.15f;

    FTUEManager? manager;

    public void Fill()
    {
        var end = MathF.Max(minAmount, manager?.GetCompletionPercentage() ?? 0);
        Tweens.Kill(slider);
        if (slider.Value != end)
            slider.TweenValue(end, 1).SetDelay(1);
    }

    protected override void OnEnable()
    {
        manager = ServiceLocator.ftueManager;
        manager?.tutorialElementChanged += Fill;
        slider.Value = MathF.Max(minAmount, slider.Value);
        Fill();
    }

    protected override void OnDisable() => manager?.tutorialElementChanged -= Fill;
}
