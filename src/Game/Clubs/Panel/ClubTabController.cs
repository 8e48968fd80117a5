using Harbinet.Players;
using Harbinet.Social;

namespace Harbinet.Club;

/// <summary>The player's club with its chat; for whoever has none, clubs to join.</summary>
public sealed partial class ClubTabController : BaseTabController
{
    public SceneObject withClubContainer = null!, withoutClubContainer = null!, initialBackground = null!, clearButton = null!;
    public InputField inputField = null!;
    public LocalizationData advicedClubs = new("club_suggestion"), noClubsFound = new("club_none_found"),
        noClubAvailable = new("club_none_available");

    bool _isSearching;

    static ClubManager Clubs => ServiceLocator.ClubManager;

    /// <param name="club">What members see.</param>
    public static Element Build(Element club) => Driven<ClubTabController>(tab => Area(
        Area(BusySign(100, Theme.Muted).At(new Vector2(0.5f))).Do(built => tab.initialBackground = built),
        club.Hidden().Do(built => tab.withClubContainer = built),
        Area(
            tab.SearchRow().Top(92),
            tab.RowList((typeof(HeaderData), HeaderViewCell.Build()), (typeof(ClubData), ClubViewCell.Build()),
                (typeof(EmptyListData), EmptyListViewCell.Build()), (typeof(EmptyData), EmptyViewCell.Build())).Fill(0, 150, 0, 112),
            SunButton("club_found".GetLocalization(), tab.OnCreateClub, "glyphs/club").Named("found a club").Bottom(126, 4)
        ).Hidden().Do(built => tab.withoutClubContainer = built)));

    /// <summary>What is known already shows at once.</summary>
    public override async Task Load()
    {
        if (Clubs.IsMyClubExistent)
            SwitchLoadings();
        try
        {
            await Clubs.Renew();
        }
        finally
        {
            SwitchLoadings();
        }
    }

    public void SwitchLoadings()
    {
        if (!this.IsPresent())
            return;
        var isMember = Clubs.IsMyClubExistent;
        initialBackground.SetActive(false);
        withClubContainer.SetActive(isMember);
        withoutClubContainer.SetActive(!isMember);
        ShowClub();
        if (!isMember)
            LoadSuggestedClubs().Forget();
    }

    public void SearchClub()
    {
        var name = inputField.Text;
        if (string.IsNullOrWhiteSpace(name) || _isSearching)
            return;
        _isSearching = true;
        Clubs.Search(name, found =>
        {
            _isSearching = false;
            if (!this.IsPresent())
                return;
            if (inputField.Text == name)
                Show(found.clubs.Select(static club => new ClubData(club)), null, noClubsFound, "club_none_found_hint");
            else
                // What the player has typed meanwhile comes next.
                SearchClub();
        }, () =>
        {
            _isSearching = false;
            PlayerToast.Error("RequestError");
        });
    }

    public void OnInputFieldValueChanged(string text)
    {
        clearButton.SetActive(text.Length > 0);
        if (text.Length == 0)
            LoadSuggestedClubs().Forget();
    }

    public void Reset()
    {
        clearButton.SetActive(false);
        inputField.SetTextWithoutNotify("");
        inputField.Select();
        scrollDataList = [];
        SetupScroll();
        Load().Forget();
    }

    public static void OpenClubPopup()
    {
        if (Clubs.clubData is { } own)
            ServiceLocator.NavigationSystem.NavigateImmediate(ClubInfoPopup.SceneName, new ClubInfoPopupContext(own, isMyClub: true));
    }

    public void OnCreateClub()
    {
        if (!FriendActions.AreBlocked())
            ServiceLocator.NavigationSystem.NavigateImmediate(CreateClubPopup.SceneName, new CreateClubIconContext
            {
                backgroundIndex = -1, shapeIndex = -1, symbolIndex = -1, cachedMinDivision = 1, cachedPublicType = true,
            });
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        ListenWhileEnabled(ServiceLocator.ClubReloadEvent, OnReloadEvent);
    }

    protected override void OnDisable()
    {
        inputField.SetTextWithoutNotify("");
        clearButton.SetActive(false);
    }

    void OnReloadEvent(ClubReloadEvent.Type type)
    {
        if (type is not (ClubReloadEvent.Type.ClubStatus or ClubReloadEvent.Type.ClubJoinLeave))
            FollowChat(type);
        else if (Clubs.clubData is { clubChestContribution: null })
            // Some answers, such as that to joining, bring less of the club than the tab shows.
            Load().Forget();
        else
            SwitchLoadings();
    }

    Task LoadSuggestedClubs() => Clubs.GetSuggestedClubs(clubs =>
    {
        // While a name stands in the field, the clubs that were found by it stay.
        if (this.IsPresent() && inputField.Text.Length == 0)
            Show(clubs.Select(static club => new ClubData(club)), advicedClubs, noClubAvailable, "club_none_available_hint");
    }, static () => PlayerToast.Error("RequestError"));

    void Show(IEnumerable<ClubData> clubs, LocalizationData? title, LocalizationData nothing, string hint)
    {
        scrollDataList = [.. clubs];
        if (scrollDataList.Count == 0)
            scrollDataList.Add(new EmptyListData
            {
                key = nothing.Key,
                fallback = nothing.Fallback,
                fontSize = 44,
                picture = "no-clubs",
                descriptionKey = hint
            });
        else
        {
            if (title is { } header)
                scrollDataList.Insert(0, new HeaderData { key = header.Key, fallback = header.Fallback, fontSize = 34 });
            scrollDataList.Add(new EmptyData());
        }

        SetupScroll();
        recyclingList.ReloadData(0);
    }

    Element SearchRow() => Area(
        TextField("club_search_hint".GetLocalization(), submitted: _ => SearchClub(), limit: 40).Named("club search").Fill(0, 4, 108, 4)
            .Out<InputField>(field =>
            {
                inputField = field;
                field.OnValueChanged.AddListener(OnInputFieldValueChanged);
            }),
        RoundButton("cream", "glyphs/close", Reset, 60).Named("clear").At(new Vector2(1, 0.5f), -150, -2).Hidden()
            .Do(built => clearButton = built),
        RoundButton("teal", "glyphs/search", SearchClub, 88).AsSwitch().Named("search clubs").At(new Vector2(1, 0.5f), -44, -2));
}
