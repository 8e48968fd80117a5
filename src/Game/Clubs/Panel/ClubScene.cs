using Harbinet.Players;
using Harbinet.Social;
using Harbinet.Sorvel.Friends;
using static Harbinet.Engine.TextAlignment;
using static Harbinet.NewHome.InfoBar;
using static Harbinet.Players.ProfilePages;

namespace Harbinet.Club;

public sealed class ClubSceneController : PanelSceneController;

/// <summary>The club's screen: the club on a plate, and its chat and news on paper.</summary>
[Scene(SceneName)]
sealed partial class ClubScene : PanelScene<ClubSceneController>
{
    public const string SceneName = "ClubPanel";

    const float PlateWidth = 504, Gap = 32;

    protected override void SetUp(ClubSceneController panel)
    {
        panel.visibilityP = panel.visibilityL = InfoBarVisibility.CompleteShowWithBackButton;
        panel.enableNavigationFromBar = true;
    }

    protected override Element Content(ClubSceneController panel) => TitledScreen("club_title", Driven<ClubPlate>(plate => Area(
        DarkPlate(
            Head(plate).Either(static it => it.Top(HeadHeight), static it => it.Top(WideHeadHeight)),
            Chest().Either(static it => it.Fill(20, 20, 20, HeadHeight), static it => it.Fill(20, 20, 20, WideHeadHeight))
        ).Do(built => plate.plate = built).Shaped((rect, isWide) => plate.Arrange(rect, isWide)),
        Note().Do(built => plate.note = built).Shaped((rect, isWide) => plate.Arrange(rect, isWide)),
        TabbedPaper(
            ("club", "glyphs/club", "club_title".GetLocalization(), ClubTabController.Build(Chat())),
            ("news", "glyphs/bell", "club_tab_news".GetLocalization(), Notifications()))
            .With<BadgesController>(static badges =>
            {
                badges.notificationTabType = NotificationsTabController.NotificationTabType.Club;
                badges.notification = BadgesController.On(badges.SceneObject.Find("news")!);
            })
            .Do(built => plate.pages = built).Shaped((rect, isWide) => plate.Arrange(rect, isWide)))));

    static Element Head(ClubPlate plate) => Area(
        ClubIconFiller.Build(188).Out<ClubIconFiller>(crest => plate.crest = crest).In(new(0, 0.5f, 120), new(0.5f, 1, 0, -118)),
        WhiteText("", 58, align: CapitalLeft, color: Theme.Candle).Verbatim()
            .Aligned(CapitalLeft, CapitalCenter).Out<TextLabel>(label => plate.clubName = label)
            .Either(static it => it.Fill(236, 82, 130, 20), static it => it.Top(60, 226, 20)),
        WhiteText("", 30, FontWeight.Bold, CapitalLeft, Theme.Mist).Aligned(CapitalLeft, CapitalCenter)
            .Out<TextLabel>(label => plate.online = label)
            .Either(static it => it.Fill(236, 38, 130, 98), static it => it.Top(44, 284, 20)),
        Area(RoundButton("cream", "glyphs/back", ClubTabController.OpenClubPopup, 84).Named("my club").At(new Vector2(0.5f)).Mirrored())
            .Size(84, 84).In(new(1, 0.5f, -74), new(1, 1, -64, -70)))
        .Pressable(ClubTabController.OpenClubPopup).AsGround();
}

/// <summary>The player's club at a glance. For whoever has none, the paper takes all the room.</summary>
public sealed class ClubPlate : Component
{
    public ClubIconFiller crest = null!;
    public TextLabel clubName = null!, online = null!;
    public SceneObject plate = null!, note = null!, pages = null!;

    public void Arrange(RectTransform part, bool isWide) => ClubScene.Place(
        part, part.SceneObject == plate ? 0 : part.SceneObject == note ? 1 : 2, isWide, ServiceLocator.ClubManager.IsMyClubExistent);

    protected override void OnEnable()
    {
        ListenWhileEnabled(ServiceLocator.ClubReloadEvent, OnReload);
        ServiceLocator.ClubManager.ClubDataChangedEvent += OnClubChanged;
        ServiceLocator.Friends.FriendStatusChanged += OnStatusChanged;
        Show(ServiceLocator.ClubManager.clubData);
        // It grows into its place once, not with each piece of news.
        crest.BlockFinalTween();
    }

    protected override void OnDisable()
    {
        ServiceLocator.ClubManager.ClubDataChangedEvent -= OnClubChanged;
        if (Services.GetIfExists<ISorvelFriends>() is { } friends)
            friends.FriendStatusChanged -= OnStatusChanged;
    }

    // The manager tells of another club before it holds it.
    void OnClubChanged(ZivazoClubData? club) => Tweens.Call(0, () =>
    {
        if (this.IsPresent())
            Show(ServiceLocator.ClubManager.clubData);
    });

    // Members are followed like friends, and this comes before they are counted.
    void OnStatusChanged(string userId, string status) => OnClubChanged(null);

    void OnReload(ClubReloadEvent.Type type) => Show(ServiceLocator.ClubManager.clubData);

    void Show(ZivazoClubData? club)
    {
        plate.SetActive(club is not null);
        note.SetActive(club is not null);
        foreach (var part in (SceneObject[])[plate, note, pages])
            Arrange(part.RectTransform!, ScreenShape.IsLandscape);
        if (club is null)
            return;
        crest.FillClub(club.logo, club.xr_stars);
        clubName.Text = club.name;
        online.Text = "friends_online".GetLocalization(ServiceLocator.ClubManager.OnlineMembersCount(), club.members.Length);
    }
}
