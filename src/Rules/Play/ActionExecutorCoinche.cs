using Harbinet.Rules;
using Harbinet.Zivazo.Core.DataModel;

namespace Harbinet.Zivazo.Core.Rules;

/// <summary>Coinche: all cards are dealt at once, then one auction with rising bids, coinche and surcoinche.</summary>
public sealed class ActionExecutorCoinche(IScoreCalculator scoreCalculator) : ActionExecutorBase(scoreCalculator), IActionExecutor
{
    const int FullHand = 8;

    static readonly int[] DealRounds = [3, 2, 3];

    public IEnumerable<IGameStateChange> Visit(GameState gameState, StartGame action)
    {
        var seat = gameState.currentPlayerId;
        foreach (var count in DealRounds)
            for (var i = 0; i < gameState.numberOfPlayers; i++, seat = gameState.NextSeat(seat))
                yield return DealFromDeck(gameState, count, gameState.players[seat].Hand);
        yield return new GamePhaseChange { nextPhase = GamePhase.FirstTurnForContractProposal };
        yield return new TurnStateChange { previousPlayer = -1, nextPlayer = gameState.startingPlayerId };
    }

    public IEnumerable<IGameStateChange> Visit(GameState gameState, JePrendsContractCoinche action)
    {
        var isSuit = action.Trump <= ContractSuit.Spades;
        yield return new ContractChange
        {
            PlayerId = action.PlayerId,
            contract = new()
            {
                Taken = true,
                Subscriber = action.PlayerId,
                TargetScore = (int)action.Value,
                Trump = isSuit ? (SuitType)action.Trump : SuitType.Undefined,
                AllTrump = action.Trump == ContractSuit.AllTrump,
                NoTrump = action.Trump == ContractSuit.NoTrump,
                CardId = -1,
            },
        };
        yield return ToNextSeat(gameState);
    }

    public IEnumerable<IGameStateChange> Visit(GameState gameState, JePasseContractCoinche action)
    {
        if (action.PlayerId != ClosingSeat(gameState))
            return PassOn(gameState, action.PlayerId);
        return gameState.contract is null ? [new GamePhaseChange { nextPhase = GamePhase.Shuffle }] : EndAuction(gameState);
    }

    /// <summary>Whose pass ends the auction: the last who could still outbid, or the taker once the contract is coinched.</summary>
    static int ClosingSeat(GameState game)
    {
        if (game.contract is { Double: true })
            return game.contract.Subscriber;
        var opener = game.contract?.Subscriber ?? game.startingPlayerId;
        return (opener + game.numberOfPlayers - 1) % game.numberOfPlayers;
    }

    static IEnumerable<IGameStateChange> PassOn(GameState game, int passer)
    {
        yield return new ContractChange { PlayerId = passer, contract = new() { Subscriber = passer, Trump = SuitType.Clubs } };
        yield return ToNextSeat(game);
    }

    public IEnumerable<IGameStateChange> Visit(GameState gameState, JeCoincheContractCoinche action)
    {
        var old = gameState.contract!;
        var raised = new ContractChange
        {
            PlayerId = action.PlayerId,
            contract = new(
                true, old.Subscriber, old.TargetScore, old.Trump, -1, !old.Double, old.Double || old.ReDouble, old.AllTrump, old.NoTrump),
        };
        return old.Double ? EndAuction(gameState, raised) : [raised, ToNextSeat(gameState)];
    }

    IEnumerable<IGameStateChange> EndAuction(GameState game, ContractChange? surcoinche = null)
    {
        if (FindRezivazoHolder(game) is { } holder)
            yield return holder;
        if (surcoinche is not null)
            yield return surcoinche;
        yield return new GamePhaseChange { nextPhase = GamePhase.Play };
        yield return PassTurn(game, game.currentPlayerId, game.startingPlayerId);
    }

    static TurnStateChange ToNextSeat(GameState game) =>
        new() { previousPlayer = game.currentPlayerId, nextPlayer = game.NextSeat(game.currentPlayerId) };

    public IEnumerable<IGameStateChange> Visit(GameState gameState, MakeDeclaration action)
    {
        var (team0, team1) = DeclarationsWith(gameState, action.declarations!);
        var seats = gameState.GetOrderedPlayersId();
        var winner = -1;
        if (ScoreCalculator.DeclarationSetGreaterThan(team0, team1, seats, gameState))
            winner = 0;
        else if (ScoreCalculator.DeclarationSetGreaterThan(team1, team0, seats, gameState))
            winner = 1;
        yield return new DeclarationsChange { declarations = action.declarations!, winningTeamId = winner };
    }

