using Harbinet.Home;
using static Harbinet.Players.ProfilePages;

namespace Harbinet.Support;

[Scene(HelpDeskSceneController.SceneName)]
sealed class HelpDeskScene : PanelScene<HelpDeskSceneController>
{
    const float SlideSeconds = 0.24f;

    /// <summary>The desk's plate: across the top, or at the left of a wide window.</summary>
    const float DeskHeight = 400, DeskWidth = 504;

    const float BandHeight = 112, FootHeight = 96;

    protected override Element Content(HelpDeskSceneController screen) => Area().Do(built =>
    {
        var root = built.AddComponent<HelpDeskRootController>(it =>
            (it.screen, it.configReference) = (screen, ServiceLocator.HelpDeskConfig));
        root.faqDetailTemplate = DefaultHelpDeskFaqElement.Build();
        root.accountDeletionDetailTemplate = AccountDeletionHelpDeskFaqElement.Build();
        var extra = screen.extraController = built.AddComponent<HelpDeskExtraController>(it => it.hdRootController = root);
        root.dialogLayer = DialogLayer()(built.Transform).Transform;
        built.Transform.Build(
            FaqPage(screen, root, extra).Named("questions").Hidden().Do(page => root.faqsPage = extra.faqPanel = page),
            ChatPage(root).Named("conversation page").Hidden().Do(page => root.chatPage = extra.chatPanel = page),
            BusySign(110, Theme.Candle).At(new Vector2(0.5f)).Hidden().Named("busy").Do(sign => root.spinner = sign),
            UploadedImage.Build().Named("viewer"));
        root.dialogLayer.SetAsLastSibling();
        AddChecks(built, root);
    });

    static void AddChecks(SceneObject built, HelpDeskRootController root)
    {
        var checks = new SceneObject("checks", built.Transform);
        root.authorityRunner = checks.AddComponent<AuthorityRunner>();
        checks.AddComponent<ContactUsChangePageAuthority>(it =>
            (it.pages, it.contactUsPage) = ([root.faqsPage, root.chatPage], root.chatPage));
        root._popupAuthority = new SceneObject("notice", checks.Transform).AddComponent<ContactUsTooManyMessageAuthority>(it =>
            it.loadBundleSceneButton = NoticeLoader(built));
    }

    static LoadBundleSceneButton NoticeLoader(SceneObject built) =>
        new SceneObject("notice loader", built.Transform).AddComponent<LoadBundleSceneButton>(static it =>
            (it.PreloadSceneOnEnable, it.BundleGroupType) = (false, BundleGroup.HelpdeskPopup));

    static Element FaqPage(HelpDeskSceneController screen, HelpDeskRootController root, HelpDeskExtraController extra) => Titled(
        "helpdesk_title",
        Area().Do(page =>
        {
            page.SetActive(false);
            var faq = extra.hdFaqController = page.AddComponent<HelpDeskFaqController>(it =>
                (it.helpDeskSceneController, it.rootController) = (screen, root));
            faq.faqSectionTemplate = DefaultHelpDeskFaqSection.Build();
            page.Transform.Build(
                Desk(faq).Either(static it => it.Top(DeskHeight), static it => it.LeftColumn(DeskWidth)),
                PaperPanel(Window(
                    Sections(faq).Named("subjects"),
                    Details(faq, root).Named("answers").Hidden()
                ).Inset(14))
                    .Either(static it => it.Fill(top: DeskHeight + Theme.GroupGap), static it => it.Fill(DeskWidth + Theme.GroupGap)));
            var (subjects, answers) = (page.Find("subjects")!, page.Find("answers")!);
            faq.animator = page.AddComponent<Animator>(it => it.Controller = new AnimatorController()
                .State("Subjects", behaviours: new Turn(subjects, answers, isForward: false))
                .State("Answers", behaviours: new Turn(answers, subjects, isForward: true))
                .State("Exit", behaviours: new HelpDeskExit())
                .Go("Subjects", "Answers", on: HelpDeskFaqController.Trigger.Faq)
                .Go("Answers", "Subjects", on: HelpDeskFaqController.Trigger.Back)
                .Go("Subjects", "Exit", on: HelpDeskFaqController.Trigger.Back)
                .Go("Exit", "Subjects", when: static _ => false));
            page.SetActive(true);
        }));

