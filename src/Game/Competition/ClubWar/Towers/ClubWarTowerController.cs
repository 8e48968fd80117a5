using Harbinet.TowerClubWar.Server;

namespace Harbinet.ClubWarTower;

/// <summary>All four towers of the valley at once. West, south and east are the normal ones; the one in the north comes last.</summary>
public sealed class ClubWarTowerController : Component
{
    const int SpecialIndex = 3;

    public RectTransform containerTransform = null!;
    public List<RectTransform> normalTowerSockets = [];
    public RectTransform specialTowerSockets = null!;
    public List<ClubWarTower> normalTowers = [];
    public ClubWarTowerSpecial specialTower = null!;

    /// <summary>How high the towers stand while the clubs meet each other, out of the highest window, and while they fight.</summary>
    public float matchmakingPosition = -1500, finalPosition;

    public float finalPositionTweenDuration = 0.9f;

    Action<ClubWarTower>? onTowerClicked;

    public IClubWarDataModel DataModel { get; private set; } = null!;

    public bool TowersEnabled { get; private set; }

    IEnumerable<ClubWarTower> Towers => normalTowers.Append(specialTower);

    public void InitTowers(IClubWarDataModel dataModel, Action<ClubWarTower> clicked)
    {
        (DataModel, onTowerClicked) = (dataModel, clicked);
        var scores = dataModel.SubScores ?? [];
        foreach (var (index, tower) in normalTowers.Index())
            tower.Init(dataModel, OnTowerClicked, normalTowerSockets[index], index, scores.ElementAtOrDefault(index));
        specialTower.Init(dataModel, OnTowerClicked, specialTowerSockets, SpecialIndex,
            scores.Count == SpecialIndex + 1 ? scores[SpecialIndex] : null);
        DeselectAllTowers();
    }

    public ClubWarTower GetTowerByIndex(int towerIndex) => normalTowers.Find(tower => tower.TowerIndex == towerIndex) ?? specialTower;

    public void DeselectAllTowers() => ForEach(static tower => tower.DeselectTower());

    public void SetOldTowerScore() => ForEach(static tower => tower.SetOldTowerScore());

    public void SetNewTowerScore() => ForEach(static tower => tower.SetNewTowerScore());

    public void SetOldTowerShields() => ForEach(static tower => tower.SetOldTowerShields());

    public void SetNewTowerShields() => ForEach(static tower => tower.SetNewTowerShields());

    public void SetOldTowerOnwership() => ForEach(static tower => tower.SetOwnership(newOwnership: false));

    public void SetNewTowerOwnership() => ForEach(static tower => tower.SetOwnership(newOwnership: true));

    /// <summary>Before the battles nobody has scored.</summary>
    public void ResetTowerScores()
    {
        SetNewTowerOwnership();
        ForEach(static tower => tower.ResetTowerScores());
    }

    public void EnhanceTower(bool enhance, int towerIndex) => GetTowerByIndex(towerIndex).EnhanceTower(enhance);

    public void DisableAllTowers() => SetEnabled(false);

    public void EnableAllTowers() => SetEnabled(true);

    public void OnTowerClicked(ClubWarTower tower) => onTowerClicked?.Invoke(tower);

    public void SetTowerMatchmakingPosition() => Place(matchmakingPosition);

    public void SetTowerRealPosition() => Place(finalPosition);

    /// <summary>They rise out of the valley when the clubs have met.</summary>
    public async Task MoveTowersInPlace()
    {
        DisableAllTowers();
        Tweens.Kill(containerTransform);
        containerTransform.TweenAnchorPositionY(finalPosition, finalPositionTweenDuration).SetEase(Ease.OutCubic);
        await Frames.Delay(finalPositionTweenDuration, this);
        EnableAllTowers();
    }

    public Task ShowShieldBoughtAnimation(int towerIndex, int shieldsAmount) =>
        GetTowerByIndex(towerIndex).ShieldBoughtAnimation(shieldsAmount);

    /// <summary>For a valley without a war: grey towers that nobody holds.</summary>
    public void ShowDeserted()
    {
        foreach (var tower in Towers)
        {
            tower.towerButton.Interactable = false;
            tower.scores.SceneObject.SetActive(false);
            tower.GreyOutTower(true);
        }

        specialTower.timerTransform.SceneObject.SetActive(false);
    }

    /// <summary>Who leads each tower by how much, as it is seen now.</summary>
    public IReadOnlyList<(int Yours, int Others)> Remember() => [.. Towers.Select(static tower => (tower.YourScore, tower.OtherScore))];

    /// <summary>
    /// Towers that were struck meanwhile shake, and those that were lost or won change their flags before the player's eyes.
    /// </summary>
    public void ShowChangesSince(IReadOnlyList<(int Yours, int Others)> before)
    {
        foreach (var (tower, (yours, others)) in Towers.Zip(before))
        {
            if ((tower.YourScore, tower.OtherScore) == (yours, others))
                continue;
            tower.Shake();
            tower.PopScore(yours: tower.OtherScore == others);
            FXController.Instance?.PlaySoundSparingly(SoundId.swordHit, 0.12);
            var (was, now) = (yours.CompareTo(others), tower.YourScore.CompareTo(tower.OtherScore));
            if (was != now)
                tower.ChangeFlag(was, now);
        }
    }

    void Place(float height)
    {
        Tweens.Kill(containerTransform);
        containerTransform.AnchoredPosition = new Vector2(containerTransform.AnchoredPosition.X, height);
    }

    void SetEnabled(bool areEnabled)
    {
        TowersEnabled = areEnabled;
        ForEach(tower => tower.Interactable = areEnabled);
    }

    void ForEach(Action<ClubWarTower> act)
    {
        foreach (var tower in Towers)
            act(tower);
    }
}
