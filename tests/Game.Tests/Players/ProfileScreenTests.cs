using Harbinet.Analytics.Events;
using Harbinet.Avatars;
using Harbinet.Emoji;
using Harbinet.Engine;
using Harbinet.NewHome;
using Harbinet.Players;
using Harbinet.Robots;
using Harbinet.Sorvel.Friends;
using Harbinet.Tests.Match;
using Harbinet.Tools;
using Zivazo;
using ZivazoV2;

namespace Harbinet.Tests.Players;

/// <summary>The profile and what lies behind it, used as a player does.</summary>
public sealed class ProfileScreenTests
{
    const string Name = "<b>Zoé\"😀";

    static RuzuraDeze User => ServiceLocator.RuzuraDeze!;

    static GameRig NewRig(Action<Server.Caller>? player = null) => new(new() { Size = (540, 960), Player = player });

    static void Press(GameRig rig, params string[] buttons)
    {
        foreach (var button in buttons)
        {
            rig.Click(button);
            rig.Run(0.6);
        }
    }

    static void OpenEditor(GameRig rig)
    {
        rig.Open("MyProfile2Panel");
        rig.Open("AvatarChooserPopup");
    }

    static void TypeName(GameRig rig, string name)
    {
        Press(rig, "edit name");
        rig.Type("name field", name);
    }

    static void OpenProfileOf(GameRig rig, string userId)
    {
        ServiceLocator.UserManager!.GetUserProfile(
            userId, static user =>
                ServiceLocator.NavigationSystem.EnqueueNavigation(
                    "OtherProfilePopup", new OtherProfileSceneContext { userPromise = user }));
        rig.WaitFor("OtherProfilePopup");
        rig.Run(0.5);
    }

    [Fact]
    public void AToastLeavesTheWayBackFree()
    {
        using var rig = NewRig();
        rig.Open("MyProfile2Panel");
        ToastManager.Show("news", ToastType.Info, 2);
        rig.Run(0.5);

        var (toast, back) =
            (rig.Find("Toast").RectTransform!, SceneManager.FindComponent<UserInfoBarComponent>()!.backButton.RectTransform!);
        var (top, bottom) = (toast.TransformPoint(new(0, toast.Height / 2)).Y, back.TransformPoint(new(0, -back.Height / 2)).Y);
        Assert.True(top < bottom, $"The toast reaches up to {top}, the button down to {bottom}.");
    }

    [Fact]
    public void TheCounterFollowsTheBuyingOfAnEmoji()
    {
        using var rig = Store.Shopping.Shopper(tokens: 50);
        rig.Open("EmojiPanel");
        rig.Run(1);
        Press(rig, "fox_215", "buy");
        rig.Open("HomePanel");
        rig.Run(3);

        var left = rig.OnServer(player => player.Wallet.Balance("tokens"));
        Assert.InRange(left, 0, 49);
        Assert.Equal($"{left}", NewHome.UserInfoBarComponent.Instance!.TokensCurrencyPanel.value.Text);
    }

    [Fact]
    public void NamePortraitEmojiAndAMatchOutlastARestartAndOthersSeeThem()
    {
        using var rig = NewRig();
        OpenEditor(rig);
        TypeName(rig, Name);
        Press(rig, "cap", "save");
        rig.WaitFor("MyProfile2Panel");
        Assert.Equal("<B>ZOÉ\"😀", rig.TextOf("name"));
        Press(rig, "emoji", "arrange");
        rig.WaitFor("EmojiPanel");
        Press(rig, "fox_209", "use", "slot-2");
        rig.Back();

        rig.ChooseTable("ZIVAZO_1");
        rig.WaitForCards();
        Assert.Equal("<B>ZOÉ\"😀", rig.Find("seat-Bottom").GetComponent<SeatView>()!.PlayerName);
        rig.PressAtTheTable("chat");
        rig.PressAtTheTable("emoji-fox_209");
        Assert.True(rig.Shows("fox_209"));
        rig.PlayToTheEnd();
        rig.Relaunch();

        Assert.Equal((Name, "cap", "fox_209"), (User.Username, User.AvatarId, ServiceLocator.EmojiManager.GetActiveEmojiId()[2]));
        rig.Open("MyProfile2Panel");
        Assert.Equal("1", rig.Find("played").Find("value")!.GetComponent<TextLabel>()!.Text);

        // The same server, seen from a window that has no account yet.
        var first = rig.UserId;
        rig.Relaunch(meanwhile: static () => Application.UseProfile("second", Directory.CreateTempSubdirectory().FullName));
        Assert.NotEqual(first, rig.UserId);
        OpenProfileOf(rig, first);
        Assert.Equal(("<B>ZOÉ\"😀", "Offline"), (rig.TextOf("name"), rig.TextOf("status")));
        Assert.Equal("1", rig.Find("played").Find("value")!.GetComponent<TextLabel>()!.Text);
        Assert.Equal("portraits/cap", SceneManager.FindComponent<ProfileFillerV3>()!.profileFiller.userPic.Texture!.Name);
        Assert.Empty(rig.Errors);
    }

