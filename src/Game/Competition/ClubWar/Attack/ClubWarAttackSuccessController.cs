using Harbinet.TowerClubWar.Server;

namespace Harbinet.ClubWarTower;

/// <summary>The show of an attack, step by step: the valley darkens, the swords gather and fly, and the flag may change hands.</summary>
public sealed class ClubWarAttackSuccessController : Component
{
    /// <summary>More swords than these fly in bundles, so that hundreds take hardly longer than a few.</summary>
    const int MostSwords = 20;

    const float Widest = 90, RowWidth = 900;

    public RectTransform swordContainer = null!;
    public CanvasGroup blackPanelCanvasGroup = null!;
    public TextLabel multiplierText = null!;
    public float showPanelDuration = 0.25f, hidePanelDuration = 0.25f;

    readonly List<ClubWarSwordTemplate> swordsObtained = [];
    ClubWarTower? enhancedTower;

    public static Element Build(Action<ClubWarAttackSuccessController> take) => Driven<ClubWarAttackSuccessController>(show => Area(
        Fill(Theme.Scrim.WithAlpha(0.6f)).Blocking().Do(veil => show.blackPanelCanvasGroup = veil.AddComponent<CanvasGroup>()),
        Area(
            Row(0).Size(RowWidth, 200).In(new(0.5f, 0.5f, 0, 130), new(0.5f, 0.5f, 60, 130))
                .Do(row => show.swordContainer = row.RectTransform!),
            WhiteText("", 110, color: Theme.Sun).Size(400, 140).In(new(0.5f, 0.5f, 0, 310), new(0.5f, 0.5f, 60, 310)).Hidden()
                .Out<TextLabel>(text => show.multiplierText = text)
        ).Do(static above => above.Raise(WarMotion.FlyingOrder)))).Hidden().Out(take);

    public Task ShowPopup()
    {
        SceneObject.SetActive(true);
        return Fade(0, 1, showPanelDuration, null);
    }

    public Task ClosePopup() => Fade(1, 0, hidePanelDuration, () => SceneObject.SetActive(false));

    /// <summary>Ends when all of them stand in their row.</summary>
    public Task CreateSwords(int swordNumber)
    {
        swordsObtained.Clear();
        swordContainer.Clear();
        var shown = Math.Min(swordNumber, MostSwords);
        for (var i = 0; i < shown; i++)
        {
            var count = swordNumber * (i + 1) / shown - swordNumber * i / shown;
            swordsObtained.Add(ClubWarSwordTemplate.Build(MathF.Min(Widest, RowWidth / shown), count)(swordContainer)
                .GetComponent<ClubWarSwordTemplate>()!);
        }

        return Task.WhenAll(swordsObtained.Select(static (sword, index) => sword.PopSword(index)));
    }

    /// <summary>Each sword breaks a shield of the tower, or adds to its score. Ends when the last has landed.</summary>
    public Task AnimateSwords(ClubWarTower tower)
    {
        enhancedTower = tower;
        var score = tower.GetComponent<TowerSwordCurrencyPoint>()!;
        var (thrown, landed) = (0, 0);
        foreach (var (index, sword) in swordsObtained.Index())
        {
            sword.StartPath(tower.GetSwordDestination(thrown), index, () =>
            {
                landed++;
                FXController.Instance?.PlaySoundSparingly(SoundId.swordHit, 0.12);
                tower.Shake();
                score.RaiseScoreFast(sword.Count);
            });
            thrown += sword.Count;
        }

        return Frames.Until(() => landed == swordsObtained.Count, this);
    }

    public async Task ShowMultiplier(float multiplier)
    {
        multiplierText.SceneObject.SetActive(false);
        multiplierText.Text = "x{0}".FillIn("", multiplier);
        await Frames.Delay(0.3, this);
        multiplierText.SceneObject.SetActive(true);
        Tweens.Kill(multiplierText.Transform);
        multiplierText.Transform.LocalScale = Vector3.One;
        await multiplierText.Transform.TweenPunchScale(new Vector3(0.2f), 0.2).ToTask();
    }

    public void PulseMultiplier() => multiplierText.Transform.TweenScale(1.25f, 0.5).SetLoops(-1, LoopType.Yoyo);

    public async Task HideMultiplier(bool immediate)
    {
        Tweens.Kill(multiplierText.Transform);
        if (!immediate)
            await new Sequence().Append(multiplierText.Transform.TweenScale(2, 0.2))
                .Append(multiplierText.Transform.TweenScale(0, 0.1)).ToTask();
        multiplierText.Transform.LocalScale = Vector3.Zero;
        multiplierText.SceneObject.SetActive(false);
    }

    /// <summary>What a multiplier adds to the swords that flew, one by one.</summary>
    public async Task RaiseScoreFast(ClubWarTower tower, int scoreToAdd)
    {
        await Frames.Delay(0.5, this);
        for (var i = 0; i < scoreToAdd; i++)
        {
            var breaksShield = tower.ShieldsNumber > 0;
            if (breaksShield)
                tower.DestroyOneShield();
            else
                tower.AddFakeOneToScore();
            await Frames.Delay(breaksShield ? 0.5 : 0.2, this);
        }

        await Frames.Delay(0.5, this);
    }

    /// <summary>The flag of the tower that was just attacked. Swords that broke shields were never a part of its score.</summary>
    public async Task SetTowerOwnership(ISubScore towerScore, Action onChangeScoreAction)
    {
        var (before, club, enemy) = (towerScore.BeforeLastBattleScore, towerScore.ClubSubScore, towerScore.EnemySubScore);
        if (before > enemy || club < enemy)
            return;
        if (before < enemy || club == enemy)
            await enhancedTower!.RemoveOldOwnershipAnimation(club == enemy ? onChangeScoreAction : null);
        if (club > enemy)
            await enhancedTower!.SetNewOwnershipAnimation(onChangeScoreAction);
    }

    Task Fade(float from, float to, float seconds, Action? faded)
    {
        Tweens.Kill(blackPanelCanvasGroup);
        blackPanelCanvasGroup.Alpha = from;
        blackPanelCanvasGroup.TweenFade(to, seconds).OnComplete(() => faded?.Invoke());
        return Frames.Delay(seconds, this);
    }
}
