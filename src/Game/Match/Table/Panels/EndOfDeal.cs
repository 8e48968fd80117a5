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

    /// <summary>What both teams got for the same thing.</summary>
    /// <param name="Counts">False for what only explains the others.</param>
    public readonly record struct Line(string Key, int Ours, int Theirs, bool Counts = true);

    /// <summary>What both teams had made before a failed contract gave everything to one of them.</summary>
    public (int Ours, int Theirs)? Made { get; init; }

    /// <summary>Whether the contract ended well for the local team.</summary>
    public bool IsGoodForUs => IsOurContract == IsContractMade;

    public string TitleKey => (IsOurContract, IsContractMade) switch
    {
        (true, true) => "deal_we_made_it",
        (true, false) => "deal_we_failed",
        (false, true) => "deal_they_made_it",
        _ => "deal_they_failed",
    };

    /// <summary>Where the points come from. Only the cards' own line is always there.</summary>
    public IEnumerable<Line> Lines()
    {
        if (Made is { } made)
            yield return new("deal_made", made.Ours, made.Theirs, Counts: false);
        var (ourBonus, theirBonus) = (BonusIn(OurPoints, IsOurCapot), BonusIn(TheirPoints, IsTheirCapot));
        yield return new("deal_cards", OurPoints.points - ourBonus, TheirPoints.points - theirBonus);
        Line[] others =
        [
            new("deal_last_trick", OurPoints.dixDeDer, TheirPoints.dixDeDer),
            new(Math.Max(ourBonus, theirBonus) == GeneralBonus ? "table_general" : "table_capot", ourBonus, theirBonus),
            new("deal_declarations", OurPoints.declaration, TheirPoints.declaration),
            new("deal_zivazo", OurPoints.rezivazo, TheirPoints.rezivazo),
            new("deal_contract", OurPoints.contract, TheirPoints.contract),
        ];
        foreach (var line in others)
            if (line is not { Ours: 0, Theirs: 0 })
                yield return line;
    }

    /// <summary>The bonus for taking every trick comes within the card points, which never reach it by themselves.</summary>
    static int BonusIn(EndGamePointsData points, bool isCapot) => !isCapot ? 0 : points.points >= GeneralBonus ? GeneralBonus : CapotBonus;
}
