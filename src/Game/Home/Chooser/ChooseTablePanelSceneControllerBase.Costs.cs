using Harbinet.Ads;
using Harbinet.Sorvel.Offers;
using Harbinet.Sorvel.Purchasing;
using Harbinet.Store;
using Harbinet.Zivazo.InsufficientFunds;
using Zivazo.StoreV2;

namespace Harbinet.Home;

// The way from a tap on a card to the waiting room: multiplier, video or funds.
public abstract partial class ChooseTablePanelSceneControllerBase
{
    const string VideoPrefix = "video.";
    const string DayFormat = "yyyy-MM-dd";

    VideoRewardButton? video;

    static INavigationSystem Navigation => ServiceLocator.NavigationSystem;

    static PersistentString LastTimeShown => new($"[{ServiceLocator.UserId}] AdvOffer.lastTimeShown", "");

    public void ChooseTable(ChooseTableButtonController button, bool contributesToPlinko, string specialEventId)
    {
        // A second tap while the first one is being carried out must not queue a second popup.
        if (!Navigation.IsNavigationQueueEmpty)
            return;
        var table = button.Table;
        if (!table.HasStateFeature(TableStateFeature.Unlocked))
            button.OnButtonLockedClicked();
        else if (MultiplierFeatureBlocker.IsMultiplierEnabled(table))
            Navigation.EnqueueNavigation(
                ChooseMultiplierPopupScene.SceneName, new ChooseMultiplierSceneContext(table, CheckTableCost, contributesToPlinko));
        else
            CheckTableCost(table, new WaitingRoomSceneContext(true) { GameTable = table });
    }

    public void CheckTableCost(GameTable table, WaitingRoomSceneContext context)
    {
        var user = ServiceLocator.RuzuraDeze!;
        var multiplier = user.IsNextMatchDoubled ? user.NextMatchCoinsBoosterData : 1;
        if (Array.Find(table.AllCosts, static cost => cost.IsVideo()) is { amount: > 0 } videoCost)
        {
            context.matchType = MatchType.ADV;
            if (ServiceLocator.ExpressTicketDataModel.HasExpressTicket)
                PlayWithVideo(table, context, multiplier, videoCost);
            else
                CheckAdvTableOffer(table, context, multiplier, videoCost);
            return;
        }

        if (FundsController.ShouldShowNotEnoughCurrenciesPopup(table, SceneObject.Scene.Name, context.SelectedMultiplier, multiplier))
            return;
        if (table.HasGameFeature(TableGameFeature.Offline))
            PlayOffline(table, context);
        else
            GoToWaitingRoom(table, context, multiplier);
    }

    static void PlayOffline(GameTable table, WaitingRoomSceneContext context) =>
        Navigation.EnqueueNavigation(MatchSceneController.SceneName,
            new MatchSceneContext("", isChooseTableMatch: true)
            {
                matchType = MatchType.BOT, table = table, gameConfig = ServiceLocator.GameConfig,
                tableMultiplier = context.SelectedMultiplier,
            });

    void GoToWaitingRoom(GameTable table, WaitingRoomSceneContext context, float multiplier)
    {
        context.coinsMultiplier = (table.HasX2Enabled() ? multiplier : 1)
            + (context.matchType == MatchType.NORMAL ? ServiceLocator.ShortEventDataGetter.FireBonus : 0);
        HideChangeModePanel(0);
        // Queued: a video or an offer has been paid with, and may still be closing.
        Navigation.EnqueueNavigation(WaitingRoomPanelSceneController.SceneName, context);
    }

    void PlayWithVideo(GameTable table, WaitingRoomSceneContext context, float multiplier, PaymentAmount videoCost)
    {
        context.hasSkippedVideo = ServiceLocator.ExpressTicketDataModel.HasExpressTicket;
        Destroy(video);
        video = SceneObject.AddComponent<VideoRewardButton>(static it => (it.videoType, it.CanShowOffer) = (VideoType.Custom, false));
        video.VideoCompleted += () => GoToWaitingRoom(table, context, multiplier);
        video.ShowAdv(videoCost.id.Replace(VideoPrefix, ""));
    }

    /// <summary>Before the video, the offer that lets the player do without it.</summary>
    void CheckAdvTableOffer(GameTable table, WaitingRoomSceneContext context, float multiplier, PaymentAmount videoCost)
    {
        var now = ServiceLocator.NowProvider.UtcNow;
        var shown = LastTimeShown;
        var offer = Services.Get<ISorvelPurchasing>().GetContainersCached(["Adv_Table"]).FirstOrDefault(container => container.IsOnSale());
        if (offer?.GetProperties<TimedOfferData>() is not { } rules
            || shown.Value != "" && now - DateTimeUtils.ParseStringToDate(shown.Value, "O") < rules.TimeShowDistance)
        {
            PlayWithVideo(table, context, multiplier, videoCost);
            return;
        }

        shown.Value = DateTimeUtils.ConvertDateToString(now, DayFormat);
        Navigation.EnqueueNavigation(CloseOfferPopup.SceneName, new HomeOfferSceneContext(offer,
            OnRefuse: () => PlayWithVideo(table, context, multiplier, videoCost),
            OnPurchaseComplete: () => GoToWaitingRoom(table, context, multiplier)));
    }
}
