using Harbinet.Robots;
using Harbinet.Tools;
using Zivazo;

namespace Harbinet.Tests.Account;

/// <summary>The server no longer knows the login of a running game.</summary>
public sealed class LostLoginTests
{
    const string Table = "ZIVAZO_1";
    const long Purse = 5000;

    static MatchSceneController Match => SceneManager.FindComponent<MatchSceneController>()!;

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void AMatchGoesOnAndIsPaidWhenItsPlayerGetsAnAccountCode(bool isLive)
    {
        using var rig = new GameRig(new() { Coins = Purse, Size = (400, 700) });
        rig.SettleIn();
        var player = rig.UserId;
        Sit(rig, isLive);
        Assert.Equal(isLive, ZivazoV2.GameLoop.Instance!.IsLive);
        rig.Server.Command("account-code", player);
        rig.PlayToTheEnd();
        rig.Run(3);

        Assert.Equal(player, rig.UserId);
        Assert.Empty(rig.Differences());
        Assert.Contains(Changes(rig), change => change.Reason.StartsWith("match:", StringComparison.Ordinal));
        Assert.Empty(rig.Errors);
    }

    [Fact]
    public void WhoIsAtHomeStartsAgainWithoutAQuestionEvenIfTheServerIsAwayForAWhile()
    {
        using var rig = new GameRig(new() { Coins = Purse });
        rig.SettleIn();
        var player = rig.UserId;
        rig.Server.Command("account-code", player);
        rig.Server.Stop();
        rig.Run(6, 0.1);
        rig.Server.Start();
        rig.WaitForRestart();
        Assert.Equal((player, "HomePanel"), (rig.UserId, rig.Scene));
        Assert.Empty(rig.Differences());
    }

    [Fact]
    public void WhoSitsAtATableWhenABackupIsRestoredComesToTheHomeWithWhatTheBackupHas()
    {
        using var rig = new GameRig(new() { Coins = Purse, Size = (400, 700), HasFile = true });
        rig.SettleIn();
        var restore = rig.Server.BackUp();
        rig.Relaunch();
        Sit(rig);
        restore();
        rig.PlayUntil(() => !rig.IsLoaded);
        rig.WaitUntilLoaded();

        Assert.Equal(Purse, ServiceLocator.RuzuraDeze!.Coins);
        Assert.Empty(rig.Differences());
        Sit(rig);
    }

    [Fact]
    public void ATableThatABackupHasPutBackIsLeftAndOfferedAnew()
    {
        using var rig = new GameRig(new() { Coins = Purse, Size = (400, 700), HasFile = true });
        rig.SettleIn();
        Sit(rig);
        var restore = rig.Server.BackUp();
        var before = Match.MatchConfig.movesCounter;
        rig.PlayUntil(() => Match.MatchConfig.movesCounter > before + 6);
        restore();
        rig.PlayUntil(() => rig.Scene == MatchRejoinPopupSceneController.SceneName);
        rig.Settle();
        rig.Click("accept");
        rig.WaitForCards();
        rig.PlayToTheEnd();
        rig.Run(3);
        Assert.Empty(rig.Differences());
    }

    [Fact]
    public void WhoseAccountIsNewerThanTheBackupIsToldAndBeginsAnew()
    {
        using var rig = new GameRig(new() { Start = false, HasFile = true });
        var restore = rig.Server.BackUp();
        rig.Launch();
        rig.SettleIn();
        var lost = rig.UserId;
        restore();
        rig.RunUntil(() => rig.Scene == "WarningPopup");
        rig.Settle();
        rig.Run(30, 0.25);
        rig.Click("confirm");
        rig.WaitForRestart();
        Assert.NotEqual(lost, rig.UserId);
        Assert.Empty(rig.Differences());
    }

    /// <param name="isLive">With a robot; otherwise against computers alone.</param>
    static void Sit(GameRig rig, bool isLive = true)
    {
        if (isLive)
        {
            var robot = rig.Server.NewMatchRobot(Table, Purse, keepsHistory: false);
            robot.ThinkTime = TimeSpan.FromSeconds(0.3);
            robot.Find();
        }

        rig.ChooseTable(Table);
        rig.WaitForCards();
        rig.PlayUntil(() => Match.MatchConfig.movesCounter >= 8);
    }

    static List<(string Currency, long Change, string Reason)> Changes(GameRig rig) =>
        rig.OnServer(player => player.Server.Database.Query<(string, long, string)>(
            $"select currency, change, reason from ledger where account = {player.Id}"));
}
