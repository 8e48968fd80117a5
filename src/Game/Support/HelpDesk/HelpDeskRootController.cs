using System.Collections;
using System.Globalization;
using Harbinet.Analytics.Events;
using Harbinet.Foundation.Async;
using Harbinet.Home;

namespace Harbinet.Support;

/// <summary>Joins the help desk's two pages, the questions and the conversation, to its service.</summary>
public sealed class HelpDeskRootController : Component
{
    const double SecondsBetweenLooks = 10;

    readonly Dictionary<string, MessageData> messages = [];

    public HelpDeskSceneController screen = null!;
    public ContactUsTooManyMessageAuthority _popupAuthority = null!;
    public Element faqDetailTemplate = null!, accountDeletionDetailTemplate = null!;
    public HelpDeskChatController helpDeskChatController = null!;
    public SceneObject faqsPage = null!, chatPage = null!;

    /// <summary>Shows while a message or a picture is on its way.</summary>
    public SceneObject spinner = null!;

    public HelpDeskConfig configReference = null!;
    public AuthorityRunner authorityRunner = null!;
    public string accountDeletionKey = "account_delete_text";

    /// <summary>Above both pages, for the choice of a file.</summary>
    public Transform dialogLayer = null!;

    HelpDeskConfig? _config;
    int underWay;

    /// <summary>
    /// The newest message that a page has brought. What the player has sent since may follow an answer that isn't here yet.
    /// </summary>
    string lastLoaded = "0";

    public SceneEvent onMessagesLoaded { get; } = new();

    public SceneEvent OnSceneExit { get; } = new();

    public bool LoadingMessages { get; set; }

    /// <summary>Set up with the game's own services when it is first read.</summary>
    public HelpDeskConfig Config { get => _config ??= SetupConfig(configReference); set => _config = value; }

    /// <summary>The messages with a date, in no order.</summary>
    public IEnumerable<MessageData> Messages => messages.Values.Where(static message => message.CreatedAt is not null);

    public CultureInfo UserCulture => Config.UserCulture;

    public bool HasUnreadMessages => Config.UnreadMessageCount > 0;

    public bool TicketOpen => Config.TicketOpen;

    public Faqs? Faqs => Config.Faqs;

    public Element? FaqDetailTemplate => Config.FaqDetailTemplate;

    public Element? AccountDeletionFaqDetailTemplate => Config.AccountDeletionFaqDetailTemplate;

    public Element? FaqSectionFooterTemplate => Config.FaqSectionFooterTemplate;

    public Element? HeaderTemplate => Config.Header;

    public Element? ConversationStatusTemplate => Config.ConversationStatus;

    public void SetPage(SceneObject page)
    {
        foreach (var each in (SceneObject[])[faqsPage, chatPage])
            if (each.ActiveSelf != (each == page))
                each.SetActive(each == page);
    }

    public void ContactBack() => SetPage(faqsPage);

    /// <summary>Opens the conversation, unless a notice of the server's keeps the player from it.</summary>
    public void ContactUs()
    {
        if (_popupAuthority.FetchCompleted)
            authorityRunner.Run(new ContactUsEntryPoint());
        else
            BlackOverlayLoadingComponent.ShowUntil(() => _popupAuthority.FetchCompleted,
                () => authorityRunner.Run(new ContactUsEntryPoint()));
        Config.UnreadMessageCount = 0;
    }

    public void ContactUsDeletion()
    {
        ContactUs();
        helpDeskChatController.messageText.Text = accountDeletionKey.GetLocalization();
    }

    public void Close()
    {
        OnSceneExit.Invoke();
        Config.Close();
    }

    public void Button_Tutorial() => Config.Tutorial();

    public void LinkNavigation(string url) => Config.LinkNavigation(url);

    public string? Localize(string phrase) => Config.Localize(phrase);

    public Task TextMessage(string text) => Busy(async () =>
    {
        Keep(await Config.API.PostMessage(text, Config.AppVersion, []).AsTask());
        ServiceLocator.Analytics.SendEvent(HelpdeskSendmessage.Instance);
    });

    /// <param name="links">Of pictures that are uploaded already, and for which a marker stands in the text.</param>
    public Task TextMessageWithAttachment(string text, IReadOnlyList<string> links) => Busy(async () => Keep(await Config.API.PostMessage(
        text.Replace(HelpDeskChatController.AttachmentMarker, ""), Config.AppVersion,
        [.. links.Select(static link => new MessageAttachment { url = link })]).AsTask()));

    /// <returns>The address of the picture that the player has chosen.</returns>
    public async Task<string> GetAttachment()
    {
        var link = "";
        await Busy(async () => link = await UploadPicked());
        return link;
    }

