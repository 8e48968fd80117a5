using Harbinet.Economy;

namespace Harbinet.Home;

/// <summary>Offers an info's gift. It is shown only once, so a player who leaves gets the gift too, without the unwrapping.</summary>
public sealed class GiftPopupController : PopupSceneController
{
    bool isTaken;

    public GiftPopupController() => backBehaviour = BackBehaviour.Custom;

    public void Unwrap() => Redeem(static rewards =>
    {
        if (new PrizeContainer(rewards).Prizes is [var prize, ..])
            ServiceLocator.NavigationSystem.EnqueueNavigation(GiftOpeningSceneController.SceneName,
                new GiftOpeningSceneContext(prize.Sprite, prize.Amount));
    });

    public override BackButtonData GetBackCustomData()
    {
        Redeem(null);
        return new BackButtonData(BackBehaviour.Default, HomePanelController.SceneName);
    }

    void Redeem(Action<RewardAmount[]>? show)
    {
        if (isTaken || _baseContext is not InfoPopupContext { Info: var gift })
            return;
        var input = new FreeGift_RedeemEventDataInput { giftReason = gift.prize_reason, giftVgId = gift.vg_prize };
        PrizeClaim.Send(this, input, (FreeGift_RedeemEventDataOutput answer) =>
        {
            isTaken = true;
            show?.Invoke(answer.rewards);
        });
    }
}

[Scene("WelcomeGiftPopup")]
sealed class WelcomeGiftPopupScene : PopupScene<GiftPopupController>
{
    protected override PopupShape? Shape => PopupShape.OfHeight(920);

    protected override void SetUp(GiftPopupController popup) => popup.maintainPrevious = true;

    protected override Element Content(GiftPopupController popup) => PopupPanel("gift_welcome_title".GetLocalization(), popup.Close, false,
        FramedPicture("home/news-gift").Top(430, 104, 56),
        NoticeText("gift_welcome_description".GetLocalization()).Fill(72, 196, 72, 548),
        SunButton("gift_unwrap".GetLocalization(), popup.Unwrap).Named("unwrap").Bottom(126, 52, 56));
}
