/*
 * Runs the game loop through whole deals and matches on a simulated clock, with a scripted table
 * in place of the view. PlayedMatch sets up match, loop and table; a test then changes the bot,
 * the think time, the timeouts or the loop itself, runs until a condition holds and compares
 * scores, calls or moves. Where a loop is entered again, the test destroys the one it got and sets
 * up another on the same match. A ThinkTime of null stands for a player who doesn't answer.
 */
using Harbinet.Engine;
using Harbinet.Tools;
using Harbinet.Tournament;
using Harbinet.Zivazo.Core.DataModel;
using Harbinet.Zivazo.Core.Rules;
using Zivazo;
using ZivazoV2;

namespace Harbinet.Tests.Match;

public class GameLoopTests
{
    sealed class BadBot(string fault) : IBot
    {
        /// <summary>
        /// "absent" gives no move and "illegal" the wrong one handed in; any other word, such as
        /// "throws", ends in the exception.
        /// </summary>
        GameAction? Answer(GameAction wrong) => fault switch
        {
            "absent" => null,
            "illegal" => wrong,
            _ => throw new InvalidOperationException("no idea"),
        };

        /// <summary>
        /// No card has the ID -1, so this can't be played; the bid below answers with StartGame,
        /// which is no bid.
        /// </summary>
        public GameAction? CalculateMove(int player, GameState gameState, IActionValidator actionValidator) =>
            Answer(new PlayCard { PlayerId = player, SelectedCard = -1 });

        public GameAction? CalculateContractProposal(
            int player, GameState gameState, IActionValidator actionValidator, int choosenCardID) =>
            Answer(new StartGame());

        public GameAction? GetDeclarations(int playerId, GameState gameState, IActionValidator actionValidator) => null;
    }

    [Theory]
    [InlineData(GameMode.Zivazo, "absent")]
    [InlineData(GameMode.Coinche, "absent")]
    [InlineData(GameMode.Zivazo, "illegal")]
    [InlineData(GameMode.Coinche, "throws")]
    public void BotWithoutAValidMoveDoesNotHangTheMatch(GameMode mode, string fault)
    {
        using var match = new PlayedMatch(mode, 3) { Bot = new BadBot(fault) };
        match.RunUntil(() => match.IsOver);
        // Replaying the match's moves must give the same scores, so whatever replaced the bad
        // answers went through the rules as ordinary moves.
        Assert.Equal(match.Replay().GetPrintableScores(), match.Match.MatchState.GetPrintableScores());
    }

    [Theory]
    [InlineData(GameMode.Zivazo)]
    [InlineData(GameMode.Coinche)]
    public void MatchWithoutATableGoesOnByItself(GameMode mode)
    {
        using var match = new PlayedMatch(mode, 8);
        EngineObject.DestroyImmediate(match.Table.SceneObject);
        match.RunUntil(() => match.Match.MatchState.GetMatchResult(0) != MatchResult.Unfinished);
        Assert.Equal(match.Replay().GetPrintableScores(), match.Match.MatchState.GetPrintableScores());
    }

    [Theory]
    [InlineData(GameMode.Zivazo, true)]
    [InlineData(GameMode.Zivazo, false)]
    [InlineData(GameMode.Coinche, true)]
    public void TurnsWithoutAnyTimeArePlayedOneAfterTheOther(GameMode mode, bool viewAnswersAtOnce)
    {
        // Declared before the match, so it listens while the match is created and is disposed
        // after it.
        using var errors = new LoggedErrors();
        using var match = new PlayedMatch(mode, 4, table => table.AnswersAtOnce = viewAnswersAtOnce,
            times => times.contractTurn = times.firstTurn = times.normalTurn = 0);
        match.RunUntil(() => match.IsOver);
        Assert.Equal(match.Replay().GetPrintableScores(), match.Match.MatchState.GetPrintableScores());
        Assert.Empty(errors.Texts);
    }

    [Theory]
    [InlineData(GameMode.Zivazo)]
    [InlineData(GameMode.Coinche)]
    public void FirstCardOfADealHasItsOwnTime(GameMode mode)
    {
        // Three different lengths make it possible to tell from TurnLengths alone which limit a
        // turn was given.
        using var match = new PlayedMatch(mode, 1, times: times => (times.contractTurn, times.firstTurn, times.normalTurn) = (21, 22, 23));
        match.RunUntil(() => match.Table.Deals.Count > 0);
        var lengths = match.Table.TurnLengths;
        // One past the last 21 is the number of bidding turns. After them come the 32 cards: the
        // first with 22 seconds, the other 31 with 23.
        var bids = lengths.LastIndexOf(21) + 1;
        Assert.All(lengths.Take(bids), length => Assert.Equal(21, length));
        Assert.Equal([22, .. Enumerable.Repeat(23, 31)], lengths.Skip(bids));
    }

