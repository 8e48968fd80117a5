using System.Text.Json.Nodes;
using Harbinet.Engine;
using Harbinet.Home;
using Harbinet.Protocol;
using Harbinet.Protocol.Matches;
using Harbinet.Server.Store;
using Harbinet.Server.Tables;
using Harbinet.Tools;
using Zivazo;
using static Harbinet.Tests.Home.HomeRig;

namespace Harbinet.Tests.Home;

public sealed class NewsTests
{
    static string[] ValidIds =>
        [.. ServiceLocator.NewsDataGetter.ValidNews.Select(news => news.id).Intersect(["welcome", "gift", "coinche"])];

    [Fact]
    public void TheNewsShowTheServersPicturesAndTheirGiftGoesOnceItIsTaken()
    {
        using var rig = new GameRig(new() { Coins = 500 });
        var badge = SceneManager.FindComponent<NewsNotificationButton>()!;
        rig.Run(1);
        var unseen = badge.NotificationCount;
        rig.Tap("news");
        rig.Tap("news-gift");
        Assert.All(ValidIds, id => Assert.NotNull(rig.Find($"news-{id}").GetComponentInChildren<RawImage>()!.Texture));
        Assert.Equal(unseen, badge.NotificationCount);
        rig.Tap("act");
        rig.OpenTheChest();
        rig.WaitFor(Hub);
        Assert.Equal(unseen - 1, badge.NotificationCount);
        Assert.Equal(500 + rig.Server.Amount("news", "newsGift", "coins"), rig.ServerCoins());
        Assert.Equal(["welcome", "coinche"], ValidIds);
        Assert.Empty(rig.Errors);
    }

    [Fact]
    public void OfManyPhotographsTheFirstComeFirstAndAllInTheEnd()
    {
        string[] pictures = ["welcome-en.png", "welcome-fr.png", "coinche-en.png", "coinche-fr.png", "gift.png", "news-ban.png"];
        using var rig = new GameRig(new()
        {
            Server = server => server.Catalogue.Edit("news", file => file["news"] = new JsonArray([.. pictures.Select((picture, index) =>
            {
                var item = file["news"]![0]!.DeepClone();
                (item["id"], item["imageId"], item["priority"]) = ($"photograph-{index}", picture, 100 - index);
                return item;
            })])),
        });
        var asked = new List<string>();
        var isHeld = true;
        rig.Line.Holds = call =>
        {
            if (!call.Target.Contains("NewsImages"))
                return false;
            if (!asked.Contains(Path.GetFileName(call.Target)))
                asked.Add(Path.GetFileName(call.Target));
            return isHeld;
        };
        rig.Open("NewsPopup");
        rig.Run(1);
        Assert.Equal(pictures[..4], asked);
        isHeld = false;
        rig.Run(8);
        Assert.Equal(pictures, asked);
        Assert.All(rig.Active<NewsContainer>(), static card => Assert.NotNull(card.GetComponentInChildren<RawImage>()!.Texture));
    }

    [Fact]
    public void WhoeverComesBackFromWhereAnItemHasLedFindsThatItemUnfolded()
    {
        using var rig = new GameRig();
        rig.Open("NewsPopup", new NewsSceneControllerContext("welcome"));
        rig.RunUntil(() => Unfolded() is ["welcome"], within: 8);
        rig.Tap("news-coinche");
        rig.Tap("act");
        rig.WaitFor("CoincheRulesPopup");
        rig.Back();
        rig.RunUntil(() => Unfolded() is not [], within: 8);
        Assert.Equal(["coinche"], Unfolded());

        string[] Unfolded() =>
            [.. rig.Active<NewsContainer>().Where(static item => item.IsUnfolded).Select(static item => item.NewsInfo.id)];
    }

