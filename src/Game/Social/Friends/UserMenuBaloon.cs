using System.Collections;
using Harbinet.Players;
using Harbinet.Social;
using Harbinet.Sorvel.Friends;

namespace Harbinet.NewHome.Friends;

/// <summary>The actions that suit a player in a list, in a balloon beside the tapped row.</summary>
public class UserMenuBaloon : Component
{
    const float Seconds = 0.15f, ClosingSeconds = 0.25f, Width = 380;

    /// <summary>Where the row stands that has opened the menu.</summary>
    public enum Options
    {
        Friend = 0,
        LastPlayer = 1,
        SearchedPlayer = 2,
    }

    public UserButtonClickedEvent userButtonClickedEvent = null!;
    public FriendReloadEvent reloadEvent = ServiceLocator.FriendReloadEvent;
    public TabChangedEvent? tabChangedEvent;
    public RectTransform buttonsContainer = null!, floatingArrow = null!, container = null!, main = null!;
    public CanvasGroup group = null!;
    public SceneObject toProfile = null!, toSendMessage = null!, removeFriend = null!, invite = null!, mute = null!, unmute = null!,
        pending = null!, duel = null!;
    public float xOffset = -236, arrowOffset = Width / 2, scrollShiftForClose = 100, baloonLimitOffset = 16, arrowLimitOffset = 30;

    /// <summary>The list whose scrolling closes the menu.</summary>
    public Func<RecyclingList?> list = static () => null;

    readonly Dictionary<string, Action> actions = [];
    Options? cachedOption;
    RuzuraDeze? cachedUser;
    Transform? cachedTransform;
    float cachedYPosition;

    static INavigationSystem Navigation => ServiceLocator.NavigationSystem;

    static string OwnId => ServiceLocator.UserId ?? "";

    static ISorvelFriends FriendsService => ServiceLocator.Friends;

    public static Element Build<T>(UserButtonClickedEvent clicked, Func<RecyclingList?> list)
        where T : UserMenuBaloon, new() => Driven<T>(menu =>
    {
        (menu.userButtonClickedEvent, menu.list) = (clicked, list);
        return Area(
            BalloonMenu.Buttons(Width,
                menu.Option("profile", "friends_menu_profile", "eye", button => menu.toProfile = button),
                menu.Option("write", "friends_menu_write", "chat", button => menu.toSendMessage = button),
                menu.Option("duel", "friends_menu_duel", "play", button => menu.duel = button),
                menu.Option("add", "friends_menu_add", "add-friend", button => menu.invite = button),
                menu.Option("asked", "friends_menu_asked", "clock", button => menu.pending = button, isQuiet: true),
                menu.Option("mute", "profile_mute", "mute", button => menu.mute = button, isQuiet: true),
                menu.Option("unmute", "profile_unmute", "sound", button => menu.unmute = button, isQuiet: true),
                menu.Option("remove", "friends_menu_remove", "remove-friend", button => menu.removeFriend = button, isQuiet: true))
                .Out<RectTransform>(rect => menu.buttonsContainer = rect),
            BalloonMenu.Arrow().Out<RectTransform>(rect => menu.floatingArrow = rect)
        ).With<CanvasGroup>().ClosedByEscape(() => menu.cachedUser is not null, menu.CloseBaloon).Hidden()
            .Do(built => (menu.main, menu.group) = (built.RectTransform!, built.GetComponent<CanvasGroup>()!));
    }).Do(static built => built.GetComponent<T>()!.container = built.RectTransform!);

    public virtual void Spawn(RuzuraDeze user, Options option, Transform targetTransform)
    {
        if (Remember(user, targetTransform))
            return;
        if (tabChangedEvent?.Current.Container is { } tab)
            main.SetParent(tab, worldPositionStays: false);
        Open(user, option);
    }

    public void CloseBaloon()
    {
        MarkRow(false);
        cachedUser = null;
        if (!main.SceneObject.ActiveInHierarchy)
            return;
        Tweens.Kill(group);
        group.TweenFade(0, ClosingSeconds).SetEase(Ease.OutCubic).OnComplete(() => main.SceneObject.SetActive(false));
    }

    public void ForceCloseBalloon()
    {
        MarkRow(false);
        Tweens.Kill(group);
        main.SceneObject.SetActive(false);
        cachedUser = null;
    }

    public void OnScrollValueChanged(Vector2 position)
    {
        if (main.SceneObject.ActiveSelf && cachedTransform.IsPresent()
            && MathF.Abs(LocalHeightOf(cachedTransform) - cachedYPosition) > scrollShiftForClose)
            CloseBaloon();
    }

    /// <returns>Whether this was the second tap, which closes.</returns>
    protected bool Remember(RuzuraDeze user, Transform target)
    {
        if (user == cachedUser)
        {
            CloseBaloon();
            return true;
        }

        MarkRow(false);
        (cachedUser, cachedTransform, cachedYPosition) = (user, target, LocalHeightOf(target));
        MarkRow(true);
        return false;
    }

    protected void Open(RuzuraDeze user, Options option)
    {
        Tweens.Kill(group);
        main.SceneObject.SetActive(true);
        group.Alpha = 0;
        main.Stretch();
        SetupButtons(user, option);
        if (list() is { } scrolled)
        {
            scrolled.ScrollRect.OnValueChanged.RemoveListener(OnScrollValueChanged);
            scrolled.ScrollRect.OnValueChanged.AddListener(OnScrollValueChanged);
        }

        StartRoutine(DoSetupBaloon(cachedTransform!, option));
    }

    protected override void OnEnable()
    {
        ListenWhileEnabled(userButtonClickedEvent, OnClicked);
        ListenWhileEnabled(reloadEvent, OnReloadEvent);
        SceneManager.ActiveSceneChanged += OnActiveSceneChanged;
    }

