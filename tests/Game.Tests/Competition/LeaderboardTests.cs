using Harbinet.Tools;
using LeaderboardsPanel;
using Zivazo;

namespace Harbinet.Tests.Competition;

public sealed class LeaderboardTests
{
    [Fact]
    public void ARankingThatDidNotComeCanBeAskedForAgain()
    {
        using var rig = new GameRig();
        var board = new LeaderboardData { _id = "nonsense", type = "Personal", leaderboard_inside_title_key = "leaderboards_menu" };
        ServiceLocator.NavigationSystem.EnqueueNavigation(LeaderboardSceneController.SceneName, new LeaderboardContext(board, false, null));
        rig.WaitFor(LeaderboardSceneController.SceneName);
        rig.Run(2);
        var screen = SceneManager.FindComponent<LeaderboardSceneController>()!;
        Assert.True(screen.failed.ActiveSelf);
        rig.ForgetErrors();

        board._id = "victoriesWeek";
        rig.Click("retry");
        rig.Run(2);

        Assert.Equal((false, true), (screen.failed.ActiveSelf, screen.empty.ActiveSelf));
        Assert.Empty(rig.Errors);
    }
}
