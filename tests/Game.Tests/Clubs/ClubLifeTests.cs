using Harbinet.Club;
using Harbinet.Engine;
using Harbinet.Foundation;
using Harbinet.Protocol;
using Harbinet.Protocol.Social;
using Harbinet.Robots;
using Harbinet.Server;
using Harbinet.Server.Clubs;
using Harbinet.Server.Home;
using Harbinet.Social;
using Harbinet.Sorvel.Chat;
using Harbinet.Sorvel.Clubs;
using Harbinet.Tools;
using Harbinet.Zivazo.Core.Rules;
using Zivazo;
using ZivazoV2;

namespace Harbinet.Tests.Clubs;

/// <summary>What members do together, in the whole game, with robots as the others.</summary>
public sealed class ClubLifeTests : IDisposable
{
    readonly GameRig rig = new(new()
    {
        Size = (540, 960),
        Now = new(2027, 3, 9, 18, 4, 0, DateTimeKind.Utc),
        Player = static player =>
        {
            player.Data.Set("tableUnlockPoints", 60);
            player.Wallet.Add("ingredient.eggs", 5, because: "test");
            player.Server.Feature<FeatureSwitches>().Set(player, "foodPalace", true);
        },
    });

    readonly Robot ann;
    readonly string club;

    public ClubLifeTests()
    {
        ann = rig.Server.NewClubRobot("Ann");
        rig.Server.Run(core => core.Feature<FeatureSwitches>().Set(core.Player(ann.Id), "foodPalace", true));
        club = ann.FoundClub("Company").id;
        ServiceLocator.ClubManager.Join(club, static answer => ServiceLocator.ClubManager.ReloadAfterClubOperation(answer));
        rig.RunUntil(static () => Mine is not null, within: 5);
    }

    public void Dispose()
    {
        Assert.Empty(rig.Errors);
        rig.Dispose();
    }

    static ZivazoClubData? Mine => ServiceLocator.ClubManager.clubData;

    static string[] Shown => [.. ServiceLocator.ClubChatManager.ChatMessages!.Select(static message => message.messageType)];

    [Fact]
    public void TheFirstOpeningShowsTheHistoryAndAKickEndsTheChatAtOnce()
    {
        Say("<b>Hello</b> {0}");
        rig.Open("ClubPanel");
        rig.Run(3);
        Assert.Equal(["date", "ClubSystemMessage", "textual"], Shown);

        Say("Bye");
        rig.RunUntil(static () => Shown.Length == 4, within: 5);
        ann.Call(ClubsCalls.Kick, new { userId = rig.UserId });
        rig.RunUntil(static () => Mine is null, within: 5);
        rig.RunUntil(() => rig.Shows("found a club"), within: 5);
    }

    [Fact]
    public void WhatWasReadOnTheLastVisitDoesntWaitForTheAnswerNorMoveWithIt()
    {
        for (var i = 0; i < 4; i++)
            Say(new string('W', 200));
        Say("Hello");
        rig.Open("ClubPanel");
        rig.Run(3);
        rig.Open("HomePanel");
        rig.Line.Delay = static _ => TimeSpan.FromSeconds(1);
        rig.Open("ClubPanel");
        var chat = SceneManager.ActiveScene.FindComponent<ChatRecyclerScroller>()!;
        Assert.Contains(chat.GetComponentsInChildren<ChatMessageViewCell>(), static cell => cell.messageText.Text == "Hello");
        chat.recyclerScroller.ScrollPosition = 0;
        rig.Run(8);
        Assert.Equal(0, chat.recyclerScroller.ScrollPosition);
    }

    [Fact]
    public void TheNextClubsChatDoesntBeginWithTheFormerOnes()
    {
        Say("Hello");
        rig.Open("ClubPanel");
        rig.Run(3);
        ann.Call(ClubsCalls.Kick, new { userId = rig.UserId });
        rig.RunUntil(static () => Mine is null, within: 5);
        var next = rig.Server.NewClubRobot("Bea").FoundClub("Society").id;
        rig.Line.Delay = static _ => TimeSpan.FromSeconds(0.3);
        ServiceLocator.ClubManager.Join(next, static answer => ServiceLocator.ClubManager.ReloadAfterClubOperation(answer));
        rig.RunUntil(static () => Mine is not null, within: 5);
        ServiceLocator.ClubReloadEvent.RaiseEvent(ClubReloadEvent.Type.ClubStatus);
        rig.Run(0.1);
        Assert.Empty(SceneManager.ActiveScene.FindComponent<ChatRecyclerScroller>()!.GetComponentsInChildren<ChatMessageViewCell>());
    }

    [Fact]
    public void AFilterThatLeavesNothingDoesntSayThatNothingWasWritten()
    {
        Say("Hello");
        rig.Open("ClubPanel");
        rig.Run(3);
        rig.Click("filter");
        rig.Tap("club_filter_requests");
        rig.Run(0.5);
        Assert.Equal((0, false, true), (Shown.Length, rig.Shows(ClubChatPage.EmptyNotice), rig.Shows(ClubChatPage.FilterNotice)));
    }

