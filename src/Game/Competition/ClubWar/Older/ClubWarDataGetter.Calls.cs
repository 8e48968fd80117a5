using Harbinet.Analytics;
using Harbinet.Analytics.Events;
using Harbinet.Competition;

namespace Harbinet.TowerClubWar.Server;

/// <summary>What the player does in the war.</summary>
public sealed partial class ClubWarDataGetter
{
    public const string PersonalGoalsAnalyticsId = "club_war_personal_goals";
    public const string TowerClubWarAnalyticsId = "clubwar";

    string attackedTowerId = "";

    Feature AnalyticsFeature => IsShadowWarEnabled ? Feature.ShadowWar : Feature.ClubWar;

    /// <summary>The next match at the war's table attacks that tower.</summary>
    /// <param name="started">The server has noted it.</param>
    public void Attack(int towerIndex, TowerClubWarAttackOption option, Action? started = null)
    {
        if (HasData)
            ServerEventHandler.GetEvent<TowerClubWarModule_AttackTowerEventDataInput, TowerClubWarModule_AttackTowerEventDataOutput>()
                .Then(_ => ReportStart(towerIndex, option))
                .Then(_ => started?.Invoke())
                .Send(new(towerIndex, clubwarConfig.AttackOptions.IndexOf(option)));
    }

    public async Task<TowerClubWarShieldsPurchaseResponse> BuyShieldsRpc()
    {
        var answer = await ServerEventHandler
            .CallEventAsync<TowerClubWarModule_PurchaseShieldsEventDataInput, TowerClubWarModule_PurchaseShieldsEventDataOutput>(new());
        var bought = answer.Response ?? new([]);
        if (HasData && ResponseData is { } war)
        {
            war.AddShieldsForPlayer(ServiceLocator.UserId ?? "", bought.shieldsAdded);
            SendShieldsPurchasedAnalytics(bought.shieldsAdded, answer.TransactionDelta, war.subScores, war.clubWarScore, war.enemyWarScore,
                war.MatchId, AnalyticsFeature, clubwarConfig.minScoreForPrize, IsEligible);
        }

        return bought;
    }

    /// <param name="callback">Gets nothing after a failure.</param>
    public void RedeemGoalPrize(IGoalsStep? step, Action<RedeemPersonalGoalPrizeResponse?, ReceivedCollectiblesContainer> callback)
    {
        if (step is null || Data is null)
            return;
        ServerEventHandler.GetEvent<TowerClubWarModule_RedeemGoalPrizeEventDataInput, TowerClubWarModule_RedeemGoalPrizeEventDataOutput>()
            .Then(answer =>
            {
                if (answer.Response is { Successful: true } paid)
                    SendPersonalGoalsAnalytics(
                        $"goal_prize_{paid.StepIndex}", PersonalGoalsAnalyticsId, answer.TransactionDelta, AnalyticsFeature);
                callback(answer.Response, answer.Collectibles ?? new());
            })
            .Catch(_ => callback(null, new()))
            .Send(new() { ScoreThreshold = step.ScoreThreshold });
    }

    /// <inheritdoc cref="RedeemGoalPrize"/>
    public void RedeemAllAvailablePrizes(Action<RedeemAllAvailablePersonalGoalPrizesResponse?, ReceivedCollectiblesContainer> callback)
    {
        if (Data is null)
            return;
        ServerEventHandler.GetEvent<TowerClubWarModule_RedeemAllAvailableGoalPrizesEventDataInput, TowerClubWarModule_RedeemAllAvailableGoalPrizesEventDataOutput>()
            .Then(answer =>
            {
                foreach (var _ in answer.Response is { Successful: true } paid ? paid.GoalsRedeemed : [])
                    SendPersonalGoalsAnalytics(
                        "goal_prize_all_remaining", PersonalGoalsAnalyticsId, answer.TransactionDelta, AnalyticsFeature);
                callback(answer.Response, answer.Collectibles ?? new());
            })
            .Catch(_ => callback(null, new()))
            .Send(new());
    }

