using Harbinet.Club;
using Harbinet.Protocol.Social;
using Harbinet.Sorvel.Chat;
using Harbinet.Sorvel.Donations;

namespace Harbinet.Tests.Clubs;

public sealed class DonationTests : IDisposable
{
    const string Eggs = "currency.ingredient.eggs";

    readonly LocalServer server = new();
    readonly Robot ann, ben;
    readonly string club;

    public DonationTests()
    {
        ann = server.NewMember();
        club = ann.Found("Cooks");
        ben = server.NewMember(club);
    }

    public void Dispose()
    {
        Assert.Empty(server.Errors);
        server.Dispose();
    }

    [Fact]
    public void AGiftMovesOneIngredientAtOnceAndIsThankedFor()
    {
        Stock(ben, 2);
        var (mine, his, coins) = (Count(ann), Count(ben), ben.Balances["coins"]);
        var asked = Ask(ann).donationData!;
        var given = Give(ben, asked.id);

        Assert.Equal((true, 1), (given.OperationCompleted, given.DonationData!.donations.Length));
        Assert.Equal((mine + 1, his - 1, coins + server.Amount("donations", "thanks")), (Count(ann), Count(ben), ben.Balances["coins"]));
        Assert.Equal(["1", "1", "1"],
            ((string[])["donationsToClub", "stat.total.fpDonations", "stat.monthly.fpDonations"]).Select(key => ben.Data[key]));
        Assert.Equal([asked.id], ann.Pushes<DonationGetDonationInfoResponse>(DonationsConstants.NotificationCodes.DIRECT_DONATION)
            .Select(static news => news.donation!.id));
    }

    [Fact]
    public void ARequestStandsInTheChatOnceAndTheNextOneWaitsEvenInAnotherClub()
    {
        var asked = Ask(ann).donationData!;
        var repeated = Special(ann, ChatSpecialMessageContent.IngredientRequest, asked.id);
        Assert.Equal((true, Lines(ann)[^1].messageId), (repeated.success, repeated.messageDetails!.messageId));
        Assert.Single(Lines(ann), static line => line.content.Contains("ingredient_request"));
        Assert.False(Special(ben, ChatSpecialMessageContent.IngredientRequest, asked.id).success);
        Assert.False(Special(ann, ChatSpecialMessageContent.PassPurchase, "").success);

        Assert.Equal(DonationsError.COOLDOWN_RECEIVER_ACTIVE, Ask(ann).errorCode);
        Assert.Equal("IngredientsDonation_CooldownReceiving",
            Assert.Single(ann.Call<DonationsGetCooldownResponse>(DonationsCalls.GetCooldowns).cooldowns).cooldownId);
        server.Advance(TimeSpan.FromHours(8));
        Assert.True(Ask(ann).operationCompleted);
    }

    /// <summary>Games read the last sixty lines, and show none of such a request.</summary>
    [Fact]
    public void ARequestThatIsOverTakesUpNoLineOfTheChat()
    {
        var before = Lines(ann).Length;
        Ask(ann);
        Assert.Equal(before + 1, Lines(ann).Length);
        server.Advance(TimeSpan.FromHours(9));
        Assert.Equal(before, Lines(ann).Length);
    }

    [Fact]
    public void OfTwoDonorsForTheLastPlaceOneGives()
    {
        var cat = server.NewMember(club);
        Stock(ben, 9);
        Stock(cat, 9);
        var id = Ask(ann).donationData!.id;
        for (var i = 0; i < 4; i++)
            Give(ben, id);
        var before = Count(ann) + Count(ben) + Count(cat);
        var (first, second) =
            (ben.Start("Club_DonateIngredient", new { donationId = id }), cat.Start("Club_DonateIngredient", new { donationId = id }));
        server.Pump();
        server.Pump();

        Assert.Equal([0, DonationsError.MAX_NUMBER_DONATIONS_REACHED],
            new[] { first, second }.Select(static call => call.Answer<Club_DonateIngredientEventDataOutput>().ErrorCode).Order());
        Assert.Equal(before, Count(ann) + Count(ben) + Count(cat));
        Assert.True(
            ann.Call<DonationGetDonationInfoResponse>(DonationsCalls.GetDonationInfo, new { donationId = id }).donation!.donationCompleted);
    }

