namespace Harbinet.Zivazo.Core;

/// <summary>
/// Plays a card by rules for four situations: the partner is winning, a plain suit lies there untrumped, trumps lie
/// there, or the bot leads. The rule bot and the tutorial bot fill them in. It keeps nothing between two moves.
/// </summary>
public abstract partial class TrickPlayer(IScoreCalculator scoreCalculator) : IBot
{
    protected const int FullHand = 8;

    static readonly ILogger Log = LogManager.GetLogger<TrickPlayer>();

    protected readonly IScoreCalculator scoreCalculator = scoreCalculator;

    public GameAction? CalculateMove(int player, GameState gameState, IActionValidator actionValidator)
    {
        var hand = gameState.players[player].Hand;
        try
        {
            return ChooseCard(player, gameState, actionValidator, hand) ?? FallbackMove(gameState, player, hand, actionValidator);
        }
        catch (Exception error)
        {
            // A seat must never stall the table over a rule that failed.
            Log.Error("[BotSimpleAI] Catched exception during calculate move. {0}", error);
            var move = FallbackMove(gameState, player, hand, actionValidator);
            if (move is null)
                Log.LogException(new InvalidOperationException($"Il bot ha sparato una action nulla. PlayerID: {player}"));
            else
                Log.Error("Will play first valid card: {0}", move.SelectedCard);
            return move;
        }
    }

    public abstract GameAction? CalculateContractProposal(
        int player, GameState gameState, IActionValidator actionValidator, int choosenCardID);

    public abstract GameAction? GetDeclarations(int playerId, GameState gameState, IActionValidator actionValidator);

    /// <summary>The cheapest legal card; null only when no card is legal.</summary>
    public abstract PlayCard? FallbackMove(GameState gameState, int player, PlayerHand playerHand, IActionValidator actionValidator);

    /// <summary>The partner is winning the trick. <paramref name="played"/> are the cards of the finished tricks, here and below.</summary>
    protected abstract PlayCard? HelpPartner(
        int player, GameState gameState, IActionValidator actionValidator, PlayerHand hand, List<Card> played);

    /// <summary>An opponent is winning a plain suit that nobody has trumped.</summary>
    protected abstract PlayCard? FollowPlainSuit(
        int player, GameState gameState, IActionValidator actionValidator, PlayerHand hand, List<Card> played);

    protected abstract PlayCard? Lead(
        int player, GameState gameState, IActionValidator actionValidator, PlayerHand hand, List<Card> played);

    PlayCard? ChooseCard(int player, GameState gameState, IActionValidator actionValidator, PlayerHand hand)
    {
        var played = gameState.PlayedCards();
        if (gameState.CurrentSuit is null)
            return Lead(player, gameState, actionValidator, hand, played);
        if (GetWinningTeamID(gameState) == gameState.CurrentPlayer!.TeamId)
            return HelpPartner(player, gameState, actionValidator, hand, played);

        var trumpOnTable = GetCardsOnTable(gameState).Exists(card => IsTrump(gameState, card));
        return trumpOnTable
            ? FollowTrump(player, gameState, actionValidator, hand)
            : FollowPlainSuit(player, gameState, actionValidator, hand, played);
    }

    /// <summary>An opponent is winning with a trump: beat it for good, or spend as little as possible.</summary>
    PlayCard? FollowTrump(int player, GameState gameState, IActionValidator actionValidator, PlayerHand hand)
    {
        var candidate = Overtrump(gameState, player, hand, actionValidator);
        return candidate is not null && ImPlayingTheBestTrumpStillInGame(gameState, player, candidate)
            ? candidate
            : LookForMinTrump(gameState, player, hand, actionValidator);
    }
}
