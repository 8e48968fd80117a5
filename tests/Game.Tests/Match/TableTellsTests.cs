using System.Numerics;
using System.Text.RegularExpressions;
using Harbinet.Engine;
using Harbinet.Robots;
using Harbinet.Tools;
using Harbinet.Zivazo.Core.DataModel;
using Harbinet.Zivazo.Core.Rules;
using Zivazo;
using ZivazoV2;

namespace Harbinet.Tests.Match;

/// <summary>What the real table says to a player in the course of real matches.</summary>
public class TableTellsTests
{
    [Theory]
    [InlineData(GameMode.Zivazo)]
    [InlineData(GameMode.Coinche)]
    public void EveryDealNamesItsTakerAndEachOfItsColumnsAddsUp(GameMode mode)
    {
        using var match = new SeenMatch(mode, 3, target: 1501);
        match.Person.LongestThought = 0.3;
        var panel = SceneManager.FindComponent<EndOfDealPanel>()!;
        while (true)
        {
            match.RunUntil(() => panel.IsOpen || match.IsOver);
            if (match.IsOver)
                break;
            var popup = SceneManager.FindObject("deal-end")!;
            var total = popup.Find("deal_total")!;
            var lines = total.Transform.Parent!.GetComponentsInChildren<CanvasGroup>()
                .Select(static row => row.SceneObject).Where(row => row != total);
            Assert.Equal(Numbers(total), lines.Select(Numbers).Aggregate(static (sum, line) => [.. sum.Zip(line, static (a, b) => a + b)]));
            Assert.Equal(match.Match.MatchState.scores[^1].TotalScores, Numbers(total)[2..]);
            // Every card and the last trick were made by somebody.
            Assert.InRange(Numbers(total)[..2].Sum(), 162, 2000);
            Assert.Equal(SceneManager.FindComponent<TableView>()!.Contract!.Taker,
                popup.Find("contract-taker")!.GetComponent<TextLabel>()!.Text);
            match.RunUntil(() => SceneManager.FindObject("deal-end") is null);
        }

        Assert.Empty(match.Errors);

        static int[] Numbers(SceneObject row) =>
            [.. row.GetComponentsInChildren<TextLabel>(includeInactive: true).Skip(1)
                .Select(static label => label.Text == "–" ? 0 : int.Parse(label.Text))];
    }

    /// <summary>Plays until it has met a king and queen of trumps, and a capot in the one mode or a declaration in the other.</summary>
    [Theory]
    [InlineData(GameMode.Zivazo)]
    [InlineData(GameMode.Coinche)]
    public void TheRunningPointsCountWhatIsAnnounced(GameMode mode)
    {
        using var match = new SeenMatch(mode, 1, target: 100_001);
        match.Person.LongestThought = 0.3;
        var (panel, pairs, others) = (SceneManager.FindComponent<EndOfDealPanel>()!, 0, 0);
        while (pairs == 0 || others == 0)
        {
            match.RunUntil(() => panel.IsOpen);
            var score = ScoreCalculatorFactory.GetScoreCalculator(mode).CalculatePreFinalScore(match.Match.GameLoop!.Game!.GameState);
            // Who gets the bid's own points is known at the end alone.
            score.contractScore = [0, 0];
            pairs += score.rezivazoScore.Sum();
            others += (mode == GameMode.Zivazo ? score.capotScore : score.declarationsScore).Sum();
            match.IsAway = true;
            match.Run(0.5);
            match.IsAway = false;
            Assert.Equal([$"+{score.TotalScores[0]}", $"+{score.TotalScores[1]}"], [Shown("our-deal"), Shown("their-deal")]);
            // The figures hop with each gain, and some gains come at once.
            Assert.All((string[])["our-deal", "their-deal"],
                static label => Assert.Equal(1, SceneManager.FindObject(label)!.Transform.Parent!.LocalScale.X, 0.001f));
            match.RunUntil(() => !panel.IsOpen);
        }

        static string Shown(string label) =>
            SceneManager.FindObject(label) is { ActiveInHierarchy: true } sign ? sign.GetComponent<TextLabel>()!.Text : "+0";
    }

