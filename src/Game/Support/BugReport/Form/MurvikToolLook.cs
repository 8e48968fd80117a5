using Harbinet.Players;

namespace Harbinet.Support.BugReport;

/// <summary>What the tool is made of. It is a developer's, in plain English.</summary>
static class MurvikToolLook
{
    /// <summary>Over every screen of the game.</summary>
    public const int Order = 29_000;

    const float ButtonSize = 110, AreaOpened = 310, AreaClosed = 92;

    public static Element Toast() =>
        DarkPlate(Text("", Theme.BodyText, Color.White, wrap: true).Inset(28)).Size(920, 136).At(new Vector2(0.5f, 1), 0, -120);

    public static Element Loading() => Area(
        Fill(Theme.Scrim.WithAlpha(0.7f)).Blocking(),
        BusySign(120, Theme.Candle).At(new Vector2(0.5f), 0, 60),
        Text("", 34, Color.White, wrap: true).Size(900, 120).At(new Vector2(0.5f), 0, -90)
    ).Named("report under way").Hidden().Do(static built => built.AddComponent<LoadingScreenUI>(it =>
        it.loadingScreenMessage = built.GetComponentInChildren<TextLabel>(includeInactive: true)!));

    public static Element Tool() => Area().Do(static root =>
    {
        root.SetActive(false);
        var canvas = root.GetComponentInParent<Canvas>(includeInactive: true)!;
        canvas.SortingLayerName = SharedParts.TopLayer;
        canvas.SceneObject.AddComponent<GraphicRaycaster>();
        var form = root.AddComponent<MurvikManager>(it => (it.mainCanvas, it.mediaIconConfig) =
            (canvas, new(Sprites.Get("icons/file-picture"), Sprites.Get("icons/file-video"))));
        root.AddComponent<RotationChangeCatcher>(it => it.qaManager = form);
        form.mediaAttachmentTemplate = Media();
        form.logsTextSectionTemplate = Text("", Theme.SmallestText, align: TextAlignment.UpperLeft, wrap: true).Verbatim()
            .Out<TextLabel>(static label => (label.AutoSize, label.Overflow) = (false, TextOverflow.Overflow));
        root.Transform.Build(
            FloatingButton(form),
            Form(form).Named("bug form").Hidden().Do(built => form.formPanel = built),
            Logs(form).Named("bug logs").Hidden().Do(built => form.logsPopUp = built),
            Loading());
        root.AddComponent<LoadingScreen>(it =>
            it.loadingScreenPopUp = root.GetComponentInChildren<LoadingScreenUI>(includeInactive: true)!);
        form.mediaPicker = root.AddComponent<MediaPicker>(it => it.layer = Area()(root.Transform).Transform);
        root.SetActive(true);
    });

    static Element FloatingButton(MurvikManager form) =>
        RoundButton("coral", "glyphs/bug", form.OpenFormPanel, ButtonSize).Named("report a bug")
            .At(Vector2.Zero, pivot: new Vector2(0.5f))
            .Do(built => form.openFormButton = built.AddComponent<MurvikButton>(it => it.qaManager = form));

    static Element Form(MurvikManager form) => Area(
        Fill(Theme.Scrim.WithAlpha(0.84f)).Blocking(),
        PaperPanel(
            Text("Report a bug", Theme.TitleText, weight: FontWeight.ExtraBold, align: TextAlignment.CapitalLeft).Top(80, 24, 44),
            RoundButton("coral", "glyphs/close", form.CloseFormPanel, 84).Named("close bug form").At(Vector2.One, -70, -64),
            ScrollView(Axis.Vertical, 14, Fields(form))
                .Do(static list => list.GetComponentInChildren<VerticalLayoutGroup>(includeInactive: true)!.Padding = new(14, 14, 0, 20))
                .WithScrollbar().Fill(28, 28, 20, 120)
        ).Shaped(static (rect, isWide) =>
            rect.Stretch(isWide ? 420 : Theme.Margin, Theme.Margin, isWide ? 420 : Theme.Margin, Theme.Margin)));