    [Fact]
    public void PlayerWhoStaysAwayIsToldOnceAndMayComeBack()
    {
        using var match = new PlayedMatch(GameMode.Zivazo, 2, table => table.ThinkTime = null, times => times.missedTurnsForInactivity = 3);
        match.RunUntil(() => match.Table.ComeBack is not null);
        Assert.Equal(3, GameLoop.InactivityCounter);
        // Three more turns are missed after the notice, yet the table must have been told only
        // once.
        match.RunUntil(() => GameLoop.InactivityCounter == 6);
        Assert.Single(match.Table.Calls, "PlayerIsInactive");
        match.Table.ComeBack!();
        Assert.Equal(0, GameLoop.InactivityCounter);
    }

    [Fact]
    public void PlayerWhoStaysAwayTooLongLeavesAfterAGracePeriod()
    {
        using var match = new PlayedMatch(GameMode.Coinche, 2, table => table.ThinkTime = null, times => times.missedTurnsForKick = 5);
        (bool, string)? left = null;
        match.Match.Left += (isInactive, reason) => left = (isInactive, reason);
        // The fifth missed turn alone doesn't remove the player; Left must come within the next
        // 2.2 seconds, and the loop is gone by then.
        match.RunUntil(() => GameLoop.InactivityCounter == 5);
        Assert.Null(left);
        match.Run(2.2);
        Assert.Equal((true, "inactivity"), left);
        Assert.Null(GameLoop.Instance.OrNull());
    }

    /// <summary>Whoever comes back finds the turn as it was, and not a card that the computer still plays.</summary>
    [Theory]
    [InlineData("from auto-play")]
    [InlineData("from being away")]
    public void PlayerWhoComesBackPlaysTheRunningTurn(string from)
    {
        using var match = new PlayedMatch(GameMode.Zivazo, 2, table => table.ThinkTime = null);
        if (from == "from auto-play")
        {
            match.Run(1);
            AutoPlayDataModel.Shared.IsAutoPlayActive = true;
        }
        else
            match.RunUntil(() => match.Table.ComeBack is not null);
        // Waits for seat 0's turn in the first trick, before it has played a card, so its hand
        // still holds all eight.
        match.RunUntil(() =>
            match.Match.GameLoop!.Game?.GameState is { gamePhase: GamePhase.Play, currentPlayerId: 0, gameTricks.Count: 0 });
        // Keeps the list itself, not a copy: the counts below follow the hand as the loop changes
        // it.
        var hand = match.Match.GameLoop!.Game!.GameState.players[0].Hand.cardList;

        if (from == "from auto-play")
            AutoPlayDataModel.Shared.IsAutoPlayActive = false;
        else
            match.Table.ComeBack!();
        // Five seconds before the limit no card may have been played for the player who came back.
        // Ten seconds later the limit has passed and one card is gone.
        match.Run(ServiceLocator.MainConfig.gameTimeoutsV2[0].FirstTurn - 5);
        Assert.Equal(8, hand.Count);
        match.Run(10);
        Assert.Equal(7, hand.Count);
    }

