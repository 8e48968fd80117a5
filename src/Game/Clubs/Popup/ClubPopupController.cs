using Harbinet.NewHome.Friends;
using Harbinet.Social;
using Harbinet.Sorvel.Clubs;

namespace Harbinet.Club;

/// <summary>
/// Shows one club. In the player's own, the members stand by what they have done for the chest, and leaders have a menu for them.
/// </summary>
public sealed partial class ClubPopupController : BaseTabController
{
    const string GuestMarker = "$";

    public readonly CreateBaloonEvent baloonEvent = new();

    public ClubIconFiller crest = null!;
    public TextLabel nameText = null!, leagueText = null!, typeText = null!, tableText = null!, membersText = null!,
        descriptionText = null!, listHeader = null!;
    public Image typeImage = null!;
    public Button join = null!, request = null!;
    public SceneObject leave = null!, share = null!, edit = null!;
    public FloatingGenericBaloon balloon = null!;

    ZivazoClubData? clubData;
    ISceneContext? sceneContext;
    bool isMyClub, isOwner;

    /// <summary>Asks for a menu beside a row.</summary>
    public sealed class CreateBaloonEvent : BaseScriptableEvent<(Transform Target, BaloonButtonAction[] Buttons)>;

    static ClubManager Clubs => ServiceLocator.ClubManager;

    static INavigationSystem Navigation => ServiceLocator.NavigationSystem;

    static ClubsConfig Rules => ServiceLocator.MainConfig.clubs;

    static string UserId => ServiceLocator.UserId ?? "";

    public void Initialization(ZivazoClubData? club, bool isMyClub, ISceneContext? context)
    {
        if (string.IsNullOrEmpty(club?.name))
        {
            ExceptionHandler.HandleException(new InvalidOperationException("Attempting to open club info but user has not a club"));
            Navigation.EnqueueNavigationBack();
            return;
        }

        (clubData, sceneContext, this.isMyClub, isOwner) = (club, context, isMyClub, club.owner == UserId);
        listHeader.SceneObject.SetActive(isMyClub);
        leave.SetActive(isMyClub && context is not ClubInfoPopupContext { canLeaveClub: false });
        share.SetActive(false);
        edit.SetActive(isMyClub && isOwner);
        ShowJoining(club);
        ShowFacts(club);
        if (SubscribedClubs.Has(club.id))
            CheckRequest(club.id).Forget();
        Load().Forget();
    }

    /// <summary>Shows the members.</summary>
    public override async Task Load()
    {
        if (clubData is not { } club)
            return;
        if (isMyClub)
            ShowOwnMembers(club);
        else
            ShowOtherMembers(club);
        SetupScroll();
        if (isMyClub && await ServiceLocator.UserManager!.GetFriends(forceReload: false) is { } friends && this.IsPresent() && isMyClub)
            share.SetActive(friends.Exists(friend => club.Find(friend.UserId) is null));
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        ListenWhileEnabled(ServiceLocator.ClubReloadEvent, OnReload);
        ListenWhileEnabled(baloonEvent, OpenMenu);
    }

    void OpenMenu((Transform Target, BaloonButtonAction[] Buttons) menu) => balloon.CreateBaloon(menu.Target, menu.Buttons);

    void OnReload(ClubReloadEvent.Type type)
    {
        // A private club may have let in the player who waits here for its answer.
        isMyClub |= clubData is { IsPrivate: true } asked && asked.id == Clubs.clubData?.id;
        if (type is not (ClubReloadEvent.Type.ClubStatus or ClubReloadEvent.Type.ClubJoinLeave) || !isMyClub)
            return;
        if (Clubs.clubData is { } own)
            Initialization(own, isMyClub, sceneContext);
        else
            // Whoever was put out has nothing to look at here any more.
            Navigation.EnqueueNavigation(ClubScene.SceneName);
    }

