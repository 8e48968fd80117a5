using Harbinet.Engine;
using Harbinet.Foundation;
using Harbinet.Players;
using Harbinet.Protocol.Social;
using Harbinet.Robots;
using Harbinet.Server.Support;
using Harbinet.Social;
using Harbinet.Sorvel.Chat;
using Harbinet.Sorvel.Friends;
using Harbinet.Support;
using Harbinet.Tools;
using Zivazo;

namespace Harbinet.Tests.Social;

/// <summary>The friends' screens in the whole game.</summary>
public sealed class FriendScreenTests : IDisposable
{
    readonly GameRig rig = new(new() { Size = (540, 960) });
    readonly Robot ben;

    public FriendScreenTests() => ben = Befriend("Ben");

    public void Dispose() => rig.Dispose();

    static IEnumerable<TextLabel> Messages =>
        SceneManager.ActiveScene.FindComponent<ChatRecyclerScroller>()!.GetComponentsInChildren<ChatMessageViewCell>()
            .Select(static cell => cell.messageText).Where(static label => label.SceneObject.ActiveInHierarchy);

    Robot Befriend(string name)
    {
        var friend = rig.Server.NewRobot();
        friend.Call("UserName_ChangeUserName", new { name });
        friend.Call(FriendOps.Add, new { userIds = new[] { rig.UserId } });
        rig.Run(0.3);
        ServiceLocator.UserManager!.AcceptFriendRequest(friend.Id, null);
        rig.RunUntil(() => ServiceLocator.RuzuraDeze!.Friends.Contains(friend.Id), within: 5);
        return friend;
    }

    void OpenChat()
    {
        rig.Open("FriendChatPanel", new FriendChatSceneContext(ben.Id));
        rig.Run(0.5);
    }

    void Write(string message) => ben.Call(ChatSendMessageRequest.Call, new
    {
        channelId = rig.UserId, channelType = (int)ChannelKind.DirectMessage,
        messageType = "textual", messageContent = RecordJson.Write(new { message }),
    });

    void Send(string text)
    {
        rig.Type("message", text);
        rig.Press(Key.Enter);
    }

    int UnreadAt(Robot twin) => twin.Call<NotificationList>(NotificationCalls.List, new ListNotificationsRequest(100, null)).notifications
        .Count(news => news.senderId == ben.Id && news.code == Server.Social.StoredNotifications.DirectMessage);

    void AskToDelete()
    {
        Write("hello");
        OpenChat();
        rig.Click("delete chat");
        rig.WaitFor("GenericPopup");
    }

    [Fact]
    public void WhoLooksForSomebodyOnTheOwnComputersServerLearnsThatOthersArentThere()
    {
        rig.Open("FriendsPanel");
        rig.Click("find");
        rig.Run(0.5);
        rig.Type("player name", "colette");
        rig.Press(Key.Enter);
        rig.RunUntil(static () => SceneManager.FindComponent<FindFriendController>()!.GetComponentsInChildren<TextLabel>()
            .Any(static label => label.Text.Contains("this computer only")), within: 5);

        rig.Run(1);
        Keyboard.Type("s");
        rig.Step();
        Assert.Equal("colettes", SceneManager.FindComponent<FindFriendController>()!.inputField.Text);
    }

    [Fact]
    public void AMessageIsUnreadAtEveryComputerUntilItIsReadAtOne()
    {
        var laptop = rig.NewTwin();
        Write("Play?");
        rig.Run(1);
        Assert.Equal((1, 1), (ServiceLocator.FriendChatManager.UnreadCount(), UnreadAt(laptop)));
        OpenChat();
        Write("Now?");
        rig.Run(1);
        Assert.Equal((0, 0), (ServiceLocator.FriendChatManager.UnreadCount(), UnreadAt(laptop)));
    }