    [Theory]
    [InlineData("filter", "filters")]
    [InlineData("open emoji", "emoji panel")]
    public void EscapeClosesWhatIsOpenInTheChatBeforeTheClub(string button, string opened)
    {
        rig.Open("ClubPanel");
        rig.Tap(button);
        rig.Run(0.5);
        Assert.True(rig.Shows(opened));
        rig.Press(Key.Escape);
        rig.Run(0.5);
        Assert.Equal(("ClubPanel", false), (rig.Scene, rig.Shows(opened)));
    }

    [Fact]
    public void WhoeverComesBackFromTheNewsFindsTheEmojiClosed()
    {
        rig.Open("ClubPanel");
        rig.Tap("open emoji");
        foreach (var page in (string[])["news", "club"])
        {
            rig.Tap(page);
            rig.Run(0.5);
        }

        Assert.False(rig.Shows("emoji panel"));
    }

    [Fact]
    public void TheFiltersDontStandInTheWayOfWhoeverWrites()
    {
        rig.Open("ClubPanel");
        rig.Tap("filter");
        rig.Run(0.5);
        Assert.True(rig.Shows("filters"));
        rig.Click("message");
        rig.Run(0.5);
        Assert.False(rig.Shows("filters"));
    }

    /// <summary>The server's answer is there before the question has come to rest, or only when the club's page is in front.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(0.5)]
    public void WhoeverLeavesAtOnceIsLedAwayFromTheQuestion(double delay)
    {
        rig.Open("ClubInfoPopup", new ClubInfoPopupContext(Mine!, isMyClub: true));
        rig.Run(1);
        rig.Line.Delay = _ => TimeSpan.FromSeconds(delay);
        rig.Click("leave club");
        rig.RunUntil(static () => Mine is null, within: 10, () => rig.Press(Key.Enter));
        rig.WaitFor("ClubPanel", within: 5);
        rig.Run(3 * delay);
    }

    [Fact]
    public void EachChangeLoadsTheClubOnceAndDimsNothing()
    {
        rig.Open("ClubPanel");
        rig.Run(3);
        var (loads, isDim) = (0, false);
        rig.Line.Copies = message =>
        {
            loads += message is { Kind: EnvelopeKind.Call, Name: "Club_GetMyClubData" } ? 1 : 0;
            return 1;
        };
        var bea = rig.Server.NewClubRobot("Bea");
        Change(() => bea.JoinClub(club), members: 3);
        Change(() => ann.Call(ClubsCalls.Promote, new { userId = bea.Id }), members: 3);
        Change(() => bea.Call(ClubsCalls.Leave, new { }), members: 2);

        void Change(Action change, int members)
        {
            loads = 0;
            change();
            for (var frame = 0; frame < 120; frame++)
            {
                rig.Run(1 / 60.0);
                isDim |= BlackOverlayLoadingComponent.IsHeld;
            }

            Assert.Equal((1, false, members), (loads, isDim, Mine!.members.Length));
        }
    }

    [Fact]
    public void ARequestToJoinThatAnotherLeaderHasAnsweredWaitsNoLonger()
    {
        ann.Call(ClubsCalls.Promote, new { userId = rig.UserId });
        var data = new ClubUpdateData();
        data.SetOpen(false);
        ann.Call(ClubsCalls.Update, new { data });
        var bea = rig.Server.NewClubRobot("Bea");
        bea.JoinClub(club);
        rig.Open("ClubPanel");
        rig.RunUntil(static () => ServiceLocator.ClubChatManager.Notifications.Count == 1, within: 5);
        ann.Call(ClubsCalls.JoinResponse, new { userId = bea.Id, accepted = true });
        rig.RunUntil(static () => ServiceLocator.ClubChatManager.Notifications.Count == 0, within: 5);
    }

    [Fact]
    public void AGiftMovesTheIngredientAndTheCountInBothGames()
    {
        ann.Call("Club_IngredientRequest", new { ingredientId = "eggs" });
        rig.Open("ClubPanel");
        rig.Run(3);
        var before = ann.Balances.GetValueOrDefault("ingredient.eggs");
        rig.Click("give");
        rig.RunUntil(static () => Mine!.ingredient_requests![0].qty == 1, within: 5);
        rig.Run(1);
        Assert.Equal((4, before + 1), (ServiceLocator.FoodPalaceManager.GetIngredientQuantity("eggs"), ann.Balances["ingredient.eggs"]));
        Assert.Equal("1", rig.OnServer(static player => player.Data.Text("donationsToClub")));
    }

