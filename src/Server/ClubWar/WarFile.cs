using Harbinet.TowerClubWar.Server;

namespace Harbinet.Server.ClubWar;

/// <summary>What the designer writes in club-war.json.</summary>
/// <param name="swords">What a match pays for each token of its table's entry.</param>
/// <param name="chests">By the club's league.</param>
/// <param name="battles">For the older screens, whose attacks are matches at tables of the war.</param>
/// <param name="tableLook">The content pack with the look of those tables.</param>
/// <param name="swordsAtFirst">
/// What each member who may fight is taken to throw before the first war. No club is taken for weaker than one of them.
/// </param>
sealed record WarFile(
    MatchOutcomesInfos swords, TowerClubWarPersonalGoalStep[] goals, TowerClubWarEndWarPrize[] chests, WarFile.Shields shields,
    WarFile.RivalRules rivals, int swordsAtFirst, TowerClubWarConfig battles, string tableLook)
{
    public const string Name = "club-war";

    public int MinScoreForPrize => goals[0].unlockPoints;

    public void Check()
    {
        if (goals is [] || !goals.Zip(goals.Skip(1)).All(static pair => pair.First.unlockPoints < pair.Second.unlockPoints)
            || goals[0].unlockPoints < 1)
            throw Catalogue.Fault(Name, "goals", "there is at least one, and each asks for more than the one before");
        if (chests is [])
            throw Catalogue.Fault(Name, "chests", "there is one for each league");
        if (rivals.fewestMembers < 1 || rivals.mostMembers < rivals.fewestMembers)
            throw Catalogue.Fault(Name, "rivals", "a club has members");
    }

    public TowerClubWarEndWarPrize ChestOf(int league) => chests.Nearest(league);

    public sealed record Shields(int count, PaymentAmount cost);

    public sealed record RivalRules(double weakest, double strongest, int fewestMembers, int mostMembers);
}
