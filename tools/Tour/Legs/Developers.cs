using Harbinet.Engine;
using Zivazo;

namespace Harbinet.Tools.Touring;

/// <summary>The developers' panel, and what lies over the game on a server that isn't the live one.</summary>
sealed class Developers : Leg
{
    public override RigOptions Start => new()
    {
        Player = static player => player.Server.ChangeSettings(settings => settings.developers.Add(player.Id)),
    };

    public override void Walk(Tourist you, GameRig rig)
    {
        you.Tap("report a bug").Spot("bug form").See("bug-report").Tap("Show the log")
            .Spot("bug logs").See("bug-logs").Tap("close bug logs", "close bug form");
        you.Tap("settings").Reach("SettingsPanel").Tap("settings_help".GetLocalization()).See("settings-help");
        you.Tap("admin").Reach("AdminPanel").See("password");
        rig.Type("password field", rig.Server.Settings.adminPassword);
        you.Tap("open").See("player");
        you.Tap("match", "Start match", "End match").See("match").Tap("Play 200 games by itself").See("odds", after: 25);
        you.Tap("server").See("server").Tap("servers").See("server-choice").Tap("Debug window").See("debug-window");
        rig.Click("[x] Debug GUI");
        you.Tap("groups", "Add an audience").See("groups").Tap("player").Back();

        Preferences.SetString("SorvelConnectionDatabase_CurrentSetName", "QA");
        rig.Relaunch(wait: false);
        rig.RunUntil(static () => SceneManager.FindObject("Restart to QA") is not null);
        you.See("servers").Tap("Restart to QA").Reach("HomePanel").See("overlay");
        Support.StartDebugMatch.StaticStartDebugMatch();
        you.Spot("force Draw").See("test-match", after: 8).Tap("force Draw").See("forced-draw", after: 5);
    }
}