    public async Task<RedeemTowerClubWarPrizeResponse> RedeemWarPrizeRpc()
    {
        var answer = await ServerEventHandler
            .CallEventAsync<TowerClubWarModule_RedeemWarPrizeEventDataInput, TowerClubWarModule_RedeemWarPrizeEventDataOutput>(new());
        var prize = answer.Response ?? new();
        if (ResponseData is { } war && Enum.TryParse<TowerClubWarOutcome>(prize.outcome, out var outcome)
            && outcome != TowerClubWarOutcome.UnRedeemable)
            SendEndWarAnalytics(outcome switch
            {
                TowerClubWarOutcome.Won => ClubwarEndwar_Outcome.won,
                TowerClubWarOutcome.Lost => ClubwarEndwar_Outcome.lost,
                _ => ClubwarEndwar_Outcome.draw,
            }, war.subScores, war.clubWarScore, war.enemyWarScore, war.MatchId,
                AnalyticsFeature, clubwarConfig.minScoreForPrize, IsEligible);
        SendWarPrizeAnalytics(prize.successful, TowerClubWarAnalyticsId, answer.TransactionDelta, MatchId ?? "", AnalyticsFeature);
        await ReloadAsync();
        return prize;
    }

    public async Task SetMatchmakingSeenRpc()
    {
        ResponseData?.hasSeenMatchmaking = true;
        await ServerEventHandler.CallEventAsync<TowerClubWarModule_SetMatchmakingSeenEventDataInput, TowerClubWarModule_SetMatchmakingSeenEventDataOutput>(new());
        Reload();
    }

    public async Task SetLastBattleUpdateSeen()
    {
        if (!HasData || ResponseData is not { } war)
            return;
        var (result, towers) = (war.LastBattleResult, war.subScores.Select(static tower => new TowerClubWarSubScore(tower)).ToArray());
        war.SetLastBattleResultSeen();
        var answer = await ServerEventHandler.CallEventAsync<TowerClubWarModule_SetLastBattleUpdateSeenEventDataInput, TowerClubWarModule_SetLastBattleUpdateSeenEventDataOutput>(new());
        SendEndAttackAnalytics(
            result, towers.Sum(static tower => tower.LastBattleTotalScore), towers, answer.TransactionDelta, attackedTowerId,
            war.clubWarScore, war.enemyWarScore, war.MatchId, AnalyticsFeature, clubwarConfig.minScoreForPrize, IsEligible);
        Reload();
    }

    public void SetTutorialDone(Action? callback) =>
        ServerEventHandler.GetEvent<TowerClubWarModule_SetTutorialDoneEventDataInput, TowerClubWarModule_SetTutorialDoneEventDataOutput>()
            .Then(_ => callback?.Invoke()).Catch(_ => callback?.Invoke()).Send(new());

    public void SetShadowTutorialDone(Action? callback) =>
        ServerEventHandler
            .GetEvent<TowerClubWarModule_SetShadowTutorialDoneEventDataInput, TowerClubWarModule_SetTutorialDoneEventDataOutput>()
            .Then(_ => callback?.Invoke()).Catch(_ => callback?.Invoke()).Send(new());

    bool IsEligible => CurrentScore >= clubwarConfig.minScoreForPrize;

    void ReportStart(int towerIndex, TowerClubWarAttackOption option)
    {
        attackedTowerId = $"tower_{towerIndex}";
        if (ResponseData is { } war)
            Analytics.SendEvent(
                HasScoreForBattleFixedAmount
                    ? ClubwarStartattack.GetWith(attackedTowerId, swords: (long)option.MaxSwords)
                    : ClubwarStartattack.GetWith(attackedTowerId, multiplier: (long)option.Multiplier),
                AnalyticsFeature,
                GetAnalyticsContext(
                    war.subScores, war.clubWarScore, war.enemyWarScore, war.MatchId, clubwarConfig.minScoreForPrize, IsEligible));
    }
}
