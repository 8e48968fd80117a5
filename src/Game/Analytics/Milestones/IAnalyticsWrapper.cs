namespace Harbinet.Analytics;

/// <summary>Tells the outside services about the milestones of the game.</summary>
public interface IAnalyticsWrapper
{
    void RegisterImplementation(AnalyticImplementation imp);
    void TutorialStarted();
    void TutorialCompleted();
    void TutorialSkipped();
    void NavigatedTo(string destination);
    void GameStarted(GameTable? table, string eventType);
    void StartMatchNumber(long number);
    void PurchaseFinished(SoldProduct product, bool completed);
    void DivisionUp(int newDivision);
    void DivisionDown(int newDivision);
    void AchievedLevel(int newDivision);
    void TrophyGained(string type, string id);
    void UnlockedAchievement(string description);
    void Invite();
    void ClubJoin(string id, int league);
    void ClubCreate(string id, int league, string name, string description, string type);
    void RaceDonation(string ingredientId, int ingredientQuantity, int raceCount);
    void MiniGameStart(string miniGameId);
    void ClubWarMatchStart();
    void TournamentMatchStart();
    void SuperTableMatchStart();
    void FoodPalaceRecipeStart(int floor);
    void CouponFactoryRecipeStart();
    void RewardedAdvWatch();
    void GoogleAdvConsentYes();
    void PurchasePrice(float price);
    void MetaGamePlay(string metaGameType);
    void AdvRevenues(string type, double value, string precision, string currency);
    void AdvOnPaidEvent(AdImpression impressionData);
}

/// <summary>A product that was paid with real money, at its price in the player's currency.</summary>
public sealed record SoldProduct(
    string Id, decimal Price, string CurrencyCode, string Title = "", string Description = "", string TransactionId = "",
    string Receipt = "");

/// <summary>One advertisement that was shown and paid for, with its revenue in US dollars.</summary>
public sealed record AdImpression(string AdNetwork, string AdUnit, string InstanceName, double? Revenue, string Precision);
