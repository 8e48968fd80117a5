using System.Text.RegularExpressions;
using Harbinet.Economy;
using Harbinet.Home;

namespace Harbinet.Support;

/// <summary>The player's conversation with the help desk, day by day, and the field below it.</summary>
public sealed class HelpDeskChatController : Component
{
    public HelpDeskRootController? m_rootController;

    /// <summary>Shows the notice for whoever may not write.</summary>
    public LoadBundleSceneButton loadSceneButton = null!;

    public Element dateSeparatorTemplate = null!, userMessageTemplate = null!, operatorMessageTemplate = null!;
    public RectTransform chatScrollParent = null!;
    public ScrollRect scroll = null!;
    public InputField messageText = null!;

    /// <summary>While the conversation is loading.</summary>
    public SceneObject spinner = null!;

    /// <summary>While it has no messages.</summary>
    public SceneObject emptyNotice = null!;

    readonly Dictionary<string, HelpDeskMessage> instantiatedMessages = [];
    readonly Dictionary<DateTime, HelpDeskDate> instantiatedSeparators = [];

    /// <summary>What is on its way, and what waits for that.</summary>
    readonly Queue<(string Text, List<string>? Images)> leaving = [];

    List<string>? imagesUrl;

    /// <summary>Stands in the typed text for a picture that goes with it.</summary>
    public static string AttachmentMarker => $"[{PhraseLocalization.GetTranslationText("attachment") ?? "attachment"}]";

    HelpDeskRootController RootController => m_rootController ??= GetComponentInParent<HelpDeskRootController>(includeInactive: true)!;

    public void UpdateMessagesScroll()
    {
        if (!IsActiveAndEnabled)
            return;
        spinner.SetActive(false);
        var days = RootController.Messages.GroupBy(static message => message.CreatedAt!.Value.Date)
            .OrderBy(static day => day.Key).ToArray();
        Forget(instantiatedSeparators, days.Select(static day => day.Key));
        Forget(instantiatedMessages, days.SelectMany(static day => day).Select(static message => message.Id));
        var place = 0;
        foreach (var day in days)
        {
            if (!instantiatedSeparators.TryGetValue(day.Key, out var separator))
            {
                instantiatedSeparators[day.Key] = separator = dateSeparatorTemplate(chatScrollParent).GetComponent<HelpDeskDate>()!;
                separator.Display(day.Key, RootController.UserCulture);
            }

            separator.Transform.SiblingIndex = place++;
            foreach (var message in day.OrderBy(static message => message.CreatedAt))
            {
                if (!instantiatedMessages.TryGetValue(message.Id, out var balloon))
                {
                    instantiatedMessages[message.Id] = balloon =
                        (message.from_op ? operatorMessageTemplate : userMessageTemplate)(chatScrollParent)
                            .GetComponent<HelpDeskMessage>()!;
                    balloon.Display(message, RootController.LinkNavigation);
                }

                balloon.Transform.SiblingIndex = place++;
            }
        }

        emptyNotice.SetActive(place == 0);
        ShowNewest().Forget();
    }

    /// <summary>Sends what is typed, and the picture that was chosen for it. What can't be sent comes back into the field.</summary>
    public void InviaMessaggio()
    {
        if (ServiceLocator.BanSystemDataModel.BanSystemData.IsBanned(BanType.HelpDeskMuted))
        {
            ShowMuted();
            return;
        }

        if (!HelpDeskChatButtonController.IsValidText(messageText.Text))
            return;
        // Whoever deletes the marker takes the picture back.
        leaving.Enqueue((messageText.Text, messageText.Text.Contains(AttachmentMarker) ? imagesUrl : null));
        // Whoever writes on at once begins the next message.
        (messageText.Text, imagesUrl) = ("", null);
        if (leaving.Count == 1)
            Send().Forget();
    }

    /// <summary>Chooses a picture for the next message. One at a time: a second takes the place of the first.</summary>
    public void AllegaSchermata() => Attach().Forget();

    protected override void OnEnable()
    {
        ListenWhileEnabled(RootController.onMessagesLoaded, UpdateMessagesScroll);
        spinner.SetActive(RootController.LoadingMessages);
        if (!RootController.LoadingMessages)
            UpdateMessagesScroll();
    }

