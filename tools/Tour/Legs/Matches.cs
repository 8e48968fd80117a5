using Harbinet.Engine;
using Harbinet.Robots;
using Harbinet.Server.Store;
using Zivazo;
using ZivazoV2;

namespace Harbinet.Tools.Touring;

static class LuckExtension
{
    /// <summary>For what the cards may not bring in one match.</summary>
    public static void PlayMatchesUntil(this GameRig rig, Func<bool> isThere)
    {
        rig.PlayUntil(() => isThere() || rig.Shows("rematch"));
        while (!isThere())
        {
            rig.Click("rematch");
            rig.WaitFor("WaitingRoomPanel");
            rig.PlayUntil(() => isThere() || rig.Shows("rematch"));
        }
    }
}

/// <summary>A whole match against computer players, with all that can be opened at the table.</summary>
sealed class Match : Leg
{
    /// <summary>With all chests opened, no full one takes the place of another match.</summary>
    public override RigOptions Start => new HighTables().Start;

    public override void Walk(Tourist you, GameRig rig)
    {
        you.FindTable("ZIVAZO_1").Tap("ZIVAZO_1").Reach("WaitingRoomPanel").Spot("match-found").See("match-found", after: 1);
        you.Spot("match-loading").See("loading", after: 0.2);
        rig.PlayUntil(() => rig.Shows("take"));
        you.See("take", after: 0.6);
        rig.PlayUntil(static () => SceneManager.FindComponent<TableView>() is { Hand.IsAsking: true, Cards.Hand.Count: 6 or 7 });
        you.See("trick", after: 0.6);

        you.Tap("menu").See("menu").Tap("rules").See("how-to-play").Back();
        you.Tap("leave").See("give-up").Tap("leave-no");
        you.Tap("chat").See("chat").Back();
        you.Tap("seat-Top").See("partner").Tap("options").See("options").Tap("Report").See("report").Tap("game_suspect").Wait(1).Back();
        Application.AskToQuit();
        you.See("close-the-window").Tap("leave-no");

        rig.PlayUntil(() => rig.Shows("continue"));
        you.See("end-of-deal");
        rig.PlayMatchesUntil(() => rig.Shows("pass") && !rig.Shows("take"));
        you.See("second-round", after: 0.6).Tap("menu", "auto-play").See("auto-play", after: 0.8);
        rig.PlayToTheEnd();
        you.See("end-of-match", after: 4).ReturnToTables("lobby");
    }
}

/// <summary>Coinche with somebody else at the table; the game is closed in the middle, and the match taken up again.</summary>
sealed class LiveMatch : Leg
{
    public override void Walk(Tourist you, GameRig rig)
    {
        var other = rig.Server.NewMatchRobot("COINCHE_1", coins: 1000);
        you.Tap("switch-mode").FindTable("COINCHE_1").Tap("COINCHE_1").Reach("WaitingRoomPanel").See("waiting-room");
        other.Find();
        rig.PlayUntil(() => rig.Shows("bid"));
        you.See("bidding", after: 0.6);
        rig.PlayUntil(static () => SceneManager.FindComponent<HandView>() is { IsAsking: true });
        you.See("contract", after: 0.6);

        rig.Relaunch();
        you.Reach("RecoverMatchPopup").See("rejoin").Tap("refuse").See("sure").Tap("accept");
        rig.WaitForCards();
        you.See("back-at-the-table", after: 3);
    }
}

/// <summary>Coinche until the player holds cards to declare.</summary>
sealed class Declaring : Leg
{
    /// <summary>A full chest would take the place of another match.</summary>
    public override RigOptions Start => new()
    {
        Player = static player => player.Record<PurchaseCounts>().counts["tableChest1"] = new(bought: 1, ends: null, repeat: null)
    };

    public override void Walk(Tourist you, GameRig rig)
    {
        you.Tap("switch-mode").FindTable("COINCHE_1").Tap("COINCHE_1");
        rig.PlayMatchesUntil(() => rig.Shows("declare"));
        you.See("declarations", after: 0.6).Tap("declare").See("declared", after: 0.6);
    }
}

/// <summary>The player sits down, and then does nothing at all.</summary>
sealed class Absent : Leg
{
    public override void Walk(Tourist you, GameRig rig)
    {
        Array.ForEach(ServiceLocator.MainConfig.gameTimeoutsV2, static times => times.missedTurnsForKick = 3);
        you.FindTable("ZIVAZO_1").Tap("ZIVAZO_1");
        rig.RunUntil(() => rig.Shows("come-back"), within: 300, frame: MatchRoad.LongFrame);
        you.See("still-there", after: 0.6);
        rig.RunUntil(() => rig.Scene == "GenericPopup", within: 300, frame: MatchRoad.LongFrame);
        you.See("sent-home");
    }
}
