using Harbinet.Analytics;
using Harbinet.Analytics.Events;
using Harbinet.Foundation;
using Harbinet.TowerClubWar.Server;

namespace Harbinet.ClubWarTower.V2;

/// <summary>What the player does in the war. A call that fails changes nothing here, and its task fails with it.</summary>
public sealed partial class ClubWarDataModel
{
    public const string PersonalGoalsAnalyticsId = "medieval_war_personal_goals";
    public const string TowerClubWarAnalyticsId = "medieval_war";

    const string RaceDonation = "horseRace.donation";

    Task<RedeemTowerClubWarPrizeResponse>? _redeemWarTask;

    public async Task GetDataRPC(bool showBlackOverlay)
    {
        using var overlay = showBlackOverlay ? BlackOverlayLoadingComponent.Show() : null;
        Keep(await GetDataRpcTask());
    }

    /// <param name="amount">The swords to throw.</param>
    /// <returns>What the goals have paid that these swords reached.</returns>
    public async Task<RewardAmount[]> AttackTowerRPC(int towerIndex, int amount)
    {
        var before = ClubWarData?.personalGoals;
        var (minimum, isEligible) = Eligibility(before);
        var redeemed = before?.goals.Count(static goal => goal.redeemed) ?? 0;
        using var overlay = BlackOverlayLoadingComponent.Show();
        var answer = await Client.RpcAsync<ClubWarAttack, ClubWarDataWithRewards>(V2.ClubWarData.AttackTowerCall, new(towerIndex, amount));
        Keep(answer);
        foreach (var (i, goal) in (answer.personalGoals?.goals ?? []).Skip(redeemed).Where(static goal => goal.redeemed).Index())
            SendRaceFeedAnalyticFromAutoDonation(goal.rewards, redeemed + i);
        // The horse may have reached a goal, which the home tells of before the race is loaded again.
        ServiceLocator.HorseRaceGoalsDataGetter.AddTemporaryScore((int)DonationIn(answer.rewards));
        ClubWarDataGetter.SendEndAttackAnalytics(TowerClubBattleResult.Won, amount,
            [.. answer.subScores.Select(static score => new TowerClubWarSubScore(score))], answer.TransactionDelta,
            $"tower_{towerIndex}", answer.clubWarScore, answer.enemyWarScore, answer.MatchId, Feature.MedievalWar, minimum, isEligible);
        return answer.rewards;
    }

    public async Task<TowerClubWarShieldsPurchaseResponse> BuyShieldsRpc()
    {
        using var overlay = BlackOverlayLoadingComponent.Show();
        var answer = await Client.RpcAsync<ClubWarDataWithRewards>(V2.ClubWarData.PurchaseShieldsCall);
        Keep(answer);
        var (minimum, isEligible) = Eligibility(answer.personalGoals);
        ClubWarDataGetter.SendShieldsPurchasedAnalytics(
            answer.shieldsAdded, answer.TransactionDelta, answer.subScores, answer.clubWarScore,
            answer.enemyWarScore, answer.MatchId, Feature.MedievalWar, minimum, isEligible);
        return new(answer.shieldsAdded);
    }

    /// <summary>Whoever asks while the call is under way shares it. After a failure, and in the next war, it is made again.</summary>
    public Task<RedeemTowerClubWarPrizeResponse> RedeemWarPrizeRpc() =>
        _redeemWarTask is { IsCompleted: false } running ? running : _redeemWarTask = RedeemWarPrizeRpcInternal();

    public async Task SetMatchmakingSeenRpc() => Keep(await Client.RpcAsync<ClubWarData>(V2.ClubWarData.SetMatchmakingSeenCall));

    public async Task SetTutorialDoneRPC()
    {
        using var overlay = BlackOverlayLoadingComponent.Show();
        Keep(await Client.RpcAsync<ClubWarData>(V2.ClubWarData.SetTutorialDoneCall));
    }

