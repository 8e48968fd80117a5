using Harbinet.Analytics.Events;
using Harbinet.Economy;
using Harbinet.NewHome.RedeemChestPanel;

namespace Harbinet.Support;

/// <summary>Keeps the server's latest word on asking the player for a rating, and tells it what came of that.</summary>
public sealed class RateUsV2DataModel : BaseNotificationListener<RateUsV2Notification>
{
    public RateUsV2DataModel() => autoInit = false;

    public RateUsV2Notification? LastNotification { get; private set; }

    public bool isRedeeming { get; private set; }

    /// <summary>Whether analytics have heard of the present prompt.</summary>
    public bool isAnalyticSent { get; private set; }

    /// <summary>Whether the server has heard the player's answer to the present prompt.</summary>
    public bool isActionRegistered { get; private set; }

    public bool NewFlowEnabled => ServiceLocator.MainConfig.rateUsV2Config.enabled;

    protected override NotificationCodeId NotificationId => NotificationCodeId.RateUs;

    public void Initialize(RateUsV2Notification? rate)
    {
        InitializeNotificationListener();
        isRedeeming = false;
        SetData(rate);
    }

    /// <param name="sceneName">Where a gift leads afterwards.</param>
    public void GoToPopup(string sceneName) => ServiceLocator.NavigationSystem.EnqueueNavigation(
        RateUsV2PopupSceneController.SceneName, new RateUsV2SceneContext(LastNotification!, sceneName, registerUserAction: true));

    /// <param name="sceneName">Where the gift's chest leads.</param>
    public void GoToRedeem(string sceneName)
    {
        if (isRedeeming)
            return;
        isRedeeming = true;
        PrizeClaim.Run(this, Redeem, answer =>
        {
            var chest = new ChestDataConfig
            {
                containerType = ContainerType.Chest, animatorType = ChestBundleData.AnimatorType.Redeem,
                type = ChestBundleData.ChestType.Store,
            };
            ServiceLocator.NavigationSystem.EnqueueNavigation(ChestV2Context.SceneName,
                new ChestV2Context(chest, new PrizeContainer(answer.rewards)) { AfterRedeemDestSceneName = sceneName });
        });
    }

    /// <param name="starAmount">0: the player doesn't want to vote.</param>
    public async Task RegisterUserAction(int starAmount)
    {
        var answer = await ServerEventHandler.CallEventAsync<RegisterActionRequest, RegisterActionResponse>(new(starAmount));
        LastNotification = answer.nextState;
        isActionRegistered = true;
        Log.Info($"[RATING] user vote response. Next state: {LastNotification}");
    }

    public void SendAnalytic(int rating, GlobalRating_RatingType type, string? triggerId)
    {
        ServiceLocator.Analytics.SendEvent(GlobalRating.GetWith(rating, type, triggerId ?? ""));
        isAnalyticSent = true;
    }

    protected override void ProcessNotification(RateUsV2Notification notification) => SetData(notification);

    // What was told of an earlier prompt says nothing of the next.
    void SetData(RateUsV2Notification? rate) => (LastNotification, isAnalyticSent, isActionRegistered) = (rate, false, false);

    async Task<RedeemResponse> Redeem()
    {
        try
        {
            var answer = await ServerEventHandler.CallEventAsync<RedeemRequest, RedeemResponse>(new());
            LastNotification = answer.nextState;
            Log.Info(
                $"[RATING] redeem response. Next state: {LastNotification} rewards: {string.Join(", ", answer.rewards.AsEnumerable())}");
            return answer;
        }
        finally
        {
            isRedeeming = false;
        }
    }
}

/// <param name="notification">Its state picks the popup's first step.</param>
/// <param name="destinationScene">Where the gift's chest leads.</param>
/// <param name="registerUserAction">Whether the server hears what the player does.</param>
public sealed class RateUsV2SceneContext(RateUsV2Notification notification, string destinationScene, bool registerUserAction)
    : ISceneContext
{
    public RateUsV2Notification Notification => notification;

    public string DestinationScene => destinationScene;

    public bool RegisterUserAction => registerUserAction;

    /// <summary>The player likes the game, and isn't asked again after another popup has covered this one.</summary>
    public bool IsLiked { get; set; }
}
