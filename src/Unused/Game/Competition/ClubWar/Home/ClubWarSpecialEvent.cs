using Harbinet.Home;
using Harbinet.TowerClubWar.Server;

namespace Harbinet.ClubWarTower;

/// <summary>The older war as an event. The home has <see cref="ClubWarV2SpecialEvent"/> instead.</summary>
public sealed class ClubWarSpecialEvent : BaseSpecialEvent
{
    public Sprite timerSprite = Sprites.Get("ui/pill-dark");
    public Sprite homeDefaultSprite = Sprites.Get("war/event-button"), eventSectionDefaultSprite = Sprites.Get("war/event-card");
    public Sprite homeShadowSprite = Sprites.Get("war/event-button"), eventSectionShadowSprite = Sprites.Get("war/event-card");
    public ClubWarDataGetter clubWarDataGetter = ServiceLocator.TowerClubWarDataGetter;

    public override ZivazoEventType EventType => ZivazoEventType.ClubWar;
    public override DateTimeInterval VisibilityInterval => clubWarDataGetter.CampaignVisibilityInterval;
    public override DateTimeInterval PlayableInterval => clubWarDataGetter.CampaignPlayabilityInterval;
    public override bool CanBuyCouponDuringEvent => clubWarDataGetter.CanBuyCoupon;
    public override Sprite? ButtonSprite => IsByNight ? homeShadowSprite : homeDefaultSprite;
    public override Sprite? EventSectionSprite => IsByNight ? eventSectionShadowSprite : eventSectionDefaultSprite;
    public override Sprite? TimerSprite => timerSprite;
    public override string EventTitleKey => IsByNight ? "fun_section_shadow_war_title" : "fun_section_war_title";
    public override string EventStartInfoPopupDescriptionLocKey => IsByNight ? "new_event_popup_shadowwar" : "new_event_popup_clubwar";

    public override bool IsAvailable
    {
        get
        {
            clubWarDataGetter.RefreshStateIfNecessary(null);
            return State switch
            {
                ClubWarCampaignState.NotInitialized or ClubWarCampaignState.Closed => false,
                ClubWarCampaignState.ConcludedButVisible => clubWarDataGetter.WarState == ClubWarState.ConcludedAndRedeemable,
                _ => true,
            };
        }
    }

    public override bool ConcludedButRedeemable => State switch
    {
        ClubWarCampaignState.ConcludedButVisible => clubWarDataGetter.WarState == ClubWarState.ConcludedAndRedeemable,
        ClubWarCampaignState.Running =>
            clubWarDataGetter.CampaignLastWarEndDate < NowProvider.UtcNow && NowProvider.UtcNow < clubWarDataGetter.CampaignEventEndDate,
        _ => false,
    };

    /// <summary>Prizes that wait to be taken.</summary>
    public override int Notifications => !IsAvailable || clubWarDataGetter.PersonalGoalsSteps.Count == 0 ? 0
        : clubWarDataGetter.PersonalGoalsSteps.Count(step =>
            clubWarDataGetter.IsPrizeAvailable(step) && !clubWarDataGetter.HasRedeemedPrize(step))
            + (clubWarDataGetter.CanRedeem ? 1 : 0);

    bool IsByNight => clubWarDataGetter.IsShadowWarEnabled;

    ClubWarCampaignState State => clubWarDataGetter.CampaignState;

    public override void OnClick() => OpenIfBegun(Open);

    protected override TableSpecialReward? GetSpecialRewardForTableInternal(GameTable table) => null;

    void Open()
    {
        var findClub = IsByNight ? ClubWarTowerNotInClubController.ShadowSceneName : ClubWarTowerNotInClubController.SceneName;
        var scene = ServiceLocator.ClubManager.clubData is null ? findClub : State switch
        {
            ClubWarCampaignState.RequiresClub => findClub,
            ClubWarCampaignState.RequiresTutorial => ClubWarTowerTutorialController.SceneName,
            ClubWarCampaignState.RequiresShadowTutorial => ClubWarTowerTutorialController.ShadowSceneName,
            ClubWarCampaignState.MatchmakingUnavailable or ClubWarCampaignState.Running or ClubWarCampaignState.ConcludedButVisible =>
                IsByNight ? TowerWarScene.ShadowSceneName : clubWarDataGetter.MainPanelSceneName,
            _ => null,
        };
        Log.Info($"[Event] {nameof(ClubWarSpecialEvent)}, state: {State}, scene {scene}");
        if (scene is not null)
            ServiceLocator.NavigationSystem.NavigateImmediate(
                scene, scene == findClub ? new ClubWarSceneContext { DataModel = clubWarDataGetter } : null);
    }
}
