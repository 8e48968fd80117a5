using Harbinet.Collections;
using Harbinet.Server;
using Harbinet.Server.Tables;
using Harbinet.Tests.Store;
using Harbinet.Tools;
using Zivazo;

namespace Harbinet.Tests.Collections;

public sealed class AlbumTests
{
    static readonly string[] Cups =
        ["aces-cup", "club-bowl", "diamond-flute", "heart-chalice", "lantern-cup", "spade-cup", "winged-cup", "royal-urn"];

    static CollectiblesDataGetter Albums => ServiceLocator.CollectiblesDataGetter;

    static GameRig Rig(long points, params string[] cups) => new(new()
    {
        Player = player =>
        {
            player.Data.Set(UnlockPoints.Key, points);
            Give(player, cups);
        },
    });

    [Fact]
    public void StickersThatComeWithAnAnswerCountOnceAlsoAfterARestart()
    {
        using var rig = Rig(30, Cups[0]);
        rig.OnServer(static player => Give(player, Cups[0], Cups[1]));
        rig.Run(1);
        Albums.AddCollectibles([new("trophies", Cups[2]), new("trophies", Cups[2]), new("stamps", "blue")], doCgaAnimation: true);
        Assert.Equal((3, 6), (Held, Albums.CollectedCount));
        Assert.Equal(["trophies", "stamps"], Albums.GetChangedCollectionIds());

        // The server knows nothing of those three.
        rig.Relaunch();
        rig.WaitUntilLoaded();
        Assert.Equal((2, 3), (Held, Albums.CollectedCount));
        Assert.Empty(rig.Errors);
    }

    [Fact]
    public void StickersThatCameWhileTheLineWasDownAreShownAfterwards()
    {
        using var rig = Rig(30);
        rig.Line.Cut();
        rig.OnServer(static player => Give(player, Cups[0]));
        rig.RunUntil(static () => Held == 1, within: 15);
    }

    [Fact]
    public void APrizeThatIsCollectedWhileTheAlbumIsStillOpeningIsShown()
    {
        using var rig = Rig(30, Cups);
        rig.Open(CollectablesPanelUIController.SceneName);
        rig.Tap("album trophies");
        rig.RunUntil(() => rig.Scene == CollectiblesCollectionPopupSceneController.SceneName);
        rig.RunUntil(static () => ServiceLocator.CgaController.Wait, within: 1, eachFrame: () => rig.Click("collect"));
        rig.WaitFor("ChestV3Panel", within: 5);
    }

    [Fact]
    public void TheNextAlbumBeginsWithTheLastStickerAndIsPaidOnceThoughTheServerIsKilled()
    {
        using var rig = Rig(30, Cups[1..]);
        Albums.AddCollectibles([new("trophies", Cups[0])], doCgaAnimation: false);
        Assert.Equal("chests", Albums.GetCurrentDivisionCollection()!.Id);

        rig.OnServer(static player => Give(player, Cups[0]));
        rig.Open(CollectablesPanelUIController.SceneName);
        rig.Tap("album trophies");
        rig.WaitFor(CollectiblesCollectionPopupSceneController.SceneName);
        rig.Run(1);
        var coins = rig.OnServer(static player => player.Wallet.Balance("coins"));

        // The answer is lost with the line; the same call brings it again and pays no second time.
        rig.Line.Copies = static message => message.Name == "Collectibles_RedeemCollection" ? 0 : 1;
        rig.Click("collect");
        rig.Run(2);
        Assert.True(ServiceLocator.CgaController.Wait);
        rig.Line.Copies = null;
        rig.Server.Restart();
        rig.WaitFor("ChestV3Panel");
        Assert.Equal(coins + rig.Server.Amount("prizes", "albumTrophies", "coins"),
            rig.OnServer(static player => player.Wallet.Balance("coins")));
    }

    [Fact]
    public void TheAlbumsOpenInTheMiddleOfTheGame()
    {
        using var rig = Rig(24);
        Assert.Empty(Albums.GetWinnableCollections());
        rig.OnServer(static player => player.Data.Set(UnlockPoints.Key, 26));
        rig.RunUntil(() => Albums.HasData, within: 2);
        Assert.Contains(Albums.GetWinnableCollections(), static album => album.Id == "trophies");
        Assert.Empty(rig.Errors);
    }

    /// <summary>The cats come on the 8th of each month, and the foxes anew each Monday.</summary>
    [Fact]
    public void AGameThatStaysOpenGoesOnWithTheNextEditionOfAnAlbum()
    {
        using var rig = Rig(30);
        rig.Skip(new DateTime(2027, 4, 12, 0, 1, 0, DateTimeKind.Utc) - rig.Server.Now);
        rig.Open(CollectablesPanelUIController.SceneName);
        rig.Run(4);
        rig.OnServer(static player => player.Wallet.Grant(
            [.. new[] { "applause", "luck", "think", "cool", "ace", "nervous", "snigger", "rich" }
                .Select(static name => Amounts.Reward($"collectibles.special.fox.fox-{name}", 1))], "test"));
        rig.Run(1);
        Albums.AddCollectibles([.. Albums.Collections["fox"].Collectibles.Keys.Select(static id => new ReceivedCollectible("fox", id))],
            doCgaAnimation: false);

        Assert.True(Albums.Collections["fox"].Is(CollectionStatus.Completed | CollectionStatus.Redeemable));
        Assert.True(Albums.Collections["cat"].IsVisible);

        using var toasts = new Shopping.Toasts();
        rig.Skip(TimeSpan.FromDays(7));
        rig.Run(4);
        Assert.Single(toasts.Shown, "prize_not_waiting".GetLocalization());
        Assert.Empty(rig.Errors);
    }

    static int Held => Albums.Collections["trophies"].DifferentStickersAmount;

    static void Give(Caller player, params string[] cups) =>
        player.Wallet.Grant(cups.Select(static cup => Amounts.Reward($"collectibles.division.trophies.{cup}", 1)), "test");
}