    [Fact]
    public void AnOpenChatReadsNothingWhileNobodyLooksAtIt()
    {
        var laptop = rig.NewTwin();
        OpenChat();
        rig.Minimise();
        Write("Play?");
        rig.Run(1);
        Assert.Equal(1, UnreadAt(laptop));
        rig.Minimise(false);
        rig.Run(1);
        Assert.Equal(0, UnreadAt(laptop));

        var claim = new SetDeviceAuthenticatedEventDataInput { device = new() { id = "laptop" } };
        laptop.Call<BaseDataOutput>(claim.EventName, claim);
        rig.Run(1);
        Write("Now?");
        rig.Run(1);
        Assert.Equal(1, UnreadAt(laptop));
    }

    [Fact]
    public void AChatThatIsLeftBeforeItsMessagesHaveComeReadsNone()
    {
        Write("Play?");
        rig.Run(1);
        rig.Line.Delay = static _ => TimeSpan.FromSeconds(1);
        OpenChat();
        rig.Back();
        rig.Run(5);
        Assert.Equal((1, 1), (ServiceLocator.FriendChatManager.UnreadCount(), UnreadAt(rig.NewTwin())));
    }

    [Fact]
    public void WhatAFriendWritesAsThePlayerLeavesStaysUnread()
    {
        OpenChat();
        rig.Line.Delay = static _ => TimeSpan.FromSeconds(1);
        rig.Back();
        Write("Play?");
        rig.Run(5);
        Assert.Equal((1, 1), (ServiceLocator.FriendChatManager.UnreadCount(), UnreadAt(rig.NewTwin())));
    }

    [Fact]
    public void WhatAFriendTypesIsShownAsItWasTyped()
    {
        const string hostile = "<size=900%>big</size> <sprite=0> {0} \"é\" שלום";
        OpenChat();
        Write(hostile);
        Write(new string('W', 200));
        rig.Run(0.5);

        Assert.Equal(hostile, Messages.First().Text);
        foreach (var (width, height) in new[] { (960, 540), (540, 960) })
        {
            rig.Resize(width, height, 1);
            rig.Run(0.5);
            Assert.All(Messages, static label =>
                Assert.True(label.PreferredHeight <= label.RectTransform.Height + 1 && label.RectTransform.Height < 500,
                    $"{label.Text} needs {label.PreferredHeight}"));
        }

        Assert.Empty(rig.Errors);
    }

    [Fact]
    public void EachVisitToTheRequestsBeginsWithTheNewestAndNoRowMovesMeanwhile()
    {
        var newest = ben;
        for (var i = 0; i < 15; i++)
            Ask(newest = rig.Server.NewRobot());
        rig.Open("FriendsPanel");
        rig.Click("requests");
        rig.Run(1);
        var tab = SceneManager.FindComponent<NotificationsTabController>()!;
        Assert.Equal(newest.Id, Rows()[0]);

        tab.recyclingList.ScrollPosition = 300;
        rig.Run(0.3);
        tab.recyclingList.ActiveCells.OfType<NotificationViewCell>().First().ToProfileNavigation();
        rig.WaitFor("OtherProfilePopup");
        var late = rig.Server.NewRobot();
        Ask(late);
        rig.Run(1);
        rig.Back();
        rig.Run(1);
        Assert.Equal((newest.Id, late.Id, 300), (Rows()[0], Rows()[^1], tab.recyclingList.ScrollPosition));

        rig.Click("friends list");
        rig.Run(1);
        rig.Click("requests");
        rig.Run(1);
        Assert.Equal((late.Id, 0), (Rows()[0], tab.recyclingList.ScrollPosition));

        rig.Click("decline");
        rig.Run(1);
        Ask(late);
        rig.Run(1);
        Assert.Equal((newest.Id, late.Id), (Rows()[0], Rows()[^1]));
        Assert.Empty(rig.Errors);

        void Ask(Robot asker)
        {
            asker.Call(FriendOps.Add, new { userIds = new[] { rig.UserId } });
            rig.Run(0.1);
        }

        string[] Rows() => [.. tab.Rows.OfType<NotificationData>().Select(static row => row.friendRequestID)];
    }

    [Fact]
    public void WhoAsksSomebodyWhoHasAskedTooReadsThatTheyAreFriends()
    {
        var other = rig.Server.NewRobot();
        other.Call(FriendOps.Add, new { userIds = new[] { rig.UserId } });
        using var toasts = new Store.Shopping.Toasts();
        FriendActions.Ask(new() { UserId = other.Id }, static _ => { }).Forget();
        rig.Run(1);
        Assert.Contains("friend_request_accepted".GetLocalization(), toasts.Shown);
    }

