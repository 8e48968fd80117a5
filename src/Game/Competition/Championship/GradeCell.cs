using Harbinet.Home;
using Harbinet.Players;

namespace Harbinet.Competition;

/// <summary>A grade's emblem over its name, in the strip of the championship. The player's own floats in gold.</summary>
public sealed class GradeCell : Component
{
    const float FloatBy = 8, FloatTime = 2;

    static readonly GradesAssetsConfig Assets = new();

    public Image shield = null!, plate = null!, shadow = null!;
    public TextLabel nameText = null!;
    public float currentGradeScale = 1, otherGradeScale = 0.56f, nonActiveGradeScale = 0.7f;

    public UserGradeConfig.Grade Grade { get; private set; } = new();

    public static Element Build() => Driven<GradeCell>(static cell => Area(
            Picture("ui/shadow-round", Color.White.WithAlpha(0.6f)).Size(150, 40)
                .At(new Vector2(0.5f), 0, -66).Out<Image>(image => cell.shadow = image),
            Icon("ranks/grade-novice", 260).At(new Vector2(0.5f), 0, 44).Out<Image>(image => cell.shield = image),
            Picture("championship/plate-wood").Size(230, 66).At(new Vector2(0.5f, 0), 0, 58).Containing(
                    WhiteText("", 30).Fill(24, 2, 24, 0).Out<TextLabel>(text => cell.nameText = text))
                .Out<Image>(image => cell.plate = image)))
        .Pressable<GradeCell>(static cell => cell.NavigateToGlobalLeaderboard()).AsGround().Layout(width: 236, flexibleHeight: 1)
        .Shaped(static (cell, isWide) => cell.GetComponent<LayoutElement>()!.PreferredWidth = isWide ? 470 : 236);

    /// <summary>The emblem alone, which leads to the same ranking.</summary>
    public static Element Small(UserGradeConfig.Grade grade, int championshipGrade) => Area(
            Picture("ui/glow").Size(150, 150).At(new Vector2(0.5f)).Hidden(grade.id != championshipGrade),
            Icon("ranks/grade-novice", 96).At(new Vector2(0.5f)).Out<Image>(image =>
                (image.Sprite, image.Color) =
                    (ServiceLocator.IRankingsConfig.GraphicOf(grade.id)?.SmallShield, ShadeOf(grade, championshipGrade))))
        .Pressable(() => OpenRanking(grade)).AsGround().Layout(104, 116);

    public void Fill(UserGradeConfig.Grade grade, int championshipGrade, bool isChampionshipActive)
    {
        Grade = grade;
        var isOwn = grade.id == championshipGrade;
        var isCurrent = isChampionshipActive && isOwn;
        shield.Sprite = ServiceLocator.IRankingsConfig.GraphicOf(grade.id)?.BigShield;
        // Grades that lie ahead stand in the shade.
        shield.Color = ShadeOf(grade, championshipGrade);
        var scale = !isChampionshipActive ? nonActiveGradeScale : isOwn ? currentGradeScale : otherGradeScale;
        shield.Transform.LocalScale = new Vector3(scale, scale, 1);
        shield.RectTransform.AnchoredPosition = new Vector2(0, 44 - (1 - scale) * 60);
        shadow.SceneObject.SetActive(!isCurrent);
        nameText.Text = grade.LocalizationKey.GetLocalization();
        nameText.Color = isCurrent ? Theme.OnSun : Color.White;
        plate.Sprite = isCurrent ? Assets.GradeGoldNameContainer : Assets.GradeWoodNameContainer;
        plate.Transform.LocalScale = new Vector3(isCurrent ? 1.24f : 0.94f);
        if (isCurrent)
            Enliven();
    }

    /// <summary>It floats on; light and stars cross it a few times.</summary>
    void Enliven()
    {
        shield.RectTransform.TweenAnchorPositionY(shield.RectTransform.AnchoredPosition.Y + FloatBy, FloatTime)
            .SetEase(Ease.InOutSine).SetLoops(-1, LoopType.Yoyo);
        shield.Transform.Build(HomeLook.Sparkles().Scaled(1.7f));
        shield.ShineOnce(delay: 0.8);
        plate.ShineOnce(delay: 1);
    }

    public void NavigateToGlobalLeaderboard() => OpenRanking(Grade);

    static Color ShadeOf(UserGradeConfig.Grade grade, int championshipGrade) =>
        grade.id > championshipGrade ? Color.Hex("8FB0BC") : Color.White;

    static void OpenRanking(UserGradeConfig.Grade grade) => ServiceLocator.NavigationSystem.EnqueueNavigation(
        ChampionshipGlobalLeaderboardSceneController.SceneName, new ChampionshipGlobalLeaderboardContext(grade));
}
