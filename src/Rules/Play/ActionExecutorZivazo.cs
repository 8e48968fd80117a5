using Harbinet.Rules;
using Harbinet.Zivazo.Core.DataModel;

namespace Harbinet.Zivazo.Core.Rules;

/// <summary>
/// Classic Zivazo: five cards each and one turned up, two rounds in which to take it, then the rest of the
/// deck. If everybody passes twice the cards stay where they are and the next game is dealt anew.
/// </summary>
public sealed class ActionExecutorZivazo(IScoreCalculator scoreCalculator) : ActionExecutorBase(scoreCalculator), IActionExecutor
{
    static readonly int[] FirstDeal = [3, 2];
    const int LastDeal = 3;

    public IEnumerable<IGameStateChange> Visit(GameState gameState, StartGame action)
    {
        var seat = gameState.currentPlayerId;
        foreach (var count in FirstDeal)
            for (var i = 0; i < gameState.numberOfPlayers; i++, seat = gameState.NextSeat(seat))
                yield return DealFromDeck(gameState, count, gameState.players[seat].Hand);
        yield return DealFromDeck(gameState, 1, gameState.TrumpShown);
        yield return new GamePhaseChange { nextPhase = GamePhase.FirstTurnForContractProposal };
        yield return new TurnStateChange { previousPlayer = -1, nextPlayer = gameState.startingPlayerId };
    }

    public IEnumerable<IGameStateChange> Visit(GameState gameState, ContractProposalZivazo action)
    {
        yield return new ContractChange
        {
            contract = new()
            {
                Taken = !action.isPassed,
                Subscriber = action.Subscriber,
                TargetScore = action.TargetScore,
                Trump = action.Trump,
                CardId = action.CardId,
            },
        };
        foreach (var change in action.isPassed ? Pass(gameState, action) : Take(gameState, action))
            yield return change;
    }

    static IEnumerable<IGameStateChange> Pass(GameState game, ContractProposalZivazo action)
    {
        if (game.ClosesRound(action.Subscriber))
        {
            if (game.gamePhase == GamePhase.FirstTurnForContractProposal)
                yield return new GamePhaseChange { nextPhase = GamePhase.SecondTurnForContractProposal };
            else if (game.gamePhase == GamePhase.SecondTurnForContractProposal)
                yield return new GamePhaseChange { nextPhase = GamePhase.Shuffle };
        }
        yield return new TurnStateChange { previousPlayer = game.currentPlayerId, nextPlayer = game.NextSeat(game.currentPlayerId) };
    }

    static IEnumerable<IGameStateChange> Take(GameState game, ContractProposalZivazo action)
    {
        var taker = action.Subscriber;
        yield return new CardStateChange
        {
            affectedCards = [.. game.TrumpShown.cardList],
            fromZone = (int)ZoneId.TurnedUpCardOnTable,
            toZone = game.players[taker].Hand.Id,
        };
        for (var i = 0; i < game.numberOfPlayers; i++)
        {
            var player = game.players[(game.startingPlayerId + i) % game.numberOfPlayers];
            yield return DealFromDeck(game, player.Id == taker ? LastDeal - 1 : LastDeal, player.Hand);
        }
        if (FindRezivazoHolder(game) is { } holder)
            yield return holder;
        yield return new TurnStateChange { previousPlayer = game.currentPlayerId, nextPlayer = game.startingPlayerId };
        yield return new GamePhaseChange { nextPhase = GamePhase.Play };
    }

    public IEnumerable<IGameStateChange> Visit(GameState gameState, PlayCard action) => Play(gameState, action);

    protected override IGameStateChange PassTurn(GameState game, int from, int to) =>
        new TurnStateChange { previousPlayer = from, nextPlayer = to };

    protected override IGameStateChange[] EndOfGame(GameState game) => [new EndGame { score = ScoreCalculator.CalculateFinalScore(game) }];

    public IEnumerable<IGameStateChange> Visit(GameState gameState, MakeDeclaration action)
    {
        var (team0, team1) = DeclarationsWith(gameState, action.declarations!);
        var team0Wins = ScoreCalculator.DeclarationSetGreaterThan(team0, team1, gameState.GetOrderedPlayersId(), gameState);
        yield return new DeclarationsChange { declarations = action.declarations!, winningTeamId = team0Wins ? 0 : 1 };
    }

    public IEnumerable<IGameStateChange> Visit(GameState gameState, ContractProposalCoinche action) => throw NotHere(action);

    public IEnumerable<IGameStateChange> Visit(GameState gameState, JePrendsContractCoinche action) => throw NotHere(action);

    public IEnumerable<IGameStateChange> Visit(GameState gameState, JePasseContractCoinche action) => throw NotHere(action);

    public IEnumerable<IGameStateChange> Visit(GameState gameState, JeCoincheContractCoinche action) => throw NotHere(action);

    static InvalidOperationException NotHere(GameAction action) => new($"{action.GetType().Name} in Zivazo");
}
