using Harbinet.Foundation;
using Harbinet.Protocol.Social;
using Harbinet.Robots;
using Harbinet.Social;
using Harbinet.Sorvel.Chat;
using Harbinet.Sorvel.Friends;
using Zivazo;

namespace Harbinet.Tools.Touring;

/// <summary>From a list without friends to a conversation.</summary>
sealed class Friends : Leg
{
    static readonly string[] Others = ["Milo", "Colette", "Ines", "Amara", "Tomás", "Yasmin", "Ravi", "שרה", "Lena"];

    public override void Walk(Tourist you, GameRig rig)
    {
        you.Tap("friends").Reach("FriendsPanel").See("no-friends");
        you.Tap("find somebody").See("nobody-met").Tap("invite a friend").Reach(ViralUserPopupController.SceneName)
            .See("invite-a-friend", after: 6).Tap("copy-link").See("link-copied", after: 0.5).Back();
        you.Tap("requests").See("no-requests");

        var crowd = Array.ConvertAll(Others, name => Join(rig, name));
        foreach (var robot in crowd[1..4])
            Ask(robot, rig.UserId);
        you.See("requests", after: 2).Tap("accept").See("accepted", after: 1);

        foreach (var robot in crowd[6..])
            LastPlayersHandler.AddLastPlayer(rig.UserId, new() { userName = Others[Array.IndexOf(crowd, robot)], userID = robot.Id });
        you.Tap("find").See("recent-players").Tap("Lena").See("menu-of-a-recent-player").Tap("mute").Wait(1);
        rig.Type("player name", "mil");
        you.Tap("search").Spot("Milo").Tap("Milo").See("menu-of-a-stranger").Tap("add").Reach("GenericPopup").See("ask");
        you.Tap("positive").Reach("FriendsPanel").See("asked", after: 1);
        rig.Type("player name", "nobody at all");
        you.Tap("search").See("nobody-found");

        var twin = rig.NewTwin();
        foreach (var robot in crowd)
        {
            Ask(robot, rig.UserId);
            Ask(twin, robot.Id);
            robot.Call(Harbinet.Players.PresenceOps.Publish, new { status = robot == crowd[3] ? "Playing" : "Ready" });
        }

        twin.Leave();
        Write(crowd[1], rig.UserId, "textual", "Bien joué !");
        Write(crowd[0], rig.UserId, "textual", "That last capot! I still can’t believe you kept the nine of trumps.");
        Write(crowd[0], rig.UserId, "textual", "Tomorrow at nine?");
        Write(crowd[0], rig.UserId, "emoji", "3m0j1:👍");
        you.Tap("friends list").See("friends", after: 2).Tap("Colette").See("menu-of-a-friend").Back();
        // The first Escape has only closed the menu, unless a second click had done so.
        if (rig.Scene == "FriendsPanel")
            you.Back();
        you.Reach("HomePanel").See("badge").Tap("friends").Reach("FriendsPanel");

        you.Tap("Milo").Tap("write").Reach("FriendChatPanel").See("chat");
        rig.Type("message", "Of course!");
        you.Tap("send").Wait(0.5);
        rig.Type("message", new string('W', 150));
        you.Tap("send").See("answered");
        if (rig.Shows("open emoji"))
            you.Tap("open emoji");
        you.See("emoji").Tap("classic emoji").See("classic").Tap("classic-heart").Wait(1);
        if (rig.Shows("open emoji"))
            you.Tap("open emoji");
        you.Tap("animated emoji").Wait(0.5).Tap("cat_218").See("emoji-offer", after: 0.5).Tap("sun_201").See("emoji-sent", after: 0.4);
        you.Tap("delete chat").Reach("GenericPopup").See("delete").Tap("positive").Reach("FriendChatPanel").See("deleted", after: 2);
    }

    static Robot Join(GameRig rig, string name)
    {
        var robot = rig.Server.NewRobot();
        robot.Call("UserName_ChangeUserName", new { name });
        return robot;
    }

    static void Ask(Robot robot, string other) => robot.Call(FriendOps.Add, new { userIds = new[] { other } });

    static void Write(Robot robot, string friend, string messageType, string message) => robot.Call(ChatSendMessageRequest.Call, new
    {
        channelId = friend, channelType = (int)ChannelKind.DirectMessage, messageType, messageContent = RecordJson.Write(new { message }),
    });
}
