using Harbinet.AccountDeletion;

namespace Harbinet.Support;

/// <summary>A question with its answer.</summary>
public abstract class HelpDeskFaqElement : Component
{
    public Action? ContactUs { get; set; }

    public void Fill(Faq faq, Action contactUs, Action<string> linkClicked)
    {
        OnFill(faq, linkClicked);
        ContactUs = contactUs;
    }

    public void FireContactUs() => ContactUs?.Invoke();

    public abstract void OnFill(Faq faq, Action<string> linkClicked);

    /// <summary>Question and answer, and whatever follows them.</summary>
    protected static Element Build<T>(Func<T, Element[]> after, Action<T, TextLabel> question, Action<T, TextLabel> answer)
        where T : Component, new() => parent =>
    {
        var built = Picture("ui/well")(parent);
        var it = built.AddComponent<T>();
        built.AddComponent<VerticalLayoutGroup>(static group =>
        {
            group.Padding = new(32, 32, 26, 30);
            group.Spacing = 14;
            group.ChildControlWidth = group.ChildControlHeight = true;
            (group.ChildForceExpandWidth, group.ChildForceExpandHeight) = (true, false);
        });
        built.Transform.Build(
        [
            Words(34, Theme.Ink, FontWeight.ExtraBold).Out<TextLabel>(label => question(it, label)),
            Words(30, Theme.Ink, FontWeight.SemiBold).Out<TextLabel>(label => answer(it, label)),
            .. after(it),
        ]);
        return built;
    };

    static Element Words(float size, Color color, FontWeight weight) =>
        Text("", size, color, weight, TextAlignment.UpperLeft, wrap: true)
            .Out<TextLabel>(static label => (label.AutoSize, label.Overflow) = (false, TextOverflow.Overflow));
}

public sealed class DefaultHelpDeskFaqElement : HelpDeskFaqElement
{
    public TextLabel question = null!, answer = null!;
    public Button LinkButton = null!;
    public Action<string>? OnLinkClick;
    public string link = "";

    public static Element Build() => Build<DefaultHelpDeskFaqElement>(
        static it => [CreamButton("helpdesk_more".GetLocalization(), it.Button_Link, "glyphs/link-out", 32)
            .Layout(height: 92).Hidden().Out<Button>(button => it.LinkButton = button)],
        static (it, label) => it.question = label, static (it, label) => it.answer = label);

    public void Button_ContactUs() => FireContactUs();

    public void Button_Link() => OnLinkClick?.Invoke(link);

    public override void OnFill(Faq faq, Action<string> linkClicked)
    {
        (question.Text, answer.Text, OnLinkClick) = (faq.q, faq.a, linkClicked);
        if (faq.link == "")
            return;
        link = faq.link;
        LinkButton.SceneObject.SetActive(true);
    }
}

/// <summary>What is said about deleting an account leads on to doing it: by the player where that is possible, else by a message.</summary>
public sealed class AccountDeletionHelpDeskFaqElement : HelpDeskFaqElement
{
    public TextLabel question = null!, answer = null!;
    public SceneObject deletionButton = null!, contactUsButton = null!;

    public static bool CanDelete =>
        Services.Get<ISorvelConfig>().GetCachedConfig<AccountDeletionConfig>("default") is { FeatureEnabled: true };

    public static Element Build() => Build<AccountDeletionHelpDeskFaqElement>(static it =>
    [
        CoralButton("helpdesk_delete_account".GetLocalization(),
            static () => ServiceLocator.NavigationSystem.EnqueueNavigation(AccountDeletionController.SceneName), size: 34)
            .Layout(height: 104).Named("delete account").Do(button => it.deletionButton = button),
        TealButton("helpdesk_write".GetLocalization(), it.Button_ContactUs, "icons/letter", 34)
            .Layout(height: 104).Named("ask for deletion").Do(button => it.contactUsButton = button),
    ], static (it, label) => it.question = label, static (it, label) => it.answer = label);

    public void Button_ContactUs() => FireContactUs();

    public override void OnFill(Faq faq, Action<string> linkClicked)
    {
        (question.Text, answer.Text) = (faq.q, faq.a);
        deletionButton.SetActive(CanDelete);
        contactUsButton.SetActive(!CanDelete);
    }
}
