namespace GOAI.Core;

/// <summary>What the deciding player can tell about one seat.</summary>
public sealed class InferencePlayerInfo
{
    /// <summary>The cards this seat has played, in the order in which they were noted.</summary>
    public List<Card> UsedCards { get; } = [];

    /// <summary>By suit: true when the seat is known to hold no card of it.</summary>
    public bool[] VoidedSuits { get; } = new bool[4];

    /// <summary>By card id: the chance that the seat holds the card.</summary>
    public float[] CardProbabilities { get; } = new float[32];
}