    [Fact]
    public void EnterShowsTheRulesStepByStepAsAClickDoes()
    {
        using var rig = new GameRig();
        rig.Open("CoincheRulesPopup");
        foreach (var shown in (int[])[2, 3])
        {
            rig.Press(Key.Enter);
            rig.Run(0.6);
            Assert.Equal(shown, rig.Active<InfoPopupStep>().Count(static step => step.Transform.LocalScale.X > 0));
        }

        rig.Press(Key.Enter);
        rig.WaitFor(Hub);
    }

    [Fact]
    public void AnItemFromTheMiddleOfManyUnfoldsInSight()
    {
        using var rig = new GameRig();
        rig.Server.Command("ban", rig.UserId, "play", "12h");
        rig.Server.Command("warn", rig.UserId, "private_chat_abuse");
        rig.WaitFor("NewsPopup");
        rig.Run(2);
        var (items, view) = (rig.Active<NewsContainer>().ToList(), SceneManager.FindComponent<NewsController>()!.newsScroll.RectTransform);
        Assert.Equal(5, items.Count);
        rig.Tap(items[1].Name);
        rig.Run(1);
        var place = items[1].GetComponent<RectTransform>().TransformBoundsTo(view);
        Assert.True(place.YMin >= view.Rect.YMin && place.YMax <= view.Rect.YMax, $"{place} in {view.Rect}");
    }

    [Fact]
    public void AGiftThatIsRefusedLeavesItsButtonAliveAndTheGainsFree()
    {
        using var rig = new GameRig();
        rig.Open("NewsPopup", new NewsSceneControllerContext("gift"));
        rig.OnServer(player => player.Record<PurchaseCounts>().counts["newsGift"] = new(1, null, null));
        rig.Tap("act");
        var button = rig.Find("news-gift").Find("act")!.GetComponent<Button>()!;
        rig.Run(2);
        Assert.True(button.Interactable);
        Assert.False(ServiceLocator.CgaController.Wait);
    }

    [Fact]
    public void AGiftThatCantBeAskedForIsntOffered()
    {
        using var rig = new GameRig();
        rig.Line.Delay = static _ => TimeSpan.FromSeconds(20);
        rig.Open("NewsPopup", new NewsSceneControllerContext("gift"));
        rig.Run(7);
        Assert.Equal((true, false), (rig.Shows("news-welcome"), rig.Shows("news-gift")));
    }

    [Theory]
    [InlineData("versionRequired", "next", true)]
    [InlineData("versionRequired", "2.10", false)]
    [InlineData("schedule", """{ "from": "2099-01-01T00:00:00Z", "to": "2020-01-01T00:00:00Z" }""", true)]
    public void AnItemThatCannotBeShownLeavesTheOthers(string key, string value, bool isReported)
    {
        using var rig = new GameRig(new()
        {
            Server = server =>
                server.Catalogue.Edit("news", file => file["news"]![0]![key] = value.StartsWith('{') ? JsonNode.Parse(value) : value),
        });
        rig.Run(1);
        Assert.Equal(["gift", "coinche"], ValidIds);
        Assert.Equal(isReported, rig.Errors.Any(error => error.Contains("'welcome' is left out")));
    }