    [Fact]
    public void EachTenthGiftBringsAToken()
    {
        Stock(ben, 10);
        var tokens = ben.Balances["tokens"];
        for (var i = 0; i < 2; i++)
        {
            var id = Ask(ann).donationData!.id;
            for (var gift = 0; gift < 5; gift++)
                Assert.True(Give(ben, id).OperationCompleted);
            server.Advance(TimeSpan.FromHours(8));
        }

        Assert.Equal(("0", tokens + server.Amount("donations", "thanksForSeries")), (ben.Data["donationsToClub"], ben.Balances["tokens"]));
    }

    [Fact]
    public void WhatIsNobodysBusinessOrTooLateIsRefusedAndChangesNothing()
    {
        var stranger = server.NewMember();
        Stock(stranger, 3);
        Stock(ann, 3);
        var (empty, id) = (server.NewMember(club), Ask(ann).donationData!.id);

        Assert.Equal(DonationsError.DONATION_NOT_FOUND, Give(stranger, id).ErrorCode);
        Assert.Null(stranger.Call<DonationGetDonationInfoResponse>(DonationsCalls.GetDonationInfo, new { donationId = id }).donation);
        Assert.Equal(DonationsError.SENDER_CANNOT_BE_EQ_RECEIVER, Give(ann, id).ErrorCode);
        server.Run(core => core.Player(empty.Id).Wallet.Take(Eggs, core.Player(empty.Id).Wallet.Balance(Eggs), because: "test"));
        Assert.Equal(DonationsError.NOT_ENOUGH_CURRENCY, Give(empty, id).ErrorCode);
        Assert.Equal(DonationsError.INVALID_REWARD, Ask(ben, "currency.tokens").errorCode);
        Assert.Equal(DonationsError.RECEIVER_INVALID, Ask(stranger).errorCode);
        Assert.Equal(DonationsError.DONATION_NOT_FOUND,
            ben.Call<DonationsOperationResponse>(DonationsCalls.Reject, new { donationId = id }).errorCode);

        server.Advance(TimeSpan.FromHours(8));
        Stock(ben, 1);
        Assert.Contains(Give(ben, id).ErrorCode, (int[])[DonationsError.DONATION_EXPIRED, DonationsError.DONATION_NOT_FOUND]);
    }

    /// <summary>The game's own list offers nothing else, either.</summary>
    [Fact]
    public void AMemberMayOnlyAskForWhatAnOpenKitchenTakes()
    {
        Assert.Equal(DonationsError.INVALID_REWARD, Ask(ben, "currency.ingredient.spices").errorCode);
        Assert.True(Ask(ben, "currency.ingredient.cheese").operationCompleted);
    }

    static DonationsOperationResponse Ask(Robot robot, string ingredient = Eggs) =>
        robot.Call<DonationsOperationResponse>("Club_IngredientRequest", new { ingredientId = ingredient });

    static Club_DonateIngredientEventDataOutput Give(Robot robot, string id) =>
        robot.Call<Club_DonateIngredientEventDataOutput>("Club_DonateIngredient", new { donationId = id });

    static long Count(Robot robot) => robot.Balances.GetValueOrDefault("ingredient.eggs");

    ChatSendMessageResponse Special(Robot robot, string subtype, string id) =>
        robot.Call<ChatSendMessageResponse>(ChatSendMessageRequest.Call, new ChatSendMessageRequest
        {
            channelId = club, channelType = ChannelKind.Group, messageType = nameof(MessageType.special),
            messageContent = Foundation.RecordJson.Write(new ChatSpecialMessageContent { subtype = subtype, donationId = id }),
        });

    ChannelMessage[] Lines(Robot robot) =>
        [.. robot.Call<ChannelMessageList>(ChannelOps.List, new { channelId = $"3.{club}", limit = 50, forward = true }).messages];

    void Stock(Robot robot, int eggs)
    {
        server.Run(core => core.Player(robot.Id).Wallet.Add(Eggs, eggs, because: "test"));
        server.Pump();
    }
}
