using Harbinet.Club;

namespace Harbinet.ClubWarTower;

/// <summary>A club of the war: its crest, and where there is room its name and the rays of the winner.</summary>
public sealed class ClubWarIconFiller : Component
{
    const int LongestName = 20;

    static readonly Color Winner = new(1, 235 / 255f, 4 / 255f);

    public RectTransform iconTransform = null!;
    public CanvasGroup canvasGroup = null!;
    public TextLabel? clubName;
    public SceneObject? rays;

    ClubIconFiller? crest;

    public static Element Build(float size) =>
        Framed(size, icon => ClubIconFiller.Build(size, isCalm: true).Out<ClubIconFiller>(crest => icon.crest = crest));

    /// <summary>Stands for a club that isn't known.</summary>
    public static Element BuildUnknown(float size) => Framed(size, static _ => Picture("war/crest-unknown"));

    public void FillClub(ClubLogoData? logo, int stars, string name)
    {
        if (logo is not null)
            FillClub(logo.shape, logo.background, logo.symbol, logo.league, stars, name);
    }

    /// <param name="clubText">An empty one leaves the name as it is.</param>
    public void FillClub(int shape, int background, int symbol, int league, int stars, string clubText)
    {
        if (clubText.Length > 0)
            Write(clubText);
        crest?.FillClub(shape, background, symbol, league, stars);
    }

    public void FillName(string name, bool pop)
    {
        Write(name);
        if (pop)
            clubName?.Transform.Pop(0.1f, 0.2f);
    }

    public void PopIcon(float initialScale, float duration, float amount, Ease ease = Ease.OutBack)
    {
        Tweens.Kill(iconTransform);
        iconTransform.LocalScale = new Vector3(initialScale);
        iconTransform.DOPunchScaleExtension(amount, duration, ease);
    }

    public void HideIcon() => canvasGroup.Alpha = 0;

    public void RevealIcon(float initialScale, float finalScale, float duration, Ease ease, float finalAlpha = 1, bool fade = true)
    {
        Tweens.Kill(iconTransform);
        iconTransform.LocalScale = new Vector3(initialScale);
        iconTransform.TweenScale(finalScale, duration).SetEase(ease);
        if (fade)
            canvasGroup.TweenFade(finalAlpha, duration);
    }

    public void SetWinningClub(bool hasWon)
    {
        rays?.SetActive(hasWon);
        clubName?.Color = hasWon ? Winner : Color.White;
    }

    static Element Framed(float size, Func<ClubWarIconFiller, Element> content) => Driven<ClubWarIconFiller>(icon =>
            content(icon).Size(size, size).At(new Vector2(0.5f)).Do(built => icon.iconTransform = built.RectTransform!))
        .Size(size, size).Do(static built => built.GetComponent<ClubWarIconFiller>()!.canvasGroup = built.AddComponent<CanvasGroup>());

    /// <summary>What a club calls itself is no markup.</summary>
    void Write(string name)
    {
        if (clubName is null)
            return;
        clubName.RichText = false;
        clubName.Text = name.Length > LongestName ? name[..LongestName] : name;
    }
}
