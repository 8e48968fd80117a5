using Harbinet.Foundation;
using Harbinet.Protocol.Social;
using Harbinet.Sorvel.Chat;
using Harbinet.Sorvel.Clubs;

namespace Harbinet.Robots;

/// <summary>Founds a club or joins one; in a club the guest does whatever comes to mind, allowed or not.</summary>
static class Clubhouse
{
    public static IEnumerable<Func<bool>> MindTheClub(Guest guest)
    {
        var (robot, chance) = (guest.Robot, guest.Chance);
        if (guest.Club.Length == 0)
        {
            var suggested = robot.Start(ClubsCalls.GetSuggested);
            yield return Guest.Answer(suggested);
            var clubs = suggested.Succeeded ? suggested.Answer<ClubsGetSuggeestedResponse>().clubs : [];
            var start = clubs.Count < 5
                ? robot.Start(ClubsCalls.Create, LocalClubs.ClubRequest($"Club {chance.Next(1000)}", open: chance.Next(3) > 0))
                : robot.Start(ClubsCalls.JoinRequest, new { clubId = clubs[chance.Next(clubs.Count)].id });
            yield return Guest.Answer(start);
            if (clubs.Count < 5 && start.Succeeded && start.Answer<ClubsOperationResponse>().OperationCompleted)
                guest.ClubsFounded++;
            yield break;
        }

        var own = robot.Start(ClubsCalls.GetClubById, new { clubId = "" });
        var requests = robot.Start(ClubsCalls.GetClubRequests);
        yield return Guest.Answer(own);
        yield return Guest.Answer(requests);
        if (!own.Succeeded || own.Answer<ClubsGetClubByIdResponse>().club is not { } club)
            yield break;
        var (userId, asker) = (club.members[chance.Next(club.members.Count)].userId,
            requests.Succeeded ? requests.Answer<ClubsGetClubJoinRequestPendingResponse>().requests.FirstOrDefault()?.userId ?? "" : "");
        yield return chance.Next(7) switch
        {
            0 => guest.Ask(ClubsCalls.Leave),
            1 => guest.Ask(ClubsCalls.Kick, new { userId }),
            2 => guest.Ask(ClubsCalls.Promote, new { userId }),
            3 => guest.Ask(ClubsCalls.ChangeOwner, new { newOwnerId = userId }),
            4 => guest.Ask(ClubsCalls.Ban, new { userId }),
            _ => guest.Ask(ClubsCalls.JoinResponse, new { userId = asker, accepted = chance.Next(4) > 0 }),
        };
    }

    /// <summary>Asks for eggs, fills what others have asked for, and tries the chest.</summary>
    public static IEnumerable<Func<bool>> GiveAndTake(Guest guest)
    {
        if (guest.Club.Length == 0)
            yield break;
        yield return guest.Ask("Club_IngredientRequest", new { ingredientId = "eggs" });
        yield return guest.Ask("ClubChest_Redeem");
        var lines = guest.Robot.Start(ChannelOps.List, new { channelId = $"3.{guest.Club}", limit = 50 });
        yield return Guest.Answer(lines);
        if (!lines.Succeeded)
            yield break;
        foreach (var message in lines.Answer<ChannelMessageList>()
            .messages.Select(static line => RecordJson.Read<ChatMessage>(line.content))
            .Where(static message => message.messageType == nameof(MessageType.special)))
            yield return guest.Ask("Club_DonateIngredient", new { message.GetContent<ChatSpecialMessageContent>().donationId });
    }
}
