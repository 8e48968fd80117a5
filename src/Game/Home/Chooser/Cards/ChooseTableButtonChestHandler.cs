using BalloonSystem;
using Harbinet.Economy;
using Harbinet.NewHome.RedeemChestPanel;

namespace Harbinet.Home;

/// <summary>The chest on a card's curtain: how full it is and what it holds. Once full, it is opened from here.</summary>
public class ChooseTableButtonChestHandler : Component
{
    public Image chestImage = null!;
    public TextLabel titleText = null!;
    public ScoreBar progression = null!;
    public Transform balloonTransform = null!;
    public StepSequencePlayer? onRedeemed, onRedeemable, onLocked;

    bool _isRedeemable;

    public long MissingScore { get; private set; }

    public TableChest? PrizeInfo { get; private set; }

    protected GameTable CurrentTable { get; private set; } = null!;

    ChestDataConfig ChestData => new() { league = Math.Max(0, (int)CurrentTable.DivisionMaterial - 1) };

    public void Setup(GameTable table)
    {
        (CurrentTable, PrizeInfo) = (table, table.Chest);
        if (PrizeInfo is not { } chest)
            return;
        MissingScore = chest.TargetScore - chest.CurrentScore;
        _isRedeemable = MissingScore < 1 && !chest.IsRedeemed;
        var material = table.DivisionMaterial.ToString().ToLowerInvariant();
        chestImage.Sprite = ServiceLocator.NewChestsManager.GetChestSprite(ChestData.league, ChestBundleType.Division);
        var name = table.DivisionMaterial == DivisionMaterial.Default ? "table_chest" : $"table_chest_{material}";
        titleText.Text = (_isRedeemable ? "table_chest_ready" : name).GetLocalization();
        (chest.IsRedeemed ? onRedeemed : _isRedeemable ? onRedeemable : onLocked)?.Play();
        progression.CountUp(chest.CurrentScore, chest.TargetScore, seconds: 0.75f, delay: 1);
    }

    /// <summary>A full chest opens; any other shows what it holds.</summary>
    public void OnChestClicked()
    {
        if (_isRedeemable)
            RedeemPrize();
        else if (PrizeInfo is not null)
            ShowBalloon();
    }

    /// <summary>The chest's prizes, and the table that it opens.</summary>
    public static PrizeContainer ContentsOf(GameTable table)
    {
        var unlock = $"tableUnlock.{table.RomanNotation}";
        RewardAmount[] opens = ServiceLocator.TableUnlockIcons.GetSprite(unlock) is null ? [] : [new() { id = unlock, amount = 1 }];
        return new([.. table.Chest?.Rewards ?? [], .. opens]);
    }

    /// <summary>What a match adds to a chest that isn't full yet.</summary>
    public static string PointsOf(TableChest? chest) => chest is { Gains: { Victory: > 0 } gains } && chest.CurrentScore < chest.TargetScore
        ? "table_chest_points".GetLocalization(gains.Victory, gains.Defeat)
        : "";

    public virtual void ShowBalloon()
    {
        BalloonManager.Show(new BalloonParams(balloonTransform, PointsOf(PrizeInfo), ContentsOf(CurrentTable))
        {
            TextSize = TextSize.Normal,
            // Upright there is no room beside the card, and above the chest stands "Play".
            FindSide = static balloon =>
                (balloon.Orientation, balloon.TrianglePercentagePosition, balloon.Offset, balloon.BalloonWidth) = ScreenShape.IsLandscape
                    ? (Orientation.Left, 0.5f, Vector2.Zero, 440)
                    : (Orientation.Down, 0.8f, new(-125, 50), -1),
            ClosureType = ClosureType.FromAnyInput | ClosureType.Automatic,
        });
    }

    public void RedeemPrize() =>
        PrizeClaim.Run(this, CurrentTable.Redeem, rewards => ServiceLocator.NavigationSystem.EnqueueNavigation(ChestV2Context.SceneName,
            new ChestV2Context(ChestData, new PrizeContainer(rewards))
            {
                AfterRedeemDestSceneName = ChooseTablePanelScene.SceneName,
                // Friends wait at this table, not at the one that the chest opens.
                AfterRedeemDestSceneContext =
                    ServiceLocator.UserManager is { IsInChestBreak: true } ? new ChooseTableSceneContext(CurrentTable.ShortCode) : null,
            }));
}
