using Harbinet.FTUE;
using Harbinet.Server.Home;

namespace Harbinet.Tools.Touring;

/// <summary>The first ten minutes of somebody who has never played.</summary>
sealed class Arrival : Leg
{
    public override RigOptions Start => new() { IsNewPlayer = true, Start = false };

    public override void Walk(Tourist you, GameRig rig)
    {
        rig.Launch(wait: false);
        you.Spot("percent").See("loading", after: 0.1);
        you.Reach("TutorialChooser").See("which-game");
        rig.FollowLesson(rig.BeginLesson("Zivazo"), step =>
        {
            if (step.Key is "lesson_team" or "lesson_take" or "lesson_trumps" or "lesson_follow" or "lesson_score")
                you.See(step.Key, after: 0.6);
        });
        rig.PlayToTheEnd();
        you.See("lesson-over", after: 3).Tap("continue");

        you.Reach("FtueRedeemPrizePanel").See("starter-pack", after: 3).Tap("open");
        you.Reach("ChestV3Panel").See("chest", after: 3).EmptyTheChest().See("chest-summary").Tap("Continue");
        for (var phase = 0; phase < 3; phase++)
            you.Spot("tour-next").See("home-tour", after: 2.5).Tap("tour-next");
        you.See("home", after: 5);

        you.Tap("first-steps").Reach("FTUEPanel").See("first-steps", after: 4).Back();
    }
}

/// <summary>What waits for every new player beside the news.</summary>
sealed class WelcomeGift : Leg
{
    public override RigOptions Start => new()
    {
        MeetsNotices = true,
        Server = static server => server.Catalogue.Edit("news", static file => file["news"]!.AsArray().Clear()),
    };

    public override void Walk(Tourist you, GameRig rig)
    {
        you.Reach("WelcomeGiftPopup").See("welcome-gift").Tap("unwrap");
        you.Reach("GiftOpeningPanel").See("gift").Tap("gift-box").See("gift-opened", after: 2).Tap("gift-box").Reach("HomePanel").Wait(3);
    }
}

/// <summary>The last of the first steps, and the prize for all of them.</summary>
sealed class LastFirstStep : Leg
{
    public override RigOptions Start => new()
    {
        Player = static player => player.Data.Set(FirstSteps.Key, new FTUEProgression[]
        {
            new() { id = "ShowHome", type = "view", target = 1, completed = true },
            new() { id = "PlayMatch", type = "match", target = 1, completed = true },
            new() { id = "ShowStore", type = "view", target = 1 },
            new() { id = "FinalPrize", type = "consume", target = 1 },
        }),
    };

    public override void Walk(Tourist you, GameRig rig)
    {
        you.Tap("first-steps").Reach("FTUEPanel").See("one-to-go", after: 4).Tap("go");
        you.Reach("StoreV3Panel").Wait(3).Tap("menu_home").Reach("HomePanel").See("home", after: 4);
        you.Tap("first-steps").Reach("FtueRedeemPrizePanel").See("last-prize", after: 3).Tap("open");
        you.EmptyTheChest().Tap("Continue").Reach("HomePanel");
    }
}