    public IEnumerable<IGameStateChange> Visit(GameState gameState, PlayCard action) => Play(gameState, action);

    protected override IGameStateChange PassTurn(GameState game, int from, int to) => new CoincheTurnStateChange
    {
        previousPlayer = from,
        nextPlayer = to,
        declarations = GetDeclaration(game.players[to].Hand, to, game),
    };

    /// <summary>What the player may declare: only before the first card, and nothing when the hand allows nothing.</summary>
    static List<Declaration>? GetDeclaration(PlayerHand hand, int playerId, GameState gameState)
    {
        if (hand.cardList.Count != FullHand)
            return null;
        var found = new DeclarationManager().GetPossibleDeclarations(
            gameState.GetCards(hand.cardList), playerId, skipNines: gameState.contract!.NoTrump);
        return found.Count == 0 ? null : found;
    }

    protected override IGameStateChange[] EndOfGame(GameState game) =>
    [
        new PreEndGame { score = ScoreCalculator.CalculatePreFinalScore(game) },
        new EndGame { score = ScoreCalculator.CalculateFinalScore(game) },
    ];

    protected override RezivazoStateChange? AnnounceRezivazo(GameState game, Player player, Card card)
    {
        if (!game.contract!.AllTrump)
            return base.AnnounceRezivazo(game, player, card);

        // In all trump every suit has its pair, which shows only in tricks of that suit.
        if (card.Rank is not (CardRank.Queen or CardRank.King) || card.Suit != game.CurrentSuit)
            return null;
        var partner = Card.FindCard(card.Rank == CardRank.Queen ? CardRank.King : CardRank.Queen, card.Suit)!;
        if (player.Hand.cardList.Contains(partner.Id))
            return new() { playerID = player.Id, isZivazoCard = true };
        return game.gameTricks.Exists(trick => trick.Discards[0].card!.Suit == card.Suit && WasPlayedBy(player.Id, partner, trick))
            ? new() { playerID = player.Id, isRezivazoCard = true }
            : null;
    }

    static bool WasPlayedBy(int seat, Card card, Trick trick) =>
        trick.Discards.Exists(discard => discard.PlayerID == seat && discard.card == card);

    /// <summary>Bid, pass, coinche and surcoinche in one move, which no player makes.</summary>
    public IEnumerable<IGameStateChange> Visit(GameState gameState, ContractProposalCoinche action)
    {
        var opener = gameState.contract?.Subscriber ?? gameState.startingPlayerId;
        var closes = action.Subscriber == (opener + gameState.numberOfPlayers - 1) % gameState.numberOfPlayers;
        if (action.isPassed)
            return PassProposal(gameState, action, closes);

        var endsAuction = action.ReDouble
            || action.TargetScore is (int)TargetScoreZivazoCoinche.Capot or (int)TargetScoreZivazoCoinche.General;
        return endsAuction ? EndAuction(gameState, Copy(action, taken: true)) : [Copy(action, taken: true), ToNextSeat(gameState)];
    }

    IEnumerable<IGameStateChange> PassProposal(GameState game, ContractProposalCoinche action, bool closes)
    {
        if (!closes)
        {
            var turn = ToNextSeat(game);
            // The partner of whoever coinched is passed over.
            if (game.contract is { Double: true })
                turn.nextPlayer = game.NextSeat(turn.nextPlayer);
            yield return turn;
        }
        else if (game.contract is null)
            yield return new GamePhaseChange { nextPhase = GamePhase.Shuffle };
        else
            foreach (var change in EndAuction(game))
                yield return change;
        yield return Copy(action, taken: false);
    }

    static ContractChange Copy(ContractProposalCoinche action, bool taken) => new()
    {
        contract = new(taken, action.Subscriber, action.TargetScore, action.Trump, -1,
            action.Double, action.ReDouble, action.AllTrump, action.NoTrump),
    };

    public IEnumerable<IGameStateChange> Visit(GameState gameState, ContractProposalZivazo action) =>
        throw new InvalidOperationException("ContractProposalZivazo in Coinche");
}
