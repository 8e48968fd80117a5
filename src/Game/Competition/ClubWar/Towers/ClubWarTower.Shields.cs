namespace Harbinet.ClubWarTower;

// What stands before an attack: the shields that one of the clubs has bought for the tower.
public partial class ClubWarTower
{
    const string AmountFormat = "x{0}";
    const double BurstSeconds = 0.3;
    const float BurstScale = 1.6f;

    public RectTransform? shieldTransform;

    /// <summary>A shield in pieces, which flies apart over the badge.</summary>
    public Image? fakeShield;

    public Image? shieldImage;
    public TowerClubWarShieldAnimation? towerClubWarShieldAnimation;
    public Sprite yourShieldSprite = Sprites.Get("war/shield-us"), otherShieldSprite = Sprites.Get("war/shield-them");

    /// <summary>Seen for as long as the tower has shields.</summary>
    public List<SceneObject> armorPieces = [];

    public TextLabel? shieldAmountText, fakeShieldAmountText;

    /// <summary>The shields on display.</summary>
    public int ShieldsNumber { get; private set; }

    public bool HasShields
    {
        get
        {
            towerScore ??= DataModel.SubScores?.ElementAtOrDefault(TowerIndex);
            return towerScore is { } score && Math.Max(score.ClubShields, score.EnemyShields) > 0;
        }
    }

    public void ApplyShield()
    {
        fakeShield?.SceneObject.SetActive(false);
        ShowShields(towerScore?.ClubShields ?? 0, HasShields ? towerScore!.EnemyShields : 0);
    }

    /// <summary>Shows the shields as they were before the player's last attack.</summary>
    public void SetOldTowerShields()
    {
        if (towerScore is { } score)
            ShowShields(score.ClubShields, score.EnemyShields + score.LastBattleShieldsBroken);
    }

    public void SetNewTowerShields() => ApplyShield();

    public void UpdateShieldValue(int count)
    {
        if (!IsBare)
            shieldAmountText?.Text = AmountFormat.FillIn("", count);
    }

    /// <summary>Where a sword of the last attack lands, counted from 0.</summary>
    public RectTransform GetSwordDestination(int swordIndex) =>
        shieldTransform is { } shield && swordIndex < towerScore?.LastBattleShieldsBroken ? shield : scores.yourScoreContainerTransform;

    public void DestroyOneShield() => DestroyShields(1);

    public void DestroyShields(int amount)
    {
        if (IsBare || shieldTransform is null || fakeShield is null)
            return;
        FXController.Instance?.PlaySound(SoundId.shieldBreak);
        shieldTransform.SceneObject.SetActive(true);
        fakeShieldAmountText?.Text = AmountFormat.FillIn("", ShieldsNumber);
        Burst(fakeShield);
        ShieldsNumber -= amount;
        UpdateShieldValue(ShieldsNumber);
        if (ShieldsNumber > 0)
            return;
        ShowArmour(false);
        shieldTransform.SceneObject.SetActive(false);
    }

    /// <summary>The shields that the club has just bought arrive on the tower. Ends a second later.</summary>
    public Task ShieldBoughtAnimation(int shieldsAmount)
    {
        if (IsBare || towerClubWarShieldAnimation is null || shieldTransform is null || towerScore is null)
            return Task.CompletedTask;
        var previous = towerScore.ClubShields - shieldsAmount;
        shieldTransform.SceneObject.SetActive(true);
        shieldImage!.Sprite = yourShieldSprite;
        UpdateShieldValue(previous);
        ShowArmour(previous > 0);
        towerClubWarShieldAnimation.Init(OnShieldScoreChanged, previous, towerScore.ClubShields);
        towerClubWarShieldAnimation.ShowShields();
        return Frames.Delay(1, this);
    }

    public virtual void OnShieldScoreChanged(int previousShields, int newShields)
    {
        ShieldsNumber = newShields;
        UpdateShieldValue(newShields);
        if (previousShields <= 0 && newShields >= 1)
            ShowArmour(true);
    }

    static void Burst(Image pieces)
    {
        Tweens.Kill(pieces);
        Tweens.Kill(pieces.Transform);
        pieces.SceneObject.SetActive(true);
        (pieces.Color, pieces.Transform.LocalScale) = (Color.White, Vector3.One);
        pieces.Transform.TweenScale(BurstScale, BurstSeconds).SetEase(Ease.OutQuad);
        pieces.TweenFade(0, BurstSeconds).OnComplete(() => pieces.SceneObject.SetActive(false));
    }

    void ShowShields(int ours, int theirs)
    {
        if (IsBare || shieldTransform is null)
            return;
        ShieldsNumber = Math.Max(ours, theirs);
        shieldTransform.SceneObject.SetActive(ShieldsNumber > 0);
        shieldImage!.Sprite = ours < theirs ? otherShieldSprite : yourShieldSprite;
        UpdateShieldValue(ShieldsNumber);
        ShowArmour(ShieldsNumber > 0);
    }

    void ShowArmour(bool isShown)
    {
        foreach (var piece in armorPieces)
            piece.SetActive(isShown);
    }
}