    void ShowJoining(ZivazoClubData club)
    {
        var mayJoin = ServiceLocator.GameTableCollection.GetUnlockedNumberedTables() >= club.MinTable;
        var hasRoom = club.members.Length < Rules.MembersMax;
        var isWaiting = SubscribedClubs.Has(club.id);
        var obstacle = !mayJoin ? "club_join_no_mindivision" : !hasRoom ? "club_join_full" : null;
        Show(join, !isMyClub && !club.IsPrivate, obstacle ?? "club_join", obstacle is null);
        Show(request, !isMyClub && club.IsPrivate, obstacle ?? (isWaiting ? "club_request_waiting" : "club_request_subscription"),
            obstacle is null && !isWaiting);

        static void Show(Button button, bool isShown, string key, bool isInteractable)
        {
            button.SceneObject.SetActive(isShown);
            button.Interactable = isInteractable;
            button.GetComponentInChildren<TextLabel>(includeInactive: true)!.Text = key.GetLocalization();
        }
    }

    void ShowFacts(ZivazoClubData club)
    {
        nameText.Text = club.name.Length < 2 ? club.name.ToUpperInvariant() : char.ToUpperInvariant(club.name[0]) + club.name[1..];
        var description = isMyClub ? Clubs.clubData?.description ?? "" : club.description;
        descriptionText.Text = description.Length > 0 ? description : "club_no_description".GetLocalization();
        membersText.Text = $"{club.members.Length}/{Rules.MembersMax}";
        var league = club.logo?.league ?? 0;
        var leagues = ServiceLocator.ClubsIconsController.ConfigOrPackaged.LeagueCount;
        leagueText.Text = league >= 0 && league < leagues ? $"club_league_{league}".GetLocalization() : "";
        typeText.Text = (club.IsPrivate ? "club_type_private" : "club_type_public").GetLocalization();
        typeImage.Sprite = Sprites.Get(club.IsPrivate ? "clubs/private" : "clubs/open");
        tableText.Text = TableNames.Of(club.MinTable);
        crest.FillClub(club.logo, club.xr_stars);
    }

    void ShowOtherMembers(ZivazoClubData club) => scrollDataList =
    [
        .. club.members.OrderBy(static member => member.Title)
            .ThenBy(static member => KeyOf(member.displayName), StringComparer.CurrentCulture)
            .Select(member => new ClubUserScrollData(member, false, sceneContext)),
        new EmptyData(),
    ];

    /// <summary>Guests stand after everybody else.</summary>
    static string KeyOf(string name) =>
        !name.StartsWith(GuestMarker, StringComparison.Ordinal) ? name : "zzz" + (name.Length < 8 ? name : name[7..^1]);

    void ShowOwnMembers(ZivazoClubData club)
    {
        var viewer = club.GetMemberRole(UserId);
        var rows = club.members.Select(member => RowOf(member, viewer, club.ContributionOf(member.id)))
            .OrderBy(static row => row.title == ClubTitle.owner ? 0 : 2).ThenByDescending(static row => row.contribution)
            .ThenBy(static row => row.name, StringComparer.CurrentCulture).ToList<BaseScrollData>();
        foreach (var row in rows.Take(3).Cast<ClubUserScrollData>())
            row.top3Contributor = true;
        listHeader.Text = $"{"club_info_chest_victories".GetLocalization()} {club.CurrentChestTotalPoints}";
        if (rows.FindIndex(static row => row is ClubUserScrollData { contribution: < 0 } member && member.title != ClubTitle.owner)
            is >= 0 and var first)
            rows.Insert(first, new HeaderData { key = "club_list_excluded_members", fontSize = 34, fontColor = Color.Hex("022645") });
        scrollDataList = [.. rows, new EmptyData()];
    }

    ClubUserScrollData RowOf(ClubMemberData member, ClubTitle viewer, int contribution)
    {
        BaloonButtonAction profile = new("to_profile", () => NavigateToProfile(member.id));
        BaloonButtonAction remove = new("club_oust_member", () => OnRemoveClicked(member.id, member.displayName));
        BaloonButtonAction[] menu = (viewer, member.Title) switch
        {
            _ when member.id == UserId => [],
            (ClubTitle.owner, ClubTitle.coleader) =>
                [profile, new("club_info_downgrade_member_title", () => OnDemoteClicked(member.id)), remove],
            (ClubTitle.owner, ClubTitle.member) =>
                [profile, new("club_info_upgrade_member_title", () => OnPromoteClicked(member.id)), remove],
            (ClubTitle.coleader, ClubTitle.member) => [profile, remove],
            _ => [],
        };
        return menu.Length > 0
            ? new ClubUserBaloonData(member, true, sceneContext, contribution, false, baloonEvent, menu)
            : new ClubUserContributionData(member, false, sceneContext, contribution);
    }
}