    /// <summary>Whoever reads it along at a live table would know every hand.</summary>
    [Theory]
    [InlineData(GameMode.Zivazo)]
    [InlineData(GameMode.Coinche)]
    public void TheLogTellsWhatOthersHoldOnceTheDealIsOver(GameMode mode)
    {
        using var match = new SeenMatch(mode, 3);
        var logged = new List<string>();
        Action<LogMessage> note = message => logged.Add(message.Text);
        Log.MessageReceived += note;
        match.RunUntil(() => match.Match.GameLoop?.Game?.GameState.gamePhase == GamePhase.FirstTurnForContractProposal);
        match.Match.GameLoop!.Visit(new RezivazoStateChange { playerID = 1 }, null);
        Assert.DoesNotContain(logged, static line => line.Contains("Rezivazo"));
        match.RunUntil(() => match.Match.GameLoop?.Game?.GameState is { gamePhase: GamePhase.Play, gameTricks.Count: 7 });
        Assert.Empty(HandsIn(logged));
        // If it told only of those who may declare nothing, the others would be known.
        Assert.DoesNotContain(logged.TakeWhile(static line => !line.Contains("TricksStateChange")),
            static line => Regex.IsMatch(line, "nextPlayer: [123] declarations"));
        match.RunUntil(() => match.Match.MatchState.scores.Count > 0);
        Log.MessageReceived -= note;
        Assert.Equal(["1", "2", "3"], HandsIn(logged));
        Assert.Contains(logged, static line => line.Contains("from the pack to player 1's hand"));

        static IEnumerable<string> HandsIn(List<string> lines) => lines
            .Select(static line => Regex.Match(line, @"CardStateChange from -2 to ([123]): \d")).Where(static found => found.Success)
            .Select(static found => found.Groups[1].Value).Distinct().Order();
    }

    [Theory]
    [InlineData(GameMode.Zivazo)]
    [InlineData(GameMode.Coinche)]
    public void OnlyAMissedTurnIsWarnedOfAndOwnedUpTo(GameMode mode)
    {
        using var match = new SeenMatch(mode, 2, target: 1501);
        var table = SceneManager.FindComponent<TableView>()!;
        match.Person.LongestThought = 0.3;
        Assert.Empty(NoticesUntil(match, () => match.Match.MatchState.scores.Count == 1));

        foreach (var (asked, told) in new (Func<bool>, string)[]
        {
            (() => table.GetComponent<BiddingPanel>()!.IsOpen, "Time ran out: the computer bid for you."),
            (() => table.Hand.IsAsking, "Time ran out: a card was played for you."),
        })
        {
            match.RunUntil(asked);
            match.IsAway = true;
            Assert.Equal(["N s left, then the computer plays for you", told],
                NoticesUntil(match, () => Notice()?.StartsWith("Time") == true));
            match.IsAway = false;
            match.Run(5);
        }
    }

    [Theory]
    [InlineData(1501, "Auto-play is on. Click to take over.", "Auto-play is off: you play again.")]
    [InlineData(1, "Auto-play is on. Click to take over.")]
    public void AutoPlaySaysWhenItEndsUnlessTheMatchDoes(int target, params string[] told)
    {
        using var match = new SeenMatch(GameMode.Zivazo, 2, target);
        match.RunUntil(static () => SceneManager.FindComponent<HandView>()!.IsAsking);
        match.IsAway = true;
        SceneManager.FindComponent<AutoPlayControl>()!.Press();
        Assert.Equal(told, NoticesUntil(match, () => SceneManager.FindComponent<EndOfDealPanel>()!.IsOpen));
    }

    [Fact]
    public void EnterLeadsFromTheHomeToTheTableWhereClosingTheWindowAsksFirst()
    {
        using var rig = new GameRig();
        rig.Run(1);
        rig.Press(Key.Enter);
        rig.WaitFor("ChooseTableBundlePanel");
        rig.Run(1);
        rig.Press(Key.Enter);
        rig.WaitForCards();

        Application.AskToQuit();
        rig.Run(0.5);
        Assert.True(rig.Shows("leave-question"));
        rig.Press(Key.Enter);
        rig.Run(0.5);
        Assert.Equal((false, false), (rig.Shows("leave-question"), Application.IsQuitRequested));

        // A double click or a held key comes before anybody has read the question, also at a table that hurries.
        // Nobody is put off for good.
        MatchTimeManager.FastSpeed();
        var asked = 0.0;
        for (; asked < 10 && !Application.IsQuitRequested; asked += 0.1)
        {
            Application.AskToQuit();
            rig.Run(0.1);
        }

        Assert.InRange(asked, 1, 3);
        Assert.Empty(rig.Errors);
    }