    [Fact]
    public void AGuestStaysOneUnlessTheNameIsEditedAndARefusalChangesNothing()
    {
        using var rig = NewRig(static player => player.Data.Set("avatarId", "bob"));
        var (born, sent) = (User.Username, new SentEvents());
        ServiceLocator.Analytics = sent;
        OpenEditor(rig);
        Press(rig, "woollen-hat");
        Assert.Equal((false, "To unlock: Play 3 matches"), (rig.Shows("save"), rig.TextOf("locked")));
        Press(rig, "social");

        TypeName(rig, "Guest 1");
        Press(rig, "save");
        Assert.Equal("AvatarChooserPopup", rig.Scene);
        Press(rig, "edit name", "save");
        rig.WaitFor("MyProfile2Panel");

        Assert.Equal((born, born, ""), (User.Username, rig.OnServer(static player => player.Name), User.AvatarId));
        Assert.Empty(sent.OfType<ProfileChangename>());
        Assert.Equal("none", Assert.Single(sent.OfType<ProfileChangepicture>()).picture_id);
    }

    [Theory]
    [InlineData(3, false, 4)]
    [InlineData(12, false, 3)]
    [InlineData(13, true, 2)]
    public void TheAvatarsScrollFromThirteenOnAndEndWithEmptyCells(int listed, bool scrolls, int emptyCells)
    {
        using var rig = NewRig();
        foreach (var later in ServiceLocator.MainConfig.avatarsConfigs.Skip(listed))
            later.visibility = "2099-01-01T00:00:00Z";
        OpenEditor(rig);
        var popup = SceneManager.FindComponent<AvatarChooserPopupController>()!;
        var cells = popup.GetComponentInChildren<GridLayoutGroup>()!.Transform.Children;

        Assert.Equal((scrolls, emptyCells), (popup.scrollView.SceneObject.ActiveSelf, cells.Count(static cell => cell.Name == "empty")));
    }

    [Fact]
    public void SwapsAreUploadedTenSecondsAfterTheLastAndSurviveAPurchase()
    {
        using var rig = NewRig(static player => player.Wallet.Add("tokens", 10, "test"));
        var manager = ServiceLocator.EmojiManager;
        rig.Open("EmojiPanel");
        rig.Run(0.5);
        Press(rig, "fox_209", "use", "slot-0");
        rig.Run(5);
        Press(rig, "sun_200", "use", "slot-1", "fox_211", "buy");
        rig.Run(2);

        Assert.True(rig.Find("fox_211").GetComponent<EmojiUI>()!.Owned);
        Assert.Equal((10 - rig.Server.Amount("emoji", "fox"), 0, 9),
            (User.Tokens, manager.GetEmojiById("fox_209").position, manager.GetEmojiById("sun_201").position));
        Assert.Equal("sun_200", manager.GetActiveEmojiId()[0]);
        rig.Run(7);
        Assert.Equal(["fox_209", "sun_200", "sun_202"], manager.GetActiveEmojiId().Take(3));
        Assert.Empty(rig.Errors);
    }

    [Fact]
    public void WonMedalsTakeTheirPlacesBelowTheCurrentSeason()
    {
        // The first one lay in the account before medals told anything of themselves.
        using var rig = NewRig(static player => player.Wallet.Items.Add("medals.pass_gold_summer", 1));
        Assert.Equal("Gold I", Caption("Summer", "Gold"));

        rig.OnServer(static player => player.Wallet.Grant(
            [Server.Amounts.Reward("items.medals.pass_gold_summer", 1), Server.Amounts.Reward("items.medals.pass_bronze_winter", 1)],
            because: "test"));
        Assert.Equal(("Gold", "Gold II", "Bronze I"), (Caption("Spring", "Gold"), Caption("Summer", "Gold"), Caption("Winter", "Bronze")));

        rig.Open("MyProfile2Panel");
        Press(rig, "medals");
        Assert.Equal(["Spring", "Summer", "Autumn", "Winter"],
            rig.Find("Spring").Transform.Parent!.Children.Select(static row => row.Name));
        Assert.Empty(rig.Errors);

        string Caption(string season, string metal)
        {
            rig.Open("MyProfile2Panel");
            Press(rig, "medals");
            var caption = rig.Find(season).Find(metal)!.GetComponentInChildren<TextLabel>()!.Text;
            rig.Back();
            return caption;
        }
    }

