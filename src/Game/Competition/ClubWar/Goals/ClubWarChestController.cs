namespace Harbinet.ClubWarTower;

/// <summary>The war's chest, with how far the player is from a share in it.</summary>
public sealed class ClubWarChestController : Component
{
    const double Seconds = 0.5;

    public Slider slider = null!;
    public TextLabel sliderAmountText = null!;
    public Image chestImage = null!;
    public Color locked = Color.Hex("8C86A0");
    public SceneObject lockImage = null!, particles = null!;

    Sequence? _sequence;
    (int Current, int Max)? shownAmounts;

    /// <param name="size">The chest's height; the bar lies below it.</param>
    public static Element Build(float size, float barWidth, float barHeight, float text) => Driven<ClubWarChestController>(chest => Area(
        Picture("ui/glow").Size(size * 1.5f, size * 1.5f).At(new Vector2(0.5f, 1), 0, -size / 2).Do(built => chest.particles = built),
        Icon("chests/ruby", size).At(new Vector2(0.5f, 1), 0, -size / 2, new Vector2(0.5f)).Out<Image>(image => chest.chestImage = image),
        Picture("ui/progress-track-dark").Bottom(barHeight).Containing(
            Area(Picture("ui/progress-mint", Theme.MintUnderWhite).Fill()
                .Do(built => chest.slider = built.Transform.Parent!.SceneObject.AddComponent<Slider>(bar =>
                    (bar.FillRect, bar.Interactable, bar.Transition) = (built.RectTransform, false, SelectableTransition.None)))).Inset(4),
            Row(8,
                Icon("glyphs/lock", text, Theme.Mist).Do(built => chest.lockImage = built),
                WhiteText("", text).Out<TextLabel>(label => chest.sliderAmountText = label))))).Size(barWidth, size + barHeight);

    public void Initialize(int currentAmount, int maxAmount)
    {
        if (shownAmounts == (currentAmount, maxAmount))
            return;
        shownAmounts = (currentAmount, maxAmount);
        var isEarned = currentAmount >= maxAmount;
        chestImage.Color = isEarned ? Color.White : locked;
        lockImage.SetActive(!isEarned);
        particles.SetActive(isEarned);
        slider.MaxValue = maxAmount;
        _sequence?.Kill();
        var shown = 0;
        sliderAmountText.Text = $"0/{maxAmount}";
        _sequence = new Sequence()
            .Append(slider.TweenValue(currentAmount, Seconds).SetEase(Ease.OutQuad))
            .Join(Tweens.To(() => shown, value =>
            {
                shown = value;
                sliderAmountText.Text = $"{value}/{maxAmount}";
            }, currentAmount, Seconds).SetEase(Ease.OutQuad));
        _sequence.SetTarget(this);
    }

    protected override void OnDestroy() => _sequence?.Kill();
}
