using Harbinet.Club;
using Harbinet.Server.Home;
using Harbinet.Server.Players;
using Harbinet.Server.Restaurant;
using Harbinet.Server.Social;
using Harbinet.Sorvel;
using Harbinet.Sorvel.Chat;
using Harbinet.Sorvel.Donations;
using static Harbinet.Sorvel.Donations.DonationsError;

namespace Harbinet.Server.Clubs;

/// <summary>
/// Members ask their club for an ingredient and give each other some. Everything is looked at before the first change, since a refusal is
/// an answer like others. Only club mates see a request.
/// </summary>
sealed class Donations : Feature
{
    const string File = "donations", Cooldown = "IngredientsDonation_CooldownReceiving", InSeries = "donationsToClub";

    DonationsFile file = null!;
    DonationTransaction gift = null!;

    ClubRegister Clubs => Server.Feature<ClubRegister>();

    protected internal override void SetUp(Setup setup)
    {
        file = Server.Catalogue.Read<DonationsFile>(File);
        gift = new() { sender = new() { rewards = file.thanks } };
        setup.Config("donations", "default", new DonationsConfig
        {
            Type = DonationsConfig.Ingredients, IsRequest = true, TransactionDuration = file.open,
            MaxExpiration = file.open, MaxTransactions = file.gifts,
            MaxTransactionPerUser = file.giftsOfOne, CooldownIdReceive = Cooldown,
            CooldownDurationReceive = file.untilNextRequest, DonationTransaction = gift,
        });
        setup.Tables("donations", """
            create table donations(
                id text primary key, club text not null references clubs on delete cascade, account text not null references accounts on delete cascade,
                ingredient text not null, at integer not null, line text not null) without rowid;
            create index donations_by_account on donations(account);
            create index donations_by_club on donations(club);
            create index donations_by_time on donations(at);
            create table donation_gifts(
                donation text not null references donations on delete cascade, at integer not null, account text not null, primary key(donation, at)) without rowid;
            """,
            "create index donation_gifts_by_account on donation_gifts(account)",
            // Former versions counted gifts under a key that nothing read.
            """
            update records set json = json_remove(json_set(json, '$.values."stat.total.fpDonations"', json_extract(json, '$.values.fpDonations')), '$.values.fpDonations')
                where kind = 'StoredUserData' and json_extract(json, '$.values.fpDonations') is not null
            """);
        setup.On<Startup.AppOpened>(opened =>
        {
            var last = opened.Player.Record<LastRequest>();
            last.until = last.until?.JudgedAnew(Server.Now, Duration.Parse(file.untilNextRequest));
        });
        setup.On<AccountErasing>(erasing =>
            Server.Database.Execute($"update donation_gifts set account = '' where account = {erasing.Player.Id}"));
        setup.UserData(InSeries, 0);
        setup.On<ClubLeft>(left =>
            End(Server.Database.Query<(string, string, string)>($"select id, club, line from donations where account = {left.Player.Id}")));
        setup.Hourly(() =>
            End(Server.Database.Query<(string, string, string)>($"select id, club, line from donations where at <= {Oldest}")));
        setup.Feature<Social.Chat>().Special = LineOf;
    }

    DateTime Oldest => Server.Now - Duration.Parse(file.open);

    [Call("Club_IngredientRequest")]
    DonationsOperationResponse Ask(Caller player, GetIngredientDonationRequest request)
    {
        var ingredient = "currency.ingredient." + request.ingredientId[(request.ingredientId.LastIndexOf('.') + 1)..];
        if (player.Club() is not { } club)
            return Refused(RECEIVER_INVALID);
        if (!Server.Feature<FeatureSwitches>().IsOn(player, Tower.Switch) || !Server.Feature<Tower>().Uses(player, ingredient))
            return Refused(INVALID_REWARD);
        var last = player.Record<LastRequest>();
        if (last.until > Server.Now)
            return Refused(COOLDOWN_RECEIVER_ACTIVE);

        last.until = Server.Now + Duration.Parse(file.untilNextRequest);
        var id = Server.NewId();
        // The line stands in the chat with the request, so that nobody waits for gifts that nobody was asked for.
        var line = Server.Feature<ClubLines>().Write(player, ChatSpecialMessageContent.IngredientRequest, id);
        Server.Database.Execute($"insert into donations values({id}, {club.Id}, {player.Id}, {ingredient}, {Server.Now}, {line})");
        return Done(Find(player, id)!);
    }

