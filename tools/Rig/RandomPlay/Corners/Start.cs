using Harbinet.Engine;
using Harbinet.Server;
using Harbinet.Server.Home;

namespace Harbinet.Tools.RandomPlay.Corners;

/// <summary>Starts of the game after minutes or weeks, on this computer or another, and what the first hours explain and give.</summary>
sealed class Start : Corner
{
    public override string[] Ways => ["settings", "news", "first-steps", "championship_menu", "events > event-Adventure", "profile"];

    public override string[] Screens =>
        ["Terms", "Connect", "Account", "Settings", "News", "FTUE", "Ftue", "Championship", "Adventure", "Tutorial", "Warning"];

    public override string[] Deeds =>
        ["explain", "answer", "keep", "guest", "next", "tour-next", "tutorial next", "guide next", "to-the-event", "gift-box", "Step 0"];

    public override string[] Deadlines => ["day", "championship", "adventure", "season"];

    public override Action[] Mishaps => [.. base.Mishaps, GoAway, Session.Mishaps.KillTheGame, Session.Mishaps.KillTheServer];

    public override Action[] Pastimes => [GoAway];

    public override RigOptions Arrange(RigOptions usual) => usual with { MeetsWelcome = true, IsNewPlayer = usual.Seed % 2 == 1 };

    public override void Endow(Caller player)
    {
        player.Data.Set("matchTutorialDone", Session.Happens(0.7) || player.Data.Flag("matchTutorialDone"));
        player.Server.Feature<FirstSteps>().Count(player, "match");
    }

    /// <summary>Closes the game for a time, and disturbs its next start.</summary>
    void GoAway()
    {
        var time = TimeSpan.FromMinutes(Math.Round(Math.Pow(60 * 24 * 45, Session.Chance.NextDouble())));
        Session.Mishaps.End();
        Session.Diary.Step($"the game is closed for {time}");
        Session.Rig.Relaunch(() =>
        {
            Session.Rig.Server.Advance(time);
            // As on another computer.
            if (Session.Happens(0.3))
                Preferences.UseMemory();
        }, wait: false);
        Session.Wait(Session.Between(0, 4));
        Session.AnyOf([Hands.ClickTwoThings, Hands.Minimise, Hands.Resize, Session.Mishaps.Lag, () => Hands.ClickSomething()])();
    }
}