    static Element[] Fields(MurvikManager form) =>
    [
        AdminLook.Field("tester's name", field =>
        {
            form.testerNameField = field;
            field.OnValueChanged.AddListener(form.OnTesterNameChanged);
        }),
        Row(12,
            DropDownList(_ => form.featureTag.CheckIfShouldCollapse()).Layout(width: 0, flexibleWidth: 1).Named("tag")
                .Out<DropDown>(list => form.featuresTagDropdown = list),
            AdminLook.Flag("[QA]", false, static _ => { }, toggle => form.qaTagToggle = toggle).Layout(width: 300, height: 92)),
        Area(TextField("the new tag").Fill(4, 4, 4, 4).Hidden().Named("new tag")).Layout(height: 0)
            .Do(area => form.featureTag = area.AddComponent<FeatureTagCollapse>(it =>
            {
                it.rectTransform = area.RectTransform!;
                it.fieldOpenedSize = 92;
                it.fieldClosedSize = 0;
                it.dropDown = form.featuresTagDropdown;
                (it.customTagInputField, it.customTagArea) =
                    (area.GetComponentInChildren<InputField>(includeInactive: true)!, area.Find("new tag")!);
            })),
        AdminLook.Field("title", field => form.reportTitle = field),
        TextArea("Steps to reproduce", field => form.reportStepsToReproduceField = field),
        TextArea("Result expected", field => form.reportResultExpectedField = field),
        TextArea("Actual result", field => form.reportActualResultField = field),
        Chooser("Severity", list => form.bugSeverityDropdown = list, "1", "3", "5"),
        Chooser("Log", list => form.logsToSendDropdown = list, "NO LOGS", "ALL LOGS", "ERROR LOGS"),
        Row(12, Time("from 14:27", field => form.kibanaStartHours = field), Time("to 14:37", field => form.kibanaEndHours = field))
            .Layout(height: 92),
        Row(12).Layout(height: 120).Do(slots => form.mediaAttachmentsContainer = slots.Transform),
        AdminLook.Press("Add a picture or video", form.OpenMediaPicker),
        AdminLook.Press("Show the log", form.OpenLogsPanel),
        SunButton("Send", form.SubmitReport).Layout(height: 116).Named("send report").OnlyByClick(),
        AdminLook.Line(label => (form.toolVersionText = label).Text = $"Zivazo {Application.Version}"),
    ];

    static Element TextArea(string title, Action<InputField> take) =>
        Area().Layout(height: AreaOpened).Do(area => area.AddComponent<TextAreaCollapse>(it =>
        {
            (it.rectTransform, it.fieldOpenedSize, it.fieldClosedSize) = (area.RectTransform!, AreaOpened, AreaClosed);
            area.Transform.Build(
                Well(
                    Text(title, Theme.BodyText, align: TextAlignment.CapitalLeft).Fill(30, 0, 90, 0),
                    Icon("glyphs/arrow-right", 40, Theme.Muted).At(new Vector2(1, 0.5f), -50)
                        .Turned(90).Out<Image>(image => it.arrow = image)
                ).Top(84).Pressable(it.Collapse),
                TextField("").Fill(0, 4, 0, 92).Named(title).Do(built => it.textAreaFiled = built).Out<InputField>(field =>
                {
                    field.MultiLine = true;
                    foreach (var label in (TextLabel?[])[field.TextLabel, field.Placeholder as TextLabel])
                        if (label is not null)
                            (label.Alignment, label.Wrapping) = (TextAlignment.UpperLeft, true);
                    field.TextLabel!.RectTransform.Stretch(30, 20, 30, 24);
                    take(field);
                }));
        }));

    static Element Chooser(string title, Action<DropDown> take, params string[] options) => Row(12,
        Text(title, Theme.BodyText, align: TextAlignment.CapitalLeft).Layout(width: 200, height: Theme.TouchTarget),
        DropDownList().Layout(width: 0, flexibleWidth: 1).Named(title).Out<DropDown>(list =>
        {
            list.SetOptions(options);
            take(list);
        }));

    static Element Time(string hint, Action<InputField> take) =>
        TextField(hint).Layout(width: 0, height: Theme.TouchTarget, flexibleWidth: 1).Named(hint).Out<InputField>(field =>
        {
            take(field);
            field.SceneObject.AddComponent<TimeValidator>(it =>
            {
                it.hoursInputField = field;
                field.OnEndEdit.AddListener(_ => it.ValidateTime());
            });
        });

    static Element Media() => Well(
        Icon("icons/file-picture", 84).At(new Vector2(0.5f)).Named("kind"),
        RoundButton("coral", "glyphs/close", null, 56).Named("remove file").At(Vector2.One, -14, -14)
    ).Layout(116, 116).Do(static slot => slot.AddComponent<MediaAttachmentUI>(it => (it.mediaImage, it.deleteMediaButton) =
        (slot.Find("kind")!.GetComponentInChildren<Image>(includeInactive: true)!,
            slot.GetComponentInChildren<Button>(includeInactive: true)!)));

    static Element Logs(MurvikManager form) => Area(
        Fill(Theme.Scrim.WithAlpha(0.84f)).Blocking(),
        PaperPanel(
            Text("", Theme.TitleText, weight: FontWeight.ExtraBold, align: TextAlignment.CapitalLeft)
                .Top(80, 24, 44).Out<TextLabel>(label => form.logsPanelTitleText = label),
            RoundButton("coral", "glyphs/close", form.CloseLogsPanel, 84).Named("close bug logs").At(Vector2.One, -70, -64),
            TealButton("ERROR", form.ChangeLogsViewed, size: 32).Size(240, 84).At(Vector2.One, -250, -64).Named("other log")
                .Out<TextLabel>(label => form.changeLogsButtonText = label),
            ScrollView(Axis.Vertical, 0).Out<ScrollRect>(scroll => form.logsTextParent = scroll.Content!)
                .WithScrollbar().Fill(40, 30, 24, 130)
        ).Inset(Theme.Margin));
}
