using Harbinet.Server;
using Harbinet.Server.Events;
using Zivazo;

namespace Harbinet.Tools.Touring;

/// <summary>The events' tile and panel, and the way to the adventure's first mission.</summary>
sealed class Events : Leg
{
    internal static void Open(Caller player) => player.Data.Set("tableUnlockPoints", 30);

    public override RigOptions Start => new() { Coins = 12_450, MeetsEvents = true, Player = Open };

    public override void Walk(Tourist you, GameRig rig)
    {
        you.Reach("EventStartInfoPopup").See("new-event").Back();
        you.See("home-with-events", after: 2).Tap("events").Reach("EventsPanel").See("events", after: 1).Tap("event-Adventure");
        you.Reach("AdventureInfoPopup").See("adventure-explained").Tap("ok");
        you.See("adventure", after: 1).Tap("Step 3").See("prize-of-a-later-step", after: 0.6).Tap("Step 0");
        you.Reach("AdventureMissionPopup").See("mission", after: 1).Tap("gift").See("gift-of-the-step");
        you.Tap("swap").See("swap-for-a-video", after: 1).Tap("close");
        you.Tap("play").Reach("WaitingRoomPanel").See("waiting-with-the-fox", after: 0.1).Back();
    }
}

/// <summary>A mission whose attempts are used up, and what can be done then.</summary>
sealed class LostTraveller : Leg
{
    public override RigOptions Start => new()
    {
        Player = static player =>
        {
            Events.Open(player);
            player.Wallet.Add("tokens", 20, "test");
        },
    };

    public override void Walk(Tourist you, GameRig rig)
    {
        var twin = rig.NewTwin();
        for (var match = 0; ServiceLocator.AdventureDataGetter.CurrentStep!.Mission!.MaxAttempts > match; match++)
            twin.Call("Match_Start", new { matchConfigKey = "ADVENTURE_ZIVAZO", matchId = $"{match}", tableMultiplier = 1 });
        ServiceLocator.AdventureDataGetter.IsDirty = true;
        rig.Open("AdventurePanel");
        you.Reach("AdventureMissionPopup").See("attempts-explained", after: 1).Back().Tap("Step 0");
        you.Reach("AdventureMissionPopup").See("start-again", after: 1)
            .Tap("confirm").See("or-buy-one").Tap("confirm").See("without-attempts");
        you.Tap("extra attempt").See("one-more-attempt", after: 2).Tap("swap", "watch").Wait(20).See("swapped").Tap("play");
        rig.PlayToTheEnd();
        you.See("result");
    }
}

/// <summary>A step's gift, the way to the next step, and the end of the road.</summary>
sealed class Adventurer : Leg
{
    public override RigOptions Start => new()
    {
        Coins = 12_450,
        Player = static player =>
        {
            Events.Open(player);
            Complete(player);
        },
    };

    public override void Walk(Tourist you, GameRig rig)
    {
        you.See("home-with-a-prize", after: 2).Tap("events").Reach("EventsPanel").See("event-with-a-prize", after: 1);
        you.Tap("event-Adventure").Reach("AdventureInfoPopup").Tap("ok").See("step-done", after: 1).Tap("Step 0");
        you.Reach("AdventureMissionPopup").See("gift", after: 1).Tap("collect").EmptyTheChest().Tap("Continue");
        you.Reach("AdventurePanel").See("walking-on", after: 1.5).See("next-step", after: 2);

        // The other steps go by on another device.
        var twin = rig.NewTwin();
        for (var step = 2; step < 8; step++)
        {
            rig.OnServer(Complete);
            twin.Call("Adventure_RedeemStep");
        }

        rig.OnServer(Complete);
        ServiceLocator.AdventureDataGetter.IsDirty = true;
        you.Back().Tap("event-Adventure").Reach("AdventureMissionPopup").Tap("collect").EmptyTheChest().Tap("Continue");
        you.Reach("AdventurePanel").See("all-steps", after: 2);
        you.Reach("AdventureConcludedPopup").See("finale", after: 1).Tap("ok").See("again-from-the-start");
    }

    static void Complete(Caller player) => player.Server.Feature<Adventure>().CompleteMission(player);
}
