using Harbinet.Engine;
using Harbinet.Tools;
using Harbinet.Zivazo.Core.DataModel;
using Zivazo;
using ZivazoV2;

namespace Harbinet.Tests.Match;

public sealed class LessonTests
{
    static GameRig NewRig() => new(new() { Size = (540, 960), IsNewPlayer = true });

    static GameState Deal => GameLoop.Instance!.Game!.GameState;

    [Theory]
    [InlineData(GameMode.Zivazo, false)]
    [InlineData(GameMode.Zivazo, true)]
    [InlineData(GameMode.Coinche, false)]
    public void TheCardsDoWhatTheHostSays(GameMode mode, bool passes)
    {
        using var rig = NewRig();
        var lesson = rig.BeginLesson($"{mode}");
        var tables = new Dictionary<string, int[]>();

        var shown = rig.FollowLesson(lesson, step =>
        {
            tables[step.Key] = [.. Deal.players.SelectMany(player => player.Game.cardList)];
            if (passes && step.Moment == GuideMoment.Bid)
                rig.PressAtTheTable("pass");
        });

        Assert.Equal(LessonScript.For(mode).Select(step => step.Key), shown);
        Assert.Equal((passes ? 2 : 0, SuitType.Hearts), (Deal.contract!.Subscriber, Deal.contract.Trump));
        Assert.Equal(LessonDeal.Cards("A♣ 7♣"), tables["lesson_follow"]);
        Assert.Equal(LessonDeal.Cards("J♦ A♦"), tables["lesson_trump_in"]);
        Assert.All(Deal.gameTricks, trick => Assert.Equal(0, trick.winnerPlayerId % 2));
        Assert.Empty(rig.Errors);
    }

    [Fact]
    public void NothingHurriesTheLearnerAndNoOtherAnswerGetsThrough()
    {
        using var rig = NewRig();
        var lesson = rig.BeginLesson("Coinche");

        rig.FollowLesson(lesson, step =>
        {
            if (step.Key is not ("lesson_bid" or "lesson_suits"))
                return;
            foreach (var other in step.Moment == GuideMoment.Bid
                ? (string[])["pass", "suit_spades", "value-160"]
                : [$"card-{LessonDeal.Cards("7♠")[0]}"])
                Assert.Throws<InvalidOperationException>(() => rig.Click(other));
            rig.Run(60, 0.5);
            Assert.Same(step, lesson.Shown);
            Assert.DoesNotContain(lesson.GetComponentsInChildren<TurnRing>(), ring => ring.Enabled);
        });
        rig.Run(60, 0.5);

        Assert.True(rig.Shows("deal-end"));
        Assert.Empty(rig.Errors);
    }

    [Fact]
    public void QuickPressesOnSomethingElseLeaveTheHostsWordsTheirSize()
    {
        using var rig = NewRig();
        rig.NextStep(rig.BeginLesson("Zivazo"));
        for (var press = 0; press < 4; press++)
        {
            rig.Click("glass");
            rig.Run(0.1);
        }

        rig.Run(1);
        Assert.Equal(1, rig.Find("lesson-balloon").Transform.LocalScale.X, 0.001f);
    }

    [Fact]
    public void WhoeverKnowsTheGameSkipsTheLesson()
    {
        using var rig = NewRig();
        rig.BeginLesson("Zivazo");
        rig.Tap("skip");
        rig.Tap("leave-yes");
        rig.WaitFor("HomePanel");
        Assert.Empty(rig.Errors);
    }

    [Theory]
    [InlineData("playZivazo", 2, true)]
    [InlineData("playZivazo", 3, false)]
    [InlineData("playCoinche", 3, true)]
    public void OnlyTheFirstMatchesOfAModeHaveHints(string mode, int playedBefore, bool hasHints)
    {
        using var rig = new GameRig(new()
        {
            Size = (540, 960),
            Coins = 1000,
            Player = player =>
            {
                player.Data.Set("stat.total.matchesPlayed", playedBefore);
                player.Data.Set($"stat.total.{mode}", playedBefore);
            },
        });
        var table = ServiceLocator.GameTableCollection.Get("ZIVAZO_1")!;
        rig.Open(WaitingRoomPanelSceneController.SceneName, new WaitingRoomSceneContext(isChooseTableMatch: true) { GameTable = table });
        rig.WaitForCards();
        var hints = new Dictionary<SceneObject, string>();

        rig.PlayUntil(() =>
        {
            if (rig.Shows("hint"))
                hints[rig.Find("hint")] = rig.TextOf("hint");
            return rig.Shows("deal-end");
        });

        Assert.Equal(hasHints, hints.Count > 0);
        Assert.Distinct(hints.Values);
        Assert.Empty(rig.Errors);
    }
}
