namespace Harbinet.Zivazo.Core;

/// <summary>When a classic hand is worth a contract: the bots that judge their own cards alone agree on it.</summary>
static class ZivazoTake
{
    /// <summary>Whether the hand, the turned-up card included, is strong enough to play with this trump.</summary>
    public static bool IsStrongEnough(SuitType trumpSuit, List<Card> hand)
    {
        var trump = SuitAnalysis.Of(hand, trumpSuit);
        var (jack, nine) = (trump.HasJack, trump.HasNine);
        var lowTrumps = trump.CardCount - (jack ? 1 : 0) - (nine ? 1 : 0);

        var (aces, guardedTen) = (0, false);
        foreach (var suit in Seats.Suits)
        {
            if (suit == trumpSuit)
                continue;
            var side = SuitAnalysis.Of(hand, suit);
            aces += side.HasAce ? 1 : 0;
            guardedTen |= side is { HasTen: true, CardCount: > 1 };
        }

        return (jack && nine && (aces >= 1 || lowTrumps >= 1 || guardedTen))
            || (jack && lowTrumps >= 3)
            || (jack && aces >= 1 && lowTrumps == 2)
            || (jack && aces >= 2 && lowTrumps >= 1)
            || (!jack && nine && lowTrumps >= 3)
            || (trump.CardCount >= 3 && aces >= 2)
            || (trump.CardCount >= 4 && aces == 1)
            || trump.CardCount >= 5;
    }
}