    /// <summary>The server needn't know.</summary>
    public Task SetLastBattleUpdateSeen()
    {
        ClubWarData?.parsedLastBattleResult = TowerClubBattleResult.Unchanged;
        return Task.CompletedTask;
    }

    async Task<RedeemTowerClubWarPrizeResponse> RedeemWarPrizeRpcInternal()
    {
        using var overlay = BlackOverlayLoadingComponent.Show();
        var answer = await Client.RpcAsync<ClubWarDataWithRewards>(V2.ClubWarData.RedeemWarPrizeCall);
        if (ClubWarData is { } held)
        {
            var outcome = held.clubWarScore.CompareTo(held.enemyWarScore) switch
            {
                > 0 => ClubwarEndwar_Outcome.won,
                0 => ClubwarEndwar_Outcome.draw,
                _ => ClubwarEndwar_Outcome.lost,
            };
            var (minimum, isEligible) = Eligibility(held.personalGoals);
            ClubWarDataGetter.SendEndWarAnalytics(
                outcome, held.subScores, held.clubWarScore, held.enemyWarScore, held.MatchId, Feature.MedievalWar, minimum, isEligible);
            SendRaceFeedAnalyticFromAutoDonation(CanRedeem, answer);
        }

        Keep(answer);
        return new(true, answer.rewards);
    }

    /// <summary>The first goal is what the chest asks for.</summary>
    static (int Minimum, bool IsReached) Eligibility(TowerClubWarPersonalGoals? goals)
    {
        var minimum = goals?.goals is [var first, ..] ? first.thresholdScore : 0;
        return (minimum, goals?.score >= minimum);
    }

    static long DonationIn(RewardAmount[] rewards) =>
        rewards.Where(static reward => reward.id == RaceDonation).Sum(static reward => reward.amount);

    static void SendRaceFeedAnalyticFromAutoDonation(RewardAmount[] rewards, int prizeCounter)
    {
        var (donation, ingredient) = (DonationIn(rewards), ServiceLocator.RaceManager.KnownIngredient);
        ClubWarDataGetter.SendPersonalGoalsAnalytics(
            $"goal_prize_{prizeCounter}", PersonalGoalsAnalyticsId, TransactionCtx.GetWith((ingredient, donation)), Feature.MedievalWar);
        SendRaceFeedAnalyticFromAutoDonation(ingredient, donation);
    }

    void SendRaceFeedAnalyticFromAutoDonation(bool canRedeem, ClubWarDataWithRewards answer)
    {
        var (donation, ingredient) = (DonationIn(answer.rewards), ServiceLocator.RaceManager.KnownIngredient);
        ClubWarDataGetter.SendWarPrizeAnalytics(
            canRedeem, TowerClubWarAnalyticsId, (answer.TransactionDelta ?? new()).With(ingredient, donation), ClubWarData?.MatchId ?? "",
            Feature.MedievalWar);
        SendRaceFeedAnalyticFromAutoDonation(ingredient, donation);
    }

    static void SendRaceFeedAnalyticFromAutoDonation(string ingredient, long donation)
    {
        const int dateLength = 10;
        if (donation < 1 || User is not { HorseRaceSlot: { Length: >= dateLength } slot } user)
            return;
        ServiceLocator.Analytics.SendEvent(
            MetagameTransaction.GetWith(
                ingredient, -donation, $"auto_week_{slot[..dateLength]}", "reindeer_competition",
                $"{user.UserId}_{DateTimeUtils.ConvertDateToString(Now, "yyyyMMddHHmmssfff")}"),
            Feature.MedievalWar, TransactionCtx.GetWith((ingredient, -donation)));
    }
}

static class ClubWarAnswers
{
    extension(ClubWarDataWithRewards answer)
    {
        public TransactionCtx? TransactionDelta => answer.transactionDelta is { } delta ? RecordJson.Convert<TransactionCtx>(delta) : null;
    }
}
