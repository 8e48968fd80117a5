using Harbinet.Analytics.Events;
using Harbinet.Engine;
using Harbinet.Zivazo.Core.DataModel;
using Harbinet.Zivazo.Core.Rules;
using Zivazo;
using ZivazoV2;

namespace Harbinet.Tests.Match;

public class GameLoopTests
{
    sealed class BadBot(string fault) : IBot
    {
        GameAction? Answer(GameAction wrong) => fault switch
        {
            "absent" => null,
            "illegal" => wrong,
            _ => throw new InvalidOperationException("no idea"),
        };

        public GameAction? CalculateMove(int player, GameState gameState, IActionValidator actionValidator) => Answer(new PlayCard { PlayerId = player, SelectedCard = -1 });

        public GameAction? CalculateContractProposal(int player, GameState gameState, IActionValidator actionValidator, int choosenCardID) => Answer(new StartGame());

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
        Assert.True(match.RunUntil(() => match.IsOver));
        Assert.Equal(match.Replay().GetPrintableScores(), match.Match.MatchState.GetPrintableScores());
    }

    [Theory]
    [InlineData(GameMode.Zivazo)]
    [InlineData(GameMode.Coinche)]
    public void MatchWithoutATableGoesOnByItself(GameMode mode)
    {
        using var match = new PlayedMatch(mode, 8);
        EngineObject.DestroyImmediate(match.Table.SceneObject);
        Assert.True(match.RunUntil(() => match.Match.MatchState.GetMatchResult(0) != MatchResult.Unfinished));
        Assert.Equal(match.Replay().GetPrintableScores(), match.Match.MatchState.GetPrintableScores());
    }

    [Theory]
    [InlineData(GameMode.Zivazo)]
    [InlineData(GameMode.Coinche)]
    public void FirstCardOfADealHasItsOwnTime(GameMode mode)
    {
        using var match = new PlayedMatch(mode, 1, times: times => (times.contractTurn, times.firstTurn, times.normalTurn) = (21, 22, 23));
        match.RunUntil(() => match.Table.Deals.Count > 0);
        var lengths = match.Table.TurnLengths;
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
        match.RunUntil(() => GameLoop.InactivityCounter == 5);
        Assert.Null(left);
        match.Run(2.2);
        Assert.Equal((true, "inactivity"), left);
        Assert.Null(GameLoop.Instance.OrNull());
    }

    [Fact]
    public void StatisticsAgreeWithTheDeals()
    {
        using var match = new PlayedMatch(GameMode.Zivazo, 11);
        match.RunUntil(() => match.IsOver);
        var scores = match.Match.MatchState.scores;
        var stats = match.Match.MatchConfig.matchStatistics;
        Assert.Equal(scores.Count, stats.playManches);
        Assert.Equal(scores.Count(score => score.WinnerTeam == 0), stats.attackWin + stats.defenseWin);
        Assert.Equal(scores.Count(score => score.capotScore[0] > 0), stats.capots);
        Assert.InRange(stats.wonTricks, 1, 8 * scores.Count);
        Assert.Equal(stats.attackWin + stats.defenseWin,
            stats.manchesWinTrumpHearts + stats.manchesWinTrumpDiamonds + stats.manchesWinTrumpSpades + stats.manchesWinTrumpClubs);
    }

    [Fact]
    public void RematchBeginsANewMatchAtTheSameTable()
    {
        using var match = new PlayedMatch(GameMode.Coinche, 4);
        match.RunUntil(() => match.IsOver);
        var first = match.Match.MatchState;
        match.Table.EndMatchArgs!.newGameAction!(TagMultiplierExtensions.MultiplierType.NoMultiplier);
        match.RunUntil(() => match.Match.MatchState.scores.Count == 2, 900);
        Assert.NotSame(first, match.Match.MatchState);
        Assert.Empty(match.Errors);
        Assert.NotNull(SceneManager.FindComponent<GameLoop>());
    }

    [Fact]
    public void ChatIsShownAtTheSendersSeatUnlessItIsMuted()
    {
        using var match = new PlayedMatch(GameMode.Zivazo, 1);
        match.Run(1);
        void Say(int id) => match.Table.SendChat!(Emoji.NewEmojiChatElement.Create(id)!);
        Say(201);
        Say(999);
        MuteSetting.IsMute = true;
        Say(202);
        Assert.Equal(["Bottom says 201"], match.Table.Calls);
    }

    /// <summary>The last duel that counts: progress, completion, and the club's chest all get their share.</summary>
    [Fact]
    public void VictoryCountsForTheEventsAroundTheMatch()
    {
        using var match = new PlayedMatch(GameMode.Zivazo, 1, type: MatchType.DUEL);
        match.Run(1);
        var events = new SentEvents();
        ServiceLocator.Analytics = events;
        ServiceLocator.RuzuraDeze!.club_id = "c1";
        ServiceLocator.DuelsDataGetter = new()
        {
            CurrentPhase = new(DuelPhaseId.Contributable, new(2026, 3, 4, 5, 6, 7)),
            Config = new() { maxContributingMatches = 3 },
            data = new() { MatchWon = 2 },
        };
        match.Match.GameLoop!.Visit(new EndMatch { scores = [], teamWinnerId = 0 }, null);
        ServiceLocator.DuelsDataGetter = new();
        Assert.Equal(
            [("clubchest_c1", 1L), ("duels_2026-03-04T05:06:07.07Z", 1L), ("duels_2026-03-04T05:06:07.07Z", 11L)],
            events.Select(sent => sent switch
            {
                SpecialeventProgress progress => (progress.special_event_id.Replace($"_{DateTime.UtcNow:yyyy-MM-dd}", ""), progress.score),
                SpecialeventComplete complete => (complete.special_event_id, complete.score),
                _ => ("", 0),
            }));
    }
}
