namespace Harbinet.Zivazo.Core.DataModel;

/// <summary>One team's points in a game, as the score panel lists them.</summary>
public sealed class TeamFinalScore
{
    public int cardsPoints { get; set; }
    public int declarations { get; set; }
    public int rezivazo { get; set; }
    public int lastHand { get; set; }

    public int Totale => cardsPoints + declarations + rezivazo + lastHand;

    public static implicit operator int(TeamFinalScore score) => score.Totale;

    public override string ToString() =>
        $"[TeamFinalScore: CardsPoints={cardsPoints} Declarations={declarations} Rezivazo={rezivazo} LastHand={lastHand} Totale={Totale}]";
}