    static void Forget<TKey, T>(Dictionary<TKey, T> shown, IEnumerable<TKey> present) where TKey : notnull where T : Component
    {
        foreach (var key in shown.Keys.Except(present).ToArray())
        {
            Destroy(shown[key].SceneObject);
            shown.Remove(key);
        }
    }

    async Task Send()
    {
        try
        {
            while (leaving.TryPeek(out var next))
            {
                await (next.Images is [_, ..] links
                    ? RootController.TextMessageWithAttachment(next.Text, links)
                    : RootController.TextMessage(next.Text));
                leaving.Dequeue();
                if (this.IsPresent())
                    UpdateMessagesScroll();
            }
        }
        catch (Exception error)
        {
            ExceptionHandler.HandleException(error);
            ToastManager.ShowLocalized("helpdesk_not_sent", ToastType.Info);
            if (this.IsPresent())
                TakeBack();
        }
    }

    /// <summary>What wasn't sent stands before what has been typed since, with the picture that was chosen last.</summary>
    void TakeBack()
    {
        imagesUrl ??= leaving.LastOrDefault(static message => message.Images is not null).Images;
        var words = leaving.Select(static message => message.Text).Append(messageText.Text)
            .Select(static text => text.Replace(AttachmentMarker, ""));
        var all = string.Join(' ', words.Where(static text => text != ""));
        messageText.Text = imagesUrl is null ? all : AttachmentMarker + all;
        leaving.Clear();
    }

    async Task Attach()
    {
        try
        {
            var link = await RootController.GetAttachment();
            if (!this.IsPresent())
                return;
            messageText.Text = AttachmentMarker + messageText.Text.Replace(AttachmentMarker, "");
            imagesUrl = [link];
        }
        catch (OperationCanceledException cancelled)
        {
            Log.Info(cancelled.Message);
        }
        catch (Exception error)
        {
            ExceptionHandler.HandleException(error);
            ToastManager.ShowLocalized("helpdesk_picture_refused", ToastType.Info);
        }
    }

    void ShowMuted()
    {
        var end = ServiceLocator.BanSystemDataModel.BanSystemData.GetBanEndDate(BanType.HelpDeskMuted);
        var isForever = end.ToUniversalTime() - ServiceLocator.NowProvider.UtcNow > Ban.LongestTemporary;
        loadSceneButton.Show(
            HelpDeskBannedScene.SceneName, new(new HelpDeskPopupData(new(useTimer: !isForever, "helpdesk_blocked_timer_label"))
            {
                title = "helpdesk_blocked_title",
                text = isForever ? "helpdesk_blocked_text_forever" : "helpdesk_blocked_text",
                active = new() { to = end.ToUniversalTime().ToIsoString() },
            }, isBanPopup: true));
    }

    /// <summary>Scrolls to the end for a few frames, until all messages have their heights.</summary>
    async Task ShowNewest()
    {
        for (var frame = 0; frame < 3; frame++)
        {
            await Frames.Next(this);
            scroll.VerticalNormalizedPosition = 0;
        }
    }
}

/// <summary>The send button can be pressed once there is something to read.</summary>
public sealed partial class HelpDeskChatButtonController : Component
{
    public Button okButton = null!;
    public InputField inputField = null!;

    [GeneratedRegex(@"[^\p{L}\p{Nd} ]")]
    private static partial Regex regex { get; }

    public static bool IsValidText(string text) => regex.Replace(text.Trim(), "").Length > 1;

    public void OnTextChanged(string text) => okButton.Interactable = IsValidText(text);

    protected override void OnEnable()
    {
        okButton = GetComponent<Button>()!;
        // What was typed before a look at the questions is still there.
        OnTextChanged(inputField.Text);
    }
}

/// <summary>Gives the field the keyboard while its screen is in front.</summary>
public sealed class InputFieldHelpDeskActivator : Component
{
    public InputField inputField = null!;

    protected override void OnEnable()
    {
        SceneManager.ActiveSceneChanged += Follow;
        Follow(null, SceneManager.ActiveScene);
    }

    protected override void OnDisable()
    {
        SceneManager.ActiveSceneChanged -= Follow;
        LetGo();
    }

    void Follow(Scene? before, Scene now)
    {
        if (SceneObject.ActiveInHierarchy && SceneObject.Scene == now)
            inputField.WriteOn();
        else
            LetGo();
    }

    void LetGo()
    {
        if (inputField.IsFocused)
            EventSystem.SetSelected(null);
    }
}