    [Fact]
    public void WhoeverClosesTheWindowIsAskedAgainIfADealsPanelHidesTheQuestion()
    {
        using var match = new SeenMatch(GameMode.Zivazo, 1);
        match.RunUntil(() => match.Match.MatchState.scores.Count > 0);
        match.IsAway = true;
        Application.AskToQuit();
        match.RunUntil(static () => SceneManager.FindComponent<EndOfDealPanel>()!.IsOpen);
        foreach (var closes in (bool[])[false, true])
        {
            match.Run(2);
            Application.AskToQuit();
            Assert.Equal(closes, Application.IsQuitRequested);
        }
    }

    [Theory]
    [InlineData(false, "close_game_text_computers", "leave_text")]
    [InlineData(true, "close_game_text", "leave_text_live")]
    public void WhoClosesTheWindowOrLeavesReadsWhatBecomesOfTheMatch(bool isLive, string closing, string leaving)
    {
        using var rig = new GameRig(new() { Coins = 1000, Size = (400, 700) });
        if (isLive)
            rig.Server.NewMatchRobot("ZIVAZO_1", coins: 1000).Find();
        rig.ChooseTable("ZIVAZO_1");
        rig.WaitForCards();
        foreach (var (ask, told) in new (Action, string)[] { (Application.AskToQuit, closing), (SceneManager.FindComponent<PausePanel>()!.AskToLeave, leaving) })
        {
            ask();
            rig.Run(0.5);
            var text = told.GetLocalization($" {"leave_stake".GetLocalization()}");
            Assert.Contains(text, rig.Find("leave-question").GetComponentsInChildren<TextLabel>().Select(static label => label.Text));
            rig.Press(Key.Enter);
            rig.Run(0.5);
        }
    }

    [Fact]
    public void EscapeClosesTheQuestionThenTheMenuInAProfileThenTheProfile()
    {
        using var rig = new GameRig(new() { Coins = 1000, Size = (400, 700) });
        rig.ChooseTable("ZIVAZO_1");
        rig.WaitForCards();
        SceneManager.FindComponent<OtherProfilePanelManager>()!.Show(null, "Ines", new() { UserId = "ines" });
        rig.Run(0.5);
        rig.Click("options");
        Application.AskToQuit();
        string[] open = ["leave-question", "bubble", "profile"];
        for (var closed = 0; closed <= open.Length; closed++)
        {
            rig.Run(0.5);
            Assert.Equal(open[closed..], open.Where(rig.Shows));
            rig.Press(Key.Escape);
        }
    }

    [Fact]
    public void InEveryWindowThePlayersSitAtTheTableAndNoQuestionHidesTheTrick()
    {
        using var match = new SeenMatch(GameMode.Coinche, 1) { IsAway = true };
        var marshall = SceneManager.FindComponent<Marshall>()!;
        var layout = marshall.Table.Layout;
        marshall.GetComponent<DeclarationPanel>()!.Ask([new([4, 5, 6])], static _ => { });
        var question = SceneManager.FindObject("declarations")!.RectTransform!;
        for (var width = 340; width <= 1870; width += 45)
        {
            Screen.Resize(width, 800);
            Canvas.ForceUpdate();
            foreach (var side in (PlayerID[])[PlayerID.Left, PlayerID.Right])
            {
                Assert.InRange(MathF.Abs(layout.Seat(side).X), layout.Table.XMax - 100, layout.Table.XMax + 1);
                var card = layout.PoseOf(CardPlace.Trick(side));
                var top = question.AnchoredPosition.Y + question.Height * question.LocalScale.Y;
                Assert.True(top < card.Position.Y - TableLayout.CardHeight / 2 * card.Scale, $"{new Vector2(width, 800)}");
            }
        }
    }

    static string? Notice() =>
        SceneManager.FindObject("hand-notice") is { ActiveInHierarchy: true } notice
            ? notice.GetComponentInChildren<TextLabel>()!.Text
            : null;

    static List<string> NoticesUntil(SeenMatch match, Func<bool> done)
    {
        var told = new List<string>();
        match.RunUntil(() =>
        {
            if (Notice() is { } text)
                told.Add(Regex.Replace(text, @"\d", "N"));
            return done();
        }, 600);
        return [.. told.Distinct()];
    }
}
