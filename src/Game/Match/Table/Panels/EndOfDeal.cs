using Harbinet.Zivazo.Core.DataModel;
using Harbinet.Zivazo.Core.Rules;

namespace ZivazoV2;

/// <summary>What the panel at the end of a deal explains, the local team first.</summary>
public sealed record EndOfDeal(
    int OurScore,
    int TheirScore,
    bool IsOurContract,
    bool IsContractMade,
    bool IsOurCapot,
    bool IsTheirCapot,
    EndGamePointsData OurPoints,
    EndGamePointsData TheirPoints)
{
    const int CapotBonus = 100;
    const int GeneralBonus = 350;

    public readonly record struct Points(int Ours, int Theirs)
    {
        public static Points operator +(Points one, Points other) => new(one.Ours + other.Ours, one.Theirs + other.Theirs);
    }

    /// <summary>What both teams made of one thing in the play, and what they score of it once the contract is settled.</summary>
    public readonly record struct Line(string Key, Points Made, Points Scored);

    /// <summary>How the deal went at the table.</summary>
    /// <param name="Bid">Null in the classic mode, which has no bids.</param>
    public sealed record Course(
        ShownContract Contract, TargetScoreZivazoCoinche? Bid, ContractVerdict Verdict, GameFinalScore AsPlayed, int OurTeam);

    /// <summary>Without it, only the score is shown.</summary>
    public Course? Played { get; init; }

    /// <summary>Whether the contract ended well for the local team.</summary>
    public bool IsGoodForUs => IsOurContract == IsContractMade;

    public string TitleKey => (IsOurContract, IsContractMade) switch
    {
        (true, true) => "deal_we_made_it",
        (true, false) => "deal_we_failed",
        (false, true) => "deal_they_made_it",
        _ => "deal_they_failed",
    };

    /// <summary>What it is called that a team has won every trick.</summary>
    public string AllTricksKey =>
        Math.Max(BonusIn(OurPoints, IsOurCapot), BonusIn(TheirPoints, IsTheirCapot)) == GeneralBonus ? "table_general" : "table_capot";

    /// <summary>Where the points come from. Only the cards' own line is always there.</summary>
    public IEnumerable<Line> Lines()
    {
        var bonus = new Points(BonusIn(OurPoints, IsOurCapot), BonusIn(TheirPoints, IsTheirCapot));
        yield return Of("deal_cards", Played?.AsPlayed.cardsScore, new(OurPoints.points - bonus.Ours, TheirPoints.points - bonus.Theirs));
        Line[] others =
        [
            Of("deal_last_trick", Played?.AsPlayed.dixDeDerScore, new(OurPoints.dixDeDer, TheirPoints.dixDeDer)),
            Of(AllTricksKey, Played?.AsPlayed.capotScore, bonus),
            Of("deal_declarations", Played?.AsPlayed.declarationsScore, new(OurPoints.declaration, TheirPoints.declaration)),
            Of("deal_zivazo", Played?.AsPlayed.rezivazoScore, new(OurPoints.rezivazo, TheirPoints.rezivazo)),
            Of("deal_contract", [0, 0], new(OurPoints.contract, TheirPoints.contract)),
        ];
        foreach (var line in others)
            if (line.Made != default || line.Scored != default)
                yield return line;

        Line Of(string key, int[]? made, Points scored) =>
            new(key, Played is null ? scored : new(made![Played.OurTeam], made[1 - Played.OurTeam]), scored);
    }

    public Line Total => Lines().Aggregate(new Line("deal_total", default, default), static (sum, line) =>
        sum with { Made = sum.Made + line.Made, Scored = sum.Scored + line.Scored });

    /// <summary>One sentence on why the contract was made or lost.</summary>
    public string Reason(Course played)
    {
        var key = (played.Verdict, played.Bid) switch
        {
            (ContractVerdict.Made, null) => "deal_why_ahead",
            (ContractVerdict.Made, TargetScoreZivazoCoinche.Capot) => "deal_why_capot",
            (ContractVerdict.Made, TargetScoreZivazoCoinche.General) => "deal_why_general",
            (ContractVerdict.Made, _) => "deal_why_bid",
            (ContractVerdict.GeneralMissed, _) => "deal_why_no_general",
            (ContractVerdict.CapotMissed, _) => "deal_why_no_capot",
            (ContractVerdict.TooFewInCards, _) => "deal_why_few_cards",
            (ContractVerdict.BidMissed, not null) => "deal_why_below_bid",
            _ => "deal_why_not_ahead",
        };
        var (made, takers) = (Total.Made, IsOurContract ? played.OurTeam : 1 - played.OurTeam);
        var inCards = played.AsPlayed.cardsScore[takers] + played.AsPlayed.dixDeDerScore[takers];
        return key.GetLocalization(
            IsOurContract ? made.Ours : made.Theirs, IsOurContract ? made.Theirs : made.Ours, played.Contract.Value, inCards);
    }

    /// <summary>The bonus for taking every trick comes within the card points, which never reach it by themselves.</summary>
    static int BonusIn(EndGamePointsData points, bool isCapot) => !isCapot ? 0 : points.points >= GeneralBonus ? GeneralBonus : CapotBonus;
}
