using System.Globalization;
using Harbinet.Economy;
using Harbinet.Events;
using Harbinet.Home;
using Harbinet.NewHome.RedeemChestPanel;
using Harbinet.TowerClubWar.Server;
using static Harbinet.ClubWarTower.ClubWarTowerFoxController;

namespace Harbinet.ClubWarTower;

/// <summary>
/// Tells step by step how the war has ended, and hands out the player's share of the chest. It stays until that is done, or has failed.
/// </summary>
public sealed class ClubWarTowerEndedController : PopupSceneController
{
    public const string SceneName = "TowerClubWarEndedPopup", ShadowSceneName = "ShadowWarEndedPopup";

    public const string victoryButtonKey = "challenge_takeGift", drawButtonKey = "challenge_takeGift",
        defeatButtonKey = "tcw_redeem_consolation_prize";

    const float Big = 1.2f, Even = 1.05f, Small = 0.85f;

    public SceneObject victoryTitle = null!, drawTitle = null!, defeatTitle = null!, notPartecipateTitle = null!;
    public Button finalButton = null!;
    public ClubWarTowerFoxController clubWarTowerFoxController = null!;
    public TextLabel yourClubFinalScore = null!, otherClubFinalScore = null!, redeemButtonText = null!;
    public TextLabel notEnoughContributionText = null!, notEnoughContributionTitleText = null!;
    public ClubWarIconFiller yourClubIcon = null!, otherClubIcon = null!;
    public SceneObject computerSign = null!, banners = null!, prizePlate = null!, rays = null!;
    public Transform prizeLines = null!;
    public List<ClubWarFinalScoreContainer> clubWarFinalScoreContainers = [];

    bool canNavigateBack, _initialized;

    public ClubWarTowerEndedController() => (backBehaviour, backgroundBackButton) = (BackBehaviour.Custom, false);

    public IClubWarDataModel DataModel { get; private set; } = null!;

    string notPartecipatedKey => DataModel.IsShadowWarEnabled ? "backToShadowWar" : "backToClubWar";

    public static string SceneNameFor(IClubWarDataModel dataModel) => dataModel.IsShadowWarEnabled ? ShadowSceneName : SceneName;

    public override void SetContext(ISceneContext? sceneContext)
    {
        base.SetContext(sceneContext);
        if (sceneContext is not ClubWarSceneContext context)
            throw new InvalidOperationException("Missing context");
        DataModel = context.DataModel;
        if (_initialized)
            return;
        _initialized = true;
        SetupPopup().Forget();
    }

    public override BackButtonData GetBackCustomData() =>
        new(canNavigateBack ? BackBehaviour.Default : BackBehaviour.Blocked, HomePanelController.SceneName);

    public void OnFinalButtonPressed()
    {
        finalButton.Interactable = false;
        PrizeClaim.Run(this, Redeem, DataModel.CanRedeem ? OnPrizeRedeemed : _ => LeaveForEvents(), failed: () =>
        {
            canNavigateBack = true;
            finalButton.OrNull()?.Interactable = true;
        });
    }

    public void OnPrizeRedeemed(RedeemTowerClubWarPrizeResponse response)
    {
        Log.Info("ON REDEEM");
        if (response is not { Successful: true, Reward.Length: > 0 })
        {
            if (DataModel is ClubWarDataGetter getter)
                getter.Reload(Leave);
            else
                Leave();
            return;
        }

        var destination = DataModel.IsShadowWarEnabled ? OlderWarScenes.ShadowPanel
            : ServiceLocator.NowProvider.UtcNow > DataModel.CampaignPlayabilityInterval.To ? EventsPanelController.SceneName
            : DataModel.MainPanelSceneName;
        var chest = new ChestDataConfig
        {
            league = 3, animatorType = ChestBundleData.AnimatorType.Redeem,
            type = ChestBundleData.ChestType.Club, containerType = ContainerType.Chest,
        };
        ServiceLocator.NavigationSystem.EnqueueNavigation(ChestV2Context.SceneName,
            new ChestV2Context(chest, new PrizeContainer(response.Reward))
            {
                AfterRedeemDestSceneName = destination, AfterRedeemPanelDestSceneName = destination,
            });
    }

    /// <summary>The popup has no other button, so it must also lead away when the prize has gone.</summary>
    async Task<RedeemTowerClubWarPrizeResponse> Redeem()
    {
        try
        {
            return await DataModel.RedeemWarPrizeRpc();
        }
        catch (Exception error) when (CallFailures.IsRefusal(error))
        {
            if (this.IsPresent())
                LeaveForEvents();
            throw;
        }
    }

    SceneObject PickCorrectTitle() =>
        !DataModel.CanRedeem ? notPartecipateTitle : Lead switch { > 0 => victoryTitle, 0 => drawTitle, _ => defeatTitle };

    int Lead => DataModel.PlayerWarScore.CompareTo(DataModel.EnemyWarScore);

