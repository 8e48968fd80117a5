namespace Harbinet.Zivazo.Core.DataModel;

/// <summary>The bid that was taken, or, with <see cref="Taken"/> false, the notice of a pass.</summary>
public sealed class Contract
{
    public Contract() { }

    public Contract(
        bool taken, int subscriber, int targetScore, SuitType trump, int cardId, bool coinche, bool surcoinche, bool allTrump, bool noTrump)
    {
        Taken = taken;
        Subscriber = subscriber;
        TargetScore = targetScore;
        Trump = trump;
        CardId = cardId;
        Double = coinche;
        ReDouble = surcoinche;
        AllTrump = allTrump;
        NoTrump = noTrump;
    }

    /// <summary>The seat of the taker.</summary>
    public int Subscriber { get; set; }

    /// <summary>The announced value in Coinche; 0 in classic Zivazo.</summary>
    public int TargetScore { get; set; }

    /// <summary><see cref="SuitType.Undefined"/> for all trump and no trump.</summary>
    public SuitType Trump { get; set; }

    public bool Taken { get; set; }

    /// <summary>Coinched, and not yet surcoinched.</summary>
    public bool Double { get; set; }

    /// <summary>Surcoinched.</summary>
    public bool ReDouble { get; set; }

    public bool AllTrump { get; set; }
    public bool NoTrump { get; set; }

    /// <summary>The turned-up card of a classic bid; -1 in Coinche.</summary>
    public int CardId { get; set; }

    public override string ToString()
    {
        var trump = AllTrump ? nameof(AllTrump) : NoTrump ? nameof(NoTrump) : $"{Trump}";
        return $"[Contract: Taken={Taken}, Subscriber={Subscriber}, TargetScore={TargetScore}, Trump={trump}, Double={Double}, ReDouble={ReDouble}]";
    }
}
