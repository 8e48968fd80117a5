namespace Harbinet.Zivazo.Core;

/// <summary>
/// The ladder of Coinche bids, 80 (written 81) to 160 in tens, capot and general, and the highest bid that a
/// holding supports on its own.
/// </summary>
static class CoincheBids
{
    public static readonly TargetScoreZivazoCoinche[] Ladder = [.. Enum.GetValues<TargetScoreZivazoCoinche>().Order()];

    /// <summary>The lowest bid above a value; a general stays a general.</summary>
    public static TargetScoreZivazoCoinche After(int value) =>
        Ladder.FirstOrDefault(bid => (int)bid > value, TargetScoreZivazoCoinche.General);

    /// <summary>The lowest bid that outbids the contract, or the opening bid when nobody holds one.</summary>
    public static TargetScoreZivazoCoinche Next(Contract? contract) =>
        contract is { Taken: true } ? After(contract.TargetScore) : TargetScoreZivazoCoinche.A80;

    /// <summary>
    /// Rates a hand for no trump by its aces and the tens behind them, or for all trump by its jacks and the nines.
    /// </summary>
    public static TargetScoreZivazoCoinche? RateHonours(int masters, int seconds) => (masters, seconds) switch
    {
        (4, _) or (3, >= 2) => TargetScoreZivazoCoinche.A100,
        (3, 1) => TargetScoreZivazoCoinche.A90,
        (3, _) or (2, >= 1) => TargetScoreZivazoCoinche.A80,
        _ => null,
    };

    /// <summary>The same by the suits that hold both honours. All four of them take every trick.</summary>
    public static TargetScoreZivazoCoinche? RatePairs(int masters, int pairs) =>
        pairs == 4 ? TargetScoreZivazoCoinche.General : RateHonours(masters, pairs);

    /// <summary>A declaration is worth one step more, except on a capot or a general.</summary>
    public static TargetScoreZivazoCoinche WithDeclaration(TargetScoreZivazoCoinche rating, bool hasDeclaration) =>
        hasDeclaration && rating < TargetScoreZivazoCoinche.Capot ? After((int)rating) : rating;

    /// <summary>Rates a trump suit with what stands beside it: aces and guarded tens of the other suits.</summary>
    public static TargetScoreZivazoCoinche? RateTrump(SuitAnalysis trump, int outsideAces, int guardedTens)
    {
        var (jack, nine, ace, ten, king, queen, count) = trump;
        var supported = outsideAces + guardedTens >= 1;
        var wellSupported = outsideAces + guardedTens >= 2;

        if (count == 8)
            return TargetScoreZivazoCoinche.General;
        if (jack && count == 7 && outsideAces >= 1)
            return TargetScoreZivazoCoinche.Capot;

        if (jack && nine && (count >= 5 || (ace && ten) || ((ace || ten) && count >= 4) || (ace && wellSupported)))
            return TargetScoreZivazoCoinche.A110;

        if ((jack && (nine || ace || ten) && count >= 4 && supported) || (king && queen && count >= 5))
            return TargetScoreZivazoCoinche.A100;

        if ((jack && nine && ace && supported) || (nine && (ace || ten) && count >= 4))
            return TargetScoreZivazoCoinche.A90;

        if ((jack && count >= 4 && wellSupported)
            || (((jack && (nine || ace || ten)) || (nine && ace)) && count >= 3 && supported)
            || (ace && ten && (king || queen) && count >= 4 && wellSupported))
            return TargetScoreZivazoCoinche.A80;

        return null;
    }
}
