namespace Harbinet.Home;

/// <summary>A warning that must be confirmed, perhaps with the time for which it holds.</summary>
public sealed class WarningPopupController : PopupSceneController
{
    public PhraseLocalizationRichTextUI title = null!, description = null!, confirm = null!;
    public TimerController timerController = null!;
    public TextLabel timerText = null!;
    public Button confirmBtn = null!;
    public Image headerImage = null!;
    public Image picture = null!;

    WarningPopupDataContext? data;
    bool confirmed;

    public WarningPopupController() => backBehaviour = BackBehaviour.Custom;

    public override void SetContext(ISceneContext? context)
    {
        base.SetContext(context);
        data = context as WarningPopupDataContext;
        confirmed = data is null;
        if (data is null)
        {
            base.Close();
            return;
        }

        headerImage.Sprite = Sprites.Get(data.alertLevel == WarningPopupAlertLevel.High ? "ui/ribbon-coral" : "ui/ribbon-dark");
        if (data.alertLevel == WarningPopupAlertLevel.Low)
            headerImage.GetComponentInChildren<TextLabel>()!.Shadow = new TextShadow(Theme.Night);
        picture.Transform.Parent!.SceneObject.SetActive(data.picture is not null);
        picture.Sprite = Sprites.Find($"notices/{data.picture}");
        title.SetAndUpdate(data.titleKey ?? "", data.titleKey);
        description.SetAndUpdate(data.descriptionKey ?? "", data.descriptionKey);
        confirmBtn.SceneObject.SetActive(data.confirmButtonKey is not null);
        confirm.SetAndUpdate(data.confirmButtonKey ?? "", data.confirmButtonKey);
        timerController.SceneObject.SetActive(data.endTimerDate is not null);
        if (data.endTimerDate is not { } end)
            return;
        timerController.Initialize(end, reset: true);
        timerController.StartTimer(timerText);
    }

    /// <summary>Confirms, once.</summary>
    public new void Close()
    {
        if (confirmed)
            return;
        confirmed = true;
        if (string.IsNullOrWhiteSpace(data!.originalScene))
            base.Close();
        else
            ServiceLocator.NavigationSystem.EnqueueNavigation(data.originalScene);
        data.confirmAction?.Invoke();
    }

    public override BackButtonData GetBackCustomData() =>
        new(confirmed ? BackBehaviour.Default : BackBehaviour.Blocked, HomePanelController.SceneName);
}

[Scene(SceneName)]
sealed class WarningPopupScene : PopupScene<WarningPopupController>
{
    public const string SceneName = "WarningPopup";

    protected override PopupShape? Shape => ScenesOmnibus.GetSceneContext(SceneName) switch
    {
        WarningPopupDataContext { picture: not null, endTimerDate: not null } => PopupShape.OfHeight(980),
        WarningPopupDataContext { picture: not null } => NoticeShape,
        _ => PopupShape.OfHeight(680),
    };

    protected override Element Content(WarningPopupController popup) => PopupPanel("", null, false,
            Column(20,
                Area(Icon("notices/two-devices", 330).Out<Image>(built => popup.picture = built)).Layout(height: 330),
                NoticeText("").Layout(height: 200, flexibleHeight: 1).Phrased(label => popup.description = label),
                Area(Pill("dark", IconAndText("glyphs/clock", 34, Theme.Sun, WhiteText("", 32, color: Theme.Sun))).Size(320, 68))
                    .Layout(height: 68).Named("timer")
                    .With<TimerController>(timer => popup.timerController = timer).Out<TextLabel>(label => popup.timerText = label),
                SunButton("", popup.Close).Named("confirm").Layout(height: 126).Phrased(label => popup.confirm = label)
                    .Out<Button>(button => popup.confirmBtn = button)
            ).Fill(56, 52, 56, 104))
        .Titled(label => popup.title = label).Do(panel => popup.headerImage = panel.Find("title")!.GetComponent<Image>()!);
}
