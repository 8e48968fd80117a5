namespace Harbinet.Competition;

/// <summary>Slides in, lets its icon jump, and slides out again.</summary>
public class ChampionshipLabel : Component
{
    public RectTransform labelTransform = null!, iconTransform = null!;
    public float hideXPosition = 500, verticalPunchPosition = 14, verticalPunchDuration = 0.3f, punchScale = 0.25f;
    public float showDuration = 0.3f, hideDuration = 0.3f, coinsDuration = 1.1f;
    public Ease showCurve = Ease.OutBack, hideCurve = Ease.InBack, punchCurve = Ease.OutQuad;

    bool _isAnimating;

    /// <summary>A second call during a run is dropped.</summary>
    public async Task ShowPlayAndHide(float delay)
    {
        if (_isAnimating)
            return;
        _isAnimating = true;
        if (delay > 0)
            await Frames.Delay(delay, this);
        await Show();
        Tweens.Kill(iconTransform);
        iconTransform.TweenPunchPosition(new Vector3(0, verticalPunchPosition, 0), verticalPunchDuration, 0, 0).SetEase(punchCurve);
        iconTransform.TweenPunchScale(new Vector3(punchScale), verticalPunchDuration, 0, 0).SetEase(punchCurve);
        await Frames.Delay(coinsDuration, this);
        Slide(hideXPosition, hideDuration, hideCurve);
        await Frames.Delay(hideDuration, this);
        _isAnimating = false;
    }

    public virtual Task Show()
    {
        Slide(0, showDuration, showCurve);
        return Frames.Delay(showDuration, this);
    }

    protected override void OnStart()
    {
        labelTransform.SceneObject.SetActive(true);
        labelTransform.AnchoredPosition = labelTransform.AnchoredPosition with { X = hideXPosition };
    }

    void Slide(float x, double seconds, Ease ease)
    {
        Tweens.Kill(labelTransform);
        labelTransform.TweenAnchorPositionX(x, seconds).SetEase(ease);
    }
}

/// <summary>Tells in the restaurant that a dish's coins count for the championship, too.</summary>
public sealed class ChampionshipLabelPalace : ChampionshipLabel
{
    public static Element Build() => Driven<ChampionshipLabelPalace>(static label => Area(
        Area(
            Picture("ui/pill-dark").Fill(),
            Icon("icons/championship-point", 72).At(new Vector2(0, 0.5f), 46).Do(built => label.iconTransform = built.RectTransform!),
            WhiteText("championship_points_gained".GetLocalization(), 26).Fill(92, 4, 24, 0)
        ).Size(480, 76).At(new Vector2(1, 0.5f), 0, 0, new Vector2(1, 0.5f)).Do(built => label.labelTransform = built.RectTransform!)));

    protected override void OnEnable() => ListenWhileEnabled(ServiceLocator.OnRecipeRedeemed, OnRecipeRedeemed);

    void OnRecipeRedeemed()
    {
        if (ServiceLocator.UserGradeChampionshipDataHandler.StateData is not DisabledData)
            ShowPlayAndHide(0).Forget();
    }
}