    static Element Titled(string title, Element content) => Area(
        ScreenTitle(title.GetLocalization(), hasCounters: false),
        content.Either(
            static it => it.Fill(Theme.Margin, Theme.Margin, Theme.Margin, 184),
            static it => it.Fill(Theme.Margin, Theme.Margin, Theme.Margin, 160)));

    static Element Desk(HelpDeskFaqController faq) => DarkPlate(
        Area(Area(
            Picture("ui/plate-dark").Inset(3).With<Mask>().Containing(
                Picture("ui/stage-teal").Fill(),
                Area(
                    Picture("hosts/host-welcome").Size(348, 464).At(new Vector2(0.5f, 0), 0, 90, new Vector2(0.5f, 0)),
                    Picture("support/desk").At(new Vector2(0.5f, 0), 0, 144)
                ).Size(440, 554).At(new Vector2(0.5f, 0), 0, 0, new Vector2(0.5f, 0))
                    .Shaped(static (people, isWide) => people.LocalScale = new(isWide ? 1 : 0.64f))),
            Picture("ui/picture-frame").Fill()
        ).Inset(22)).Either(static it => it.LeftColumn(424), static it => it.Fill(bottom: 268)),
        Area(
            HelpDeskConversationStatus.Build().Bottom(118, 136).Out<HelpDeskConversationStatus>(status => faq.conversation = status),
            PlayerId().Bottom(116)
        ).Either(static it => it.Fill(432, 60, 30, 60), static it => it.Bottom(256, 20, 22)));

    /// <summary>The player's id, to be told to whoever runs the server.</summary>
    static Element PlayerId() => DarkWell(
        Text("helpdesk_player_id".GetLocalization(), 24, Theme.Mist, align: TextAlignment.CapitalLeft).Top(34, 8, 28),
        Text(ServiceLocator.UserId ?? "", Theme.SmallestText, Color.White, align: TextAlignment.UpperLeft, wrap: true)
            .Fill(28, 6, 108, 44).Named("player id"),
        RoundButton("dark", "glyphs/copy", static () =>
        {
            // Whatever the server calls the player, no terminal may find a command in it.
            Clipboard.Text = Uri.EscapeDataString(ServiceLocator.UserId ?? "");
            ToastManager.ShowLocalized("helpdesk_id_copied", ToastType.Info);
        }, 70).Named("copy id").At(new Vector2(1, 0.5f), -52, -2));

    static Element Sections(HelpDeskFaqController faq) => Area(
        Text("helpdesk_question".GetLocalization(), 44, weight: FontWeight.ExtraBold, align: TextAlignment.CapitalLeft).Top(70, 28, 34),
        ScrollView(Axis.Vertical, 0, Grid(2, tallest: 160).Shaped(static (grid, isWide) =>
        {
            grid.GetComponent<GridLayoutGroup>()!.ConstraintCount = isWide ? 2 : 1;
            grid.GetComponent<CellsFollowWidth>()!.Tallest = isWide ? 160 : 124;
        }).Do(grid => faq.faqElementsRoot = grid.Transform)).Fill(30, 20, 30, 112));

    static Element Details(HelpDeskFaqController faq, HelpDeskRootController root) => Area()
        .Do(built => faq.faqSectionLayout = built.AddComponent<HelpDeskFaqSectionDetails>(it => built.Transform.Build(
            Text("", 44, weight: FontWeight.ExtraBold, align: TextAlignment.CapitalLeft)
                .Top(70, 28, 34).Out<TextLabel>(label => it.sectionTitle = label),
            ScrollView(Axis.Vertical, Theme.ButtonGap,
                Column(Theme.ButtonGap).Do(list => it.elementsRoot = list.Transform),
                TealButton("helpdesk_lessons".GetLocalization(), root.Button_Tutorial, "glyphs/play", 36)
                    .Layout(height: 110).Named("lessons").Do(button => it.tutorialButton = button),
                Column(0).Do(list => it.footer = list.Transform)
            ).WithScrollbar().Fill(30, 20, 18, 112))));

