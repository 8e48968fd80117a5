namespace Zivazo.ChatPacks.UI;

public sealed class ChatElementEvent : SceneEvent<ChatElement>;

/// <summary>The older quick chat: one page of emoji and one of words. It remembers the page while it is hidden.</summary>
public sealed class GameChatUI : Component
{
    public enum Tab
    {
        Emoji = 0,
        Words = 1,
    }

    /// <summary>For whoever fills the pages, at each showing.</summary>
    public readonly SceneEvent refreshContents = new();

    public readonly ChatElementEvent onChatMessage = new();

    Tab activeTab;
    Action<ChatElement>? messageAction;

    /// <summary>Shows one page at a time.</summary>
    ActiveChildSelector? pages;

    public void Init(Action<ChatElement> callback)
    {
        onChatMessage.RemoveListener(messageAction);
        onChatMessage.AddListener(messageAction = callback);
    }

    public void Refresh()
    {
        refreshContents.Invoke();
        Open(activeTab);
    }

    public void SetEmojiTab() => Open(Tab.Emoji);

    public void SetWordsTab() => Open(Tab.Words);

    public void OnChatButtonClick(ChatElement chat)
    {
        onChatMessage.Invoke(chat);
        SceneObject.SetActive(false);
    }

    protected override void OnWakeUp()
    {
        pages = GetComponentInChildren<ActiveChildSelector>(includeInactive: true);
        if (pages is null)
            Log.Error("Missing Animator");
        pages?.SetupChildren();
    }

    protected override void OnEnable()
    {
        EventSystem.BackPressed += Hide;
        Refresh();
    }

    protected override void OnDisable() => EventSystem.BackPressed -= Hide;

    protected override void OnDestroy() => onChatMessage.RemoveListener(messageAction);

    void Hide() => SceneObject.SetActive(false);

    void Open(Tab tab)
    {
        activeTab = tab;
        pages?.Select((int)tab);
    }
}

/// <summary>A button for one element.</summary>
public abstract class ChatElementView<T> : Component where T : ChatElement
{
    T? configuredData;
    Action<ChatElement>? buttonClick;

    public ChatElementView<T> Configure(T data, Action<ChatElement>? callback)
    {
        (configuredData, buttonClick) = (data, callback);
        OnConfigure(data);
        return this;
    }

    public virtual void OnClick() => buttonClick?.Invoke(configuredData!);

    protected abstract void OnConfigure(T data);
}
