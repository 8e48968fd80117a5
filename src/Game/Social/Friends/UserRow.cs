using System.Globalization;
using Harbinet.NewHome.Friends;
using Harbinet.Players;
using static Harbinet.Engine.TextAlignment;
using static Harbinet.Players.PlayerParts;

namespace Harbinet.Social;

/// <summary>A person in a list.</summary>
public sealed class UserData : BaseScrollData
{
    public RuzuraDeze user = new();

    /// <summary>Which actions the menu offers.</summary>
    public UserMenuBaloon.Options option;

    /// <summary>The unread messages from this player.</summary>
    public int messageReceived;

    public bool isBot;
}

/// <summary>Somebody wants the menu of a player in a list.</summary>
/// <param name="Anchor">What was tapped.</param>
public readonly record struct UserButtonClick(RuzuraDeze User, UserMenuBaloon.Options Option, Transform Anchor);

public sealed class UserButtonClickedEvent : BaseScriptableEvent<UserButtonClick>;

public sealed class UserViewCell : BaseScrollViewCell
{
    public TextLabel nameText = null!, messageCountText = null!, clubText = null!;
    public SceneObject messageButton = null!, menuButton = null!;
    public OnlineStatusRenderer statusRenderer = null!;
    public UserButtonClickedEvent? userButtonClickedEvent;
    public SceneObject messageCountBadge = null!;
    public ProfileFillerV2 profileFiller = null!;

    UserData? userData;

    static INavigationSystem Navigation => ServiceLocator.NavigationSystem;

    /// <param name="clicked">Hears who wants the menu.</param>
    public static Element Build(UserButtonClickedEvent clicked) => Driven<UserViewCell>(cell => PersonRow(
            cell.NavigateToProfile, portrait => cell.profileFiller = portrait,
            status => cell.statusRenderer = status,
            Text("", 32, weight: FontWeight.Bold, align: CapitalLeft).Fill(136, 50, 230, 12).Out<TextLabel>(label => cell.nameText = label),
            Icon("glyphs/club", 26, Theme.Muted).At(new Vector2(0, 0), 150, 36),
            Text("", Theme.LabelText, Theme.Muted, align: CapitalLeft).Verbatim()
                .Fill(172, 18, 230, 58).Out<TextLabel>(label => cell.clubText = label),
            RoundButton("teal", "glyphs/chat", cell.OpenMessages, 84).Named("messages").At(new Vector2(1, 0.5f), -160, -4).Do(built =>
            {
                cell.messageButton = built;
                cell.messageCountBadge = Badge("").At(Vector2.One, -10, -12)(built.Transform);
                cell.messageCountText = cell.messageCountBadge.GetComponentInChildren<TextLabel>(includeInactive: true)!;
            }),
            RoundButton("cream", "glyphs/more", cell.SummonMenuBaloon, 84).AsSwitch().Named("menu").At(new Vector2(1, 0.5f), -62, -4)
                .Do(built => cell.menuButton = built)))
        .Do(built => built.GetComponent<UserViewCell>()!.userButtonClickedEvent = clicked)
        .Pressable<UserViewCell>(static cell => cell.SummonMenuBaloon()).AsGround().AsSwitch().Layout(height: RowHeight);

    public const float RowHeight = 112;

    /// <summary>The well that every list of people uses, with a portrait that can be tapped at its left.</summary>
    /// <param name="pressed">On the portrait.</param>
    public static Element PersonRow(
        Action pressed, Action<ProfileFillerV2> portrait, Action<OnlineStatusRenderer>? status, params Element[] content) => Area(
        Picture("ui/well").Fill().Named("ground"),
        PlayerPortrait(72).Pressable(pressed).At(new Vector2(0, 0.5f), 70).Out(portrait),
        status is null ? Area() : StatusDot().At(new Vector2(0, 0.5f), 104, -30).Out(status),
        Area(content));

