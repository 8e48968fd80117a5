using Harbinet.NewHome.Friends;
using Harbinet.Players;

namespace Harbinet.Social;

/// <summary>Finds players by name. Until something is looked for, it shows those whom the player has met lately.</summary>
public sealed class FindFriendController : BaseTabController
{
    const string NO_LAST_PLAYERS = "no_last_players";
    const string NO_PLAYERS_FOUND = "noPlayersFound";
    const string minCharToast = "social_cant_search_min_char";
    const string minCharGuestToast = "social_cant_search_min_guest_char";

    /// <summary>Across, the invitation stands beside the field, which leaves the list its room.</summary>
    const float InviteWidth = 440;

    static readonly char[] trimmedChars = [' ', '.'];

    public SubmitInputField inputField = null!;
    public Button searchButton = null!, clearButton = null!;
    public FindFriendsMenuBalloon menuBaloon = null!;
    public FriendReloadEvent reloadEvent = ServiceLocator.FriendReloadEvent;
    public FriendReloadEvent.Type[] reloadOptions = [FriendReloadEvent.Type.LastPlayers, FriendReloadEvent.Type.Friends];

    /// <summary>Some people are called Al or Jo.</summary>
    public int minCharacterSearch = 2;

    readonly UserButtonClickedEvent clicked = new();

    public static Element Build() => Driven<FindFriendController>(static tab => Area(
        Area(
            TextField<SubmitInputField>("friends_find_hint".GetLocalization(), limit: 64).Named("player name").Fill(0, 0, 110)
                .Out<SubmitInputField>(field => tab.inputField = field),
            RoundButton("cream", "glyphs/close", size: 64).Named("clear").At(new Vector2(1, 0.5f), -156).Hidden()
                .Out<Button>(button => tab.clearButton = button),
            RoundButton("teal", "glyphs/search", size: 88).Named("search").At(new Vector2(1, 0.5f), -46)
                .Out<Button>(button => tab.searchButton = button)
        ).Either(static it => it.Top(92), static it => it.Top(92)
            .Do(static row => row.RectTransform!.OffsetMax = row.RectTransform.OffsetMax with { X = -InviteWidth - Theme.ButtonGap })),
        Area(
            tab.RowList(
                (typeof(HeaderData), HeaderViewCell.Build()),
                (typeof(UserData), UserViewCell.Build(tab.clicked)),
                (typeof(EmptyListData), EmptyListViewCell.Build()),
                (typeof(EmptyData), EmptyViewCell.Build())),
            UserMenuBaloon.Build<FindFriendsMenuBalloon>(tab.clicked, () => tab.recyclingList)
                .Out<FindFriendsMenuBalloon>(menu => tab.menuBaloon = menu)
        ).Either(static it => it.Fill(top: 108, bottom: 146), static it => it.Fill(top: 108)),
        SunButton("viral_title".GetLocalization(),
            static () => ServiceLocator.NavigationSystem.EnqueueNavigation(ViralUserPopupController.SceneName), "glyphs/add-friend")
            .Named("invite a friend")
            .Either(static it => it.Bottom(126), static it => it.Size(InviteWidth, 100).At(Vector2.One, pivot: Vector2.One))));

    public override Task Load()
    {
        ServiceLocator.FriendChatManager.LoadLastPlayers(() =>
        {
            if (this.IsPresent() && inputField.Text.Length == 0)
                LoadList(ServiceLocator.FriendChatManager.CachedLastPlayers);
        });
        return Task.CompletedTask;
    }

    public void LoadList(List<RuzuraDeze> players) => LoadFollowed([.. players]).Forget();

    public void SearchUser()
    {
        if (inputField.Text.Length == 0)
            return;
        var asked = inputField.Text;
        FindPlayers(asked, players =>
        {
            // The player may have typed on, or left.
            if (players is not null && this.IsPresent() && inputField.Text == asked)
                Show(players, UserMenuBaloon.Options.SearchedPlayer, null, NO_PLAYERS_FOUND,
                    ChosenServer.Address is null ? "noPlayersFound_hint_here" : "noPlayersFound_hint");
        }, null);
    }

    public void OnInputFieldSubmit(string text) => SearchUser();

