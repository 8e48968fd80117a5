using Harbinet.Protocol.Social;
using Harbinet.Robots;
using Harbinet.Server;
using Harbinet.Server.Clubs;
using Harbinet.Sorvel.Chat;
using Harbinet.Sorvel.Clubs;
using Zivazo;

namespace Harbinet.Tools.Touring;

/// <summary>A week in a club: its chat, the requests for ingredients, the daily message and the chest.</summary>
sealed class ClubLife : Leg
{
    public override RigOptions Start => new()
    {
        Coins = 12_450,
        Now = new(2027, 3, 9, 18, 4, 0, DateTimeKind.Utc),
        Player = static player =>
        {
            player.Data.Set("tableUnlockPoints", 70);
            player.Wallet.Add("tokens", 86, "test");
            player.Wallet.Add("currency.ingredient.cheese", 7, "test");
            player.Server.Feature<Server.Home.FeatureSwitches>().Set(player, "clubs", true);
            player.Server.Feature<Server.Home.FeatureSwitches>().Set(player, "foodPalace", true);
        },
    };

    public override void Walk(Tourist you, GameRig rig)
    {
        var ines = rig.Server.NewClubRobot("Ines", "bun");
        var (milo, jun) = (rig.Server.NewClubRobot("Milo", "curls"), rig.Server.NewClubRobot("Jun", "cap"));
        var club = ines.FoundClub("Lantern Aces").id;
        foreach (var robot in (Robot[])[milo, jun])
            robot.JoinClub(club);
        _ = ServiceLocator.Clubs.JoinRequest(club);
        you.Wait(1);
        ines.Call(ClubsCalls.Promote, new { userId = rig.UserId });
        Say(ines, club, "Welcome, Jun! We need a few more victories for level 3.");
        rig.OnServer(player =>
        {
            foreach (var id in (string[])[milo.Id, ines.Id, jun.Id])
                player.Server.Player(id).Wallet.Grant([Amounts.Reward(ClubChests.Point, 14)], because: "test");
            player.Server.Feature<Server.Home.FeatureSwitches>().Set(player.Server.Player(milo.Id), "foodPalace", true);
        });
        milo.Call("Club_IngredientRequest", new { ingredientId = "currency.ingredient.cheese" });
        Say(jun, club, "Thank you all!");

        you.Tap("club").Reach("ClubPanel").See("club", after: 4);
        rig.Type("message", "Two wins from me. Who is in for a duel?");
        you.Tap("send").See("written", after: 1).Tap("give").See("given", after: 1)
            .Tap("filter").See("filters", after: 1).Tap("club_filter_requests").See("requests", after: 1);
        you.Tap("open emoji").See("emoji", after: 1).Tap("classic emoji").Tap("classic-clap").Wait(1);
        you.Tap("ask").Reach("FoodRequestPopup").See("ask", after: 1).Tap("eggs").See("chosen", after: 1)
            .Tap("ask the club").Reach("ClubPanel").See("asked", after: 2);
        you.Tap("edit message").Reach("ClubDailyMessagePopup").See("no-message", after: 1);
        rig.Type("message text", "Duels at 19:00 tonight. <b>Let’s</b> fill that chest!");
        you.Tap("save message").Reach("ClubPanel").See("message", after: 2)
            .Tap("edit message").Reach("ClubDailyMessagePopup").Tap("delete message").See("delete", after: 1).Tap("keep message").Back();

        you.Reach("ClubPanel").Tap("news").See("news", after: 1);
        rig.Server.NewClubRobot("Amara", "braids").JoinClub(club);
        rig.OnServer(player => player.Wallet.Grant([Amounts.Reward(ClubChests.Point, 120)], because: "test"));
        you.Tap("club").See("full-chest", after: 3).Tap("collect chest").Reach("ChestV3Panel").See("chest", after: 4);
        you.EmptyTheChest().Tap("Continue").Reach("ClubPanel").See("chest-taken", after: 2);
    }

    internal static void Say(Robot robot, string club, string text) =>
        robot.Call<ChatSendMessageResponse>(ChatSendMessageRequest.Call, new ChatSendMessageRequest
        {
            channelId = club, channelType = ChannelKind.Group, messageType = nameof(MessageType.textual),
            messageContent = Foundation.RecordJson.Write(new ChatTextMessage { message = text }),
        });
}

/// <summary>What the chest's place says when there is none to fill, the news of clubs, and a member who may not write.</summary>
sealed class ClubWeeks : Leg
{
    public override RigOptions Start => new()
    {
        Coins = 12_450,
        // A Monday.
        Now = new(2027, 3, 15, 0, 4, 0, DateTimeKind.Utc),
        Player = static player =>
        {
            player.Data.Set("tableUnlockPoints", 70);
            player.Wallet.Add("tokens", 86, "test");
            player.Server.Feature<Server.Home.FeatureSwitches>().Set(player, "foodPalace", false);
        },
    };

    public override void Walk(Tourist you, GameRig rig)
    {
        var ines = rig.Server.NewClubRobot("Ines", "bun");
        var other = ines.FoundClub("Night Owls").id;
        rig.Server.Befriend(rig.UserId, ines.Id);
        ServiceLocator.ClubManager.Create(static answer => ServiceLocator.ClubManager.ReloadAfterClubOperation(answer), "Lantern Aces",
            "", new(), isPublic: false, minDivision: 0);
        you.Wait(1).Tap("club").Reach("ClubPanel").See("pause", after: 3);
        rig.Skip(TimeSpan.FromMinutes(12));
        var asker = rig.Server.NewClubRobot("MAXIMILIENNE W.", "bob");
        asker.Call(ClubsCalls.JoinRequest, new { clubId = rig.OnServer(static player => player.Data.Text("club.id")) });
        ines.Call(ClubsCalls.Share, new { friendId = rig.UserId });
        you.Wait(2).Tap("news").See("news-of-clubs", after: 2).Tap("accept").See("answered", after: 2)
            .Tap("accept").Reach("ClubInfoPopup").Back().Reach("ClubPanel");

        _ = ServiceLocator.Clubs.Kick(asker.Id);
        you.Wait(1);
        _ = ServiceLocator.Clubs.Leave();
        you.Wait(1);
        _ = ServiceLocator.Clubs.JoinRequest(other);
        rig.Server.Command("ban", rig.UserId, "chat", "12h");
        you.Wait(1).Tap("club").See("newcomer", after: 3).Tap("why not").See("banned", after: 1);
    }
}
