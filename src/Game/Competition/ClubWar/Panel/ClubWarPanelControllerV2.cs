using Harbinet.ClubWarTower.V2;
using Harbinet.Economy;
using Harbinet.Home;
using Harbinet.MiniGames;
using Harbinet.NewHome.RedeemChestPanel;
using Harbinet.TowerClubWar.Server;
using R3;
using Zivazo.CurrencyAnimation;

namespace Harbinet.ClubWarTower;

/// <summary>
/// The valley as players meet it: a tap on a tower chooses how many swords to throw, and the swords come from matches and the shop.
/// </summary>
public sealed partial class ClubWarPanelControllerV2 : ClubWarPanelController
{
    public const string SceneName = "ClubWarV2Panel";

    const string SwordId = "currency.clubWarSword";
    const string infoPopupTitleKey = "cw_info_title", infoPopupStep1Key = "cw_info_step_1", infoPopupStep2Key = "cw_info_step_2",
        infoPopupStep3Key = "cw_info_step_3";

    /// <summary>Gives way to the counters while gains fly there.</summary>
    public CanvasGroup topRow = null!;

    public SceneObject swordContainer = null!;
    public Button purchaseSwordButton = null!;

    /// <summary>The contents of the shop's cells, from the smallest pack up.</summary>
    public Element[] swordBuyControllers = [];

    /// <summary>Stands above the shop.</summary>
    public Element? getMorePurchaseTemplate;

    public CurrencyPoint swords = null!;
    public Element[] infoPopupSteps = [];

    IDisposable? _subscriptions;
    long _previouslyOwnedSwords = long.MaxValue;

    /// <summary>Data came while the panel was busy showing something.</summary>
    bool hasNews;

    /// <summary>The popup that explains the war is open, or its end is on the way to the server.</summary>
    bool isExplaining;

    public override IClubWarDataModel DataModel => Model;

    /// <summary>Whoever has reached every goal knows where to attack by then, and hears of that instead.</summary>
    protected override string selectTowerKey =>
        DataModel.PersonalGoalsSteps is { Count: > 0 } steps && steps.All(DataModel.HasRedeemedPrize)
            ? "tcw_personal_goals_end_today"
            : "cw_tutorial_balloon_base_2";

    static ClubWarDataModel Model => ServiceLocator.ClubWarDataModel;

    static long OwnedSwords => Balances.Of(SwordId);

    static Sprite? SwordIcon => ServiceLocator.ClientPrizeIcons.GetSprite(RedeemableType.ClubWarSword);

    bool IsBusy => UpdatingData || isExplaining || hold is not null;

    /// <summary>Whoever left during an attack would never see what it did to the tower.</summary>
    public override BackButtonData GetBackCustomData() =>
        hold is null ? base.GetBackCustomData() : new(BackBehaviour.Blocked, HomePanelController.SceneName);

    public override async Task UpdateData(bool fromShieldsPopup)
    {
        var before = clubWarCanvasGroup.Alpha < 1 ? null : clubWarTowerController.Remember();
        (clubWarCanvasGroup.Alpha, clubWarCanvasGroup.Interactable) = (1, true);
        AllowPurchase();
        try
        {
            await base.UpdateData(fromShieldsPopup);
        }
        catch (Exception)
        {
            // The failure is in the log. The swords can still be used.
        }

        if (before is not null && WarStatus == ClubWarState.Ready)
            clubWarTowerController.ShowChangesSince(before);
        if (DataModel.HasSeenMatchmaking)
            clubWarPersonalGoalsController.ShowContainer();
        swordContainer.SetActive(
            DataModel.HasSeenMatchmaking || (CampaignStatus, WarStatus) == (ClubWarCampaignState.Running, ClubWarState.WaitingForStart));
        AllowPurchase();
    }

    public void ShowInfoPopup() => ShowTutorialPopup();

    public override void OnTowerClicked(ClubWarTower tower)
    {
        Log.Info($"[TCW] Attacking Tower {tower.TowerIndex}");
        if (!DataModel.CanAttackTower(tower.TowerIndex))
        {
            if (tower.TowerScore?.ClubShields > 0)
                ToastManager.ShowLocalized(ClubWarTower.cantAttackTowerKey, ToastType.Error);
            return;
        }

        if (IsBusy)
            return;
        SelectTower(tower);
        var owned = OwnedSwords;
        if (owned <= 0)
            BuySwordsInternal(fromTowerClick: true);
        else if (SceneManager.ActiveScene.Name != AttackTowerSceneController.SceneName)
            NavigationSystem.NavigateImmediate(AttackTowerSceneController.SceneName, new AttackTowerSceneContext
            {
                OwnedSwords = owned, TowerIndex = tower.TowerIndex, AttackTask = amount => Attack(tower, amount), DataModel = DataModel,
                TowerCardinalName = ConvertTowerIndexToCardinal(tower.TowerIndex),
                StartingSwords = StartFor(DataModel.SubScores[tower.TowerIndex], owned),
                HideSwords = false, HideFox = false, BuySwords = BuySwords,
            });
    }

    public void BuySwords() => BuySwordsInternal(fromTowerClick: false);

    protected override void OnEnable()
    {
        base.OnEnable();
        (clubWarCanvasGroup.Alpha, clubWarCanvasGroup.Interactable) = (0, false);
        _subscriptions = Model.GetObservableData(isLoadingVisible: true, startLoad: true)
            .Subscribe(_ => TakeNews(), LeaveWithoutData, static _ => { });
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        _subscriptions?.Dispose();
    }

