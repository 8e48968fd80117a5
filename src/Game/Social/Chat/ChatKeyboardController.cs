using System.Globalization;
using Harbinet.Sorvel.Chat;
using Harbinet.Support;

namespace Harbinet.Social;

/// <summary>The foot of a conversation: the field, the emoji, and what is said to a player who may not write.</summary>
public abstract class ChatKeyboardController : Component
{
    protected const string NotSent = "chat_not_sent";

    const string InvalidInput = "club_chat_invalid_input";
    const float OpeningSeconds = 0.22f, ClosingSeconds = 0.22f;

    /// <summary>Whoever sends again sooner has pressed Enter or the button twice.</summary>
    const double DoublePress = 0.5;

    public RectTransform emojiContainer = null!;
    public Ease emojiOpen = Ease.OutCubic, emojiClose = Ease.InCubic;

    /// <summary>Locked and dimmed while the player may not write.</summary>
    public List<Selectable> disabledButton = [];

    public CanvasGroup? disabledGraphic;
    public SceneObject sendButton = null!, infoBanButton = null!, closeEmojiKeyboardButton = null!;
    public InputField inputField = null!;
    public int maxCharactersInput = 200;
    public string testText = "";

    /// <summary>The words that are on their way or can't be sent, as they were written.</summary>
    readonly List<string> leaving = [];

    int underWay;
    double sentAt = double.NegativeInfinity;

    protected abstract ChatManager ChatManager { get; }

    protected abstract string channelId { get; }

    /// <summary>The player has asked for the emoji that slide in.</summary>
    public bool HasOpenEmoji { get; private set; }

    /// <summary>Whether the emoji come from below; otherwise they have a place of their own.</summary>
    public virtual bool IsSliding => !ScreenShape.IsLandscape;

    public abstract bool IsUserBanned();

    public abstract void ShowUserBanInfo();

    public virtual void OnCloseButtonClicked() => CloseEmojiPanel();

    /// <summary>The player turns to the field.</summary>
    public virtual void OnChatPressed() { }

    /// <summary>Sends what stands in the field, and puts it back there if it can't be sent.</summary>
    public void SendTyped()
    {
        // Whoever has pressed the button writes on.
        if (!inputField.IsFocused)
            inputField.WriteOn();

        var typed = inputField.Text.Trim();
        var text = CutTo(typed, maxCharactersInput);
        // Emoji have a panel of their own.
        if (!text.Any(static unit => !char.IsSurrogate(unit) && !char.IsWhiteSpace(unit)))
        {
            if (underWay == 0 && Time.Now - sentAt > DoublePress)
                ToastManager.ShowLocalized(InvalidInput, ToastType.Info);
            return;
        }

        Send(text, MessageType.textual, typed[text.Length..].Trim()).Forget();
    }

    /// <summary>A classic emoji.</summary>
    public void AddEmojiToText(int emojiID) => SendEmoji(emojiID.ToString(CultureInfo.InvariantCulture), MessageType.emoji);

    /// <summary>An animated one, which the player owns.</summary>
    public void AddNewEmojiToText(string newEmojiID) => SendEmoji(newEmojiID, MessageType.new_emoji);

    public void SendTestMessage() => Send(testText.Trim(), MessageType.textual).Forget();

    /// <summary>Where the panel has a place of its own, it is always open.</summary>
    public virtual void OpenEmojiPanel()
    {
        if (!IsSliding)
            return;
        HasOpenEmoji = true;
        Tweens.Kill(emojiContainer);
        emojiContainer.SceneObject.SetActive(true);
        closeEmojiKeyboardButton.SetActive(true);
        emojiContainer.TweenAnchorPositionY(0, OpeningSeconds).SetEase(emojiOpen);
    }

    public void CloseEmojiPanel()
    {
        HasOpenEmoji = false;
        closeEmojiKeyboardButton.SetActive(false);
        if (!IsSliding)
            return;
        Tweens.Kill(emojiContainer);
        emojiContainer.TweenAnchorPositionY(-emojiContainer.Height - 200, ClosingSeconds).SetEase(emojiClose)
            .OnComplete(() => emojiContainer.SceneObject.SetActive(false));
    }

    /// <summary>What the player reads when the server has answered, and not taken a message.</summary>
    protected virtual Task<string> WhyRefused() => Task.FromResult(NotSent);

