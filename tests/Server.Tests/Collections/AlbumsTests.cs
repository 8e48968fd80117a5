using Harbinet.Collections;
using Harbinet.Server.Collections;
using Harbinet.Server.Tables;
using Harbinet.Tests.Tables;
using Harbinet.Zivazo.Core.Rules;

namespace Harbinet.Tests.Collections;

public sealed class AlbumsTests : IDisposable
{
    const string Trophies = "collectibles.division.trophies.";

    static readonly string[] Cups =
        ["aces-cup", "club-bowl", "diamond-flute", "heart-chalice", "lantern-cup", "spade-cup", "winged-cup", "royal-urn"];

    /// <summary>The cat's album begins on the 8th and stays for two weeks.</summary>
    readonly LocalServer server = new();

    readonly Robot robot;

    public AlbumsTests() => robot = server.NewPlayer(coins: 100_000, unlockPoints: 30);

    CollectibleCollectionsContainer? Albums => robot.Call<Dictionary<string, CollectibleCollectionsContainer>>(
        "PlayerData_GetModulesData", new { moduleInfos = new[] { new ModuleInfo { moduleName = CollectibleCollectionsContainer.Module } } })
        .GetValueOrDefault(CollectibleCollectionsContainer.Module);

    public void Dispose()
    {
        Assert.Empty(server.Errors);
        server.Dispose();
    }

    [Fact]
    public void AFullAlbumPaysOnceAndTheNextBeginsAtOnce()
    {
        Win([.. Cups[1..].Select(static cup => Trophies + cup)]);
        Assert.Equal("albumNotFull", Redeem("trophies"));
        Assert.Equal("albumNotFull", Redeem("chests"));
        Win(Trophies + Cups[0]);
        Assert.Equal(("chests", 8, 8),
            (Albums!.collections.Single(static album => album.isActive).id, Of("trophies").collectibles.Length, Albums.collectedCount));

        var coins = robot.Coins + server.Amount("prizes", "albumTrophies", "coins");
        var tokens = robot.Balances["tokens"] + server.Amount("prizes", "albumTrophies", "tokens");
        Assert.Null(Redeem("trophies"));
        Assert.Equal((coins, tokens), (robot.Coins, robot.Balances["tokens"]));
        Assert.True(
            robot.Pushes<CollectibleCollectionsContainer>(CollectibleCollectionsContainer.NotificationCode)[^1].collections[0].redeemed);
        Assert.Equal("albumAlreadyRedeemed", Redeem("trophies"));
        Assert.Equal("unknownAlbum", Redeem("stamps"));
        Assert.Equal(coins, robot.Coins);
    }

    [Fact]
    public void TenStickersAreAGiftAtMostEveryTwentyHours()
    {
        Assert.Equal("giftNotReady", RedeemGift());
        Win([.. Enumerable.Repeat(Trophies + Cups[0], 23)]);
        var coins = robot.Coins;
        Assert.Null(RedeemGift());
        Assert.Equal((coins + server.Amount("prizes", "stickerGift", "coins"), 13), (robot.Coins, Albums!.collectedCount));
        Assert.Equal("giftNotReady", RedeemGift());
        server.Advance(TimeSpan.FromHours(20));
        Assert.Null(RedeemGift());
        server.Advance(TimeSpan.FromHours(20));
        Assert.Equal("giftNotReady", RedeemGift());
    }

    [Fact]
    public void SpecialAlbumsAreEmptiedOnceHoweverManyEditionsWereMissed()
    {
        Win("collectibles.special.fox.fox-ace", "collectibles.special.cat.cat-king", Trophies + Cups[0]);
        server.Advance(TimeSpan.FromDays(5));
        Assert.Equal((0, 1, 1), (Of("fox").collectibles.Length, Of("cat").collectibles.Length, Of("trophies").collectibles.Length));
        Win("collectibles.special.fox.fox-ace");
        server.Advance(TimeSpan.FromDays(42));
        server.Restart();
        Assert.Equal((0, 0, 1), (Of("fox").collectibles.Length, Of("cat").collectibles.Length, Of("trophies").collectibles.Length));
        Assert.All(Albums!.collections.Where(static album => album.resetDate != ""),
            album => Assert.True(
                DateTime.Parse(album.resetDate).ToUniversalTime() > server.Now,
                $"{album.id} should have been emptied on {album.resetDate}."));
    }

