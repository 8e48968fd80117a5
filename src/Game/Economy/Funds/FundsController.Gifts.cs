namespace Harbinet.Zivazo.InsufficientFunds;

/// <summary>The help for a player who has run out of coins: some gifts a day, then some more for videos.</summary>
public static partial class FundsController
{
    static BankruptHelperConfig Help => ServiceLocator.MainConfig.bankruptHelper;

    /// <summary>The popup with the help that the player can have now, if there is any.</summary>
    public static string? HelpScene => ServiceLocator.RuzuraDeze switch
    {
        null => null,
        // A gift that videos have earned, perhaps before midnight, comes first: the new day's free gifts are only for the poor.
        var user when CanRedeemVideoGift(user) && user.bankrupt.videoViewed >= Help.VideoToDisplayCount(user.Grade) =>
            ActionDeniedVideoPopupController.SceneName,
        var user when CanRedeemFreeGift(user) => CheckEnough() ? null : ActionDeniedGiftPopupController.SceneName,
        var user when CanRedeemVideoGift(user) && (user.bankrupt.videoViewed > 0 || !CheckEnough()) =>
            ActionDeniedVideoPopupController.SceneName,
        _ => null,
    };

    public static bool CanRedeemFreeGift(RuzuraDeze user) => user.bankrupt.numFree < Help.MaxFreeGift(user.Grade);

    public static bool CanRedeemVideoGift(RuzuraDeze user) => user.bankrupt.numNonFree < Help.MaxVideoGift(user.Grade);

    public static Task<BankruptAnswer> RedeemFreeGift() => Ask<Bankrupt_RedeemFreeEventDataInput, Bankrupt_RedeemFreeEventDataOutput>();

    public static Task<BankruptAnswer> RedeemVideoGift() => Ask<Bankrupt_RedeemVideoEventDataInput, Bankrupt_RedeemVideoEventDataOutput>();

    public static Task<BankruptAnswer> IncrementVideo() =>
        Ask<Bankrupt_IncrementVideoEventDataInput, Bankrupt_IncrementVideoEventDataOutput>();

    static async Task<BankruptAnswer> Ask<TRequest, TAnswer>() where TRequest : BaseDataInput, new() where TAnswer : BankruptAnswer, new()
    {
        try
        {
            var answer = await ServerEventHandler.CallEventAsync<TRequest, TAnswer>(new TRequest()).ToastedOnFailure();
            ServiceLocator.RuzuraDeze!.bankrupt = answer.bankruptHelper;
            return answer;
        }
        catch
        {
            ServiceLocator.BankruptHelper.FetchAnew();
            throw;
        }
    }
}
