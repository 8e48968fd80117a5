using System.Collections.Frozen;
using Harbinet.Zivazo.Core.DataModel;

namespace Harbinet.Zivazo.Core.Rules;

/// <summary>All of the scoring, with the cards of a trump contract; Coinche replaces what other contracts change.</summary>
public abstract class ScoreCalculatorBase : IScoreCalculator
{
    /// <summary>The points of a sequence by its number of cards.</summary>
    protected static readonly FrozenDictionary<int, int> SequenceScores =
        new Dictionary<int, int> { [3] = 20, [4] = 50, [5] = 100 }.ToFrozenDictionary();

    /// <summary>The points of four of a kind with a trump suit or all trump.</summary>
    protected static readonly FrozenDictionary<CardRank, int> CarreScores = new Dictionary<CardRank, int>
    {
        [CardRank.Jack] = 200,
        [CardRank.Nine] = 150,
        [CardRank.Ace] = 100,
        [CardRank.Ten] = 100,
        [CardRank.King] = 100,
        [CardRank.Queen] = 100,
    }.ToFrozenDictionary();

    /// <summary>The points of four of a kind without trump.</summary>
    protected static readonly FrozenDictionary<CardRank, int> SACarreScores = new Dictionary<CardRank, int>
    {
        [CardRank.Ace] = 200,
        [CardRank.Ten] = 150,
        [CardRank.Jack] = 100,
        [CardRank.Nine] = 0,
        [CardRank.King] = 100,
        [CardRank.Queen] = 100,
    }.ToFrozenDictionary();

#pragma warning disable format // One rank below the other.
    // The tables below are indexed by rank:                7  8   9  10   J   Q   K   A
    /// <summary>Which four of a kind is the stronger one.</summary>
    protected static readonly int[] TrumpOrder =           [0, 1,  6,  4,  7,  2,  3,  5];

    protected static readonly int[] TrumpSuitPoints =      [0, 0, 14, 10, 20,  3,  4, 11];
    protected static readonly int[] PlainSuitPoints =      [0, 0,  0, 10,  2,  3,  4, 11];

    // Every trump is stronger than every other card, so strengths compare across suits.
    protected static readonly int[] TrumpSuitStrength =    [8, 9, 14, 12, 15, 10, 11, 13];
    protected static readonly int[] PlainSuitStrength =    [0, 1,  2,  6,  3,  4,  5,  7];
#pragma warning restore format

    protected static readonly DeclarationTypeComparer DeclarationTypeComparer = new();

    protected static readonly CascadeComparer<Declaration> CarreComparer =
        new((x, y) => TrumpOrder[(int)x.Cards[0].Rank].CompareTo(TrumpOrder[(int)y.Cards[0].Rank]));

    /// <summary>The points of the King and Queen of trump in one team.</summary>
    public const int REZIVAZO_VALUE = 20;

    public const int LastTrickPoints = 10;

    public GameFinalScore CalculatePreFinalScore(GameState gameState) => new GameSettlement(this, gameState).AsPlayed();

    public GameFinalScore CalculateFinalScore(GameState gameState) => new GameSettlement(this, gameState).Settled();

    public ContractVerdict JudgeContract(GameState gameState) => new GameSettlement(this, gameState).Verdict;

    public virtual int GetCardScore(Card? card, Contract contract) => card switch
    {
        null => 0,
        _ when card.Suit == contract.Trump => TrumpSuitPoints[(int)card.Rank],
        _ => PlainSuitPoints[(int)card.Rank],
    };

    public virtual int GetCardRank(Card? card, Contract contract) => GetCardRank(card, contract.Trump);

    public virtual int GetCardRank(Card? card, SuitType trump) => card switch
    {
        null => 0,
        _ when card.Suit == trump => TrumpSuitStrength[(int)card.Rank],
        _ => PlainSuitStrength[(int)card.Rank],
    };

    public int GetTrickScore(Trick? cards, Contract contract)
    {
        var score = 0;
        if (cards is not null)
            foreach (var discard in cards.Discards)
                score += GetCardScore(discard.card, contract);
        return score;
    }

    public virtual int CalculateWinnerID(Trick trick, Contract contract)
    {
        RequireTrick(trick);
        foreach (var discard in trick.Discards)
            if (discard.card?.Suit == contract.Trump)
                return StrongestOfSuit(trick, contract.Trump, contract);
        return StrongestOfLedSuit(trick, contract);
    }

    protected static void RequireTrick(Trick? trick)
    {
        if (trick is null)
            throw new ArgumentException("[CalculateWinnerID] - plays cannot be null");
    }

