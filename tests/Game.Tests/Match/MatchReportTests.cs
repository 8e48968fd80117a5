using System.Text.Json;
using Harbinet.Analytics.Events;
using Harbinet.App;
using Harbinet.Engine;
using Harbinet.Foundation;
using Harbinet.FoundationEngine;
using Harbinet.Social;
using Harbinet.Zivazo.Core.DataModel;
using Harbinet.Zivazo.Core.Rules;
using Zivazo;
using ZivazoV2;

namespace Harbinet.Tests.Match;

/// <summary>What a match leaves behind: statistics, events and the record of its deals.</summary>
public class MatchReportTests
{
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

    /// <summary>The choice and its outcome describe the same hand, however the hand has changed since.</summary>
    [Fact]
    public void EachContractOfThePlayerIsReportedWithItsOutcome()
    {
        using var match = new PlayedMatch(GameMode.Zivazo, 11, target: 1001);
        var events = new SentEvents();
        ServiceLocator.Analytics = events;
        match.RunUntil(() => match.IsOver);

        var stats = match.Match.MatchConfig.matchStatistics;
        var taken = events.OfType<GameplayContractchoice>().Where(choice => choice.taken).ToList();
        var outcomes = events.OfType<GameplayContractoutcome>().ToList();
        Assert.NotEmpty(taken);
        Assert.Equal(stats.atoutHearts + stats.atoutDiamonds + stats.atoutClubs + stats.atoutSpade, taken.Count);
        Assert.Equal(taken.Select(HandOf),
            outcomes.Select(outcome => JsonDocument.Parse(outcome.cards_details).RootElement.GetProperty("player_hand").GetString()));
        Assert.All(taken, choice => Assert.Equal(6, choice.trumps_cards + choice.no_trumps_cards));
        Assert.All(outcomes, outcome => Assert.Contains(match.Match.MatchState.scores,
            score => (score.TotalScores[0], score.TotalScores[1]) == (outcome.our_game_score, outcome.their_game_score)));

        static string? HandOf(GameplayContractchoice choice) =>
            JsonDocument.Parse(choice.cards_details).RootElement.GetProperty("player_hand").GetString();
    }

    [Fact]
    public void TheTableReportsThatItTurnsThatNobodyPlaysAndItsResult()
    {
        using var match = new SeenMatch(GameMode.Zivazo, 2) { IsAway = true };
        new SceneObject("Orientation").AddComponent<OrientationManager>();
        match.Run(0.5);
        var events = new SentEvents();
        ServiceLocator.Analytics = events;
        Screen.Resize(960, 540);
        match.RunUntil(static () => SceneManager.FindComponent<InactivePanel>() is { IsOpen: true });
        match.IsAway = false;
        match.RunUntil(() => match.IsOver);
        Assert.Equal(["orientation_change"], events.OfType<LogBenchmark>().Select(static sent => sent.metric));
        Assert.NotEmpty(events.OfType<GameplayShowbotpopup>());
        Assert.Contains(new NavigationOpenelement("EndMatchPanel"), events);
    }

    /// <summary>The last duel that counts: progress, completion, and the club's chest all get their share.</summary>
    [Fact]
    public void VictoryCountsForTheEventsAroundTheMatch()
    {
        using var match = new PlayedMatch(GameMode.Zivazo, 1, type: MatchType.DUEL);
        match.Run(1);
        var events = new SentEvents();
        ServiceLocator.Analytics = events;
        ServiceLocator.NowProvider = new StoppedClock(new(2026, 6, 1, 12, 0, 0, DateTimeKind.Utc));
        ServiceLocator.RuzuraDeze!.ClubUpdate("c1", "Aces");
        ServiceLocator.MainConfig.duelConfigs = [new() { ConfigName = "default", maxContributingMatches = 3 }];
        BaseRunTimeTypedDataGetter<DuelsData> duels = ServiceLocator.DuelsDataGetter;
        duels.Data =
            new() { MatchWon = 2, Phases = [new() { id = "Contributable", start = "2026-03-04T05:06:07.0000000Z", end = "2126-01-01" }] };
        match.Match.GameLoop!.Visit(new EndMatch { scores = [], teamWinnerId = 0 }, null);
        Assert.Equal(
            [("clubchest_c1_2026-06-01", 1L), ("duels_2026-03-04T05:06:07.07Z", 1L), ("duels_2026-03-04T05:06:07.07Z", 11L)],
            events.Select(sent => sent switch
            {
                SpecialeventProgress progress => (progress.special_event_id, progress.score),
                SpecialeventComplete complete => (complete.special_event_id, complete.score),
                _ => ("", 0),
            }));
    }

    sealed class Lines : List<string>, ILoggerProvider, ILogger
    {
        public ILogger GetLogger(string name) => this;
        public void LogFormat(LogType level, string format, params object?[] args) => Add(string.Format(null, format, args));
        public void LogException(Exception exception) => Add(exception.Message);
    }

    [Fact]
    public void RecordOfADealNamesPlayersByTheirIds()
    {
        var lines = new Lines();
        LogManager.SetProvider(lines);
        var log = new GameLoopLog();
        log.SetMyTeamID(1);
        log.SetPlayerData(1, PlayerInfo.Fake("ann", "", 1, 1, null, 0));
        log.SetPlayerData(1, PlayerInfo.Fake("late", "", 1, 1, null, 0));
        var trick = new Trick { winnerPlayerId = 2, Score = 11 };
        trick.Discards.Add(new(1, GameUtils.GetCardById(7)));
        var contract = new Contract(true, 1, 120, SuitType.Undefined, -1, coinche: true, surcoinche: false, allTrump: true, noTrump: false);

        log.TricksStateChange(new(trick), null);
        log.ContractChange(new() { contract = contract }, null);
        log.ContractChange(new() { contract = contract, PlayerId = 0 }, null);
        log.ContractChange(new() { contract = new() { Subscriber = 1 } }, null);
        log.CoincheTurnStateChange(new() { nextPlayer = 1 }, null);
        log.EndGame(new() { score = new GameFinalScore([82, 80], [0, 0], [0, 0], [0, 0], [0, 0], [0, 0]) }, null);
        log.IsZivazo = true;
        log.ContractChange(new() { contract = new(true, 1, 0, SuitType.Hearts, 0, false, false, false, false) }, null);
        LogManager.SetProvider(null);

        Assert.Equal(
            [
                "?; TricksStateChange; Discards: [PlayerID: ann, Card: A Hearts], Score: 11",
                "ann; ContractChange; Coinche; Contract: AllTrump; Target: 120",
                "?; ContractChange; Coinche; Contract: AllTrump",
                "ann; ContractChange; Pass",
                "EndGame; MyScore: 80, , OtherScore: 82",
                "ann; ContractChange; Take; Trump Card: 7 Hearts",
            ],
            lines);
    }
}
