using Phrase = Harbinet.Localization.Phrase;

namespace Harbinet.AccountDeletion;

/// <summary>The blocker on the loading screen's ground. Hardly any start needs it, so it is built when it first shows.</summary>
public sealed class AccountDeletionBlockerTemplate : Component, IAccountDeletionBlockerBehaviour
{
    const float ButtonHeight = 112;

    public ApiDictionary apis = new();
    public SceneObject? container, blocker, noSocialLinkMessage, noSocialCreateMessage;
    public Phrase timer = new("AccountDeletion_Timer"), blockerDescription = new("AccountDeletion_BlockerDescription");
    public SceneObject? facebookButton, appleButton, deviceButton;
    public Button? cancelButton;
    public TextLabel? descriptionText;

    /// <summary>Days, hours, minutes and seconds.</summary>
    public TextLabel[] timerText = new TextLabel[4];

    AccountDeletionBlocker implementation = null!;

    public SceneEvent<string, TimeSpan> requestCanceled { get; } = new();

    public SceneEvent<string, AccountType> login { get; } = new();

    public SceneEvent deletionTimeout { get; } = new();

    /// <summary>The player is kept from playing.</summary>
    public event Action? Blocked;

    public IApiDictionary Apis => apis;

    public Phrase TimerPhrase => timer;

    public Phrase DescriptionPhrase => blockerDescription;

    public bool ContainerActive
    {
        get => container is { ActiveSelf: true };
        set
        {
            if (value && container is null)
                Build();
            container?.SetActive(value);
            if (value)
                Blocked?.Invoke();
        }
    }

    public bool BlockerActive { get => IsShown(blocker); set => Show(blocker, value); }

    public bool NoSocialLinkMessageActive { get => IsShown(noSocialLinkMessage); set => Show(noSocialLinkMessage, value); }

    public bool NoSocialCreateMessageActive { get => IsShown(noSocialCreateMessage); set => Show(noSocialCreateMessage, value); }

    public bool FacebookButtonActive { get => IsShown(facebookButton); set => ShowButton(facebookButton, value); }

    public bool AppleButtonActive { get => IsShown(appleButton); set => Show(appleButton, value); }

    public bool DeviceButtonActive { get => IsShown(deviceButton); set => ShowButton(deviceButton, value); }

    public bool CancelButtonEnabled
    {
        get => cancelButton is not { Interactable: false };
        set => cancelButton?.Interactable = value;
    }

    public string DescriptionText { get => descriptionText?.Text ?? ""; set => descriptionText?.Text = value; }

    /// <summary>The phrase puts a blank between the numbers.</summary>
    public string TimerText
    {
        get => string.Join(' ', timerText.Select(static label => label.Text));
        set
        {
            foreach (var (label, number) in timerText.Zip(value.Split(' ')))
                label.Text = number;
        }
    }

    public Task<AccountDeletionBlockerResult> StartBlocker(AccountType accountType, string displayName) =>
        implementation.StartBlocker(accountType, displayName);

    public Task<AccountDeletionBlockerResult> StartBlocker(AccountType accountType, string displayName, AccountDeletionResponse? pending) =>
        implementation.StartBlocker(accountType, displayName, pending);

    public void CancelDeletion() => implementation.CancelDeletion();

    public void LoginAsFacebook() => implementation.LoginAsFacebook();

    public void LoginAsApple() => implementation.LoginAsApple();

    public void LoginAsDevice() => implementation.LoginAsDevice();

    public void CloseNoSocialLinkMessage() => implementation.CloseNoSocialLinkMessage();

    protected override void OnWakeUp()
    {
        implementation = new(this, Services.Get<ISorvelClientV2>(), Services.Get<ITimeProvider>(), Services.Get<ISorvelConfig>(),
            Services.Get<IAccountService>());
        implementation.RequestCanceled += requestCanceled.Invoke;
        implementation.Login += login.Invoke;
        implementation.DeletionTimeout += deletionTimeout.Invoke;
    }

    static bool IsShown(SceneObject? part) => part is { ActiveSelf: true };

    /// <summary>Before the screen is built, all of it is hidden.</summary>
    static void Show(SceneObject? part, bool isShown) => part?.SetActive(isShown);

    /// <summary>The paper is as high as its buttons need.</summary>
    void ShowButton(SceneObject? button, bool isShown)
    {
        Show(button, isShown);
        blocker?.GetComponent<PopupFrame>()?.FindPlace();
    }

    void Build()
    {
        container = ScreenScene.BuildCanvas("Deletion pending", 10,
            StartLook.Terrace(),
            Fill(Theme.Scrim.WithAlpha(0.72f)).Blocking(),
            Panel(Blocker(), BlockerHeight).Do(built => blocker = built),
            Panel(Message("AccountDeletion_NoLoginToLink"), static () => 880).Hidden().Do(built => noSocialLinkMessage = built),
            Panel(Message("AccountDeletion_NoLoginToCreate"), static () => 880).Hidden().Do(built => noSocialCreateMessage = built));
    }

    float BlockerHeight() => 1050 + (ButtonHeight + Theme.ButtonGap) * ((FacebookButtonActive ? 1 : 0) + (DeviceButtonActive ? 1 : 0));

    static Element Panel(Element content, Func<float> height) => PopupFrame.Around(content, () => PopupShape.OfHeight(height()));

    Element Blocker() => PopupPanel("AccountDeletion_BlockerTitle".GetLocalization(), null, defeat: true,
        Icon("notices/deletion-pending", 400).At(new Vector2(0.5f, 1), 0, -290),
        Text("", 34, Theme.Muted, wrap: true).Top(150, 500, 72).Out<TextLabel>(label => descriptionText = label),
        WideRow(Theme.ButtonGap, [.. Enumerable.Range(0, timerText.Length).Select(Number)]).Top(170, 664, 56),
        SunButton("AccountDeletion_Keep".GetLocalization(), CancelDeletion).OnlyByClick().Named("keep")
            .Top(130, 868, 56).Out<Button>(button => cancelButton = button),
        Column(Theme.ButtonGap,
            CreamButton("AccountDeletion_OtherLogin".GetLocalization(), LoginAsFacebook, "glyphs/key", 36)
                .Layout(height: ButtonHeight).Named("other login").Do(button => facebookButton = button),
            CreamButton("", LoginAsApple).Hidden().Do(button => appleButton = button),
            CreamButton("AccountDeletion_Guest".GetLocalization(), LoginAsDevice, "glyphs/person", 36)
                .Layout(height: ButtonHeight).Named("guest").Do(button => deviceButton = button)).Fill(56, 48, 56, 1014));

    Element Number(int place) => Well(
        Text("", 74, weight: FontWeight.ExtraBold).Fill(8, 44, 8, 8).Out<TextLabel>(label => timerText[place] = label),
        Text($"AccountDeletion_Unit{place}".GetLocalization(), 26, Theme.Muted).Bottom(40, 14, 8)).Layout(width: 0, flexibleWidth: 1);

    Element Message(string key) =>
        NoticePanel("login", "AccountDeletion_BlockerTitle".GetLocalization(), null, NoticeText(key.GetLocalization()),
            SunButton("AccountDeletion_Back".GetLocalization(), CloseNoSocialLinkMessage).Named("back"));
}
