using Harbinet.Ads;
using Harbinet.Foundation;
using Harbinet.Protocol.Social;
using Harbinet.Server.Clubs;
using Harbinet.Server.Home;
using Harbinet.Server.Restaurant;
using Harbinet.Sorvel.Chat;
using Harbinet.Sorvel.Clubs;
using Harbinet.Sorvel.Purchasing;
using Harbinet.Zivazo.Core.Rules;
using Zivazo;

namespace Harbinet.Robots;

/// <summary>A robot that spends an evening as a player might, and keeps its own books of what it was told it has paid and won.</summary>
sealed class Guest
{
    static readonly string[] Wares = ["starterPack", "freeChest", "exchange1", "storeChest1", "trail1", "televisionStep0"];

    readonly LocalServer server;
    readonly Random chance;
    readonly MatchRobot seat;
    readonly IEnumerator<Func<bool>> errands;

    public Guest(LocalServer server, int seed)
    {
        (this.server, chance) = (server, new(seed));
        seat = server.NewMatchRobot(chance.Next(2) == 0 ? "ZIVAZO_1" : "COINCHE_1", coins: chance.Next(1, 30) * 100, keepsHistory: false);
        seat.ThinkTime = TimeSpan.FromSeconds(chance.NextDouble());
        server.Give(Robot.Id, "tokens", chance.Next(60));
        server.Give(Robot.Id, "ingredient.eggs", chance.Next(6));
        server.Run(core =>
        {
            core.Feature<FeatureSwitches>().Set(core.Player(Robot.Id), Clubs.Switch, true);
            core.Feature<FeatureSwitches>().Set(core.Player(Robot.Id), Tower.Switch, true);
        });
        Robot.Answered += NoteMatch;
        errands = Errands().GetEnumerator();
        errands.MoveNext();
    }

    public Robot Robot => seat.Robot;

    /// <summary>It finishes what it is doing, and begins nothing new.</summary>
    public bool IsTired { get; set; }

    public bool IsDone { get; private set; }

    /// <summary>As it was told.</summary>
    public int ClubsFounded { get; private set; }

    /// <summary>By the ledger's reason; a repeated answer takes the place of the first.</summary>
    public Dictionary<string, BaseAmount[]> Paid { get; } = [];

    public Dictionary<string, BaseAmount[]> Won { get; } = [];

    public void Step()
    {
        while (!IsDone && errands.Current())
            IsDone = !errands.MoveNext();
    }

    // Each errand yields what it waits for.
    IEnumerable<Func<bool>> Errands()
    {
        while (!IsTired)
        {
            yield return After(chance.Next(1, 15));
            var errand = chance.Next(13) switch
            {
                < 3 => PlayLive(),
                < 5 => PlayOnDevice(),
                < 8 => Buy(Wares[chance.Next(Wares.Length)]),
                8 => chance.Next(2) == 0 ? WatchFor("dailyVideoCoins", "StoreCoins") : WatchFor("televisionWatch", TelevisionPurchasables.Placement),
                9 => GoAway(),
                _ => MindTheClub(),
            };
            foreach (var wait in errand)
                yield return wait;
        }
    }

    IEnumerable<Func<bool>> PlayLive()
    {
        var (former, tooLong) = (seat.Course, After(40));
        seat.Find();
        yield return () => (seat.Course is not null && seat.Course != former) || tooLong();

        // Some walk out in the middle.
        var fedUp = After(chance.Next(8) == 0 ? chance.Next(60) : 900);
        yield return () => seat.Course is null || seat.Course == former || seat.EndReport is { IsDone: true } || fedUp();
        if (seat.MatchId is not null)
            yield return Answer(seat.Leave());
    }

    IEnumerable<Func<bool>> PlayOnDevice()
    {
        var (matchId, wins) = ($"device-{chance.NextInt64():x}", chance.Next(2) == 0);
        yield return Answer(Robot.Start("Match_Start", new { matchConfigKey = seat.Table.shortCode, matchId, tableMultiplier = 1 }));
        yield return After(chance.Next(10, 90));
        var matchResult = new { result = wins ? MatchResult.Won : MatchResult.Lost, totalPoints = wins ? 1100 : 200, oppositeTeamTotalPoints = wins
            ? 200
            : 1100 };
        for (var reports = chance.Next(3); reports > 0; reports--)
            yield return Answer(Robot.Start("Match_End", new { matchId, matchResult }));
    }

    IEnumerable<Func<bool>> Buy(string purchasableId)
    {
        var start = Robot.Start("Purchasing_StartPurchase", new { purchasableId, amount = 1 });
        yield return Answer(start);
        if (start.Answer<StartPurchaseResponse>().transactionId is not { Length: > 0 } transactionId)
            yield break;
        for (var tries = chance.Next(1, 3); tries > 0; tries--)
        {
            var complete = Robot.Start("Purchasing_CompletePurchase", new { transactionId });
            yield return Answer(complete);
            if (complete.Answer<CompletePurchaseResponse>().transactionResult is { success: true } result)
                (Paid["purchase:" + transactionId], Won["purchase:" + transactionId]) = (result.costs ?? [], result.rewards ?? []);
        }
    }

