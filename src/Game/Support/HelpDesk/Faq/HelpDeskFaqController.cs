using Harbinet.Foundation;
using ILogger = Harbinet.Foundation.ILogger;

namespace Harbinet.Support;

/// <summary>The page of questions: first the subjects, then the answers of one.</summary>
public sealed class HelpDeskFaqController : Component
{
    static readonly ILogger Logger = LogManager.GetLogger<HelpDeskFaqController>();

    public HelpDeskSceneController? helpDeskSceneController;
    public HelpDeskRootController? rootController;
    public Transform faqElementsRoot = null!;
    public Element faqSectionTemplate = null!;
    public HelpDeskFaqSectionDetails faqSectionLayout = null!;
    public HelpDeskConversationStatus? conversation;
    public Animator animator = null!;

    bool hasStarted;

    public static class Trigger
    {
        public const string Back = "Back", Faq = "Faq";
    }

    HelpDeskRootController Root => rootController!;

    public void Button_Back() => animator.SetTrigger(Trigger.Back);

    public void Faq(FaqSection section)
    {
        Logger.Info("Faq clicked {0}", section.name);
        faqSectionLayout.Fill(section);
        animator.SetTrigger(Trigger.Faq);
    }

    public void Close() => Root.Close();

    public async Task OpenChat(int delay)
    {
        await Frames.Delay(delay / 1000.0, this);
        conversation?.SetDefault();
        Root.ContactUs();
    }

    protected override void OnWakeUp()
    {
        animator ??= GetComponent<Animator>()!;
        rootController ??= GetComponentInParent<HelpDeskRootController>(includeInactive: true);
        if (rootController is null)
            Logger.Error("HelpDeskController not present");
        else
            faqSectionLayout.Init(rootController);
    }

    protected override void OnStart()
    {
        hasStarted = true;
        conversation!.ButtonClick += Root.ContactUs;
        var target = helpDeskSceneController?.TargetGroupName ?? "";
        if (ShowConversation() && target == HelpDeskSceneContext.ContactUsTargetName)
            Root.ContactUs();

        HelpDeskFaqSection? wanted = null;
        foreach (var section in Root.Faqs?.sections ?? [])
        {
            var entry = faqSectionTemplate(faqElementsRoot).GetComponent<HelpDeskFaqSection>()!;
            entry.Fill(section);
            entry.Enter += (_, entered) => Faq(entered.Value);
            if (section.name == target)
                wanted = entry;
        }

        wanted?.FireEnter();
    }

    protected override void OnEnable()
    {
        if (hasStarted)
            ShowConversation();
    }

    /// <returns>Whether nothing is open or new.</returns>
    bool ShowConversation()
    {
        if (Root.HasUnreadMessages)
            conversation?.SetUnread();
        else if (Root.TicketOpen)
            conversation?.SetOpen();
        else
            conversation?.SetDefault();
        return !Root.HasUnreadMessages && !Root.TicketOpen;
    }
}

/// <summary>The animator's state in which the screen closes.</summary>
public sealed class HelpDeskExit : AnimatorStateBehaviour
{
    static readonly ILogger Logger = LogManager.GetLogger<HelpDeskExit>();

    public override void OnStateEnter(Animator animator, AnimatorStateInfo state, int layer)
    {
        if (animator.GetComponent<HelpDeskFaqController>() is { } page)
            page.Close();
        else
            Logger.Error("Needs FaqController");
    }
}
