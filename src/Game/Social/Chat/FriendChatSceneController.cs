using Harbinet.Home;
using Harbinet.Players;
using Harbinet.Protocol;

namespace Harbinet.Social;

/// <summary>With whom "FriendChatPanel" talks.</summary>
public sealed record FriendChatSceneContext(string friendID) : ISceneContext;

/// <summary>The conversation with one friend.</summary>
public sealed class FriendChatSceneController : ProfilePanelController
{
    const float FadingOut = 0.5f, FadingIn = 0.4f;

    public FriendReloadEvent reloadEvent = ServiceLocator.FriendReloadEvent;
    public ChatRecyclerScroller chatScroller = null!;
    public FriendChatPanelController panelController = null!;
    public SceneObject deleteChat = null!, emptyNotice = null!;
    public CanvasGroup scrollCanvasGroup = null!;
    public string titleKey = "chat_delete_title", descriptionKey = "chat_delete_question", confirmKey = "chat_delete_confirm";

    /// <summary>Whose messages the list shows. None while they are on their way, or could not be loaded.</summary>
    FriendChatSceneContext? shown;

    public FriendChatSceneController() => backBehaviour = BackBehaviour.Custom;

    public FriendChatSceneContext? Context { get; private set; }

    static FriendChatManager Chats => ServiceLocator.FriendChatManager;

    static INavigationSystem Navigation => ServiceLocator.NavigationSystem;

    public override void SetContext(ISceneContext? context)
    {
        base.SetContext(context);
        Context = context as FriendChatSceneContext;
        if (Context is null)
            Close();
        else
            ShowFriendChat().Forget();
    }

    public override BackButtonData GetBackCustomData()
    {
        NoteRead();
        return new(BackBehaviour.Default, HomePanelController.SceneName);
    }

    /// <param name="initScroll">False after a message that the manager has added already.</param>
    public async Task LoadFriendChat(bool initScroll)
    {
        var asked = Context!;
        if (initScroll)
        {
            var users = ServiceLocator.UserManager!;
            if (users.CachedFriendsList?.Find(friend => friend.UserId == asked.friendID) is { } known)
                panelController.SetupPanel(known);
            users.GetUserProfile(asked.friendID, friend =>
            {
                if (this.IsPresent() && Context == asked)
                    panelController.SetupPanel(friend);
            });
            await Chats.GetAllChatMessages(asked.friendID);
            // The player may be somewhere else by now, or with another friend.
            if (!this.IsPresent() || Context != asked)
                return;
            chatScroller.SetupScroll(Chats, scrollToLast: true);
            shown = asked;
        }
        else
            chatScroller.AddRuntimeMessage();

        ShowWhetherEmpty();
        NoteRead();
    }

    public void NavigateToConfirmPopup() => Navigation.NavigateImmediate(GenericPopupScene.SceneName, new GenericPopupDataContext
    {
        titleKey = titleKey, descriptionKey = descriptionKey, positiveButtonKey = confirmKey,
        positiveAction = () =>
        {
            Navigation.EnqueueNavigationBack();
            Delete().Forget();
        },
    });

    protected override void OnEnable()
    {
        base.OnEnable();
        ListenWhileEnabled(reloadEvent, OnReloadEvent);
    }

    protected override void OnPause(bool paused)
    {
        if (!paused)
            NoteRead();
    }

    /// <summary>Nobody reads what comes behind a minimised window, or when the player has gone on to another device.</summary>
    void NoteRead()
    {
        if (Context is not null && Context == shown && !World.IsPaused && !ServiceLocator.DeviceGuard.IsTaken)
            Chats.SetRead(Context.friendID);
    }

    /// <summary>The other may have ended the friendship since the player's list was loaded.</summary>
    async Task ShowFriendChat()
    {
        try
        {
            await LoadFriendChat(initScroll: true);
        }
        catch (RpcException refused) when (refused.StatusCode == CallFailure.Forbidden)
        {
            if (!this.IsPresent())
                return;
            PlayerToast.Info("friend_removed");
            LeaveOnceOnTop();
        }
    }

    void OnReloadEvent(FriendReloadEvent.Type type)
    {
        if (type == FriendReloadEvent.Type.ChatReceived && Context is not null)
            LoadFriendChat(initScroll: false).Forget();
        else if (type == FriendReloadEvent.Type.Friends)
        {
            Chats.Init().Forget();
            // The line may have been away when the chat was opened.
            if (Context is not null && Context != shown)
                ShowFriendChat().Forget();
        }
    }

    /// <summary>The messages go from the screen when the server has let go of them.</summary>
    async Task Delete()
    {
        var friend = Context!.friendID;
        deleteChat.SetActive(false);
        scrollCanvasGroup.TweenFade(0, FadingOut);
        try
        {
            await Chats.Delete(friend);
        }
        catch (Exception error)
        {
            ExceptionHandler.HandleException(error);
            // Of a friendship that has ended the next call tells.
            if (!CallFailures.IsRefusal(error))
                PlayerToast.Error("RequestError");
        }

        if (!this.IsPresent())
            return;
        try
        {
            await ShowFriendChat();
        }
        finally
        {
            // Without a line, what was there is all there is.
            if (this.IsPresent())
            {
                ShowWhetherEmpty();
                Tweens.Kill(scrollCanvasGroup);
                scrollCanvasGroup.TweenFade(1, FadingIn);
            }
        }
    }

    void ShowWhetherEmpty()
    {
        var isEmpty = Chats.ChatMessages is not { Count: > 0 };
        deleteChat.SetActive(!isEmpty);
        emptyNotice.SetActive(isEmpty);
    }
}

/// <summary>Who the friend is, and whether the friend is there.</summary>
public sealed class FriendChatPanelController : Component
{
    public OnlineStatusRenderer StatusRenderer = null!;
    public ProfileFillerV2 profileFiller = null!;
    public TextLabel userNameText = null!;
    public RectTransform containerTransform = null!;

    public void SetupPanel(RuzuraDeze user)
    {
        StatusRenderer.SetUser(user);
        userNameText.ShowName(user);
        profileFiller.Show(user);
        LayoutRebuilder.ForceRebuildImmediate(containerTransform);
    }
}
