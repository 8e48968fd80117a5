using System.Text.Json.Nodes;
using Harbinet.MiniGames;
using Harbinet.Tests.Tables;

namespace Harbinet.Tests.MiniGames;

public sealed class PlinkoTests : IDisposable
{
    readonly LocalServer server = new();
    readonly Robot robot;

    public PlinkoTests() => robot = server.NewPlayer(100_000, unlockPoints: 60, tokens: 1000);

    public void Dispose()
    {
        Assert.Empty(server.Errors);
        server.Dispose();
    }

    [Fact]
    public void ABallPaysTheSlotThatWasToldAndTheBoardsFollowEachOther()
    {
        robot.Buy("plinkoBalls25", 4);
        var (state, boards) = (Data(), new List<int>());
        for (var drop = 0; drop < 100; drop++)
        {
            var (board, before) = (state.currentBoard, Balances());
            var told = board.prizes[board.nextPrizeIndex].rewards.Single();
            var answer = robot.Call<NewPlinkoPlayDataOutput>("Plinko_Play");
            Assert.Equal((told.id, told.amount), (answer.rewards.Single().id, answer.rewards.Single().amount));

            var experience = before.Experience + (told.id == "currency.plinkoExp" ? told.amount : 0);
            var isDone = experience >= board.nextUnlockTransaction.costs.Single().amount;
            Assert.Equal(isDone ? board.nextUnlockTransaction.id : board.id, answer.currentBoard.id);
            var coins = told.id == "currency.coins" ? told.amount : 0;
            if (isDone)
            {
                boards.Add(answer.currentBoard.id);
                coins += board.nextUnlockTransaction.rewards.Single(static reward => reward.id == "currency.coins").amount;
                experience -= board.nextUnlockTransaction.costs.Single().amount;
            }

            Assert.Equal((before.Balls - 1, experience, before.Coins + coins), (Balances().Balls, Balances().Experience, Balances().Coins));
            state = answer;
        }

        Assert.Equal([1, 2, 3, 4, 0, 1], boards.Take(6));
        Assert.Equal("insufficientFunds", Refusal("Plinko_Play"));
    }

    [Fact]
    public void OtherPrizesNeedAVideoAndLeaveTheNextSlotAlone()
    {
        var (slot, set) = (Data().currentBoard.nextPrizeIndex, Data().currentBoard.currentPrizeSet);
        Assert.Equal("noVideo", Refusal("Plinko_ChangePrizes"));
        for (var change = 1; change <= 3; change++)
        {
            robot.WatchVideo(server, "plinko_changereward");
            var board = robot.Call<NewPlinkoBaseDataOutput>("Plinko_ChangePrizes").currentBoard;
            Assert.Equal((slot, (set + change) % 3), (board.nextPrizeIndex, board.currentPrizeSet));
        }

        Assert.Equal("noVideo", Refusal("Plinko_ChangePrizes"));
    }

    [Fact]
    public void AMatchGivesEnergyAndTellsItsNetChange()
    {
        OnServer(player => player.Wallet.Add("partial.plinkoPlay", 8, "test"));
        var rewards = robot.StartMatch("ZIVAZO_3", "match")
            .transaction!.rewards.ToDictionary(static reward => reward.id, static reward => reward.amount);
        Assert.Equal((-8, 1), (rewards["currency.partial.plinkoPlay"], rewards["currency.plinkoPlay"]));
        Assert.Equal(1, Balances().Balls);

        // Asked again, the start gives nothing more; and after the event tables give none.
        robot.StartMatch("ZIVAZO_3", "match");
        AdvanceTo(static edition => edition.End);
        Assert.Empty(robot.StartMatch("ZIVAZO_3", "later").transaction!.rewards);
    }

    [Fact]
    public void WhatWasPlayedOfAMatchThatNobodyPlayedIsKeptBackUntilOneCounts()
    {
        OnServer(player => player.Wallet.Add("partial.plinkoPlay", 8, "test"));
        foreach (var (match, changes) in ((string, int)[])[("first", 2), ("second", 0), ("third", 0)])
        {
            Assert.Equal(changes, robot.StartMatch("ZIVAZO_3", match).transaction!.rewards.Length);
            robot.Try("Plinko_Play");
            robot.Call("Match_End", new { matchId = match, hasNotBegun = true });
        }
    }

    [Fact]
    public void WhatIsLeftOfAnEventGoesOnceAndItsPhasesMeet()
    {
        robot.Buy("plinkoBalls3");
        robot.Call("Plinko_SetTutorialDone");
        OnServer(player => player.Wallet.Add("plinkoExp", 3, "test"));
        // Six weeks on, the edition of that day is just over.
        server.Advance(TimeSpan.FromDays(42));
        AdvanceTo(static edition => edition.End);
        Assert.False(robot.Buy("plinkoBalls3"));
        Assert.Equal("plinkoIsOver", Refusal("Plinko_Play"));
        var gone = Data();
        Assert.Equal((PlinkoState.Inactive, true, false), (gone.State, gone.isEventReset, Data().isEventReset));
        Assert.Equal((0, 0), (Balances().Balls, Balances().Experience));

        AdvanceTo(static edition => edition.Announced);
        var announced = Data();
        Assert.Equal((PlinkoState.Visible, true), (announced.State, announced.tutorialDone));
        Assert.Equal(announced.schedulePhases.Single(static phase => phase.id == "visible").end,
            announced.schedulePhases.Single(static phase => phase.id == "playable").start);
        AdvanceTo(static edition => edition.Start);
        Assert.Equal((PlinkoState.Playable, 0), (Data().State, Data().currentBoard.id));
        Assert.True(robot.Buy("plinkoBalls3"));
    }

    NewPlinkoBaseDataOutput Data() => robot.Call<NewPlinkoBaseDataOutput>("Plinko_GetData");

    string? Refusal(string call) => robot.Try(call).Refusal;

    (long Balls, long Experience, long Coins) Balances() => server.Run(core =>
    {
        var wallet = core.Player(robot.Id).Wallet;
        return (wallet.Balance("plinkoPlay"), wallet.Balance("plinkoExp"), wallet.Balance("coins"));
    });

    void OnServer(Action<Caller> change) => server.Run(core => change(core.Player(robot.Id)));

    [Fact]
    public void BallsOfAnEventThatIsPutOffAreGoodForTheNext()
    {
        robot.Buy("plinkoBalls25");
        var balls = robot.Balances["plinkoPlay"];
        server.Catalogue.Edit(Harbinet.Server.Calendar.File, calendar => calendar["plinko"]!["first"] = server.Now.Date.AddDays(5));
        server.Restart();
        robot.Call("openapp");
        server.Advance(TimeSpan.FromDays(6));
        robot.Call("Plinko_Play");
        Assert.InRange(robot.Balances["plinkoPlay"], balls - 1, balls);
    }

    [Fact]
    public void ABoardThatTheCatalogueNoLongerHasKeepsNobodyFromPlaying()
    {
        robot.Buy("plinkoBalls25");
        while (Data().currentBoard.id == 0)
            robot.Call("Plinko_Play");
        server.Catalogue.Edit("plinko", static file => file["boards"] = new JsonArray(file["boards"]![0]!.DeepClone()));
        server.Restart();
        robot.Call("Plinko_Play");
    }

    void AdvanceTo(Func<Edition, DateTime> moment) =>
        server.Advance(
            server.Run(core => moment(core.Feature<Harbinet.Server.Calendar>().At("plinko"))) - server.Now + TimeSpan.FromMinutes(1));
}
