using Harbinet.Analytics;

namespace ZivazoV2.FakeImpl;

/// <summary>Tells nobody anything.</summary>
public sealed class FakeAnalyticsWrapper : IAnalyticsWrapper
{
    public void RegisterImplementation(AnalyticImplementation imp) { }
    public void TutorialStarted() { }
    public void TutorialCompleted() { }
    public void TutorialSkipped() { }
    public void NavigatedTo(string destination) { }
    public void GameStarted(GameTable? table, string eventType) { }
    public void StartMatchNumber(long number) { }
    public void PurchaseFinished(SoldProduct product, bool completed) { }
    public void DivisionUp(int newDivision) { }
    public void DivisionDown(int newDivision) { }
    public void AchievedLevel(int newDivision) { }
    public void TrophyGained(string type, string id) { }
    public void UnlockedAchievement(string description) { }
    public void Invite() { }
    public void ClubJoin(string id, int league) { }
    public void ClubCreate(string id, int league, string name, string description, string type) { }
    public void RaceDonation(string ingredientId, int ingredientQuantity, int raceCount) { }
    public void MiniGameStart(string miniGameId) { }
    public void ClubWarMatchStart() { }
    public void TournamentMatchStart() { }
    public void SuperTableMatchStart() { }
    public void FoodPalaceRecipeStart(int floor) { }
    public void CouponFactoryRecipeStart() { }
    public void RewardedAdvWatch() { }
    public void GoogleAdvConsentYes() { }
    public void PurchasePrice(float price) { }
    public void MetaGamePlay(string metaGameType) { }
    public void AdvRevenues(string type, double value, string precision, string currency) { }
    public void AdvOnPaidEvent(AdImpression impressionData) { }
    public void GameEnded(GameTable table, ZivazoEndMatch result, int userTeam, int humans, double secondsDuration) { }
    public void GameLeft(GameTable table, int humans) { }
    public void AccessFlowStarted(int flow) { }
    public void AccessFlowCompleted(int flow) { }
    public void FakeMatch1Started() { }
    public void FakeMatch1Completed() { }
    public void FakeMatch2Started() { }
    public void FakeMatch2Completed() { }
    public void TicketChanged(int league, int delta, string reason) { }
    public void SpinChanged(int league, int delta, int cost, string reason) { }
    public void DivisionChanged(int division, int direction) { }
}
