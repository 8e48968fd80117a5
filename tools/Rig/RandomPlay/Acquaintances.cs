using Harbinet.Foundation;
using Harbinet.Protocol.Matches;
using Harbinet.Protocol.Social;
using Harbinet.Robots;
using Harbinet.Sorvel.Chat;
using Harbinet.Sorvel.Clubs;

namespace Harbinet.Tools.RandomPlay;

/// <summary>The friends of a seasoned player, who share a club with the player. They write, ask for ingredients, go and come back, and want to play.</summary>
sealed class Acquaintances(Session session)
{
    const string Club = "Night Owls";

    readonly List<Robot> people = [];
    double next = 30;

    GameRig Rig => session.Rig;

    string You => Rig.UserId;

    public void Step()
    {
        if (session.Diary.Now < next || !Rig.IsLoaded || !session.Mishaps.IsOver || Rig.Server.Core is null)
            return;
        next = session.Diary.Now + session.Between(30, 200);
        if (people.Count == 0)
            Meet();
        else
            Stir(session.AnyOf(people));
    }

    /// <summary>The player has asked to join from another device, and the game hears that the owner agrees.</summary>
    void Meet()
    {
        session.Diary.Note("the player gets friends and a club");
        people.AddRange(new[] { ("Ines", "bun"), ("Milo", "curls"), ("Amara", "crown-braids") }
            .Select(person => Rig.Server.NewClubRobot(person.Item1, person.Item2, keepsHistory: false)));
        people.ForEach(person => Rig.Server.Befriend(You, person.Id));
        var club = people[0].FoundClub(Club, open: false).id;
        using var twin = Rig.NewTwin();
        foreach (var asker in (Robot[])[people[1], twin])
        {
            asker.Try(ClubsCalls.JoinRequest, new { clubId = club });
            people[0].Try(ClubsCalls.JoinResponse, new { userId = asker.Id, accepted = true });
        }
    }

    void Stir(Robot person)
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
                    channelId = You, channelType = (int)ChannelKind.DirectMessage, messageType = "textual", messageContent = RecordJson.Write(new { message = "A match?" }),
                });
                break;
        }
    }

    void Challenge(Robot person)
    {
        // By the time of the answer, nobody may be signed in.
        var you = You;
        person.Start(MatchOps.CreateParty, new CreatePartyRequest { open = true, maxSize = 2 }).Then(made =>
        {
            if (made.Succeeded)
                person.Start(ChallengeCalls.Create, new CreateChallengeRequest
                {
                    partyId = made.Answer<PartyReference>().Id,
                    playerData = [new() { userId = you, index = 2 }],
                    matchCode = MatchCode.Of("Zivazo", "duels"),
                    customData = new() { ["tableShortCode"] = "DUEL_ZIVAZO_2", ["matchType"] = (int)global::Zivazo.MatchType.DUEL, ["eventId"] = "contributable" },
                });
        });
    }
}
