using Harbinet.Foundation;
using Harbinet.Protocol.Matches;
using Harbinet.Protocol.Social;
using Harbinet.Robots;
using Harbinet.Server;
using Harbinet.Sorvel.Chat;
using Harbinet.Sorvel.Clubs;

namespace Harbinet.Tools.RandomPlay;

/// <summary>
/// The friends of a seasoned player, who share a club with the player. They write, ask for ingredients, go and come back, and want to play.
/// </summary>
sealed class Acquaintances(Session session)
{
    const string Club = "Night Owls";

    double next = 30;

    public List<Robot> People { get; } = [];

    /// <summary>What each of them does, in place of the usual.</summary>
    public Action<Robot>[] Deeds { get; set; } = [];

    /// <summary>Gives a friend who is about to do something what it takes.</summary>
    public Action<Caller> Endow { get; set; } = static _ => { };

    GameRig Rig => session.Rig;

    string You => Rig.UserId;

    public void Step()
    {
        if (session.Diary.Now < next || !Rig.IsLoaded || !session.Mishaps.IsOver || Rig.Server.Core is null)
            return;
        next = session.Diary.Now + (Deeds.Length > 0 ? session.Between(1, 15) : session.Between(30, 200));
        if (People.Count > 0)
            Stir();
        // A server that lies may have told the player a wrong id.
        else if (Rig.Server.Run(core => core.FindPlayer(You)) is not null)
            Meet();
    }

    /// <summary>One of them does something at this very moment.</summary>
    public void Stir()
    {
        if (People.Count == 0 || !Rig.IsLoaded || Rig.Server.Core is null)
            return;
        var person = session.AnyOf(People);
        Rig.Server.Run(core => Endow(core.Player(person.Id)));
        if (Deeds.Length > 0)
            session.AnyOf(Deeds)(person);
        else
            DoTheUsual(person);
    }

    /// <summary>The player has asked to join from another device, and the game hears that the owner agrees.</summary>
    void Meet()
    {
        session.Diary.Note("the player gets friends and a club");
        People.AddRange(new (string Name, string Avatar)[] { ("Ines", "bun"), ("Milo", "curls"), ("Amara", "braids") }
            .Select(person => Rig.Server.NewClubRobot(person.Name, person.Avatar, keepsHistory: false)));
        People.ForEach(person => Rig.Server.Befriend(You, person.Id));
        var club = People[0].FoundClub(Club, open: false).id;
        using var twin = Rig.NewTwin();
        foreach (var asker in (Robot[])[People[1], twin])
        {
            asker.Try(ClubsCalls.JoinRequest, new { clubId = club });
            People[0].Try(ClubsCalls.JoinResponse, new { userId = asker.Id, accepted = true });
        }
    }

    public void DoTheUsual(Robot person)
    {
        switch (session.Chance.Next(6))
        {
            case 0:
                person.Start("Club_IngredientRequest", new { ingredientId = "currency.ingredient.eggs" });
                break;
            case 1:
                Challenge(person);
                break;
            case 2:
                person.Leave();
                break;
            case 3:
                person.ComeBack();
                break;
            default:
                person.Start(ChatSendMessageRequest.Call, new
                {
                    channelId = You, channelType = (int)ChannelKind.DirectMessage, messageType = "textual",
                    messageContent = RecordJson.Write(new { message = "A match?" }),
                });
                break;
        }
    }

    /// <param name="withdraws">At once: the news follow each other.</param>
    public void Challenge(Robot person, string mode = "Zivazo", bool withdraws = false)
    {
        // By the time of the answer, nobody may be signed in.
        var (you, table) = (You, $"DUEL_{mode.ToUpperInvariant()}_2");
        person.Start(MatchOps.CreateParty, new CreatePartyRequest { open = true, maxSize = 2 }).Then(made =>
        {
            if (!made.Succeeded)
                return;
            var party = made.Answer<PartyReference>();
            person.Start(ChallengeCalls.Create, new CreateChallengeRequest
            {
                partyId = party.Id,
                playerData = [new() { userId = you, index = 2 }],
                matchCode = MatchCode.Of(mode, "duels"),
                customData =
                    new() { ["tableShortCode"] = table, ["matchType"] = (int)global::Zivazo.MatchType.DUEL, ["eventId"] = "contributable" },
            });
            if (withdraws)
                person.Start(ChallengeCalls.Withdraw, party);
        });
    }
}
