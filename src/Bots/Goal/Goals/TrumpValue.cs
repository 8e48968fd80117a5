using GOAI.Core;

namespace GOAI.Bots.Goals;

/// <summary>What a trump is worth keeping for: its points and its place among the trumps, 1 for the jack.</summary>
internal static class TrumpValue
{
    // By CardRank.
    static readonly float[] RankValues = [0.1f, 0.2f, 0.9f, 0.6f, 1f, 0.3f, 0.4f, 0.7f];

    public static float Of(Card card, Context context) => context.CardIsTrump(card)
        ? (context.CardScore(card) / 20f + GetTrumpRankValue(card)) * 0.5f
        : 0f;

    static float GetTrumpRankValue(Card card) => RankValues[(int)card.Rank];
}
