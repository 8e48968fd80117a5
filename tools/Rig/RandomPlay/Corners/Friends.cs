using Harbinet.Engine;
using Harbinet.Players;
using Harbinet.Robots;
using Harbinet.Server;
using Harbinet.Social;
using Harbinet.Sorvel.Friends;

namespace Harbinet.Tools.RandomPlay.Corners;

/// <summary>Friends, chats, duels and profiles, while the others ask, refuse, write, invite and withdraw at any moment.</summary>
sealed class Friends : Corner
{
    public override string[] Ways => ["friends", "events > event-Duels", "events > event-Duels", "profile"];

    public override string[] Screens => ["Friend", "Duels", "Profile", "Viral", "Avatar", "WaitingRoom"];

    public override string[] Deeds =>
    [
        "invite", "duel", "write", "add", "remove", "decline", "refuse", "cancel-invitation", "menu", "messages",
        "find", "copy-link", "options", "mute", "requests", "search", "delete chat", "Ines", "Milo", "Amara",
    ];

    public override string[] Deadlines => ["duels", "duelHappyHour"];

    public override Action[] Mishaps => [.. base.Mishaps, .. Enumerable.Repeat(Others.Stir, 10), .. Enumerable.Repeat(AskBack, 10)];

    public override Action<Robot>[] OthersDo =>
    [
        Invite, Invite, Invite,
        person => person.Start(FriendOps.Add, new AddFriendsRequest([You], onlyAccept: false)),
        person => person.Start(FriendOps.Add, new AddFriendsRequest([You], onlyAccept: false)),
        person => person.Start(FriendOps.Delete, new FriendIds([You])),
        person => person.Start(PresenceOps.Publish, new StatusUpdate("Ready")),
        Others.DoTheUsual, Others.DoTheUsual, Others.DoTheUsual, static person => person.ComeBack(),
    ];

    public override string[] Expected =>
    [
        .. base.Expected, "too many challenges", "The challenge is over", "notYourFriend", "The request was withdrawn",
        "This channel isn't open to you", "Only friends and club mates can be challenged",
    ];

    public override void Endow(Caller player)
    {
        player.Data.Set("tableUnlockPoints", 100L);
        Give(player, 1000, "coins");
    }

    void Invite(Robot person) => Others.Challenge(person, Session.AnyOf(["Zivazo", "Coinche"]), withdraws: Session.Happens(0.3));

    /// <summary>Whoever is just being invited invites the player.</summary>
    void AskBack()
    {
        var asked = SceneManager.FindComponent<DuelsInviteToPlaySceneController>()?.OtherUser;
        if (Others.People.Find(person => person.Id == asked?.UserId) is { } friend)
            Invite(friend);
    }
}