    public void OnInputFieldValueChanged()
    {
        clearButton.SceneObject.SetActive(inputField.Text.Length > 0);
        if (inputField.Text.Length == 0)
        {
            Load().Forget();
            return;
        }

        scrollDataList.Clear();
        SetupScroll();
        menuBaloon.CloseBaloon();
    }

    public void Clear()
    {
        inputField.Text = "";
        inputField.Select();
    }

    public void Reset()
    {
        clearButton.SceneObject.SetActive(false);
        inputField.SetTextWithoutNotify("");
        menuBaloon.ForceCloseBalloon();
    }

    /// <param name="callback">Gets nothing when the search is refused.</param>
    public void FindPlayers(string text, Action<List<RuzuraDeze>?> callback, Action? finallyAction)
    {
        var guest = "Guest".GetLocalization().ToLowerInvariant();
        var query = text.Trim().ToLowerInvariant();
        var isTooShort = query.Length < minCharacterSearch;
        // Every guest is called so: only the number tells them apart.
        if (isTooShort || (query.StartsWith(guest[..Math.Min(guest.Length, 4)], StringComparison.Ordinal)
            && query.Length < guest.Length + minCharacterSearch + 1))
        {
            PlayerToast.Info(isTooShort ? minCharToast : minCharGuestToast, minCharacterSearch);
            callback(null);
            return;
        }

        ServiceLocator.UserManager!.FindPlayers(AsStored(query, guest), callback, finallyAction);
    }

    protected override void OnEnable()
    {
        ListenWhileEnabled(reloadEvent, OnReloadEvent);
        ListenWhileEnabled(searchButton.OnClick, SearchUser);
        ListenWhileEnabled(clearButton.OnClick, Clear);
        ListenWhileEnabled(inputField.onSubmitFromUpdate, OnInputFieldSubmit);
        ListenWhileEnabled(inputField.OnValueChanged, OnTyped);
        base.OnEnable();
    }

    protected override void OnDisable() => Reset();

    /// <summary>
    /// Friends read their names from the screen, where guests are called by a word of their own game's language, and a
    /// cut name ends with a full stop.
    /// </summary>
    static string AsStored(string query, string guest) => query.Split(' ') switch
    {
        [_, .., { Length: 7 } number] when number.All(char.IsAsciiDigit) => number,
        _ when query.StartsWith(guest, StringComparison.Ordinal) => query.Replace(guest, "").Trim(trimmedChars),
        _ => query.EndsWith('.') ? query[..^1] : query,
    };

    async Task LoadFollowed(List<RuzuraDeze> players)
    {
        ShowRecent(players);
        var users = ServiceLocator.UserManager!;
        if (players.TrueForAll(player => users.UserStatusDictionary.ContainsKey(player.UserId)))
            return;
        try
        {
            // Takes as long as the line is down. A row hears only of players who are followed already when it is shown.
            await users.SubscribeUsersStatus([.. players.Select(static player => player.UserId)]);
            ShowRecent(players);
        }
        catch (Exception error)
        {
            Log.Warning($"Recent players are shown without their status: {error.Message}");
        }
    }

    void ShowRecent(List<RuzuraDeze> players)
    {
        if (this.IsPresent() && inputField.Text.Length == 0)
            Show(players, UserMenuBaloon.Options.LastPlayer, NO_LAST_PLAYERS, "friends_recent_none", "friends_recent_none_hint");
    }

    void OnTyped(string text) => OnInputFieldValueChanged();

    void OnReloadEvent(FriendReloadEvent.Type type)
    {
        if (!reloadOptions.Contains(type) || inputField.Text.Length > 0)
            return;
        Load().Forget();
    }

    void Show(List<RuzuraDeze> players, UserMenuBaloon.Options option, string? headerKey, string emptyKey, string emptyHintKey)
    {
        scrollDataList.Clear();
        if (headerKey is not null)
            scrollDataList.Add(new HeaderData { key = headerKey, fallback = headerKey, fontSize = 34 });
        scrollDataList.AddRange(players.Select(player => new UserData { user = player, option = option }));
        if (players.Count == 0)
            scrollDataList.Add(new EmptyListData
            {
                key = emptyKey,
                fallback = emptyKey,
                fontSize = 44,
                picture = "no-friends",
                descriptionKey = emptyHintKey
            });
        scrollDataList.Add(new EmptyData());
        SetupScroll();
    }
}
