using Harbinet.ClubWarTower.V2;
using Harbinet.Home;
using Harbinet.TowerClubWar.Server;
using R3;

namespace Harbinet.ClubWarTower;

/// <summary>The club war among the home's events. It also tells the tables which swords they bring.</summary>
public sealed class ClubWarV2SpecialEvent : BaseSpecialEvent
{
    static readonly DateTimeInterval DefaultInterval = new(DateTimeInterval.SafeMinValue, DateTimeInterval.SafeMinValue);

    /// <summary>The server's clock may run a moment behind, and then still answers what is over.</summary>
    static readonly TimeSpan LeastPause = TimeSpan.FromSeconds(5);

    public Sprite timerSprite = Sprites.Get("ui/pill-dark");
    public Sprite homeDefaultSprite = Sprites.Get("war/event-button"), eventSectionDefaultSprite = Sprites.Get("war/event-card");
    public Sprite swordSprite = Sprites.Get("icons/war-sword"), multiplySwordIconSprite = Sprites.Get("icons/war-sword");

    IDisposable? following;
    DateTime asked;

    static ClubWarDataModel Model => ServiceLocator.ClubWarDataModel;

    static ClubWarData? Data => Model.ClubWarData;

    /// <summary>The event on the home; none before the home has been built.</summary>
    public static ClubWarV2SpecialEvent? OfHome =>
        SceneManager.Find(HomePanelController.SceneName)?.FindComponent<ClubWarV2SpecialEvent>(includeInactive: true);

    public override ZivazoEventType EventType => ZivazoEventType.ClubWar;
    public override DateTimeInterval VisibilityInterval => Data?.visibilityInterval ?? DefaultInterval;
    public override DateTimeInterval PlayableInterval => Data?.playabilityInterval ?? DefaultInterval;

    public override bool IsAvailable => Data is { } data && data.parsedCampaignState switch
    {
        ClubWarCampaignState.NotInitialized or ClubWarCampaignState.Closed => false,
        ClubWarCampaignState.ConcludedButVisible => data.parsedWarState == ClubWarState.ConcludedAndRedeemable,
        >= ClubWarCampaignState.VisibleButNotPlayable and <= ClubWarCampaignState.Running => true,
        var state => throw new ArgumentOutOfRangeException(nameof(ClubWarData), $"CampaignState: {state}"),
    };

    public override bool ConcludedButRedeemable => Data?.parsedCampaignState switch
    {
        ClubWarCampaignState.ConcludedButVisible => Model.CanRedeem && Data.parsedWarState == ClubWarState.ConcludedAndRedeemable,
        // The record may still be that of the war's last hours.
        ClubWarCampaignState.Running => PlayableInterval.To < NowProvider.UtcNow && NowProvider.UtcNow < VisibilityInterval.To,
        _ => false,
    };

    public override bool CanBuyCouponDuringEvent => Model.CanBuyCoupon;
    public override Sprite? ButtonSprite => homeDefaultSprite;
    public override Sprite? EventSectionSprite => eventSectionDefaultSprite;
    public override Sprite? TimerSprite => timerSprite;
    public override string[] Screens => [ClubWarTowerNotInClubController.SceneName, Model.MainPanelSceneName];
    public override int Notifications => Model.CanRedeem ? 1 : 0;
    public override string EventTitleKey => "club_war_panel_2_title";
    public override string EventStartInfoPopupDescriptionLocKey => "new_event_popup_clubwar";

    public override void OnClick() => OpenIfBegun(Open);

    public override void Reload()
    {
        // While the home is open, the stream follows the war's times.
        if (NowProvider.UtcNow < asked + LeastPause || NowProvider.UtcNow < VisibilityInterval.To)
            return;
        asked = NowProvider.UtcNow;
        Model.GetDataRPC(showBlackOverlay: false).Forget();
    }

    public override ChooseTableMultiplyIconData GetChooseTableMultiplyIconData() =>
        new(multiplySwordIconSprite, default, BalloonSystem.Orientation.Down, "club_war_swords");

    protected override TableSpecialReward? GetSpecialRewardForTableInternal(GameTable table)
    {
        if (!table.HasGameFeature(TableGameFeature.CWSwords) || !IsAvailable
            || !IsPlayable || ServiceLocator.RuzuraDeze is not { IsInClub: true }
            || Model.WarEndBattlesDate < NowProvider.UtcNow || table.TokenCost is not (> 0 and var tokens))
            return null;
        var swords = Model.Config.swordMatchRewardInfo;
        var (lose, win) = (MathF.Round(swords.lose * tokens), MathF.Round(swords.win * tokens));
        return lose == 0 && win == 0 ? null : new(swordSprite, lose == win ? $"{lose}" : $"{lose} - {win}", Explain);
    }

    protected override void OnEnable() => following = Model.GetObservableData(isLoadingVisible: false, startLoad: false)
        .Subscribe(_ => OnChanged(), ExceptionHandler.HandleException, static _ => { });

    protected override void OnDisable() => following?.Dispose();

    static void Open()
    {
        var (navigation, context) = (ServiceLocator.NavigationSystem, new ClubWarSceneContext { DataModel = Model });
        if (ServiceLocator.ClubManager.clubData is null)
        {
            navigation.NavigateImmediate(ClubWarTowerNotInClubController.SceneName, context);
            return;
        }

        Data?.ParseFields();
        switch (Model.CampaignState)
        {
            case ClubWarCampaignState.RequiresClub:
                navigation.NavigateImmediate(ClubWarTowerNotInClubController.SceneName, context);
                break;
            case not (ClubWarCampaignState.NotInitialized or ClubWarCampaignState.Closed):
                navigation.NavigateImmediate(Model.MainPanelSceneName);
                break;
        }
    }

    void Explain(GameTable table)
    {
        if (IsPlayable)
            ServiceLocator.NavigationSystem.EnqueueNavigation(
                ClubWarInfoSwordPopupController.SceneName, new GameTableCombinationDataContext { Table = table });
    }
}

sealed class ClubWarHome : IHomeFeature
{
    public void AddTo(HomeParts home) => home.AddResident<ClubWarV2SpecialEvent>();
}