    [Fact]
    public void AnotherPlayerCanBeMutedReportedAndAskedForFriendship()
    {
        using var rig = NewRig();
        var other = rig.Server.NewRobot();
        OpenProfileOf(rig, other.Id);
        other.Call(PresenceOps.Publish, new StatusUpdate("Playing"));
        Press(rig, "options");
        Assert.Equal(("At a table", true), (rig.TextOf("status"), rig.Shows("AddFriend")));

        Press(rig, "Mute", "options", "Report");
        Assert.False(rig.Shows("game_suspect"));
        Press(rig, "private_chat_abuse", "options");

        Assert.True(MuteSetting.HasMutedPlayer(other.Id));
        Assert.True(rig.Shows("Unmute"));
        Assert.Equal(other.Id, rig.Server.Run(static core => core.Database.First<string>($"select reported from reports")));
        Assert.Empty(rig.Errors);
    }

    [Fact]
    public void EscapeClosesAProfilesMenuBeforeTheProfile()
    {
        using var rig = NewRig();
        OpenProfileOf(rig, rig.Server.NewRobot().Id);
        Press(rig, "options");
        Assert.True(rig.Shows("AddFriend"));
        rig.Press(Key.Escape);
        rig.Run(0.5);
        Assert.Equal(("OtherProfilePopup", false), (rig.Scene, rig.Shows("AddFriend")));
        rig.Press(Key.Escape);
        rig.Run(0.5);
        Assert.NotEqual("OtherProfilePopup", rig.Scene);
    }

    [Fact]
    public void ARequestForFriendshipCanBeTakenBack()
    {
        using var rig = NewRig();
        var other = rig.Server.NewRobot();
        ServiceLocator.UserManager!.AddFriend(other.Id, null);
        OpenProfileOf(rig, other.Id);

        Press(rig, "options", "TakeBackRequest", "options");
        Assert.Equal((true, false), (rig.Shows("AddFriend"), rig.Shows("TakeBackRequest")));
        Assert.Empty(other.Call<GetPendingResponse>(FriendOps.GetPending).pending);

        // Unless it is accepted while the options stand open.
        Press(rig, "scrim");
        ServiceLocator.UserManager!.AddFriend(other.Id, null);
        rig.Run(1);
        Press(rig, "options");
        other.Call(FriendOps.Add, new { userIds = new[] { rig.UserId } });
        rig.Run(1);
        Press(rig, "TakeBackRequest");
        Assert.Single(other.Call<GetFriendsResponse>(FriendOps.GetAll).friends);
        Assert.Empty(rig.Errors);
    }

    [Fact]
    public void ATapOnASeatShowsWhoSitsThereAndReportsTheirPlay()
    {
        using var rig = NewRig();
        var other = rig.Server.NewMatchRobot("ZIVAZO_1", coins: 1000);
        other.Robot.Call("UserName_ChangeUserName", new { name = Name });
        rig.ChooseTable("ZIVAZO_1");
        rig.WaitFor("WaitingRoomPanel");
        other.Find();
        rig.WaitForCards();
        rig.Run(2);
        var seats = rig.Find("seat-Bottom").Transform.Parent!.GetComponentsInChildren<SeatView>();

        Press(rig, seats.Single(static seat => seat.PlayerName == "<B>ZOÉ\"😀").Name);
        Assert.Equal("<B>ZOÉ\"😀", SceneManager.FindComponent<ProfileFillerV3>()!.username.Text);
        Press(rig, "options", "Report", "game_suspect");

        Assert.Equal(other.Robot.Id, rig.Server.Run(static core => core.Database.First<string>($"select reported from reports")));
        Assert.Empty(rig.Errors);
    }

    [Fact]
    public void AComputerPlayerWhoWasNeverMetStillHasAProfile()
    {
        using var rig = NewRig();
        rig.Open("OtherProfilePopup", new OtherProfileSceneContext { botUserName = "Milo Renard" });

        Assert.Equal("MILO R.", rig.TextOf("name"));
        Assert.Empty(rig.Errors);
    }
}
