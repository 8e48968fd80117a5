/*
 * Spreads one call to many adapters: each milestone method wraps its arguments in a lambda, and
 * TellAll runs that lambda on the registered adapters, in the order of their registration.
 * Adapters usually arrive through the constructor of AnalyticImplementation, which registers them
 * with the wrapper it receives. The wrapper must thus exist before its adapters, and a milestone
 * told before an adapter is registered is not repeated for it. Calls are synchronous and return
 * once the round is over.
 */
using Harbinet.Economy;
using Harbinet.Foundation;

namespace Harbinet.Analytics;

/// <summary>Hands each milestone to the adapters in turn. One that throws silences those behind it, and the caller never notices.</summary>
public sealed class AnalyticsWrapper : IAnalyticsWrapper
{
    static readonly ILogger Logger = LogManager.GetLogger<AnalyticsWrapper>();

    /// <summary>
    /// The order matters: an adapter placed earlier is told earlier, and is not affected by a
    /// failure further back.
    /// </summary>
    readonly List<AnalyticImplementation> implementations = [];

    /// <summary>
    /// Doesn't look for duplicates. An adapter built with this wrapper has already been added by
    /// its base constructor; adding it again by hand would send its events twice.
    /// </summary>
    public void RegisterImplementation(AnalyticImplementation imp) => implementations.Add(imp);

    public void TutorialStarted() => TellAll(it => it.TutorialStarted());
    public void TutorialCompleted() => TellAll(it => it.TutorialCompleted());
    public void TutorialSkipped() => TellAll(it => it.TutorialSkipped());
    public void AccessFlowStarted(int flow) => TellAll(it => it.AccessFlowStarted(flow));
    public void AccessFlowCompleted(int flow) => TellAll(it => it.AccessFlowCompleted(flow));
    public void FakeMatch1Started() => TellAll(it => it.FakeMatch1Started());
    public void FakeMatch1Completed() => TellAll(it => it.FakeMatch1Completed());
    public void FakeMatch2Started() => TellAll(it => it.FakeMatch2Started());
    public void FakeMatch2Completed() => TellAll(it => it.FakeMatch2Completed());
    /// <summary>
    /// Null is passed on as it is, since the adapters do the checking. They all receive the same
    /// array, so none of them may change it.
    /// </summary>
    public void CurrenciesChanged(string reason, Currency[]? currencies) => TellAll(it => it.CurrenciesChanged(reason, currencies));
    public void TicketChanged(int league, int delta, string reason) => TellAll(it => it.TicketChanged(league, delta, reason));
    public void SpinChanged(int league, int delta, int cost, string reason) => TellAll(it => it.SpinChanged(league, delta, cost, reason));
    public void NavigatedTo(string destination) => TellAll(it => it.NavigatedTo(destination));
    public void GameStarted(GameTable? table, string eventType) => TellAll(it => it.GameStarted(table, eventType));
    public void StartMatchNumber(long number) => TellAll(it => it.StartMatchNumber(number));
    /// <summary>
    /// Arguments go through unfiltered, even those that the adapters' shared method doesn't put
    /// into its event.
    /// </summary>
    public void GameEnded(GameTable? table, ZivazoEndMatch? result, int userTeam, int humans, double secondsDuration) =>
        TellAll(it => it.GameEnded(table, result, userTeam, humans, secondsDuration));
    public void GameLeft(GameTable? table, int humans) => TellAll(it => it.GameLeft(table, humans));
    public void PurchaseStarted(SoldProduct? product) => TellAll(it => it.PurchaseStarted(product));
    public void PurchaseFinished(SoldProduct? product, bool completed) => TellAll(it => it.PurchaseFinished(product, completed));
    public void DivisionUp(int newDivision) => TellAll(it => it.DivisionUp(newDivision));
    public void DivisionDown(int newDivision) => TellAll(it => it.DivisionDown(newDivision));
    public void UnlockedAchievement(string description) => TellAll(it => it.UnlockedAchievement(description));
    public void AchievedLevel(int newDivision) => TellAll(it => it.AchievedLevel(newDivision));
    /// <summary>
    /// A direction of 0 is passed on too, because the adapters treat it differently: the default
    /// drops it, AttributionAnalyticsImplementation sends it.
    /// </summary>
    public void DivisionChanged(int division, int direction) => TellAll(it => it.DivisionChanged(division, direction));
    public void TrophyGained(string type, string id) => TellAll(it => it.TrophyGained(type, id));
    public void Invite() => TellAll(it => it.Invite());
    public void ClubJoin(string id, int league) => TellAll(it => it.ClubJoin(id, league));
    public void ClubCreate(string id, int league, string name, string description, string type) =>
        TellAll(it => it.ClubCreate(id, league, name, description, type));
    public void RaceDonation(string ingredientId, int ingredientQuantity, int raceCount) =>
        TellAll(it => it.RaceDonation(ingredientId, ingredientQuantity, raceCount));
    public void MiniGameStart(string miniGameId) => TellAll(it => it.MiniGameStart(miniGameId));
    public void ClubWarMatchStart() => TellAll(it => it.ClubWarMatchStart());
    public void TournamentMatchStart() => TellAll(it => it.TournamentMatchStart());
    public void SuperTableMatchStart() => TellAll(it => it.SuperTableMatchStart());
    public void FoodPalaceRecipeStart(int floor) => TellAll(it => it.FoodPalaceRecipeStart(floor));
    public void CouponFactoryRecipeStart() => TellAll(it => it.CouponFactoryRecipeStart());
    public void RewardedAdvWatch() => TellAll(it => it.RewardedAdvWatch());
    public void GoogleAdvConsentYes() => TellAll(it => it.GoogleAdvConsentYes());
    public void PurchasePrice(float price) => TellAll(it => it.PurchasePrice(price));
    public void MetaGamePlay(string metaGameType) => TellAll(it => it.MetaGamePlay(metaGameType));
    public void AdvRevenues(string type, double value, string precision, string currency) =>
        TellAll(it => it.AdvRevenues(type, value, precision, currency));
    public void AdvOnPaidEvent(AdImpression? impressionData) => TellAll(it => it.AdvOnPaidEvent(impressionData));

    /// <summary>
    /// The try encloses the whole round, not each call. With adapters A, B and C and a throw in B,
    /// A has already sent its event and C misses this milestone only; the next one starts again at
    /// A.
    /// </summary>
    void TellAll(Action<AnalyticImplementation> tell)
    {
        try
        {
            // The list must not change during a round: if an adapter registers another one while
            // it is being told, ForEach stops and throws InvalidOperationException, which lands in
            // the catch below.
            implementations.ForEach(tell);
        }
        catch (Exception error)
        {
            // The log entry is the only trace of the failure, and it is written at the verbose
            // level.
            Logger.LogFormat(LogType.Verbose, "An adapter failed: {0}", error);
        }
    }
}
