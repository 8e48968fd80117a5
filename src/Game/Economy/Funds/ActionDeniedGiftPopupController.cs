using Harbinet.Analytics;
using Harbinet.Analytics.Events;
using Harbinet.Home;
using Harbinet.NewHome;

namespace Harbinet.Zivazo.InsufficientFunds;

/// <summary>Hands over a gift of coins, and stays until they have reached the counter.</summary>
public class ActionDeniedGiftPopupController : PopupSceneController
{
    public const string SceneName = "ActionDeniedGiftPopup";

    const float BarTime = 4.5f;
    const float CelebrationTime = 5;

    public Image gift = null!;
    public TextLabel amount = null!;
    public Button redeemButton = null!;
    public Confetti confetti = null!;

    bool _redeemed;
    bool hasFailed;

    /// <summary>From the press until the popup goes.</summary>
    protected bool Redeeming { get; private set; }

    protected static RuzuraDeze User => ServiceLocator.RuzuraDeze!;

    protected static BankruptHelperConfig Config => ServiceLocator.MainConfig.bankruptHelper;

    protected virtual bool CanRedeem => FundsController.CanRedeemFreeGift(User);

    protected virtual string PrizeName => Config.nonVideoVg;

    protected virtual string AnalyticsId => $"bankrupt_free_{User.bankrupt.numFree}";

    /// <summary>A gift is there to be taken, unless it can't be had.</summary>
    protected virtual bool MayLeave => hasFailed || !CanRedeem;

    public override BackButtonData GetBackCustomData() =>
        new(_redeemed || !Redeeming && MayLeave ? BackBehaviour.Default : BackBehaviour.Blocked, HomePanelController.SceneName);

    public void OnRedeemPressed()
    {
        if (CanRedeem && !Redeeming)
            Redeem().Forget();
    }

    protected virtual Task<BankruptAnswer> RedeemPromise() => FundsController.RedeemFreeGift();

    protected override void OnStart()
    {
        var coins = Array.Find(ServiceLocator.MainConfig.prizes, prize => prize.ConfigName == PrizeName)?.prizes
            .Where(reward => reward.id == Consts.CurrencyCoins).Sum(reward => reward.amount) ?? 0;
        amount.Text = $"{Consts.coinSpriteRichText} +{CoreEngineFormatter.FormatNumber(coins)}";
    }

    /// <summary>A failure has been shown to the player by the call.</summary>
    async Task Redeem()
    {
        var (prizeId, gains) = (AnalyticsId, ServiceLocator.CgaController);
        (Redeeming, redeemButton.Interactable, gains.Wait) = (true, false, true);
        try
        {
            var answer = await RedeemPromise();
            ServiceLocator.Analytics.SendEvent(PrizeRedeem.GetWith(prizeId, "bankrupt_video"), Feature.Bankrupt, answer.TransactionDelta);
            UserInfoBarComponent.SetVisibilityWithDuration(UserInfoBarComponent.InfoBarVisibility.OnlyCurrency, BarTime);
        }
        catch
        {
            (Redeeming, hasFailed) = (false, true);
            redeemButton.OrNull()?.Interactable = true;
            throw;
        }
        finally
        {
            gains.Wait = false;
        }

        if (!IsDestroyed)
            await Celebrate();
    }

    async Task Celebrate()
    {
        gift.Sprite = Sprites.Get("chests/gift-big-open");
        gift.Transform.TweenPunchScale(new Vector3(0.2f), 0.5f, 4);
        confetti.Burst(50, 900);
        FXController.Instance?.PlaySound(SoundId.winningDeclaration);
        await Frames.Delay(CelebrationTime, this);
        _redeemed = true;
        Close();
    }
}