    [Fact]
    public void ARequestWithoutAnAnswerDarkensTheScreenNoLongerThanACall()
    {
        var other = rig.Server.NewRobot();
        rig.Line.Copies = static message => message.Name == PresenceOps.Follow ? 0 : 1;
        FriendActions.Confirm(
            "profile_add_friend", "", "friend_add_send", () => FriendActions.Ask(new() { UserId = other.Id }, static _ => { }));
        rig.WaitFor("GenericPopup");
        rig.Click("positive");
        Assert.True(BlackOverlayLoadingComponent.IsHeld);
        rig.RunUntil(static () => !BlackOverlayLoadingComponent.IsHeld, within: 31, frame: 0.1);
    }

    [Theory]
    [InlineData("$GUEST$ 1234567", true)]
    [InlineData("Ann 1234567", false)]
    public void WhoeverAsksForAFriendshipAsANumberedGuestIsToldSo(string name, bool isTold)
    {
        ServiceLocator.RuzuraDeze!.Username = name;
        Assert.Equal(isTold, FriendActions.QuestionBeforeAsking(new() { UserId = ben.Id, Username = "Ben" })
            .Contains("GUEST 1234567", StringComparison.Ordinal));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void WhoEndsAFriendshipOrRefusesARequestAndThenAsksCanBeAnswered(bool wereFriends)
    {
        var other = wereFriends ? ben : rig.Server.NewRobot();
        ServiceLocator.UserManager!.AddFriend(other.Id, null);
        rig.Open("FriendsPanel");
        rig.Click("requests");
        rig.Run(1);
        other.Call(FriendOps.Delete, new { userIds = new[] { rig.UserId } });
        other.Call(FriendOps.Add, new { userIds = new[] { rig.UserId } });
        rig.Run(1);
        rig.Click("accept");
        rig.Run(1);
        Assert.Equal(rig.UserId, Assert.Single(other.Call<GetFriendsResponse>(FriendOps.GetAll).friends).userId);
        Assert.Empty(ServiceLocator.FriendChatManager.Notifications);
        Assert.Empty(rig.Errors);
    }

    /// <summary>The next request takes the place of the one that was answered.</summary>
    [Theory]
    [InlineData("accept")]
    [InlineData("decline")]
    public void ADoubleClickAnswersOneRequest(string answer)
    {
        for (var i = 0; i < 3; i++)
            rig.Server.NewRobot().Call(FriendOps.Add, new { userIds = new[] { rig.UserId } });
        rig.Open("FriendsPanel");
        rig.Click("requests");
        rig.Run(1);
        var button = rig.Find(answer);
        rig.Click(button);
        rig.Run(0.15);
        rig.Click(button);
        rig.Run(1);
        Assert.Equal(2, ServiceLocator.FriendChatManager.Notifications.Count);
        rig.Click(answer);
        rig.Run(1);
        Assert.Single(ServiceLocator.FriendChatManager.Notifications);
    }

    [Fact]
    public void WhoeverDoubleClicksEndsAFriendshipAndStaysAmongTheFriends()
    {
        rig.Open("FriendsPanel");
        rig.Run(0.5);
        rig.PauseToSecondClick = static () => 0.2;
        rig.Click(rig.Find("Ben").Find("menu")!);
        rig.PauseToSecondClick = null;
        rig.Tap("remove");
        rig.WaitFor("GenericPopup");
        rig.Line.Delay = static _ => TimeSpan.FromSeconds(0.1);
        rig.PauseToSecondClick = static () => 0.3;
        rig.Click("positive");
        Assert.True(BlackOverlayLoadingComponent.IsHeld);
        rig.Run(2);
        Assert.Equal(("FriendsPanel", false), (rig.Scene, rig.Shows("Ben")));
    }

    [Fact]
    public void MessagesThatAreRefusedComeBackIntoTheFieldInTheirOrder()
    {
        using var toasts = new Store.Shopping.Toasts();
        OpenChat();
        Send("   ");
        Assert.Empty(Messages);

        Send("hello");
        rig.Run(0.5);
        Assert.Equal(("", "hello"), (rig.Find("message").GetComponent<InputField>()!.Text, Messages.Single().Text));

        ben.Call(FriendOps.Delete, new { userIds = new[] { rig.UserId } });
        rig.Line.Delay = static _ => TimeSpan.FromSeconds(0.1);
        var many = new string('a', 150);
        Send(many);
        Keyboard.Type("still there?");
        rig.Press(Key.Enter);
        Keyboard.Type(many);
        rig.Run(0.5);
        Assert.Equal($"{many} still there? {many}", rig.Find("message").GetComponent<InputField>()!.Text);
        rig.Run(1);
        Assert.Equal("friend_removed".GetLocalization(), toasts.Shown[^1]);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void TheChatWithSomebodyWhoHasEndedTheFriendshipSaysSoAndCloses(bool isBeingDeleted)
    {
        using var toasts = new Store.Shopping.Toasts();
        rig.Open("FriendsPanel");
        rig.Run(0.5);
        if (isBeingDeleted)
            AskToDelete();
        ben.Call(FriendOps.Delete, new { userIds = new[] { rig.UserId } });
        if (isBeingDeleted)
            rig.Click("positive");
        else
            OpenChat();
        rig.Run(2);
        Assert.Equal(("FriendsPanel", false), (rig.Scene, rig.Shows("Ben")));
        Assert.Equal("friend_removed".GetLocalization(), Assert.Single(toasts.Shown));
    }

    [Fact]
    public void AChatThatWasOpenedWithoutALineFillsWhenThatIsBack()
    {
        Write("hello");
        rig.Run(1);
        rig.Line.IsDown = true;
        rig.Line.Cut();
        OpenChat();
        rig.Run(17);
        rig.Line.IsDown = false;
        rig.RunUntil(static () => Messages.Any(), within: 10);
        Assert.Equal("BEN", SceneManager.FindComponent<FriendChatPanelController>()!.userNameText.Text);
    }

    [Fact]
    public void AChatThatCouldNotBeDeletedComesBackIntoSight()
    {
        using var toasts = new Store.Shopping.Toasts();
        AskToDelete();
        rig.Line.IsDown = true;
        rig.Line.Cut();
        rig.Click("positive");
        rig.RunUntil(() => toasts.Shown.Count > 0);
        rig.Line.IsDown = false;
        rig.Run(5);
        Assert.Equal(
            (1, true), (SceneManager.FindComponent<FriendChatSceneController>()!.scrollCanvasGroup.Alpha, rig.Shows("delete chat")));
    }

    [Fact]
    public void ADoubleClickOnAnEmojiForSaleLeavesItsPriceInSight()
    {
        OpenChat();
        rig.Click("open emoji");
        rig.Run(0.5);
        rig.PauseToSecondClick = static () => 0.2;
        rig.Click("cat_218");
        rig.Run(0.5);
        Assert.True(rig.Shows("buy"));
    }

    [Fact]
    public void WhoeverSendsTwiceInARowIsAskedForNoMoreWords()
    {
        using var toasts = new Store.Shopping.Toasts();
        OpenChat();
        foreach (var (message, send) in new (string, Action)[] { ("one", () => rig.Click("send")), ("two", () => rig.Press(Key.Enter)) })
        {
            rig.Type("message", message);
            send();
            rig.Run(0.2);
            send();
            rig.Run(0.2);
        }

        Assert.Equal(["one", "two"], Messages.Select(static label => label.Text));
        Assert.Empty(toasts.Shown);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void WhatIsWrittenWhileAMessageIsOnItsWayBeginsTheNext(bool byButton)
    {
        OpenChat();
        rig.Line.Delay = static _ => TimeSpan.FromSeconds(0.1);
        rig.Type("message", "one");
        // The cursor stands in the middle, as after a correction.
        rig.Press(Key.Left);
        if (byButton)
            rig.Click("send");
        else
            rig.Press(Key.Enter);
        Keyboard.Type("two");
        rig.Run(1);
        Assert.Equal(("one", "two"), (Messages.Single().Text, rig.Find("message").GetComponent<InputField>()!.Text));
    }

    [Fact]
    public void AServerThatIsKilledDuringTwoSendsKeepsEachMessageOnce()
    {
        OpenChat();
        rig.Type("message", "once");
        rig.Server.Stop();
        rig.Press(Key.Enter);
        Keyboard.Type("more");
        rig.Press(Key.Enter);
        rig.Run(1);
        rig.Server.Start();
        rig.RunUntil(static () => Messages.Any(), within: 20);
        rig.Run(1);

        Assert.Equal(["once", "more"], Messages.Select(static label => label.Text));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void AQuickAnswerToTheQuestionAboutAChatClosesIt(bool isYes)
    {
        OpenChat();
        Write("hello");
        rig.Run(0.5);
        rig.Click("delete chat");
        rig.RunUntil(() => rig.Scene == "GenericPopup");
        if (isYes)
            rig.Press(Key.Enter);
        else
            rig.Click("negative");
        rig.Run(1);
        Assert.Equal(("FriendChatPanel", !isYes), (rig.Scene, Messages.Any()));
    }

    [Fact]
    public void WhoIsBannedFromTheChatCanReadButNotWrite()
    {
        rig.OnServer(static player => player.Server.Feature<Bans>().Begin(player, BanType.Chat, time: null));
        rig.RunUntil(static () => ServiceLocator.BanSystemDataModel.BanSystemData.IsBanned(BanType.Chat), within: 5);
        OpenChat();
        Write("hello");
        rig.Run(0.5);

        Assert.Equal((1, false, true), (Messages.Count(), rig.Shows("send"), rig.Shows("why not")));
        Assert.False(rig.Find("message").GetComponent<InputField>()!.IsInteractable);

        using var toasts = new Store.Shopping.Toasts();
        rig.Click("why not");
        Assert.Equal("chat_banned_forever".GetLocalization(), Assert.Single(toasts.Shown));
    }

    [Fact]
    public void ABanThatEndsUnderAnOpenChatLetsThePlayerWriteThere()
    {
        rig.OnServer(static player => player.Server.Feature<Bans>().Begin(player, BanType.Chat, TimeSpan.FromHours(1)));
        rig.Run(0.5);
        OpenChat();
        Assert.True(rig.Shows("why not"));
        rig.Skip(TimeSpan.FromHours(1));
        rig.Run(0.5);
        Send("hello");
        rig.Run(0.5);
        Assert.Equal(("hello", false), (Assert.Single(Messages).Text, rig.Shows("why not")));
    }

    [Fact]
    public void RecentPlayersShowWhileTheLineIsDownAndWhetherTheyAreThereOnceItIsBack()
    {
        var iris = rig.Server.NewRobot();
        iris.Call("UserName_ChangeUserName", new { name = "Iris" });
        iris.Call(PresenceOps.Publish, new { status = "Ready" });
        LastPlayersHandler.AddLastPlayer(rig.UserId, new() { userName = "Iris", userID = iris.Id });
        ServiceLocator.UserManager!.GetUserProfile(iris.Id, null, null);
        rig.Open("FriendsPanel");
        rig.Run(0.5);

        rig.Line.IsDown = true;
        rig.Line.Cut();
        rig.Click("find");
        rig.Run(0.5);
        Assert.Equal("chat/status-away", DotOf("Iris"));
        rig.Line.IsDown = false;
        rig.RunUntil(() => DotOf("Iris") == "chat/status-ready", within: 10);
    }

    [Fact]
    public void AFriendWhoseNewNameTheListShowsHasItInTheChatToo()
    {
        OpenChat();
        ben.Call("UserName_ChangeUserName", new { name = "Otto" });
        rig.Open("FriendsPanel");
        rig.Run(0.5);
        OpenChat();
        Assert.Equal("OTTO", SceneManager.FindComponent<FriendChatPanelController>()!.userNameText.Text);
    }

    [Fact]
    public void FriendsWhoAreKnownDontWaitForTheAnswer()
    {
        rig.Line.Delay = static _ => TimeSpan.FromSeconds(5);
        rig.Open("FriendsPanel");
        Assert.True(rig.Shows("Ben"));
        rig.Open("FriendChatPanel", new FriendChatSceneContext(ben.Id));
        Assert.Equal("BEN", SceneManager.FindComponent<FriendChatPanelController>()!.userNameText.Text);
    }

    [Fact]
    public void AMenuThatIsOpenedBeforeTheAnswerKeepsItsRowOrGoesWithIt()
    {
        Befriend("Otto");
        rig.Line.Delay = static _ => TimeSpan.FromSeconds(0.3);
        Visit("Ben");
        Assert.Equal((true, "ui/well-chosen"), (rig.Shows("write"), rig.Find("Ben").Find("ground")!.GetComponent<Image>()!.Sprite!.Name));
        rig.Click(rig.Find("Ben").Find("menu")!);
        rig.Run(1);
        Assert.False(rig.Shows("write"));

        rig.Open("HomePanel");
        ben.Call("UserName_ChangeUserName", new { name = "Zoe" });
        Visit("Ben");
        Assert.Equal((true, false), (rig.Shows("Zoe"), rig.Shows("write")));

        rig.Open("HomePanel");
        ben.Call(FriendOps.Delete, new { userIds = new[] { rig.UserId } });
        Visit("Zoe");
        Assert.Equal((false, false), (rig.Shows("Zoe"), rig.Shows("write")));

        void Visit(string friend)
        {
            rig.Open("FriendsPanel");
            rig.Click(rig.Find(friend).Find("menu")!);
            rig.Run(3);
        }
    }

    [Theory]
    [InlineData("a click")]
    [InlineData("a double click")]
    [InlineData("the keyboard")]
    public void EscapeClosesAPlayersMenuBeforeTheScreen(string openedBy)
    {
        rig.Open("FriendsPanel");
        rig.Run(0.5);
        var button = rig.Find("Ben").Find("menu")!;
        if (openedBy == "the keyboard")
        {
            EventSystem.SetSelected(button);
            rig.Press(Key.Enter);
        }
        else
        {
            rig.PauseToSecondClick = openedBy == "a double click" ? static () => 0.2 : null;
            rig.Click(button);
        }

        rig.Run(0.5);
        Assert.True(rig.Shows("write"));
        rig.Press(Key.Escape);
        rig.Run(0.5);
        Assert.Equal(("FriendsPanel", false), (rig.Scene, rig.Shows("write")));
        rig.Press(Key.Escape);
        rig.WaitFor("HomePanel");
    }

    [Fact]
    public void RowsThatChangePlacesKeepTheirOwnPeople()
    {
        var crowd = Enumerable.Range(0, 30).Select(_ => rig.Server.NewRobot()).ToArray();
        var twin = rig.NewTwin();
        foreach (var (robot, i) in crowd.Select(static (robot, i) => (robot, i)))
        {
            robot.Call("UserName_ChangeUserName", new { name = $"Friend{i:00}" });
            robot.Call(FriendOps.Add, new { userIds = new[] { rig.UserId } });
            twin.Call(FriendOps.Add, new { userIds = new[] { robot.Id } });
            if (i % 2 == 0)
                robot.Call(PresenceOps.Publish, new { status = "Ready" });
        }

        rig.Open("FriendsPanel");
        rig.Run(1);
        var list = SceneManager.ActiveScene.FindComponent<FriendsTabController>()!.recyclingList;
        for (var position = 0f; position <= list.ScrollSize; position += 700)
        {
            list.ScrollPosition = position;
            rig.Run(0.1);
        }

        list.ScrollPosition = 0;
        rig.Run(0.2);
        crowd[0].Leave();
        crowd[1].Call(PresenceOps.Publish, new { status = "Playing" });
        rig.Run(0.5);
        Assert.Equal(("chat/status-away", "chat/status-playing"), (DotOf("Friend00"), DotOf("Friend01")));
    }

    string DotOf(string name) => rig.Find(name).Find("status")!.GetComponent<Image>()!.Sprite!.Name;
}
