using Harbinet.ClubWarTower.V2;
using Harbinet.Robots;
using Harbinet.Server;
using Harbinet.Server.Clubs;
using Harbinet.Sorvel.Clubs;

namespace Harbinet.Tools.RandomPlay.Corners;

/// <summary>Clubs, their race and their war, among people who come and go, fight, and put each other out.</summary>
sealed class Clubs : Corner
{
    public override string[] Ways => ["club", "club", "race", "events > event-ClubWar", "events > event-ClubWar"];

    public override string[] Screens => ["Club", "Race", "War", "FoodRequest", "Ingredients", "BuyCurrency", "OtherProfile", "DefaultInfo"];

    public override string[] Deeds =>
        ["gift-", "state", "tower", "attack", "throw", "feed", "join club", "ask",
            "decline", "give", "share", "choose", "club_", "currency.ingredient"];

    public override string[] Deadlines => ["war", "war", "warBattles", "warHappyHour", "race", "hay", "week"];

    public override Action[] Mishaps => [.. base.Mishaps, .. Enumerable.Repeat(Others.Stir, 5)];

    public override Action<Robot>[] OthersDo =>
    [
        person => person.Start(ClubWarData.AttackTowerCall, new ClubWarAttack(Session.Chance.Next(4), Session.Chance.Next(1, 25))),
        person => person.Start(ClubsCalls.Promote, new { userId = You }),
        person => person.Start(ClubsCalls.Demote, new { userId = You }),
        person => person.Start(ClubsCalls.Kick, new { userId = You }),
        person => person.Start(ClubsCalls.ChangeOwner, new { newOwnerId = You }),
        person => person.Start(ClubsCalls.Share, new { friendId = You }),
        MoveOn, MoveOn, MoveOn, LetSomebodyIn, LetSomebodyIn,
    ];

    /// <summary>Much of what shows has ended by the time of the click. Whoever has just got the club may hand it back.</summary>
    public override string[] Expected =>
    [
        .. base.Expected, "notInRace", "lastRaceOpen", "noRaceToClose", "clubChanged", "Get club exception", "Club update error code",
        "The club is dead", "This channel isn't open to you", "Message updated failed", "Cannot join club", "Cannot leave club",
        "OWNER_CANNOT_LEAVE_THE_CLUB", "There is no war prize", "There is no battle for this player",
    ];

    public override void Endow(Caller player)
    {
        player.Data.Set("tableUnlockPoints", 140L);
        Give(player, 25, "tokens", "clubWarSword");
        Give(player, 9, player.Server.Feature<Server.Race.HorseRace>().Rules.feedIngredients);
        player.Wallet.Grant([Amounts.Reward(ClubChests.Point, Session.AnyOf([1, 60]))], because: "test");
    }

    /// <summary>Out of the club that the person is in; otherwise to the player's, or into a new one.</summary>
    void MoveOn(Robot person)
    {
        var (theirs, yours) =
            Session.Rig.Server.Run(core => (core.Feature<ClubRegister>().Of(person.Id), core.Feature<ClubRegister>().Of(You)));
        if (theirs is not null)
            person.Start(ClubsCalls.Leave, new { clubId = theirs.Id });
        else if (yours is not null && Session.Happens(0.5))
            person.Start(ClubsCalls.JoinRequest, new { clubId = yours.Id });
        else
            person.Start(ClubsCalls.Create, LocalClubs.ClubRequest($"Club {Session.Chance.Next(1000)}"));
    }

    void LetSomebodyIn(Robot person)
    {
        foreach (var asker in Session.Rig.Server.Run(static core => core.Database.Query<string>($"select account from club_requests")))
            person.Start(ClubsCalls.JoinResponse, new { userId = asker, accepted = true });
    }
}
