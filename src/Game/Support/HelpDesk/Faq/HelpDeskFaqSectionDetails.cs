namespace Harbinet.Support;

/// <summary>The answers of one subject.</summary>
public sealed class HelpDeskFaqSectionDetails : Component
{
    /// <summary>The key of the name of the section on deleting an account, which other screens open.</summary>
    public const string AccountDeletion = "group16";

    public TextLabel sectionTitle = null!;
    public Transform elementsRoot = null!, footer = null!;
    public HelpDeskRootController? rootController;
    public string accountDeletionSection = AccountDeletion;

    /// <summary>Leads to the lessons, below the rules.</summary>
    public SceneObject tutorialButton = null!;

    Element? defaultFaqTemplate, accountDeletionTemplate;

    public void Init(HelpDeskRootController root)
    {
        rootController = root;
        (defaultFaqTemplate, accountDeletionTemplate) = (root.FaqDetailTemplate, root.AccountDeletionFaqDetailTemplate);
        if (root.FaqSectionFooterTemplate is { } template)
            template(footer).GetComponent<HelpDeskFaqSectionFooter>()!.Init(root.ContactUs);
    }

    public void Fill(FaqSection section)
    {
        if (rootController is not { } root || defaultFaqTemplate is null || accountDeletionTemplate is null)
            throw new InvalidOperationException("Init was not called");
        elementsRoot.Clear();
        sectionTitle.Text = section.name;
        tutorialButton.SetActive(section.hasTutorial);
        var isDeletion = section.name == accountDeletionSection.GetLocalization();
        foreach (var faq in section.items)
            (isDeletion ? accountDeletionTemplate : defaultFaqTemplate)(elementsRoot).GetComponent<HelpDeskFaqElement>()!
                .Fill(faq, isDeletion ? root.ContactUsDeletion : root.ContactUs, root.LinkNavigation);
    }
}

/// <summary>Below the answers: the way to the conversation.</summary>
public sealed class HelpDeskFaqSectionFooter : Component
{
    public Action? ContactUs { get; private set; }

    public void Init(Action contactUs) => ContactUs = contactUs;

    public void Button_ContactUs() => ContactUs?.Invoke();
}
