using Harbinet.Zivazo.Core.DataModel;
using Harbinet.Zivazo.Core.Rules;

namespace Harbinet.Robots;

/// <summary>Plays every seat of a game with random moves, each of which the validator has accepted.</summary>
public sealed class RandomTable(int seed)
{
    static readonly TargetScoreZivazoCoinche[] bidValues = Enum.GetValues<TargetScoreZivazoCoinche>();

    readonly Random random = new(seed);

    public static bool IsOver(Game game) => game.GameState.gamePhase == GamePhase.Shuffle;

    /// <summary>A game after its deal.</summary>
    public static Game Deal(GameMode mode, int seed, MatchState? match = null)
    {
        var game = Game.CreateGame(new(match ?? new(1001), seed, mode, 4), -1);
        game.Process(new StartGame());
        return game;
    }

    public GameAction NextMove(Game game) => game.GameState.gamePhase switch
    {
        GamePhase.Play => NextPlay(game),
        _ when game.GameState.gameMode == GameMode.Coinche => CoincheBid(game),
        _ => ClassicBid(game),
    };

    GameAction NextPlay(Game game)
    {
        var state = game.GameState;
        if (state.gameMode == GameMode.Coinche && state.gameTricks.Count == 0 && random.Next(4) == 0 && Declare(game) is { } declaration)
            return declaration;
        var hand = state.players[state.currentPlayerId].Hand.cardList;
        var first = random.Next(hand.Count);
        var move = new PlayCard { PlayerId = state.currentPlayerId };
        for (var i = 0; i < hand.Count; i++)
        {
            move.SelectedCard = hand[(first + i) % hand.Count];
            if (game.Validate(move) == ActionValidity.Ok)
                return move;
        }
        throw new InvalidOperationException($"No card may be played: {game}");
    }

    static MakeDeclaration? Declare(Game game)
    {
        var state = game.GameState;
        var seat = state.currentPlayerId;
        var found = new DeclarationManager().GetPossibleDeclarations(
            state.GetCards(state.players[seat].Hand.cardList), seat, state.contract!.NoTrump);
        var move = new MakeDeclaration { declarations = found };
        return found.Count > 0 && game.Validate(move) == ActionValidity.Ok ? move : null;
    }

    GameAction ClassicBid(Game game)
    {
        var state = game.GameState;
        var turnedUp = state.TrumpShown.cardList[0];
        var isFirstRound = state.gamePhase == GamePhase.FirstTurnForContractProposal;
        var suit = isFirstRound ? Card.SuitOf(turnedUp) : (SuitType)random.Next(4);
        var bid = new ContractProposalZivazo
        {
            Subscriber = state.currentPlayerId,
            Trump = suit,
            CardId = turnedUp,
            isPassed = random.Next(4) != 0
        };
        bid.isPassed |= game.Validate(bid) != ActionValidity.Ok;
        return bid;
    }

    GameAction CoincheBid(Game game)
    {
        var seat = game.GameState.currentPlayerId;
        GameAction bid = random.Next(8) switch
        {
            0 => new JeCoincheContractCoinche { PlayerId = seat },
            1 or 2 or 3 => new JePrendsContractCoinche
            {
                PlayerId = seat,
                Value = bidValues[random.Next(random.Next(1, bidValues.Length + 1))],
                Trump = (ContractSuit)random.Next(6),
            },
            _ => new JePasseContractCoinche { PlayerId = seat },
        };
        return game.Validate(bid) == ActionValidity.Ok ? bid : new JePasseContractCoinche { PlayerId = seat };
    }
}