    async Task SetupPopup()
    {
        var canRedeem = DataModel.CanRedeem;
        notEnoughContributionTitleText.Text = DataModel.NotEligibleForFinalPrizeTitleLocKey?.GetLocalization() ?? "";
        notEnoughContributionTitleText.SceneObject.SetActive(!canRedeem);
        notEnoughContributionText.Text = canRedeem
            ? "cw_end_swords".GetLocalization(DataModel.CurrentScore)
            : DataModel.NotEligibleForFinalPrizeReasonLocalization;
        HideAll();
        clubWarTowerFoxController.Init(DataModel);
        var title = PickCorrectTitle();
        await Frames.Delay(1, this);
        Reveal(title);
        rays.SetActive(title == victoryTitle);
        FXController.Instance?.PlaySound(canRedeem && Lead > 0 ? SoundId.gameWon : SoundId.infoPopup);

        await Frames.Delay(1.5, this);
        Fill(yourClubIcon, DataModel.PlayerClubData);
        Fill(otherClubIcon, DataModel.EnemyClubData);
        yourClubFinalScore.Text = DataModel.PlayerWarScore.ToString(CultureInfo.InvariantCulture);
        otherClubFinalScore.Text = DataModel.EnemyWarScore.ToString(CultureInfo.InvariantCulture);
        clubWarTowerFoxController.ShowFox(null);
        clubWarTowerFoxController.SetFoxAnimation(Lead < 0 ? FoxStatus.Sad : canRedeem ? FoxStatus.Happy : FoxStatus.Idle);
        redeemButtonText.Text =
            (!canRedeem ? notPartecipatedKey : Lead > 0 ? victoryButtonKey : Lead == 0 ? drawButtonKey : defeatButtonKey).GetLocalization();
        RevealClub(yourClubIcon, Lead);

        await Frames.Delay(0.3, this);
        RevealClub(otherClubIcon, -Lead);
        computerSign.SetActive(DataModel.EnemyClubData is { } enemy && Competition.Rival.Is(enemy.Id));
        Reveal(banners);

        await Frames.Delay(1.2, this);
        foreach (var (index, (container, score)) in clubWarFinalScoreContainers.Zip(DataModel.SubScores).Index())
            container.Fill(
                index, score.ClubSubScore, score.EnemySubScore, isSpecial: index == clubWarFinalScoreContainers.Count - 1, reveal: true);

        await Frames.Delay(1.4, this);
        ShowPrize(canRedeem);
        finalButton.SceneObject.SetActive(true);
        finalButton.Transform.Pop(0.1f, 0.2f);
    }

    void HideAll()
    {
        foreach (var part in (SceneObject[])
            [victoryTitle, drawTitle, defeatTitle, notPartecipateTitle, finalButton.SceneObject, computerSign, banners, prizePlate, rays])
            part.SetActive(false);
        yourClubIcon.HideIcon();
        otherClubIcon.HideIcon();
        clubWarFinalScoreContainers.ForEach(static container => container.HideScore());
    }

    static void Fill(ClubWarIconFiller icon, ITowerClubWarClubData? club) =>
        icon.FillClub(club?.ClubLogo, club?.Stars ?? 0, club?.ClubName ?? "");

    static void RevealClub(ClubWarIconFiller icon, int lead)
    {
        icon.RevealIcon(3, lead > 0 ? Big : lead == 0 ? Even : Small, 0.25f, Ease.InQuad);
        icon.SetWinningClub(lead > 0);
        FXController.Instance?.PlaySound(SoundId.emblemLands);
    }

    static void Reveal(SceneObject part)
    {
        part.SetActive(true);
        part.Transform.LocalScale = new Vector3(2);
        part.Transform.TweenScale(1, 0.25).SetEase(Ease.InQuad);
    }

    /// <summary>What the chest holds for this player.</summary>
    void ShowPrize(bool canRedeem)
    {
        prizePlate.SetActive(canRedeem);
        prizeLines.Clear();
        foreach (var prize in new PrizeContainer(DataModel.WarWonVgPrize).Prizes)
            prizeLines.Build(Kit.Row(14,
                Kit.Picture("icons/coin").Size(54, 54).Layout(54, 54)
                    .Out<Image>(image => (image.Sprite, image.PreserveAspect) = (prize.Sprite, true)),
                Kit.WhiteText("+" + prize.Text, 40, color: Theme.Sun)).Layout(height: 62));
        if (canRedeem)
            prizePlate.Transform.Pop(0.08f, 0.25f);
    }

    void Leave()
    {
        canNavigateBack = true;
        ServiceLocator.NavigationSystem.EnqueueNavigationBack();
    }

    void LeaveForEvents()
    {
        canNavigateBack = true;
        ServiceLocator.NavigationSystem.EnqueueNavigation(EventsPanelController.SceneName);
    }
}