    IEnumerable<Func<bool>> WatchFor(string purchasableId, string placement)
    {
        var start = Robot.Start(VideoCall.Start, new VideoStartRequest(placement));
        yield return Answer(start);
        if (!start.Succeeded)
            yield break;
        yield return After(chance.Next(8, 14));
        yield return Answer(Robot.Start(VideoCall.Finish, new VideoFinishRequest(start.Answer<VideoStartResponse>().viewId)));
        foreach (var wait in Buy(purchasableId))
            yield return wait;
    }

    /// <summary>Founds a club or joins one; in a club it does whatever comes to its mind, allowed or not.</summary>
    IEnumerable<Func<bool>> MindTheClub()
    {
        if (Robot.Data.GetValueOrDefault("club.id", "").Length == 0)
        {
            var suggested = Robot.Start(ClubsCalls.GetSuggested);
            yield return Answer(suggested);
            var clubs = suggested.Succeeded ? suggested.Answer<ClubsGetSuggeestedResponse>().clubs : [];
            var start = clubs.Count < 2
                ? Robot.Start(ClubsCalls.Create, LocalClubs.ClubRequest($"Club {chance.Next(1000)}", open: chance.Next(3) > 0))
                : Robot.Start(ClubsCalls.JoinRequest, new { clubId = clubs[chance.Next(clubs.Count)].id });
            yield return Answer(start);
            if (clubs.Count < 2 && start.Succeeded && start.Answer<ClubsOperationResponse>().OperationCompleted)
                ClubsFounded++;
            yield break;
        }

        var own = Robot.Start(ClubsCalls.GetClubById, new { clubId = "" });
        var requests = Robot.Start(ClubsCalls.GetClubRequests);
        yield return Answer(own);
        yield return Answer(requests);
        if (!own.Succeeded || own.Answer<ClubsGetClubByIdResponse>().club is not { } club)
            yield break;
        if (chance.Next(3) == 0)
        {
            foreach (var wait in GiveAndTake(club.id))
                yield return wait;
            yield break;
        }

        var (userId, asker) = (club.members[chance.Next(club.members.Count)].userId,
            requests.Succeeded ? requests.Answer<ClubsGetClubJoinRequestPendingResponse>().requests.FirstOrDefault()?.userId ?? "" : "");
        yield return Answer(chance.Next(7) switch
        {
            0 => Robot.Start(ClubsCalls.Leave),
            1 => Robot.Start(ClubsCalls.Kick, new { userId }),
            2 => Robot.Start(ClubsCalls.Promote, new { userId }),
            3 => Robot.Start(ClubsCalls.ChangeOwner, new { newOwnerId = userId }),
            4 => Robot.Start(ClubsCalls.Ban, new { userId }),
            _ => Robot.Start(ClubsCalls.JoinResponse, new { userId = asker, accepted = chance.Next(4) > 0 }),
        });
    }

    /// <summary>Asks for eggs, fills what others have asked for, and tries the chest.</summary>
    IEnumerable<Func<bool>> GiveAndTake(string club)
    {
        yield return Answer(Robot.Start("Club_IngredientRequest", new { ingredientId = "eggs" }));
        yield return Answer(Robot.Start("ClubChest_Redeem"));
        var lines = Robot.Start(ChannelOps.List, new { channelId = $"3.{club}", limit = 50 });
        yield return Answer(lines);
        if (!lines.Succeeded)
            yield break;
        foreach (var message in lines.Answer<ChannelMessageList>().messages.Select(static line => RecordJson.Read<ChatMessage>(line.content))
            .Where(static message => message.messageType == nameof(MessageType.special)))
            yield return Answer(Robot.Start("Club_DonateIngredient", new { message.GetContent<ChatSpecialMessageContent>().donationId }));
    }

    IEnumerable<Func<bool>> GoAway()
    {
        Robot.Leave();
        yield return After(chance.Next(5, 120));
        Robot.ComeBack();
        yield return Answer(Robot.Start("openapp"));
    }

    void NoteMatch(RobotCall call)
    {
        if (call is not { Request.Name: "Match_Start" or "Match_End", Succeeded: true })
            return;
        var reason = "match:" + Foundation.RecordJson.ParseMap(call.Request.Payload)["matchId"];
        if (call.Request.Name == "Match_End" && call.Answer<EndMatchEventDataOutput>().outcomeRewards is { } prize)
            Won[reason] = [.. prize.win ?? [], .. prize.tie ?? [], .. prize.lose ?? []];
        else if (call.Answer<StartMatchEventDataOutput>() is { confirm: true } entry)
            Paid[reason] = entry.transaction?.costs ?? [];
    }

    static Func<bool> Answer(RobotCall call) => () => call.IsDone;

    Func<bool> After(int seconds)
    {
        var end = server.Now.AddSeconds(seconds);
        return () => server.Now >= end;
    }
}