    protected override void OnEnable()
    {
        // The emoji may have been open when the player turned to another page.
        CloseEmojiPanel();
        Tweens.Kill(emojiContainer, complete: true);
        Lock(IsUserBanned());
    }

    /// <summary>A ban may end while the chat is open.</summary>
    protected override void OnUpdate()
    {
        if (infoBanButton.ActiveSelf && !IsUserBanned())
            Lock(false);
    }

    /// <param name="key">Of the text that takes the time until the player may write again.</param>
    protected static void ShowBanInfo(string key)
    {
        var left = ServiceLocator.BanSystemDataModel.BanSystemData.GetBanEndDate(BanType.Chat) - ServiceLocator.NowProvider.UtcNow;
        ToastManager.Show(
            left > Ban.LongestTemporary
                ? "chat_banned_forever".GetLocalization()
                : key.GetLocalization(DateTimeUtils.GetTimeDifference(left)),
            ToastType.Info);
    }

    /// <summary>The longest beginning that ends between two characters.</summary>
    static string CutTo(string text, int units)
    {
        if (text.Length <= units)
            return text;
        var end = 0;
        var next = StringInfo.GetNextTextElementLength(text);
        while (end + next <= units)
        {
            end += next;
            next = StringInfo.GetNextTextElementLength(text, end);
        }

        return text[..end].Trim();
    }

    void Lock(bool isBanned)
    {
        disabledButton.ForEach(control => control.Interactable = !isBanned);
        disabledGraphic?.Alpha = isBanned ? 0.4f : 1;
        infoBanButton.SetActive(isBanned);
        sendButton.SetActive(!isBanned);
    }

    void SendEmoji(string id, MessageType type)
    {
        Send(id, type).Forget();
        CloseEmojiPanel();
    }

    /// <param name="rest">What stays in the field.</param>
    async Task Send(string message, MessageType type, string rest = "")
    {
        // Whoever presses an emoji twice means it once. Words follow each other as fast as they are written.
        if (underWay > 0 && type != MessageType.textual)
            return;
        if (IsUserBanned())
        {
            ShowUserBanInfo();
            return;
        }

        var (isText, isSent, isRefused) = (type == MessageType.textual, false, false);
        underWay++;
        if (isText)
        {
            leaving.Add(message);
            // Whoever writes fast begins the next message before this one has gone.
            Fill(rest);
        }

        try
        {
            isSent = (await ChatManager.SendChatMessage(channelId, message, type)).success;
            isRefused = !isSent;
        }
        catch (Exception error)
        {
            Log.Warning($"A message was not sent: {error.Message}");
        }

        if (isSent)
            FXController.Instance?.PlaySound(SoundId.messageSent);
        else
            TellNotSent(isRefused).Forget();
        if (!this.IsPresent())
            return;
        if (isText && isSent)
        {
            sentAt = Time.Now;
            leaving.Remove(message);
        }

        if (--underWay > 0 || leaving.Count == 0)
            return;
        // Whoever writes on begins a new word.
        Fill(string.Join(' ', leaving.Append(inputField.Text)));
        leaving.Clear();
    }

    async Task TellNotSent(bool isRefused) => ToastManager.ShowLocalized(isRefused ? await WhyRefused() : NotSent, ToastType.Info);

    /// <summary>Several messages that come back can be longer than one may be.</summary>
    void Fill(string text)
    {
        inputField.CharacterLimit = Math.Max(maxCharactersInput, text.Length);
        inputField.Text = text;
    }
}

/// <summary>The foot of the chat with a friend.</summary>
public sealed class FriendChatKeyboardController : ChatKeyboardController
{
    public FriendChatSceneController friendChatSceneController = null!;

    protected override ChatManager ChatManager => ServiceLocator.FriendChatManager;

    protected override string channelId => friendChatSceneController.Context?.friendID ?? "";

    public override bool IsUserBanned() => ServiceLocator.BanSystemDataModel.BanSystemData.IsBanned(BanType.Chat);

    public override void ShowUserBanInfo() => ShowBanInfo("report_private_chat");

    /// <summary>The other may have ended the friendship while the chat was open.</summary>
    protected override async Task<string> WhyRefused()
    {
        var friend = channelId;
        return (await ServiceLocator.UserManager!.GetFriends(forceReload: true))?.Exists(other => other.UserId == friend) == false
            ? "friend_removed"
            : NotSent;
    }
}
