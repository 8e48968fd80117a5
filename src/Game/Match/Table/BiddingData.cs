using Harbinet.Zivazo.Core.DataModel;

namespace ZivazoV2;

/// <summary>What a player chose on the Coinche bidding panel.</summary>
public record struct CoincheContractData(
    ContractSuit suit, TargetScoreZivazoCoinche targetScore, bool Coinche = false, bool Surcoinche = false);

/// <summary>A combination of cards as the table shows it, or as the player chose to declare it.</summary>
public record struct CoincheDeclarationsData(List<int> cards, DeclarationType declarationType = default);

/// <summary>What the local player held when bidding: the trumps and the other cards, with their points.</summary>
public sealed class ContractTakenArgs
{
    public int trumps_score;
    public int no_trumps_score;
    public int trumps_cards;
    public int no_trumps_cards;
    public List<string> trumps = [];
    public List<string> no_trumps = [];
}