    [Call("Club_DonateIngredient")]
    Club_DonateIngredientEventDataOutput Give(Caller player, Club_DonateIngredientEventDataInput request)
    {
        var answer = Give(player, request.DonationId);
        return new()
        {
            OperationCompleted = answer.operationCompleted, ErrorCode = answer.errorCode,
            ErrorMessage = answer.errorMessage, DonationData = answer.donationData,
        };
    }

    DonationsOperationResponse Give(Caller player, string id)
    {
        if (Find(player, id) is not { } asked)
            return Refused(DONATION_NOT_FOUND);
        if (asked.At <= Oldest)
            return Refused(DONATION_EXPIRED);
        if (asked.Account == player.Id)
            return Refused(SENDER_CANNOT_BE_EQ_RECEIVER, asked);
        var gifts = GiftsOf(id);
        if (gifts.Count >= file.gifts)
            return Refused(MAX_NUMBER_DONATIONS_REACHED, asked);
        if (gifts.Count(given => given.Account == player.Id) >= file.giftsOfOne)
            return Refused(MAX_NUMBER_DONATIONS_FOR_USER_REACHED, asked);
        if (player.Wallet.Balance(asked.Ingredient) < 1)
            return Refused(NOT_ENOUGH_CURRENCY, asked);

        player.Wallet.Take(asked.Ingredient, 1, because: "donation:" + id);
        Server.Player(asked.Account).Wallet.Add(asked.Ingredient, 1, because: "donation:" + id);
        var at = Math.Max(Server.Now.Ticks, gifts is [.., var last] ? last.At + 1 : 0);
        Server.Database.Execute($"insert into donation_gifts values({id}, {at}, {player.Id})");
        player.Wallet.Grant(file.thanks, because: "donation:" + id);
        PlayerStatistics.Count(player, "fpDonations");
        var inSeries = (player.Data.Number(InSeries) + 1) % file.series;
        player.Data.Set(InSeries, inSeries);
        if (inSeries == 0)
            player.Wallet.Grant(file.thanksForSeries, because: "donations");

        var answer = Done(asked);
        player.TellOthers(
            Clubs.MembersOf(asked.Club).Select(static member => member.Account), DonationsConstants.NotificationCodes.DIRECT_DONATION,
            new { donationId = id, donationType = DonationsConfig.Ingredients, donation = answer.donationData });
        return answer;
    }

    [Call(DonationsCalls.Create)]
    DonationsOperationResponse Create(Caller player, DonationCreationRequest request) =>
        request.donationType == DonationsConfig.Ingredients ? Ask(player, new(request.data.rewardId)) : Refused(GENERIC);

    [Call(DonationsCalls.Donate)]
    DonationsOperationResponse Donate(Caller player, DonationDonateRequest request) => Give(player, request.donationId);

    /// <summary>Gifts reach the receiver one by one, so nothing is left to be taken at the end.</summary>
    [Call(DonationsCalls.Redeem)]
    DonationsOperationResponse Redeem(Caller player, DonationRedeemRequest request) =>
        Find(player, request.donationId) is { } asked && asked.Account == player.Id
            ? Refused(ALREADY_REDEEMED, asked)
            : Refused(DONATION_NOT_FOUND);

    /// <summary>Closes one's own request.</summary>
    [Call(DonationsCalls.Reject)]
    DonationsOperationResponse Close(Caller player, DonationRejectRequest request)
    {
        if (Find(player, request.donationId) is not { } asked || asked.Account != player.Id)
            return Refused(DONATION_NOT_FOUND);
        var answer = Done(asked);
        End([(asked.Id, asked.Club, asked.Line)]);
        return answer;
    }

    [Call(DonationsCalls.ResetCooldown)]
    DonationsOperationResponse ResetCooldown(Caller _, DonationResetCooldwnRequest __) => Refused(COOLDOWN_ACTIVE);

    [Call(DonationsCalls.GetDonationInfo)]
    DonationGetDonationInfoResponse Show(Caller player, DonationGetDonationInfoRequest request) =>
        new() { donation = Find(player, request.donationId) is { } asked && asked.At > Oldest ? Describe(asked) : null };

    [Call(DonationsCalls.GetDonationsInfo)]
    DonationGetDonationsInfoResponse Show(Caller player, DonationGetDonationsInfoRequest request) => new()
    {
        donations =
        [
            .. request.donations.Select(static wanted => wanted.donationId).Distinct().Select(id => Find(player, id)).OfType<Request>()
                .Where(asked => asked.At > Oldest).Select(Describe),
        ],
    };

