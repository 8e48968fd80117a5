using Harbinet.Analytics;
using Harbinet.Analytics.Events;

namespace Harbinet.TowerClubWar.Server;

/// <summary>What is reported of a war, also of the one that players meet.</summary>
public sealed partial class ClubWarDataGetter
{
    static IAnalytics Analytics => ServiceLocator.Analytics;

    /// <param name="subScores">All four towers.</param>
    public static ClubwarCtx GetAnalyticsContext(
        IReadOnlyList<ISubScore> subScores, int clubScore, int enemyScore, string warId, int minScoreForPrize, bool isEligible)
    {
        var (first, second, third, special) = (subScores[0], subScores[1], subScores[2], subScores[3]);
        return new(isEligible, minScoreForPrize, clubScore, enemyScore, new(
            new(first.ClubShields, first.ClubSubScore, first.EnemyShields, first.EnemySubScore),
            new(second.ClubShields, second.ClubSubScore, second.EnemyShields, second.EnemySubScore),
            new(third.ClubShields, third.ClubSubScore, third.EnemyShields, third.EnemySubScore),
            new(special.ClubShields, special.ClubSubScore, special.EnemyShields, special.EnemySubScore)), warId);
    }

    public static void SendEndAttackAnalytics(
        TowerClubBattleResult result, int swords, IReadOnlyList<ISubScore> subScores, TransactionCtx? transaction, string towerId,
        int clubScore, int enemyScore, string warId, Feature feature, int minScoreForPrize, bool isEligible)
    {
        if (result == TowerClubBattleResult.Unchanged)
            return;
        var outcome = result switch
        {
            TowerClubBattleResult.Won => ClubwarEndattack_Outcome.won,
            TowerClubBattleResult.Draw => ClubwarEndattack_Outcome.draw,
            _ => ClubwarEndattack_Outcome.lost,
        };
        Analytics.SendEvent(ClubwarEndattack.GetWith(outcome, swords, towerId), feature,
            transaction, GetAnalyticsContext(subScores, clubScore, enemyScore, warId, minScoreForPrize, isEligible));
    }

    public static void SendEndWarAnalytics(
        ClubwarEndwar_Outcome outcome, IReadOnlyList<ISubScore> subScores, int clubScore, int enemyScore, string warId, Feature feature,
        int minScoreForPrize, bool isEligible) =>
        Analytics.SendEvent(ClubwarEndwar.GetWith(outcome), feature,
            GetAnalyticsContext(subScores, clubScore, enemyScore, warId, minScoreForPrize, isEligible));

    public static void SendWarPrizeAnalytics(bool successful, string prizeType, TransactionCtx? transaction, string warId, Feature feature)
    {
        if (successful)
            Analytics.SendEvent(PrizeRedeem.GetWith(warId, prizeType), feature, transaction);
    }

    public static void SendPersonalGoalsAnalytics(string prizeId, string prizeType, TransactionCtx? transaction, Feature feature) =>
        Analytics.SendEvent(PrizeRedeem.GetWith(prizeId, prizeType), feature, transaction);

    /// <param name="shieldsAdded">For each tower.</param>
    public static void SendShieldsPurchasedAnalytics(
        int[] shieldsAdded, TransactionCtx? transaction, IReadOnlyList<ISubScore> subScores, int clubScore, int enemyScore, string warId,
        Feature feature, int minScoreForPrize, bool isEligible) =>
        Analytics.SendEvent(
            ClubwarBuyshields.GetWith(shieldsAdded.Sum(), $"tower_{Array.FindIndex(shieldsAdded, static count => count > 0)}"), feature,
            transaction, GetAnalyticsContext(subScores, clubScore, enemyScore, warId, minScoreForPrize, isEligible));
}
