using Harbinet.TowerClubWar.Server;

namespace Harbinet.ClubWarTower;

public enum ClubWarTowerType
{
    Normal = 0,

    /// <summary>The tower in the north: it counts double, and is open in happy hours only.</summary>
    Special = 1,
}

/// <summary>
/// One of the four towers: who leads it, by how much, and what shields it. What it shows may run ahead of the data while an
/// attack is played; <see cref="SetNewTowerScore"/> and <see cref="SetNewTowerShields"/> bring it back.
/// </summary>
public partial class ClubWarTower : Component
{
    public const string cantAttackTowerKey = "cw_cant_attack_tower";

    public Button towerButton = null!;
    public List<Image> towerImages = [];

    /// <summary>The light behind a chosen tower.</summary>
    public SceneObject? selectionImage;

    public ClubWarTowerType clubWarTowerType;
    public RectTransform towerTransform = null!;
    public TowerScorePair scores = null!;
    public ClubWarIconFiller? ownerClubIcon;
    public Color notSelectableColor = Theme.InShade;
    public float popAmount = 0.07f, popDuration = 0.22f, scorePopAmount = 0.3f, scorePopDuration = 0.2f;

    ISubScore? towerScore;
    Action<ClubWarTower>? onTowerClicked;
    int yourScore, otherScore;

    public virtual IClubWarDataModel DataModel { get; set; } = null!;

    public ISubScore? TowerScore => towerScore;

    public int YourScore => yourScore;

    public int OtherScore => otherScore;

    public int TowerIndex { get; private set; }

    /// <summary>The other skin has neither flags nor shields.</summary>
    bool IsBare => DataModel.IsShadowWarEnabled;

    /// <summary>Nobody fights at the moment, or not this player.</summary>
    protected bool GreyOutStatus =>
        DataModel.WarState is ClubWarState.RecentJoin or ClubWarState.WaitingForStart or ClubWarState.WaitingForConclusion;

    /// <summary>What can be pressed on the tower.</summary>
    public virtual bool Interactable
    {
        set
        {
            towerButton.Interactable = value;
            GreyOutTower(GreyOutStatus);
        }
    }

    /// <param name="clicked">Gets the tower, if it can be attacked.</param>
    public virtual void Init(IClubWarDataModel model, Action<ClubWarTower>? clicked, RectTransform? socket, int index, ISubScore? score)
    {
        (DataModel, towerScore, onTowerClicked, TowerIndex) = (model, score, clicked, index);
        ApplyShield();
        PositionTower(socket);
    }

    public void PositionTower(RectTransform? socket)
    {
        if (socket is null)
            return;
        towerTransform.SetParent(socket, worldPositionStays: false);
        towerTransform.AnchoredPosition = Vector2.Zero;
    }

    public virtual void GreyOutTower(bool isGrey)
    {
        // A picture of its own is far cheaper to paint than a tint.
        foreach (var image in towerImages)
            image.Sprite = Sprites.Get(isGrey ? "war/tower-grey" : "war/tower");
        foreach (var piece in armorPieces)
            piece.GetComponent<Image>()!.Color = isGrey ? notSelectableColor : Color.White;
    }

    public virtual void OnTowerClicked()
    {
        if (DataModel.CanAttackTower(TowerIndex))
            Choose();
        else
            ToastManager.ShowLocalized(cantAttackTowerKey, ToastType.Error);
    }

    /// <summary>For a tower that no war stands behind.</summary>
    protected void Bind(ISubScore score) => towerScore = score;

    protected void Choose() => onTowerClicked?.Invoke(this);

    public void CheckTowerSelected(ClubWarTower? chosen)
    {
        if (chosen?.TowerIndex == TowerIndex)
            SelectTower();
        else
            DeselectTower();
    }

    public void SelectTower()
    {
        selectionImage?.SetActive(true);
        PopTower();
    }

    public void DeselectTower() => selectionImage?.SetActive(false);

    public void PopTower() => towerTransform.Pop(popAmount, popDuration);

    /// <summary>A hit that doesn't fell it.</summary>
    public void Shake()
    {
        Tweens.Kill(towerTransform, complete: true);
        towerTransform.TweenPunchPosition(new Vector3(6, 0, 0), 0.18, vibrations: 12);
    }

    public void PopScore(bool yours) =>
        (yours ? scores.yourScoreText : scores.otherScoreText).Transform.Pop(scorePopAmount, scorePopDuration);

    /// <summary>Above the dark veil of an attack, ready to lose the shields that the attack has broken.</summary>
    public void EnhanceTower(bool enhance)
    {
        if (!enhance)
        {
            SceneObject.Lower();
            return;
        }

        SceneObject.Raise(WarMotion.LitOrder);
        if (towerScore is { } score)
            ShieldsNumber = score.EnemyShields + score.LastBattleShieldsBroken;
    }

    public void UpdateScoresValue(int clubScore, int enemyScore, bool popYourScore = false, bool popOtherScore = false)
    {
        (yourScore, otherScore) = (clubScore, enemyScore);
        scores.Show(clubScore, enemyScore, isNeutral: IsBare);
        if (popYourScore)
            PopScore(yours: true);
        if (popOtherScore)
            PopScore(yours: false);
    }

    public void ResetTowerScores() => UpdateScoresValue(0, 0);

    /// <summary>Counts up before the data do.</summary>
    public void AddFakeScore(int amount)
    {
        var wasBehind = yourScore <= otherScore;
        UpdateScoresValue(yourScore + amount, otherScore, popYourScore: true);
        if (wasBehind && yourScore > otherScore)
            PopTower();
    }

    public void AddFakeOneToScore() => AddFakeScore(1);

    /// <summary>As it was before the player's last attack.</summary>
    public void SetOldTowerScore()
    {
        if (towerScore is { } score)
            UpdateScoresValue(score.BeforeLastBattleScore, score.EnemySubScore);
    }

    public void SetOldTowerScore(ISubScore score)
    {
        if (towerScore is null)
            return;
        towerScore = score;
        UpdateScoresValue(score.ClubSubScore, score.EnemySubScore);
        ApplyShield();
    }

    public void SetNewTowerScore()
    {
        if (towerScore is { } score)
            UpdateScoresValue(score.ClubSubScore, score.EnemySubScore);
    }

    protected override void OnEnable() => ClubWarPanelController.onTowerSelected += CheckTowerSelected;

    protected override void OnDisable() => ClubWarPanelController.onTowerSelected -= CheckTowerSelected;
}
