namespace Harbinet.Zivazo.Bots;

/// <summary>
/// The end of a match between bots: the totals by team, the deals it took, and how many of these nobody took or the taker lost.
/// </summary>
public readonly record struct BotMatchResult(int Score0, int Score1, int Deals, int ThrownIn, int Failed)
{
    /// <summary>The winning team; null for a draw and for a match that nobody would bid in.</summary>
    public int? Winner => Score0 == Score1 ? null : Score0 > Score1 ? 0 : 1;
}

/// <summary>
/// Plays whole matches between two bots without a table, by the same rules and in the same order as a real one.
/// A bot that gives no move, or one that the rules refuse, ends the match with an error.
/// </summary>
public static class BotMatch
{
    /// <summary>After this many deals in a row without a bid the match is given up: some bots never bid.</summary>
    const int MostDealsWithoutBid = 25;

    /// <summary>
    /// Seats 0 and 2 are played by bots of the first kind, seats 1 and 3 by the second. As at a real table, a bot
    /// lives for one deal.
    /// </summary>
    public static BotMatchResult Play(GameMode mode, int seed, int targetScore, Func<IBot> team0, Func<IBot> team1) =>
        Play(mode, seed, targetScore, () =>
        {
            var (even, odd) = (team0(), team1());
            return [even, odd, even, odd];
        });

    /// <param name="seated">Makes the bots of a deal, one for each seat.</param>
    public static BotMatchResult Play(GameMode mode, int seed, int targetScore, Func<IBot[]> seated)
    {
        var match = new MatchCourse(mode, seed, targetScore);
        var calculator = ScoreCalculatorFactory.GetScoreCalculator(mode);
        var (deals, thrownIn, failed, withoutBid) = (0, 0, 0, 0);
        while (!match.IsOver && withoutBid < MostDealsWithoutBid)
        {
            var (deal, scored) = (match.Deal, match.Score.scores.Count);
            PlayDeal(match, seated());
            var isThrownIn = match.Score.scores.Count == scored;
            withoutBid = isThrownIn ? withoutBid + 1 : 0;
            thrownIn += isThrownIn ? 1 : 0;
            failed += !isThrownIn && calculator.JudgeContract(deal.GameState) != ContractVerdict.Made ? 1 : 0;
            deals++;
        }

        return new(match.Score.GetTotalScore(0) ?? 0, match.Score.GetTotalScore(1) ?? 0, deals, thrownIn, failed);
    }

    /// <summary>What the bot would bid or play for the seat on turn.</summary>
    public static GameAction? MoveOf(IBot bot, Game game)
    {
        var state = game.GameState;
        return state.gamePhase == GamePhase.Play
            ? bot.CalculateMove(state.currentPlayerId, state, game.actionValidator)
            : bot.CalculateContractProposal(
                state.currentPlayerId, state, game.actionValidator, state.TrumpShown.cardList.FirstOrDefault(-1));
    }

    static void PlayDeal(MatchCourse match, IBot[] bots)
    {
        var game = match.Deal;
        while (match.Deal == game && !match.IsOver)
        {
            var seat = match.SeatOnTurn;
            var bot = bots[seat];
            var move = MoveOf(bot, game) ?? throw new InvalidOperationException($"{bot} has no move for seat {seat}: {game.GameState}");
            if (match.Validate(move) is not ActionValidity.Ok and var refusal)
                throw new InvalidOperationException($"{bot} plays {move} for seat {seat}, which is refused as {refusal}: {game.GameState}");
            match.Apply(move);
        }
    }
}
