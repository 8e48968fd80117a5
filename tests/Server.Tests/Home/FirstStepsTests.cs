using Harbinet.FTUE;
using Harbinet.Tests.Tables;
using Harbinet.Zivazo.Core.Rules;

namespace Harbinet.Tests.Home;

public sealed class FirstStepsTests : IDisposable
{
    readonly LocalServer server = new();
    readonly Robot robot;

    public FirstStepsTests() => robot = server.NewRobot(coins: 1000);

    string[] Done =>
        [.. RecordJson.Read<FTUEProgression[]>(robot.Data["progression"]).Where(step => step.completed).Select(step => step.id)];

    public void Dispose() => server.Dispose();

    [Fact]
    public void EachStepPaysOnceAndIsPushedBeforeItsAnswer()
    {
        robot.Call("FTUE_View", new { id = "ShowHome" });
        Assert.Equal(["ShowHome"], Done);
        robot.Call("FTUE_View", new { id = "ShowHome" });
        Assert.Equal(1000 + server.Amount("prizes", "firstStepHome"), robot.Coins);

        server.Play(robot, "ZIVAZO_1", MatchResult.Lost);
        robot.Call("FTUE_View", new { id = "ShowStore" });
        robot.Call("FTUE_View", new { id = "ShowMetagame" });
        robot.Call("ScratchTicket_Consume", new { vgoodShortCode = "ScratchTicketLow" });
        var before = robot.Coins;
        Assert.NotEmpty(robot.Call<FTUE_ConsumeEventDataOutput>("FTUE_Consume", new { id = "FinalPrize" }).rewards);
        Assert.Empty(robot.Call<FTUE_ConsumeEventDataOutput>("FTUE_Consume", new { id = "FinalPrize" }).rewards);
        Assert.Equal(before + server.Amount("prizes", "firstStepsDone", "coins"), robot.Coins);
        Assert.Equal(["ShowHome", "PlayMatch", "ShowStore", "ShowMetagame", "PlayMetagame", "FinalPrize"], Done);
    }

    [Theory]
    [InlineData("FTUE_View", "ShowStore", "stepIsWaiting")]
    [InlineData("FTUE_Consume", "FinalPrize", "stepIsWaiting")]
    [InlineData("FTUE_Consume", "ShowHome", "stepNotFound")]
    [InlineData("FTUE_View", "PlayMatch", "stepNotFound")]
    [InlineData("FTUE_View", "Nothing", "stepNotFound")]
    public void AStepOutOfTurnOrOfAnotherTypeIsRefused(string call, string id, string refusal)
    {
        Assert.Equal(refusal, robot.Try(call, new { id }).Refusal);
        Assert.Empty(Done);
        Assert.Equal(1000, robot.Coins);
    }

    [Fact]
    public void OnlyAFinishedMatchInItsTurnCountsAndNotTheLesson()
    {
        server.Play(robot, "ZIVAZO_1");
        robot.Call("FTUE_View", new { id = "ShowHome" });
        server.Play(robot, "TUT");
        server.Play(robot, "ZIVAZO_1", MatchResult.Unfinished);
        Assert.Equal(["ShowHome"], Done);

        server.Play(robot, "COINCHE_1", MatchResult.Lost);
        Assert.Equal(["ShowHome", "PlayMatch"], Done);
    }
}
