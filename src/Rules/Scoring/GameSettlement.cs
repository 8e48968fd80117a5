using Harbinet.Zivazo.Core.DataModel;

namespace Harbinet.Zivazo.Core.Rules;

/// <summary>
/// Counts a finished game for the taking team and its opponents, decides whether the contract was made and
/// moves the points accordingly. Made for one game and used once.
/// </summary>
sealed class GameSettlement
{
    const int CapotBonus = 100;
    const int CoincheGeneralBonus = 350;

    /// <summary>What a failed contract gives the defenders for cards, whatever the cards are worth under it.</summary>
    const int AllCardPoints = 152;

    /// <summary>In Coinche the takers need more than half of the 162 points in cards and last trick.</summary>
    const int LeastPointsOfTaker = 82;

    readonly ScoreCalculatorBase calculator;
    readonly GameState game;
    readonly Contract contract;
    readonly bool isCoinche;
    readonly int takingTeam;
    readonly Side takers;
    readonly Side defenders;
    readonly int contractPoints;

    public GameSettlement(ScoreCalculatorBase calculator, GameState game)
    {
        this.calculator = calculator;
        this.game = game;
        contract = game.contract ?? throw new InvalidOperationException("A game without a contract has no score");
        isCoinche = game.gameMode == GameMode.Coinche;
        takingTeam = game.players[contract.Subscriber].TeamId;
        takers = Count(game.teams[takingTeam]);
        defenders = Count(Array.Find(game.teams, team => team.Id != takingTeam)!);

        var capotIsBid = isCoinche && contract.TargetScore == (int)TargetScoreZivazoCoinche.Capot;
        var generalIsBid = isCoinche && contract.TargetScore == (int)TargetScoreZivazoCoinche.General;
        if (takers.HasGeneral)
            capotIsBid = generalIsBid = false;
        else if (takers.HasCapot)
            capotIsBid = false;
        if (takers.HasGeneral || takers.HasCapot)
            takers.Declarations += defenders.Declarations;
        GiveBonus(takers);
        GiveBonus(defenders);

        Verdict = generalIsBid ? ContractVerdict.GeneralMissed
            : capotIsBid ? ContractVerdict.CapotMissed
            : takers.Total < ContractValue() ? ContractVerdict.BidMissed
            : isCoinche && takers.Cards + takers.LastTrick < LeastPointsOfTaker ? ContractVerdict.TooFewInCards
            : takers.Total <= defenders.Total ? ContractVerdict.NotAhead
            : ContractVerdict.Made;
        contractPoints = isCoinche ? ContractValue() * Multiplier() : 0;
    }

    public ContractVerdict Verdict { get; }

    bool IsMade => Verdict == ContractVerdict.Made;

    /// <summary>Every team keeps the points that it won; only the contract's own points go to whoever won it.</summary>
    public GameFinalScore AsPlayed()
    {
        (IsMade ? takers : defenders).Contract = contractPoints;
        return Result();
    }

    /// <summary>A failed contract leaves the takers their King and Queen of trump and nothing else.</summary>
    public GameFinalScore Settled()
    {
        if (IsMade)
            return AsPlayed();
        defenders.Cards = AllCardPoints;
        defenders.LastTrick += takers.LastTrick;
        defenders.Declarations += takers.Declarations;
        defenders.Contract = contractPoints;
        takers.Cards = takers.LastTrick = takers.Declarations = takers.Bonus = 0;
        return Result();
    }

    Side Count(Team team)
    {
        var side = new Side
        {
            LastTrick = game.lastTrickTeamid == team.Id ? ScoreCalculatorBase.LastTrickPoints : 0,
            Declarations = DeclarationPoints(team.Id),
            HasCapot = calculator.HasMadeCapot(team.Id, game),
        };
        foreach (var player in game.players)
        {
            if (player.TeamId != team.Id)
                continue;
            foreach (var id in player.collectedCards.cardList)
                side.Cards += calculator.GetCardScore(GameUtils.GetCardById(id), contract);
            side.HasGeneral |= side.HasCapot && calculator.HasMadeGeneral(player.Id, game);
        }
        if (team.gotRezivazo)
            side.Rezivazo = ScoreCalculatorBase.REZIVAZO_VALUE * (isCoinche && contract.AllTrump ? team.countRezivazo : 1);
        return side;
    }

    int DeclarationPoints(int team)
    {
        if (game.setOfDeclarations is not { } made || made.GetDeclarationsWinningTeamID() != team)
            return 0;
        return made.GetDeclarationsByTeamId(team).Sum(declaration => calculator.GetDeclarationScore(game, declaration));
    }

    void GiveBonus(Side side)
    {
        if (!side.HasGeneral && !side.HasCapot)
            return;
        side.Bonus = side.HasGeneral && isCoinche ? CoincheGeneralBonus : CapotBonus;
        side.LastTrick = 0;
    }

    int ContractValue() =>
        contract.TargetScore == (int)TargetScoreZivazoCoinche.A80 ? 80 : contract.TargetScore;

    int Multiplier()
    {
        if (contract.ReDouble)
            return 4;
        return contract.Double ? 2 : 1;
    }

    GameFinalScore Result()
    {
        var (first, second) = takingTeam == game.teams[0].Id ? (takers, defenders) : (defenders, takers);
        return new(
            [first.Cards, second.Cards],
            [first.Declarations, second.Declarations],
            [first.Rezivazo, second.Rezivazo],
            [first.LastTrick, second.LastTrick],
            [first.Bonus, second.Bonus],
            [first.Contract, second.Contract]);
    }

    sealed class Side
    {
        public int Cards, Declarations, Rezivazo, LastTrick, Bonus, Contract;
        public bool HasCapot, HasGeneral;

        /// <summary>What counts for making the contract: everything but the contract's own points.</summary>
        public int Total => Cards + LastTrick + Rezivazo + Bonus + Declarations;
    }
}