    /// <summary>A live match goes on against the computer: the former moves first, then the player in the former seat.</summary>
    [Theory]
    [InlineData(GameMode.Zivazo)]
    [InlineData(GameMode.Coinche)]
    public void DealThatIsEnteredAgainGoesOnWhereItWas(GameMode mode)
    {
        // The computer would be quicker, if it played this seat.
        using var match = new PlayedMatch(mode, 1, table => table.ThinkTime = _ => 5);
        // The loop that came with the match has to go first, so that only the new one plays at
        // this table.
        EngineObject.DestroyImmediate(match.Match.GameLoop!.SceneObject);
        var config = new MatchConfig { gameMode = mode };
        // Seed and mode must equal those given to the new loop, or the former moves wouldn't fit
        // the cards it deals.
        var former = BotGame.Begin(mode, seed: 9, moves: 14);
        var timer = match.Match.SceneObject.AddComponent<DefaultTimer>();
        var loop = new SceneObject("GameLoop").AddComponent<GameLoop>();
        loop.Setup(new()
        {
            matchConfig = config, matchState = new(2001), injectedSeed = new(9),
            derivaDezuri = ServiceLocator.MainConfig, userManager = BareServices.UserManager,
            room = new RejoinMatchOfflineRoom(match.Match, timer, config, BareServices.Multiplayer, new(former), myIndex: 2),
            resetInactivity = true,
        });
        var moves = new List<GameAction>();
        loop.MoveApplied += moves.Add;
        match.RunUntil(() => match.Table.Deals.Count > 0);
        // The first applied move is skipped, because BotGame leaves StartGame out of its list.
        Assert.Equal(former, moves.Skip(1).Take(former.Count));
        var played = moves.Skip(1 + former.Count).OfType<PlayCard>().Where(move => move.PlayerId == 2).Select(move => move.SelectedCard);
        // Each card that seat 2 played after the former moves, except its last, must be one the
        // table chose; otherwise the computer played for the player.
        Assert.Subset(match.Table.Chosen.ToHashSet(), played.SkipLast(1).ToHashSet());
        Assert.Empty(match.Errors);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    [InlineData(3)]
    public void EverySeatSeesItsOwnTeamsPointsFirst(int seat)
    {
        using var match = new PlayedMatch(GameMode.Coinche, 1);
        EngineObject.DestroyImmediate(match.Match.GameLoop!.SceneObject);
        // One deal is already scored, so the deal played here becomes scores[1] and the starting
        // totals are not zero.
        var (config, state) =
            (new MatchConfig { gameMode = GameMode.Coinche }, new MatchState(5001) { scores = [new() { cardsScore = [100, 62] }] });
        var timer = match.Match.SceneObject.AddComponent<DefaultTimer>();
        new SceneObject("GameLoop").AddComponent<GameLoop>().Setup(new()
        {
            matchConfig = config, matchState = state, injectedSeed = new(9), derivaDezuri = ServiceLocator.MainConfig,
            userManager = BareServices.UserManager,
            room = new RejoinMatchOfflineRoom(
                match.Match, timer, config, BareServices.Multiplayer, new(BotGame.Begin(GameMode.Coinche, 9, 14)), seat),
        });
        match.RunUntil(() => match.Table.Deals.Count > 0);

        var (table, tricks, deal) = (match.Table, match.Table.Game!.GameState.gameTricks, state.scores[1].TotalScores);
        Assert.Equal(BySeat(team => state.scores[0].TotalScores[team]), table.StartingTotals);
        Assert.Equal(BySeat(team => tricks.Where(trick => trick.winnerPlayerId % 2 == team).Sum(trick => trick.Score)), table.TrickScore);
        Assert.Equal(BySeat(team => deal[team]), table.DealScore);
        // The points shown at the end of the deal, added up part by part, must give the same pair
        // as the running deal score.
        Assert.Equal(table.DealScore, (Sum(table.Deals[0].Ours), Sum(table.Deals[0].Theirs)));

        (int, int) BySeat(Func<int, int> ofTeam) => (ofTeam(seat % 2), ofTeam(1 - seat % 2));

        static int Sum(EndGamePointsData it) => it.points + it.declaration + it.rezivazo + it.contract + it.dixDeDer;
    }

    /// <summary>
    /// The move that was waiting ends the turn, wins the trick and leaves the same seat to lead: the late card would be legal.
    /// </summary>
    [Fact]
    public void CardChosenForATurnThatIsOverIsNotLedToTheNextTrick()
    {
        // Seat 0 doesn't answer while the search goes on; the threshold of 99 keeps its missed
        // turns from being treated as absence, and the target of 2001 leaves room for further
        // deals.
        using var match = new PlayedMatch(
            GameMode.Zivazo, 2, table => table.ThinkTime = null, times => times.missedTurnsForInactivity = 99, target: 2001);
        PlayCard? winning = null;
        // The condition also stores the card it finds, so the run stops in the very state in which
        // that card wins.
        match.RunUntil(() => (winning = WinningLastCard(match.Match.GameLoop)) is not null);
        var loop = match.Match.GameLoop!;
        var hand = loop.Game!.GameState.players[0].Hand.cardList;
        var late = loop.GetPlayableCards(0).First(card => card != winning!.SelectedCard);

        // Both cards are sent before the loop runs again. The first ends the trick and seat 0
        // leads the next, so only the turn it was meant for can tell that the second is late.
        loop.SendAction(winning!);
        loop.SendAction(new PlayCard { PlayerId = 0, SelectedCard = late });
        match.Run(2);

        Assert.DoesNotContain(winning!.SelectedCard, hand);
        Assert.Contains(late, hand);
    }

    /// <summary>With three cards on the table and a choice left: a card of seat 0 that takes the trick.</summary>
    static PlayCard? WinningLastCard(GameLoop? loop)
    {
        // Seat 1 led and seat 0 is to play, so the other three have played. Fewer than two
        // playable cards would leave none to send late.
        if (loop?.Game?.GameState is not { gamePhase: GamePhase.Play, currentPlayerId: 0, startingPlayerId: 1 } state
            || loop.GetPlayableCards(0).Count < 2)
            return null;
        var onTable = state.players.Skip(1)
            .SelectMany(player => player.Game.cardList.Select(card => new Discard(player.Id, GameUtils.GetCardById(card))));
        // Completes the trick with each playable card in turn and keeps the first that makes seat
        // 0 the winner; null lets the search go on.
        return loop.GetPlayableCards(0)
            .Where(card => new ScoreCalculatorZivazo()
                .CalculateWinnerID(new() { Discards = [.. onTable, new(0, GameUtils.GetCardById(card))] }, state.contract!) == 0)
            .Select(card => new PlayCard { PlayerId = 0, SelectedCard = card }).FirstOrDefault();
    }

    [Fact]
    public void OpponentsHaveNamesWhereverTheySit()
    {
        using var match = new PlayedMatch(GameMode.Zivazo, 1, type: MatchType.BOT);
        match.Run(1);
        Assert.Equal(match.Match.MatchOrder.Select(player => RuzuraDeze.FormatUserName(player.name)), match.Table.Names);
    }

    /// <summary>
    /// Answers any ID with a new tournament, which calls back after recording the result only if
    /// records is true.
    /// </summary>
    sealed class Cup(bool records) : MultiTournamentManager
    {
        sealed class OneCup(bool records) : TournamentManager(new())
        {
            public override void MatchResult(bool won, Action? callback = null)
            {
                if (records)
                    callback?.Invoke();
            }
        }

        public override TournamentManager? GetTournamentById(string id) => new OneCup(records);
    }

    /// <summary>A tournament records the lost match first, but it may fail to.</summary>
    [Theory]
    [InlineData(true, 0.5)]
    [InlineData(false, 6)]
    public void LeaveButtonLeavesATournamentOnce(bool records, double seconds)
    {
        using var match = new PlayedMatch(GameMode.Zivazo, 1);
        EngineObject.DestroyImmediate(match.Match.GameLoop!.SceneObject);
        ServiceLocator.MultiTournamentManager = new Cup(records);
        var reasons = new List<string>();
        var loop = new SceneObject("GameLoop").AddComponent<GameLoop>();
        loop.Setup(new()
        {
            matchConfig = new() { matchType = MatchType.TOURNAMENT }, tournamentId = "cup",
            leaveGameSignal = (_, reason) => reasons.Add(reason),
        });
        // Takes the cup out of the static locator again; what the loop needs from it has to be
        // fetched during Setup.
        ServiceLocator.MultiTournamentManager = null!;
        match.Run(1);
        match.Table.LeaveButton!();
        match.Run(seconds);
        // The second press comes after the first has had its full time, and must not add another
        // reason.
        match.Table.LeaveButton!();
        match.Run(seconds);
        Assert.Equal(["user_action_leave"], reasons);
    }

    [Fact]
    public void RematchBeginsANewMatchAtTheSameTable()
    {
        using var match = new PlayedMatch(GameMode.Coinche, 4);
        match.RunUntil(() => match.IsOver);
        var (first, people) = (match.Match.MatchState, match.Match.MatchOrder);
        match.Table.EndMatchArgs!.newGameAction!(TagMultiplierExtensions.MultiplierType.NoMultiplier);
        // The count starts afresh with the new match state, so two scores mean that two deals of
        // the rematch are done.
        match.RunUntil(() => match.Match.MatchState.scores.Count == 2, 900);
        Assert.NotSame(first, match.Match.MatchState);
        Assert.Equal(people, match.Match.MatchOrder);
        Assert.Empty(match.Errors);
        Assert.NotNull(SceneManager.FindComponent<GameLoop>());
    }

    [Fact]
    public void ChatIsShownAtTheSendersSeatUnlessItIsMuted()
    {
        using var match = new PlayedMatch(GameMode.Zivazo, 1);
        match.Run(1);
        void Say(int id) => match.Table.SendChat!(Emoji.NewEmojiChatElement.Create(id)!);
        // Only 201 reaches the table: 999 shows nothing, and 202 is sent after muting.
        Say(201);
        Say(999);
        MuteSetting.IsMute = true;
        Say(202);
        Assert.Equal(["Bottom says 201"], match.Table.Calls);
    }
}
