namespace Harbinet.Tournament;

/// <summary>A cup of the carousel.</summary>
public sealed class TrophyView : Component
{
    public CupStand stand = null!;
    public TextLabel value = null!;
    public SceneObject winNumberContainer = null!;
    public SnappedScrollTrophyExtension scrollAnimator = null!;

    public string tournamentTitle { get; private set; } = "";
    public string tournamentLevel { get; private set; } = "";
    public string trophyId { get; private set; } = "";

    public static Element Build() => Driven<TrophyView>(static view => Area(
            CupStand.Build(280).At(new Vector2(0.5f, 0), 0, 96).Out<CupStand>(stand => view.stand = stand),
            Pill("sun", Text("", 34, Theme.OnSun, FontWeight.ExtraBold)).Size(88, 66).At(new Vector2(0.5f, 0), 160, 390)
                .Do(built =>
                    (view.winNumberContainer, view.value) = (built, built.GetComponentInChildren<TextLabel>(includeInactive: true)!)))
        .With<CanvasGroup>().With<SnappedScrollTrophyExtension>(it => view.scrollAnimator = it)
        // It shrinks towards its foot.
        .Do(static built => built.RectTransform!.Pivot = new Vector2(0.5f, 0.12f)));

    public void Init(string trophyId, int stars, int winNumber, Transform center, string tournamentTitle, string tournamentLevel)
    {
        (this.trophyId, this.tournamentTitle, this.tournamentLevel) = (trophyId, tournamentTitle, tournamentLevel);
        stand.Show(trophyId, stars, isWon: winNumber > 0);
        winNumberContainer.SetActive(winNumber > 0);
        value.Text = $"x{winNumber}";
        scrollAnimator.Init(center);
    }
}

/// <summary>Lets a cup shrink and fade with its distance from the carousel's middle.</summary>
public sealed class SnappedScrollTrophyExtension : Component
{
    /// <summary>What is lost for each unit of distance: of the size, and of the light.</summary>
    public float mul = 0.0016f, alphaMul = 0.0011f;

    CanvasGroup _canvasGroup = null!;
    Transform? center;

    public void Init(Transform center) => (this.center, _canvasGroup) = (center, GetComponent<CanvasGroup>()!);

    protected override void OnLateUpdate()
    {
        if (center is null)
            return;
        var distance = MathF.Abs(Transform.Position.X - center.Position.X) / center.LossyScale.X;
        var (scale, alpha) = (Math.Clamp(1 - distance * mul, 0, 1), Math.Clamp(1 - distance * alphaMul, 0, 1));
        if (scale == Transform.LocalScale.X && alpha == _canvasGroup.Alpha)
            return;
        (Transform.LocalScale, _canvasGroup.Alpha) = (new Vector3(scale, scale, 1), alpha);
    }
}