    /// <summary>However late the player comes back.</summary>
    [Theory]
    [InlineData("cat", 14, "albumCat")]
    [InlineData("fox", 7, "albumFox")]
    public void AFullAlbumThatNobodyCollectedPaysOnceWhenItIsEmptied(string album, int days, string prize)
    {
        var stickers = server.Catalogue.Read<AlbumsFile>(AlbumsFile.Name).albums.Single(other => other.id == album).stickers;
        Win([.. stickers.Select(sticker => $"collectibles.special.{album}.{sticker}")]);
        var paid = robot.Coins + server.Amount("prizes", prize, "coins");
        server.Advance(TimeSpan.FromDays(days));
        Assert.Empty(Of(album).collectibles);
        Assert.Equal(paid, robot.Coins);
        server.Advance(TimeSpan.FromDays(60));
        Assert.False(Of(album).redeemed);
        Assert.Equal(paid, robot.Coins);
    }

    [Fact]
    public void EachStickerTravelsOnce()
    {
        // Those of a match come with its answer, and no push tells of them again.
        var pushes = Pushes;
        for (var match = 0; match < 12; match++)
            server.Play(robot, "ZIVAZO_2");
        var found = robot.History!.Where(static message => message is { Kind: EnvelopeKind.Answer, Name: "Match_End" })
            .Sum(static message => RecordJson.Read<AnswerPart>(message.Payload).collectibles?.collectibles.Count ?? 0);
        Assert.InRange(found, 4, 24);
        Assert.Equal((found, pushes), (Albums!.collectedCount, Pushes));

        // Games don't read the answer to a purchase for stickers, so a push tells of those.
        server.Run(core => core.Player(robot.Id).Wallet.Add("tokens", 1000, "test"));
        for (var chest = 0; chest < 6; chest++)
        {
            robot.Buy("freeChest");
            server.Advance(TimeSpan.FromHours(5));
        }

        Assert.InRange(Pushes - pushes, 1, 5);
        Assert.Equal(found + Pushes - pushes, Albums!.collectedCount);
    }

    [Fact]
    public void AFreeTableBringsNoneWhateverCupTheGameNames()
    {
        for (var match = 0; match < 9; match++)
        {
            var matchId = $"{match}";
            Assert.True(robot.Call<StartMatchEventDataOutput>("Match_Start", new StartMatchEventDataInput
            {
                matchConfigKey = "TIMED_BOT_ZIVAZO",
                matchId = matchId,
                tableMultiplier = 1,
                tournamentId = "cup"
            }).confirm);
            server.Advance(TimeSpan.FromHours(9));
            Assert.NotEmpty(robot.EndMatch(matchId, Tables.Matches.Result(MatchResult.Won)).win!);
        }

        Assert.Equal(0, Albums!.collectedCount);
    }

    [Fact]
    public void NobodyFindsStickersBeforeTheAlbumsOpen()
    {
        var newcomer = server.NewPlayer(coins: 1000, unlockPoints: 24);
        server.Run(core => core.Player(newcomer.Id).Wallet.Grant([Amounts.Reward("randomCollectible", 3)], "test"));
        Assert.Equal("unknownAlbum", newcomer.Try("Collectibles_RedeemCollection", new { collectionId = "trophies" }).Refusal);
        server.Run(core => core.Player(newcomer.Id).Data.Set(UnlockPoints.Key, 27));
        server.Pump();
        var first = Assert.Single(newcomer.Pushes<CollectibleCollectionsContainer>(CollectibleCollectionsContainer.NotificationCode));
        Assert.Equal((0, 7), (first.collectedCount, first.collections.Count));
    }

    int Pushes => robot.Pushes<CollectibleCollectionsContainer>(CollectibleCollectionsContainer.NotificationCode).Count;

    RunTimeCollection Of(string album) => Albums!.collections.Single(other => other.id == album);

    string? Redeem(string album) =>
        robot.Try("Collectibles_RedeemCollection", new { collectionId = album, collectionType = "special" }).Refusal;

    string? RedeemGift() => robot.Try("Collectibles_RedeemCollected").Refusal;

    void Win(params string[] stickers)
    {
        server.Run(core => core.Player(robot.Id).Wallet.Grant(stickers.Select(static id => Amounts.Reward(id, 1)), "test"));
        server.Pump();
    }

    sealed record AnswerPart(ReceivedCollectiblesContainer? collectibles);
}