    [Call(DonationsCalls.GetStatus)]
    DonationsGetStatusResponse GetStatus(Caller player) => new() { donations = PendingOf(player), cooldowns = CooldownsOf(player) };

    [Call(DonationsCalls.GetCooldowns)]
    DonationsGetCooldownResponse GetCooldowns(Caller player) => new() { cooldowns = CooldownsOf(player) };

    [Call(DonationsCalls.GetRequestPending)]
    DonationsGetRequestResponse GetPending(Caller player) => new() { donations = PendingOf(player) };

    /// <summary>
    /// Their lines go with them: games don't show those any more, but would read them in place of what was written before.
    /// </summary>
    void End(List<(string Id, string Club, string Line)> requests)
    {
        foreach (var (id, club, line) in requests)
        {
            Server.Database.Execute($"delete from donations where id = {id}");
            Server.Feature<Channels>().Remove(Channels.GroupOf(club), line);
        }
    }

    static DonationUserCooldown[] CooldownsOf(Caller player) =>
        player.Record<LastRequest>().until is { } until && until > player.Now
            ? [new() { cooldownId = Cooldown, endTime = until.ToString("O") }]
            : [];

    DonationData[] PendingOf(Caller player) =>
        [.. Server.Database.Query<string>($"select id from donations where account = {player.Id} and at > {Oldest} order by at")
            .Select(id => Describe(Find(player, id)!))];

    /// <summary>The game sends the line of its request too; it gets the one that stands already.</summary>
    ChatSendMessageDetails? LineOf(Caller player, string clubId, ChatSpecialMessageContent content) =>
        content.subtype == ChatSpecialMessageContent.IngredientRequest && Find(player, content.donationId) is { } asked
        && asked.Account == player.Id && asked.Club == clubId
            ? new()
            {
                channelId = Channels.GroupOf(clubId).id, messageId = asked.Line, username = player.Name,
                createTime = (long)(asked.At - DateTime.UnixEpoch).TotalSeconds,
            }
            : null;

    /// <summary>Null for what isn't of the player's own club.</summary>
    Request? Find(Caller player, string id) => Server.Database.Query<(string Club, string Account, string Ingredient, long At, string Line)>($"""
        select club, account, ingredient, at, line from donations where id = {id} and club = (select club from club_members where account = {player.Id})
        """) is [var row] ? new(id, row.Club, row.Account, row.Ingredient, new(row.At, DateTimeKind.Utc), row.Line) : null;

    List<(long At, string Account)> GiftsOf(string id) =>
        Server.Database.Query<(long At, string Account)>($"select at, account from donation_gifts where donation = {id} order by at");

    DonationsOperationResponse Done(Request asked) => new() { operationCompleted = true, donationData = Describe(asked) };

    DonationsOperationResponse Refused(int code, Request? asked = null) =>
        new() { errorCode = code, errorMessage = GetError(code)!.message, donationData = asked is null ? null : Describe(asked) };

    DonationData Describe(Request asked)
    {
        var gifts = GiftsOf(asked.Id);
        var end = (asked.At + Duration.Parse(file.open)).ToString("O");
        var transaction = new DonationTransaction
        {
            sender = new() { costs = [Amounts.Cost(asked.Ingredient, 1)], rewards = file.thanks },
            receiver = new() { rewards = [Amounts.Reward(asked.Ingredient, 1)] },
        };
        return new()
        {
            id = asked.Id, type = DonationsConfig.Ingredients, receiverId = asked.Account, createTime = asked.At.ToString("O"),
            updateTime = gifts is [.., var last] ? new DateTime(last.At, DateTimeKind.Utc).ToString("O") : asked.At.ToString("O"),
            transactionExpirationTime = end, rewardExpirationTime = end,
            donationTransaction = transaction, donationCompleted = gifts.Count >= file.gifts,
            donations =
            [
                .. gifts.Select(given => new DonationTransactionData
                {
                    donatorId = given.Account, createTime = new DateTime(given.At, DateTimeKind.Utc).ToString("O"),
                    transactionResult = transaction.receiver,
                }),
            ],
        };
    }

    sealed record Request(string Id, string Club, string Account, string Ingredient, DateTime At, string Line);

    sealed class LastRequest
    {
        /// <summary>Belongs to the player, not to the club.</summary>
        public DateTime? until;
    }

    sealed record DonationsFile(
        int gifts, int giftsOfOne, string open, string untilNextRequest, RewardAmount[] thanks, int series, RewardAmount[] thanksForSeries);
}
