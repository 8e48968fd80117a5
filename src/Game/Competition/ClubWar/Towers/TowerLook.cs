namespace Harbinet.ClubWarTower;

/// <summary>The two kinds of towers. All places count from a tower's foot, in the units of its picture.</summary>
static class TowerLook
{
    const float NorthScale = 0.92f;

    static readonly Vector2 Foot = new(0.5f);

    public static Element Normal<T>() where T : ClubWarTower, new() => Driven<T>(static tower => Area(
        Ground(tower, "war/tower").Out<Image>(image => tower.towerImages.Add(image)),
        Picture("war/tower-armour").At(Foot).Hidden().Do(tower.armorPieces.Add),
        Area(
            Picture("war/flag-us").At(Foot).Hidden().Do(flag => tower.yourBandiera = flag),
            Picture("war/flag-them").At(Foot).Hidden().Do(flag => tower.otherBandiera = flag),
            Crest(tower, 80).At(Foot, 0, -62)
        ).Size(0, 0).At(Foot, 0, 222).Do(pole => tower.bandieraTransform = pole.RectTransform),
        Shields(tower).At(Foot, 104, 296),
        Scores(tower))).Size(0, 0).Do(Finish);

    public static Element North() => Driven<ClubWarTowerSpecial>(static tower => Area(
        Ground(tower, "war/tower-great"),
        Area(
            Flag("us", -132).Do(flag => tower.yourBandiera = flag),
            Flag("us", 132).Do(flag => tower.yourBandierina = flag),
            Flag("them", -132).Do(flag => tower.otherBandiera = flag),
            Flag("them", 132).Do(flag => tower.otherBandierina = flag),
            Crest(tower, 116).At(Foot, 0, 8)
        ).Size(0, 0).At(Foot, 0, 204).Do(pole => tower.bandieraTransform = pole.RectTransform),
        Picture("war/tower-great-grey").At(Foot).Do(tower.greyParts.Add),
        Picture("war/tower-chains").At(Foot).Do(built => tower.chains = built),
        Icon("icons/tag-x2", 118).At(Foot, 118, 486).Turned(-8),
        TimerPill(360).At(Foot, 0, 36).Do(built =>
        {
            (tower.timerTransform, tower.timerController) = (built.RectTransform!, built.GetComponent<TimerController>()!);
            tower.timerText = built.GetComponentInChildren<TextLabel>(includeInactive: true)!;
        }),
        Scores(tower).Do(built => tower.scoresContainer = built),
        Balloon("down", hot: false,
            Text("", 32, weight: FontWeight.ExtraBold, wrap: true).Fill(10, 14, 10, 10).Out<TextLabel>(text => tower.balloonText = text))
            .Size(460, 150).At(Foot, 0, 480).Hidden().Do(built => tower.balloonTransform = built.RectTransform!))
    ).Size(0, 0).Do(static built =>
    {
        built.GetComponent<ClubWarTowerSpecial>()!.clubWarTowerType = ClubWarTowerType.Special;
        Finish(built);
    });

    /// <summary>The scale at which the north tower stands in the valley.</summary>
    public static Element InTheDistance(this Element socket) => socket.Scaled(NorthScale);

    public static void Finish(SceneObject built)
    {
        var tower = built.GetComponent<ClubWarTower>()!;
        tower.towerTransform = built.RectTransform!;
        built.AddComponent<TowerSwordCurrencyPoint>(point =>
            (point.tower, point.target) = (tower, tower.scores.yourScoreContainerTransform));
    }

    public static Element Ground(ClubWarTower tower, string picture) => Picture(picture).At(Foot).Named("attack")
        .Pressable(() => tower.OnTowerClicked()).AsGround().OnlyByClick().Out<Button>(button => tower.towerButton = button);

    public static Element Flag(string side, float x) => Picture($"war/flag-{side}").Size(80, 107).At(Foot, x).Hidden();

    public static Element Crest(ClubWarTower tower, float size) =>
        ClubWarIconFiller.Build(size).Hidden().Out<ClubWarIconFiller>(crest => tower.ownerClubIcon = crest);

    static Element Shields(ClubWarTower tower) => Area(
        Icon("war/shield-us", 133).At(Foot).Hidden().Out<Image>(image => tower.shieldImage = image)
            .Containing(Amount().Out<TextLabel>(text => tower.shieldAmountText = text))
            .With<TowerClubWarShieldAnimation>(drop =>
                (tower.towerClubWarShieldAnimation, tower.shieldTransform) = (drop, drop.RectTransform)),
        Icon("war/shield-burst", 133).At(Foot).Hidden().Out<Image>(image => tower.fakeShield = image)
            .Containing(Amount().Out<TextLabel>(text => tower.fakeShieldAmountText = text))
    ).Size(0, 0);

    static Element Amount() => WhiteText("", 36).Fill(8, 22, 8, 0);

    public static Element Scores(ClubWarTower tower) => TowerScorePair.Build().At(Foot, 0, -94, new Vector2(0.5f, 0))
        .Scaled(0.84f).Named("scores").Out<TowerScorePair>(scores => tower.scores = scores);
}