    public static Element StatusDot(float size = 36) =>
        Icon("chat/status-away", size).Named("status").With<OnlineStatusRenderer>(static dot =>
        {
            dot.statusImage = dot.GetComponent<Image>()!;
            (dot.onlineSprite, dot.busySprite) = (Sprites.Get("chat/status-ready"), Sprites.Get("chat/status-playing"));
            dot.offlineSprite = dot.unavailableSprite = Sprites.Get("chat/status-away");
        });

    public override void SetData(BaseScrollData data)
    {
        if (data is not UserData row)
            return;
        // Whose menu is open stays marked when the list is filled anew.
        if (row.user != userData?.user)
            MarkChosen(false);
        userData = row;
        Name = row.user.Username;
        // Nobody follows those who were merely found.
        statusRenderer.SetUser(row.isBot || row.option == UserMenuBaloon.Options.SearchedPlayer ? null : row.user);
        nameText.ShowName(row.user, Theme.Ink);
        ShowUnread(row.messageReceived);
        profileFiller.Show(row.user);
        clubText.Text = row.user.MyClub.name is { Length: > 0 } club ? club : "no_club".GetLocalization();
        CheckMessageReceived();
    }

    public void CheckMessageReceived()
    {
        if (userData is { option: UserMenuBaloon.Options.Friend } row)
            ShowUnread(ServiceLocator.FriendChatManager.UnreadCount(row.user.UserId));
    }

    public void OpenMessages() => NavigateToFriendChat();

    public void NavigateToFriendChat() =>
        Navigation.NavigateImmediate(FriendChatScene.SceneName, new FriendChatSceneContext(userData!.user.UserId));

    public void NavigateToProfile() => OpenProfile(userData!.user);

    public void SummonMenuBaloon() => userButtonClickedEvent?.RaiseEvent(new(userData!.user, userData.option, menuButton.Transform));

    /// <summary>The row whose menu is open stands out.</summary>
    public void MarkChosen(bool isChosen) =>
        SceneObject.Find("ground")!.GetComponent<Image>()!.Sprite = Sprites.Get(isChosen ? "ui/well-chosen" : "ui/well");

    public static void OpenProfile(RuzuraDeze user)
    {
        if (user.IsGuest && user.UserId.Length == 0)
            Navigation.NavigateImmediate(OtherProfileScene.SceneName, new OtherProfileSceneContext { botUserName = user.Username });
        else
            PlayerProfiles.Open(user.UserId);
    }

    protected override void OnEnable() => ListenWhileEnabled(ServiceLocator.FriendReloadEvent, OnReload);

    void OnReload(FriendReloadEvent.Type type)
    {
        if (type == FriendReloadEvent.Type.ChatNotification)
            CheckMessageReceived();
    }

    void ShowUnread(int count)
    {
        messageButton.SetActive(count > 0);
        messageCountBadge.SetActive(count > 0);
        messageCountText.Text = count.ToString(CultureInfo.InvariantCulture);
    }
}

/// <summary>Offers to connect an account, so that its friends come along.</summary>
public sealed class FaceBookData : BaseScrollData
{
    public RuzuraDeze user = new();
    public SocialNetworkManager snManager = new();
}

public sealed class FacebookViewCell : BaseScrollViewCell
{
    FaceBookData? cachedData;

    public static Element Build() => Driven<FacebookViewCell>(static cell => Area(
        Picture("ui/well").Fill(),
        Text("friends_connect".GetLocalization(), 28, weight: FontWeight.Bold, align: CapitalLeft, wrap: true).Fill(32, 12, 320, 12),
        TealButton("social_facebook".GetLocalization(), cell.OnFacebookButtonClick, "glyphs/link", 32)
            .Size(270, 84).At(new Vector2(1, 0.5f), -156))).Layout(height: 112);

    public override void SetData(BaseScrollData data) => cachedData = data as FaceBookData;

    public void OnFacebookButtonClick()
    {
        if (cachedData is { } row && row.user.SocialNetwork is not (SocialNetwork.Facebook or SocialNetwork.FacebookLimited))
            row.snManager.Login(SocialNetwork.Facebook);
    }
}