    protected override void OnDisable()
    {
        SceneManager.ActiveSceneChanged -= OnActiveSceneChanged;
        ForceCloseBalloon();
    }

    Element Option(string name, string key, string sign, Action<SceneObject> take, bool isQuiet = false)
    {
        void Run() => actions[name]();
        return (isQuiet
            ? CreamButton(key.GetLocalization(), Run, $"glyphs/{sign}", 34)
            : TealButton(key.GetLocalization(), Run, $"glyphs/{sign}", 34))
            .Layout(height: 92).Named(name).Do(take);
    }

    void InitButton(bool activate, SceneObject button, Action callback)
    {
        button.SetActive(activate);
        actions[button.Name] = callback;
    }

    /// <summary>Computer players are known by name.</summary>
    static string MuteId(RuzuraDeze user) => user.UserId.Length > 0 ? user.UserId : user.Username;

    void OnClicked(UserButtonClick click) => Spawn(click.User, click.Option, click.Anchor);

    void OnReloadEvent(FriendReloadEvent.Type type) => CloseBaloon();

    void OnActiveSceneChanged(Scene? before, Scene now) => ForceCloseBalloon();

    void SetupButtons(RuzuraDeze user, Options option)
    {
        var (hasId, isListed) = (user.UserId.Length > 0, option == Options.Friend);
        var isFriend = ServiceLocator.RuzuraDeze?.Friends.Contains(user.UserId) == true;
        var isInvited = hasId ? FriendsService.IsAlreadyInvited(user.UserId) : LastPlayersHandler.IsBefriended(OwnId, user.Username);
        var isMuted = MuteSetting.HasMutedPlayer(MuteId(user));
        InitButton(true, toProfile, () => NavigateToOtherProfile(user));
        InitButton(isListed, toSendMessage, () => NavigateToFriendChat(user));
        InitButton(isListed, duel, () => PlayWith(user));
        InitButton(isListed, removeFriend, () => RemoveFriend(user));
        InitButton(!isListed && !isInvited && !isFriend, invite, () => AddFriend(user));
        InitButton(!isListed && isInvited && !isFriend, pending, AddPendingFriend);
        InitButton(option == Options.LastPlayer && !isMuted, mute, () => Mute(user, MuteSetting.MutePlayer, "social_player_muted"));
        InitButton(
            option == Options.LastPlayer && isMuted, unmute, () => Mute(user, MuteSetting.RemoveMutePlayer, "social_player_unmuted"));
    }

    IEnumerator DoSetupBaloon(Transform target, Options option)
    {
        yield return null;
        if (target.IsPresent())
            SetupBaloon(target.Position, option);
    }

    void SetupBaloon(Vector3 position, Options option)
    {
        cachedOption = option;
        LayoutRebuilder.ForceRebuildImmediate(buttonsContainer);
        BalloonMenu.Place(main, buttonsContainer, floatingArrow, position,
            xOffset - container.SizeDelta.X, arrowOffset, baloonLimitOffset, arrowLimitOffset);
        Tweens.Kill(buttonsContainer);
        buttonsContainer.LocalScale = Vector3.One;
        buttonsContainer.TweenPunchScale(new Vector3(0.1f, 0.1f, 0), Seconds, vibrations: 0, elasticity: 0);
        group.TweenFade(1, Seconds);
    }

    float LocalHeightOf(Transform target) => container.InverseTransformPoint(new(target.Position.X, target.Position.Y)).Y;

    void MarkRow(bool isChosen) =>
        cachedTransform.OrNull()?.GetComponentInParent<UserViewCell>(includeInactive: true)?.MarkChosen(isChosen);

    void NavigateToFriendChat(RuzuraDeze user)
    {
        Navigation.NavigateImmediate(FriendChatScene.SceneName, new FriendChatSceneContext(user.UserId));
        CloseBaloon();
    }

    void PlayWith(RuzuraDeze user)
    {
        PartnerInvitation.Open(user).Forget();
        CloseBaloon();
    }

    void NavigateToOtherProfile(RuzuraDeze user)
    {
        UserViewCell.OpenProfile(user);
        CloseBaloon();
    }

    void RemoveFriend(RuzuraDeze user) =>
        Confirm("profile_remove_friend", "friend_remove_question".GetLocalization(user.NameInText), "friend_remove_confirm",
            () => FriendActions.Remove(user, EndAction));

    void AddFriend(RuzuraDeze user) =>
        Confirm(
            "profile_add_friend", FriendActions.QuestionBeforeAsking(user), "friend_add_send", () => FriendActions.Ask(user, EndAction));

    void Confirm(string titleKey, string question, string answerKey, Func<Task> action)
    {
        CloseBaloon();
        if (!FriendActions.AreBlocked())
            FriendActions.Confirm(titleKey, question, answerKey, action);
    }

    void EndAction(FriendReloadEvent.Type[] changed)
    {
        foreach (var list in changed)
            reloadEvent.RaiseEvent(list);
    }

    void AddPendingFriend()
    {
        PlayerToast.Info("social_player_already_invited");
        CloseBaloon();
    }

    void Mute(RuzuraDeze user, Action<string> change, string doneKey)
    {
        CloseBaloon();
        if (MuteSetting.IsMute)
        {
            PlayerToast.Info("game_chat_mute_player_adv");
            return;
        }

        change(MuteId(user));
        PlayerToast.Info(doneKey, user.NameInText);
    }
}

/// <summary>The same among those whom the player looks for. It stays where it was built.</summary>
public sealed class FindFriendsMenuBalloon : UserMenuBaloon
{
    public override void Spawn(RuzuraDeze user, Options option, Transform targetTransform)
    {
        if (!Remember(user, targetTransform))
            Open(user, option);
    }
}
