namespace Harbinet.Zivazo.Bots;

/// <summary>The end of a match between bots: the totals by team, and the deals it took.</summary>
public readonly record struct BotMatchResult(int Score0, int Score1, int Deals)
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
    public static BotMatchResult Play(GameMode mode, int seed, int targetScore, Func<IBot> team0, Func<IBot> team1)
    {
        var match = new MatchState(targetScore);
        var (deals, withoutBid, starter) = (0, 0, -1);
        while (match.GetMatchResult(0) == MatchResult.Unfinished && withoutBid < MostDealsWithoutBid)
        {
            var game = Game.CreateGame(new GameInitializer(match, seed + deals, mode, 4), starter);
            starter = (game.GameState.startingPlayerId + 1) % 4;

            var scored = match.scores.Count;
            PlayDeal(game, team0(), team1());
            withoutBid = match.scores.Count > scored ? 0 : withoutBid + 1;
            deals++;
        }

        return new(match.GetTotalScore(0) ?? 0, match.GetTotalScore(1) ?? 0, deals);
    }

    static void PlayDeal(Game game, IBot team0, IBot team1)
    {
        var state = game.GameState;
        game.Process(new StartGame());
        while (state.gamePhase != GamePhase.Shuffle)
        {
            var seat = state.currentPlayerId;
            var bot = seat % 2 == 0 ? team0 : team1;
            var move = state.gamePhase == GamePhase.Play
                ? bot.CalculateMove(seat, state, game.actionValidator)
                : bot.CalculateContractProposal(seat, state, game.actionValidator, state.TrumpShown.cardList.FirstOrDefault(-1));

            if (move is null)
                throw new InvalidOperationException($"{bot} has no move for seat {seat}: {state}");
            if (game.Validate(move) is not ActionValidity.Ok and var refusal)
                throw new InvalidOperationException($"{bot} plays {move} for seat {seat}, which is refused as {refusal}: {state}");
            game.Process(move);
        }
    }
}