    /// <summary>It explains the war, and is what a new player meets first.</summary>
    protected override void ShowTutorialPopup()
    {
        if (isExplaining)
            return;
        isExplaining = true;
        InitControllers();
        InitializeMatchmakingStatus(success: true);
        NavigationSystem.EnqueueNavigation(DefaultInfoPopupController.SceneName, new DefaultInfoPopupSceneContext
        {
            Title = infoPopupTitleKey.GetLocalization(),
            Steps =
            [
                new(infoPopupSteps[0], infoPopupStep1Key.GetLocalization()),
                new(infoPopupSteps[1], infoPopupStep2Key.GetLocalization()),
                new(infoPopupSteps[2], infoPopupStep3Key.GetLocalization($"{DataModel.MinScoreForPrize}\u00A0<sprite=17>")),
            ],
            OnNavigateBackCallback = () => SetTutorialDone().Forget(),
        });
    }

    /// <summary>The server pays the goals by itself.</summary>
    protected override bool ShowPersonalGoalsPopup(ClubWarTowerPersonalGoalsAuthorityResult result) => false;

    protected override void StartMatchmaking(GameTable table, TowerClubWarAttackOption? attackOption) => Refuse(nameof(StartMatchmaking));

    protected override void OpenAttackOptionsPanel(GameTable table) => Refuse(nameof(OpenAttackOptionsPanel));

    protected override void BackFromClubWarPopup(string previousScene, string nextScene)
    {
        if (previousScene == SceneName && nextScene.IsPopupName())
            _previouslyOwnedSwords = OwnedSwords;
        else if (previousScene == NewPlinkoCurrencyPopupViewController.SceneName && OwnedSwords > _previouslyOwnedSwords)
            ShowPurchase(OwnedSwords - _previouslyOwnedSwords);
        else if (previousScene == AttackTowerSceneController.SceneName && thrown is not null)
            OnAttack().Forget();
        else if (previousScene == ClubWarTowerEndedController.SceneName)
            swords.CurrentAmount = OwnedSwords;
        else if (towerSelected is not null)
            Deselect();
        if (nextScene == SceneName && previousScene.IsPopupName() && !IsBusy && WarStatus == ClubWarState.Ready)
            clubWarTowerFoxController.ShowFox(selectTowerKey);
        base.BackFromClubWarPopup(previousScene, nextScene);
    }

    /// <summary>The slider begins at all swords where the enemy leads, else at half of them.</summary>
    static long StartFor(ISubScore score, long owned) => score.ClubSubScore >= score.EnemySubScore ? (owned + 1) / 2 : owned;

    static void Refuse(string what) =>
        ExceptionHandler.HandleException(new InvalidOperationException($"[{nameof(ClubWarPanelControllerV2)}] {what}"));

    /// <summary>Swords are sold while they can be thrown.</summary>
    void AllowPurchase() =>
        purchaseSwordButton.Interactable = (CampaignStatus, WarStatus) == (ClubWarCampaignState.Running, ClubWarState.Ready);

    void TakeNews()
    {
        if (IsBusy)
            hasNews = true;
        else
            ShowNews().Forget();
    }

    async Task ShowNews()
    {
        do
        {
            hasNews = false;
            await UpdateData(fromShieldsPopup: false);
        }
        while (hasNews && !isExplaining && hold is null && this.IsPresent());
    }

    void LeaveWithoutData(Exception error)
    {
        ExceptionHandler.HandleException(error);
        if (Model.ClubWarData is not null)
            return;
        ToastManager.ShowLocalized("RequestError", ToastType.Error);
        LeaveOnceOnTop();
    }

    async Task SetTutorialDone()
    {
        try
        {
            await Model.SetTutorialDoneRPC();
        }
        catch (Exception error)
        {
            ExceptionHandler.HandleException(error);
        }
        finally
        {
            isExplaining = false;
            // The valley comes back all the same.
            if (this.IsPresent())
                TakeNews();
        }
    }

    void Deselect()
    {
        towerSelected = null;
        clubWarTowerController.DeselectAllTowers();
    }

    void ShowPurchase(long amount)
    {
        RewardGainedAnimationManager.Animate(new AnimationParams(), default, new CustomRewardAnimationParams
        {
            RewardId = SwordId, Amount = amount, Sprite = SwordIcon, Target = swords.Transform,
        }).Forget();
        Deselect();
    }

    void BuySwordsInternal(bool fromTowerClick) =>
        NavigationSystem.EnqueueNavigation(NewPlinkoCurrencyPopupViewController.SceneName, new CurrencyPopupViewContext
        {
            PurchasableAndSpriteArray = CurrencyPopupViewContext.OffersOf("ClubWarSword", SwordId, swordBuyControllers),
            EventExpirationDate = DataModel.WarEndBattlesDate,
            LocalizedTitle = (fromTowerClick ? "cw_buy_popup_title2" : "cw_buy_popup_title1").GetLocalization(),
            LocalizedFooter = "cw_buy_popup_footer".GetLocalization(),
            CustomExpirationDateLocalization = ClubWarTowerTimerController.WarWillEndIn.GetLocalization(),
            CustomTemplate = getMorePurchaseTemplate,
            AfterPurchaseNavigationSceneName = SceneName,
            Feature = Analytics.Feature.MedievalWar,
        });
}