    protected int StrongestOfLedSuit(Trick trick, Contract contract) =>
        StrongestOfSuit(trick, trick.Discards[0].card?.Suit ?? SuitType.Undefined, contract);

    int StrongestOfSuit(Trick trick, SuitType suit, Contract contract)
    {
        // The leader stays the winner with a card of strength 0 that nobody beats: a plain Seven.
        var winner = trick.Discards[0].PlayerID;
        var best = 0;
        foreach (var discard in trick.Discards)
        {
            if (discard.card?.Suit != suit || GetCardRank(discard.card, contract) is var strength && strength <= best)
                continue;
            winner = discard.PlayerID;
            best = strength;
        }
        return winner;
    }

    public int GetDeclarationScore(GameState gameState, Declaration declararion)
    {
        ArgumentNullException.ThrowIfNull(declararion);
        if (declararion.DeclarationType.Flatten() == DeclarationType.Sequence)
            return SequenceScores[declararion.Cards.Count];
        var scores = gameState.contract is { NoTrump: true } ? SACarreScores : CarreScores;
        return scores[declararion.Cards[0].Rank];
    }

    public bool DeclarationSetGreaterThan(List<Declaration>? d1, List<Declaration>? d2, List<int> orderedPlayersId, GameState gameState)
    {
        if (d1 is null && d2 is null)
            throw new ArgumentException("[DeclarationSetGreaterThan] Both declarations are null!");
        if (d1 is null or { Count: 0 })
            return false;
        if (d2 is null or { Count: 0 })
            return true;

        var trump = gameState.contract?.Trump ?? SuitType.Undefined;
        var strongest = d2[0];
        foreach (var declaration in d2)
            if (Compare(declaration, strongest, trump) > 0)
                strongest = declaration;
        return d1.Exists(declaration => Compare(declaration, strongest, trump) > 0);
    }

    static int Compare(Declaration x, Declaration y, SuitType trump)
    {
        if (DeclarationTypeComparer.Compare(x, y) is var byKind and not 0)
            return byKind;
        if (x.DeclarationType.Flatten() == DeclarationType.Carre)
            return CarreComparer.Compare(x, y);
        if (x.Cards.Count != y.Cards.Count)
            return x.Cards.Count.CompareTo(y.Cards.Count);
        // The lowest card decides. It comes first, but another player's client may have sent the cards in another order.
        if (x.Cards.Min(card => card.Rank).CompareTo(y.Cards.Min(card => card.Rank)) is var byRank and not 0)
            return byRank;
        return (x.Cards[0].Suit == trump).CompareTo(y.Cards[0].Suit == trump);
    }

    /// <summary>Whether the team took every trick.</summary>
    public bool HasMadeCapot(int teamID, GameState gameState) =>
        gameState.gameTricks.Count > 0 &&
        gameState.gameTricks.TrueForAll(trick => gameState.players.Find(player => player.Id == trick.winnerPlayerId)?.TeamId == teamID);

    /// <summary>Whether the player took every trick alone.</summary>
    public bool HasMadeGeneral(int playerId, GameState gameState) =>
        gameState.gameTricks.Count > 0 && gameState.gameTricks.TrueForAll(trick => trick.winnerPlayerId == playerId);

    public bool CalculateEndMatch(MatchState matchState, out int teamWinnerId)
    {
        teamWinnerId = -1;
        if (matchState is null)
            throw new ArgumentException("[CalculateEndMatch] - MatchState is null");
        if (matchState.scores is null)
            throw new ArgumentException("[CalculateEndMatch] - MatchScores is null");

        var totals = GetMatchFinalScore(matchState.scores).TotalScores;
        if (totals[0] < matchState.MatchTargetScore && totals[1] < matchState.MatchTargetScore)
            return false;
        if (totals[0] != totals[1])
            teamWinnerId = totals[0] > totals[1] ? 0 : 1;
        return true;
    }

    /// <summary>The sum of the games' scores, part by part.</summary>
    public GameFinalScore GetMatchFinalScore(List<GameFinalScore> matchScores)
    {
        return new(
            Sum(score => score.cardsScore),
            Sum(score => score.declarationsScore),
            Sum(score => score.rezivazoScore),
            Sum(score => score.dixDeDerScore),
            Sum(score => score.capotScore),
            Sum(score => score.contractScore));

        int[] Sum(Func<GameFinalScore, int[]> part) =>
            [matchScores.Sum(score => part(score).ElementAtOrDefault(0)), matchScores.Sum(score => part(score).ElementAtOrDefault(1))];
    }
}