    /// <summary>A picture without words.</summary>
    public async Task ImageMessage()
    {
        try
        {
            await Busy(async () =>
            {
                var picture = new MessageAttachment { type = "image", url = await UploadPicked() };
                Keep(await Config.API.PostMessage("", Config.AppVersion, [picture]).AsTask());
            });
        }
        catch (Exception error)
        {
            ExceptionHandler.HandleException(error);
        }
    }

    protected override void OnStart()
    {
        StartRoutine(LoadConversation());
        FollowConversation().Forget();
    }

    async Task<string> UploadPicked()
    {
        var bytes = await Config.PickImage().AsTask();
        if (bytes is not [_, ..])
            throw new OperationCanceledException("No Image Selected");
        return await Config.Upload(new() { Data = bytes }).AsTask() is [_, ..] link
            ? link
            : throw new InvalidOperationException("The picture was not stored.");
    }

    async Task Busy(Func<Task> work)
    {
        underWay++;
        spinner.SetActive(true);
        try
        {
            await work();
        }
        finally
        {
            underWay--;
            if (this.IsPresent())
                spinner.SetActive(underWay > 0);
        }
    }

    void Keep(MessageData message) => messages[message.Id] = message;

    void Keep(GetMessagesResponse page)
    {
        foreach (var message in page.data)
            Keep(message);
        lastLoaded = page.data.LastOrDefault()?.Id ?? lastLoaded;
    }

    IEnumerator LoadConversation()
    {
        SetPage(faqsPage);
        for (var url = Config.GetMessagesUrl; !string.IsNullOrEmpty(url);)
        {
            LoadingMessages = true;
            var page = Config.API.GetMessages(url);
            var next = "";
            yield return PromiseRoutine.ToRoutine(page.Then(loaded =>
            {
                next = loaded.pagination.next;
                Keep(loaded);
            }).Catch(ExceptionHandler.HandleException));
            url = next;
        }

        LoadingMessages = false;
        onMessagesLoaded.Invoke();
    }

    /// <summary>While the player looks at the conversation, answers appear in it.</summary>
    async Task FollowConversation()
    {
        while (true)
        {
            await Frames.Delay(SecondsBetweenLooks, this);
            if (LoadingMessages || !chatPage.ActiveInHierarchy)
                continue;
            try
            {
                var page = await Config.API.GetMessages($"{Config.GetMessagesUrl}?after={lastLoaded}").AsTask();
                var hasNews = page.data.Any(message => !messages.ContainsKey(message.Id));
                Keep(page);
                if (hasNews && this.IsPresent())
                    onMessagesLoaded.Invoke();
            }
            catch (Exception error)
            {
                Log.Info($"[HelpDesk] The conversation can't be read now: {error.Message}");
            }
        }
    }

    HelpDeskConfig SetupConfig(HelpDeskConfig input)
    {
        var id = ServiceLocator.RuzuraDeze?.AnalyticsId ?? "";
        input.Configure(new()
        {
            UserId = id,
            ExternalNavigation = Navigate,
            LinkNavigation = static link =>
            {
                if (link.Contains("http"))
                    AppLinks.OpenPage(link);
            },
            AttachmentUploader = new ZivazoAttachmentUploader(this, id, ServiceLocator.NowProvider),
            ImagePicker = new ZivazoFileImagePicker(dialogLayer),
            LocalizedFaq = TranslatedFaqs(),
            FaqDetailTemplate = faqDetailTemplate,
            AccountDeletionFaqDetailTemplate = accountDeletionDetailTemplate,
            AppVersion = ServiceLocator.AppDetails.Version,
        });
        return input;
    }

    void Navigate(ExternalNavigation way)
    {
        var navigation = ServiceLocator.NavigationSystem;
        switch (way)
        {
            case ExternalNavigation.Open:
                navigation.NavigateImmediate(HelpDeskSceneController.SceneName);
                break;
            case ExternalNavigation.Close:
                screen.IsLeaving = true;
                navigation.EnqueueNavigationBack();
                break;
            case ExternalNavigation.Tutorial:
                navigation.NavigateImmediate(TutorialChooserScene.SceneName);
                break;
            default:
                navigation.EnqueueNavigation(HomePanelController.SceneName);
                break;
        }
    }

    /// <summary>A text that is no key stays as it is.</summary>
    static Faqs TranslatedFaqs() => new()
    {
        sections = [.. ServiceLocator.MainConfig.faqs.OrderBy(static section => section.ConfigName, StringComparer.Ordinal)
            .Select(static section => new FaqSection
            {
                name = Translated(section.name),
                icon = section.icon,
                hasTutorial = section.hasTutorial,
                items =
                    [.. section.items.Select(static item => new Faq { q = Translated(item.q), a = Translated(item.a), link = item.link })],
            })],
    };

    static string Translated(string text) => PhraseLocalization.GetTranslationText(text) ?? text;
}