    [Fact]
    public void ThePopupServicesNewsKeepOnlyWhatTheirButtonDoes()
    {
        using var rig = new GameRig();
        var news = Assert.Single(
            NewsDataGetter.ConvertPopupsToNews([Popup("2100-01-01T00:00:00Z"), Popup("2021-01-01T00:00:00Z"), Popup("")]));
        Assert.Equal(("Take it", "present", null, null), (news.ButtonKey, news.purchasableId, news.navigationScene, news.externalLink));

        static PopupToolboxNews Popup(string to) => new()
        {
            active = new() { to = to },
            buttons = [new("confirm", "Take it", 0, "redeem")],
            customData = new() { navigationScene = "StoreV3Panel", purchasableId = "present", link = "-" },
        };
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void TheWelcomeGiftReachesTheCounterWhetherItIsUnwrappedOrLeft(bool unwraps)
    {
        using var rig = new GameRig(new()
        {
            Coins = 500, MeetsNotices = true,
            Server = server => server.Catalogue.Edit("news", file => file["news"]![0]!["startOpened"] = false),
        });
        rig.Open("SettingsPanel");
        rig.Back();
        rig.WaitFor("WelcomeGiftPopup");
        if (unwraps)
        {
            rig.Tap("unwrap");
            rig.Tap("gift-box");
            // It takes a while to open.
            rig.Run(1);
            rig.Click("gift-box");
        }
        else
        {
            rig.Back();
        }

        rig.Run(5);
        var coins = 500 + rig.Server.Amount("prizes", "welcomeGift");
        Assert.Equal((Hub, coins, $"{coins}"), (rig.Scene, rig.ServerCoins(), CoinCounter));
        Assert.Empty(rig.Errors);
    }

    [Fact]
    public void WhoeverHasHadTheWelcomeGiftAtHomeGetsItOnAFriendsServerToo()
    {
        using var rig = new GameRig(new()
        {
            MeetsNotices = true, Server = static server => server.Catalogue.Edit("news", static file => file["news"]!.AsArray().Clear()),
        });
        rig.WaitFor("WelcomeGiftPopup");
        rig.Back();
        // At the next start the server says that it was taken.
        rig.Relaunch();
        rig.Run(1);

        rig.Relaunch(() =>
        {
            rig.Line.Key = "friends.example";
            Preferences.SetInt("UsageStatistics@friends.example", 0);
            // Something unasked is due again.
            Preferences.Delete("HomePanelController.returnsInPeace");
        });
        rig.WaitFor("WelcomeGiftPopup");
    }

    /// <summary>All servers have the same addresses for their pictures, and the same names for the prizes that they draw.</summary>
    [Fact]
    public void WhatAFriendsServerHasShownIsNoneOfTheHomeServers()
    {
        using var rig = new GameRig(new() { Start = false });
        var (pictures, draws) = (0, 0);
        rig.Line.Intercept = call =>
        {
            pictures += call.Path.Contains("NewsImages") ? 1 : 0;
            return null;
        };
        rig.Line.Copies = message =>
        {
            draws += message is { Kind: EnvelopeKind.Call, Name: "Prizes_GenerateSome" } ? 1 : 0;
            return 1;
        };
        rig.Line.Key = "friends.example";
        Preferences.SetInt("UsageStatistics@friends.example", 0);
        rig.Launch();
        // Their pictures are still under way when the player goes home.
        rig.Line.Holds = static call => call.Path.Contains("NewsImages");
        Look();
        rig.Line.Key = "home";
        rig.Restart();
        rig.Line.Holds = null;
        rig.Run(1);
        var theirs = pictures;
        Look();
        Assert.Equal((2 * theirs, 2), (pictures, draws));
        Assert.NotEqual(0, theirs);

        void Look()
        {
            rig.Open("NewsPopup");
            var isDrawn = false;
            ServiceLocator.StoreManager.FetchGeneratedPrizes(_ => isDrawn = true, error => throw error, "prizes.firstStepsDone");
            rig.RunUntil(() => isDrawn);
            rig.Run(1);
        }
    }

    /// <summary>The server is asked how it went, while the gift is there already.</summary>
    [Fact]
    public void TheWelcomeGiftWaitsUntilThePlayerHasReadHowAMissedMatchWent()
    {
        using var rig = new GameRig(new()
        {
            MeetsNotices = true,
            Server = static server => server.Catalogue.Edit("news", static file => file["news"]!.AsArray().Clear()),
            Player = static player =>
            {
                player.Record<MatchEntries>().Add(new() { matchId = "missed", paid = new() }, untold: "missed");
                player.Data.Set(RejoinNotice.MissedEnd, "missed");
            },
        });
        rig.Run(3);
        Assert.Equal(MissedMatchContext.SceneName, rig.Scene);
        rig.Back();
        rig.WaitFor("WelcomeGiftPopup");
    }
}