    [Fact]
    public void ARequestThatHasRunOutIsGoneAtTheNextVisit()
    {
        rig.Open("ClubPanel");
        rig.Run(3);
        ann.Call("Club_IngredientRequest", new { ingredientId = "eggs" });
        rig.RunUntil(static () => Shown[^1] == "special", within: 5);
        rig.Open("HomePanel");
        rig.Skip(TimeSpan.FromHours(9));
        rig.Open("ClubPanel");
        rig.RunUntil(static () => Shown[^1] != "special", within: 5);
    }

    /// <summary>As after an answer that was lost.</summary>
    [Fact]
    public void ARequestThatTheGameDoesntKnowOfIsWaitedForOnceTheNextIsRefused()
    {
        rig.Open("ClubPanel");
        rig.Run(3);
        rig.NewTwin().Call("Club_IngredientRequest", new { ingredientId = "eggs" });
        rig.Click("ask");
        rig.WaitFor(FoodRequestController.SceneName);
        rig.Tap("eggs");
        rig.Click("ask the club");
        rig.WaitFor("ClubPanel");
        rig.Run(1);
        Assert.True(SceneManager.FindComponent<AskIngredientButtonController>()!.timer.SceneObject.ActiveInHierarchy);
        // The refusal is logged.
        rig.ForgetErrors();
    }

    /// <summary>A message moves the first request out of sight, and its row shows the second.</summary>
    [Fact]
    public void AGiftThatIsOnItsWayLeavesOthersTheirs()
    {
        var bea = rig.Server.NewClubRobot("Bea");
        rig.Server.Run(core => core.Feature<FeatureSwitches>().Set(core.Player(bea.Id), "foodPalace", true));
        bea.JoinClub(club);
        foreach (var asker in new[] { ann, bea })
            asker.Call("Club_IngredientRequest", new { ingredientId = "eggs" });
        for (var i = 0; i < 4; i++)
            Say($"Line {i}");
        rig.Open("ClubPanel");
        rig.Run(3);
        rig.Line.Delay = static _ => TimeSpan.FromSeconds(0.3);
        rig.Click("give");
        Say(string.Concat(Enumerable.Repeat("And so on. ", 18)));
        rig.Run(3);
        Assert.True(rig.Find("give").GetComponent<Button>()!.IsInteractable);
        Assert.Equal(4, ServiceLocator.FoodPalaceManager.GetIngredientQuantity("eggs"));
    }

    [Fact]
    public void AVictoryShowsTheClubsRealTotalAtTheMatchsEnd()
    {
        Score(ann.Id, 4);
        rig.Server.Command("admin", rig.UserId, "on");
        rig.ChooseTable("ZIVAZO_1");
        rig.WaitForCards();
        var loop = GameLoop.Instance!;
        var points = new int[2];
        points[loop.GetMyTeamIndex()] = 1000;
        loop.SetDebugResult(MatchResult.Won);
        loop.Visit(
            new EndMatch { scores = [new(points, [0, 0], [0, 0], [0, 0], [0, 0], [0, 0])], teamWinnerId = loop.GetMyTeamIndex() }, null);
        rig.RunUntil(static () => SceneManager.FindComponent<EndMatchSliderPanel>() is not null, within: 30);
        rig.Run(12);
        // The first level, at three victories for each member, was reached and stays. For two members the next is at sixteen.
        Assert.Equal((6L, 16L), (Mine!.CurrentChestTotalPoints, Mine.CurrentChestTarget));
        Assert.Contains("6 / 16",
            SceneManager.FindComponent<EndMatchSliderPanel>()!.GetComponentsInChildren<TextLabel>().Select(static label => label.Text));
    }

    [Fact]
    public void AChestThatHasFilledMeanwhileSaysSoAlsoWhileItCounts()
    {
        Score(rig.UserId, 2);
        Score(ann.Id, 40);
        var known = ServiceLocator.ClubManager.LoadChest();
        rig.RunUntil(() => known.IsCompleted, within: 5);
        Score(ann.Id, 20);
        rig.Open("ClubPanel");
        rig.Run(3);
        Assert.Equal("club_chest_full".GetLocalization(), SceneManager.FindComponent<ChestClubController>()!.victoriesText.Text);

        // A mate's profile brings the club without its chest.
        rig.Open("ClubInfoPopup", new ClubInfoPopupContext(new() { id = club, name = "Company" }, isMyClub: true));
        Assert.EndsWith(" 62", SceneManager.FindComponent<ClubPopupController>()!.listHeader.Text);
    }

    void Score(string player, int victories) =>
        rig.Server.Run(core => core.Player(player).Wallet.Grant([Amounts.Reward(ClubChests.Point, victories)], because: "test"));

    void Say(string text) => ann.Call<ChatSendMessageResponse>(ChatSendMessageRequest.Call, new ChatSendMessageRequest
    {
        channelId = club, channelType = ChannelKind.Group, messageType = nameof(MessageType.textual),
        messageContent = RecordJson.Write(new ChatTextMessage { message = text }),
    });
}
