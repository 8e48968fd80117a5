using Harbinet.Analytics;
using Harbinet.Analytics.Events;
using Harbinet.Competition;
using Harbinet.Players;
using Harbinet.Sorvel.Purchasing;
using Harbinet.Tournament;

namespace Zivazo;

public sealed partial class UserManager
{
    public void StarterPack(Action? finallyCallback) => ServerEventHandler.GetEvent<StarterPackEventDataInput, StarterPackEventDataOutput>()
        .Then(static answer => ReportChest("Starter Pack", Feature.FTUE, answer))
        .Always(finallyCallback)
        .Send(new());

    public void ConsumeChest(int division, Action<ReceivedCollectiblesContainer?>? callback) =>
        ServerEventHandler.GetEvent<ConsumeChestEventDataInput, ConsumeChestEventDataOutput>()
            .Then(answer => ReportChest($"{division}", Feature.Store, answer))
            .Then(answer => callback?.Invoke(answer.Collectibles))
            .Send(new() { league = division });

    public void ReduceChestTime(Action<bool>? callback) => BuyShorterWait(callback).Forget();

    /// <summary>What matters of the answer are the parts that any answer may carry.</summary>
    public void GetExtractedPrizes(Action? callback) =>
        ServerEventHandler.GetEvent<GetExtractedPrizesEventDataInput, GetExtractedPrizesEventDataOutput>()
            .Then(_ => callback?.Invoke())
            .Send(new());

    public void GetTournaments(Action<List<TournamentData>>? callback, Action? finallyCallback) => AfterFormerResult(
        () => ServerEventHandler.GetEvent<GetTournamentsEventDataInput, GetTournamentsEventDataOutput>()
            .ShowBlackOverlay(false)
            .Then(static answer => TournamentManager.ShowInCabinet(answer.Trophies))
            .Then(answer => callback?.Invoke([.. answer.Tournaments]))
            .Always(finallyCallback)
            .Send(new() { device = ServiceLocator.DeviceDetails.DeviceId }),
        error =>
        {
            CallFailures.Tell(error);
            finallyCallback?.Invoke();
        }).Forget();

    public void GetTournament(string tournamentId, Action<PlayerTournament?>? callback) => AfterFormerResult(
        () => ServerEventHandler.GetEvent<GetTournamentEventDataInput, GetTournamentEventDataOutput>()
            .Then(answer => callback?.Invoke(answer.TournamentData))
            .Send(new() { TournamentId = tournamentId, device = ServiceLocator.DeviceDetails.DeviceId })).Forget();

    public void AcceptReferral(string referrerId, Action<bool>? callback, Action<Exception>? errorCallback)
    {
        Log.Info("ACCEPT REFERRAL");
        ServerEventHandler.GetEvent<Referral_AcceptEventDataInput, Referral_AcceptEventDataOutput>()
            .Then(answer => callback?.Invoke(answer.ReferralAccepted))
            .Catch(errorCallback)
            .Send(new() { referrerId = referrerId });
    }

    public void CheckNewReferrals(Action<bool, List<string>>? callback)
    {
        Log.Info("CHECK REFERRAL REWARDS");
        ServerEventHandler.GetEvent<Referral_QueryEventDataInput, Referral_QueryEventDataOutput>()
            .ShowBlackOverlay(false)
            .Then(answer => callback?.Invoke(answer.NeedsRewarding, answer.Referrees))
            .Send(new());
    }

    public void GetHBIDPlayers(string deviceId, Action<List<RuzuraDeze>>? callback) =>
        ServerEventHandler.GetEvent<GetHBIDPlayersEventDataInput, GetHBIDPlayersEventDataOutput>()
            .Then(answer => callback?.Invoke(answer.players))
            .Send(new() { deviceId = deviceId });

    public Task ReportUser(string reportedId, string reason, Action<string> callback, Action? finallyCallback)
    {
        if (ReportRequest.TypeOf(reason) is { } type)
            return Attempt(() => Report(type), finallyCallback);
        ExceptionHandler.HandleException(new ArgumentException($"Invalid report type '{reason}'"));
        finallyCallback?.Invoke();
        return Task.CompletedTask;

        async Task Report(ReportType known)
        {
            var answer = await ServiceLocator.BanSystemDataModel.ReportUser(reportedId, known);
            callback(!answer.Success ? answer.ReasonLocId : Harbinet.Support.BanSystemDataModel.ThanksForReport);
        }
    }

    static void ReportChest(string name, Feature feature, BaseDataOutput answer) =>
        ServiceLocator.Analytics.SendEvent(PrizeRedeem.GetWith($"chest_{name}", "chest"), feature, answer.TransactionDelta);

    static async Task BuyShorterWait(Action<bool>? callback)
    {
        var store = Services.Get<ISorvelPurchasing>();
        var isBought = false;
        try
        {
            isBought =
                (await store.Purchase(store.GetPurchasableCached("freeChestShortenDuration"), "freeChest")).transactionResult.success;
        }
        finally
        {
            callback?.Invoke(isBought);
        }
    }
}

public sealed class GetHBIDPlayersEventDataOutput : BaseDataOutput
{
    public List<RuzuraDeze> players = [];
}