    static Element ChatPage(HelpDeskRootController root) => Titled("helpdesk_chat_title", PaperPanel().Do(page =>
    {
        var chat = root.helpDeskChatController = page.AddComponent<HelpDeskChatController>(it =>
        {
            it.m_rootController = root;
            it.dateSeparatorTemplate = HelpDeskDate.Build();
            it.userMessageTemplate = HelpDeskMessage.Build(true);
            it.operatorMessageTemplate = HelpDeskMessage.Build(false);
            it.loadSceneButton = NoticeLoader(page);
        });
        var band = ServiceLocator.MainConfig.support.isAttended ? 0 : BandHeight;
        page.Transform.Build(
            NobodyReads().Top(BandHeight, 26, 30).Hidden(band == 0),
            Well(
                ScrollView(Axis.Vertical, 20).Out<ScrollRect>(scroll => (chat.scroll, chat.chatScrollParent) = (scroll, scroll.Content!))
                    .Fill(10, 14, 10, 14).Named("messages"),
                Area(
                    Icon("notices/help-desk", 340).At(new Vector2(0.5f), 0, 70),
                    Text("helpdesk_empty".GetLocalization(), 34, Theme.Muted, wrap: true).Size(760, 110).At(new Vector2(0.5f), 0, -170)
                ).Hidden().Do(notice => chat.emptyNotice = notice),
                BusySign(90, Theme.Muted).At(new Vector2(0.5f)).Hidden().Do(sign => chat.spinner = sign)
            ).Fill(26, FootHeight + 44, 26, band == 0 ? 26 : 40 + band),
            Foot(chat).Bottom(FootHeight, 26, 30));
    }));

    static Element NobodyReads() => Well(
        Icon("notices/empty-desk", 110).At(new Vector2(0, 0.5f), 96),
        Text("helpdesk_nobody_reads".GetLocalization(), 27, Theme.Ink, align: TextAlignment.CapitalLeft, wrap: true).Fill(190, 8, 30, 8));

    static Element Foot(HelpDeskChatController chat) => Area(
        RoundButton("cream", "glyphs/attach", chat.AllegaSchermata, 88).Named("attach").At(new Vector2(0, 0.5f), 44, -2),
        TextField("chat_write_hint".GetLocalization(), submitted: _ => chat.InviaMessaggio(), limit: HelpDeskAddress.LongestMessage)
            .Named("message").Fill(108, 4, 108, 4).Out<InputField>(field => chat.messageText = field),
        RoundButton("sun", "glyphs/send", chat.InviaMessaggio, 88).Named("send").At(new Vector2(1, 0.5f), -44, -2).OnEnter().Do(button =>
        {
            var guard = button.AddComponent<HelpDeskChatButtonController>(it => it.inputField = chat.messageText);
            chat.messageText.OnValueChanged.AddListener(guard.OnTextChanged);
        })
    ).Do(foot => foot.AddComponent<InputFieldHelpDeskActivator>(it => it.inputField = chat.messageText));

    /// <summary>One page slides in over the other, or away from it.</summary>
    sealed class Turn(SceneObject shown, SceneObject hidden, bool isForward) : AnimatorStateBehaviour
    {
        public override void OnStateEnter(Animator animator, AnimatorStateInfo state, int layer)
        {
            if (shown.ActiveSelf && !hidden.ActiveSelf)
                return;
            shown.SetActive(true);
            var moving = (isForward ? shown : hidden).RectTransform!;
            Tweens.Kill(moving);
            var width = shown.RectTransform!.Width;
            if (isForward)
                moving.AnchoredPosition = new Vector2(width, 0);
            hidden.SetActive(false);
            if (isForward)
                moving.TweenAnchorPositionX(0, SlideSeconds).SetEase(Ease.OutCubic);
        }
    }
}
