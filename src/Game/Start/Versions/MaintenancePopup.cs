namespace Harbinet.NewHome.DownloadAppPopup;

public sealed record MaintenanceSceneContext(IMaintenanceData VersionData) : ISceneContext;

/// <summary>Says why nobody can play on the server now, and restarts the game when the announced time has come.</summary>
public sealed class MaintenancePopupSceneController : PopupSceneController
{
    public TextLabel explanationTextLocalization = null!;
    public SceneObject timer = null!;
    public TimerController timerController = null!;

    public override void SetContext(ISceneContext? context)
    {
        base.SetContext(context);
        if (context is not MaintenanceSceneContext { VersionData: var notice })
        {
            backBehaviour = BackBehaviour.Default;
            ServiceLocator.NavigationSystem.EnqueueNavigationBack();
            return;
        }

        // A remote notice carries its text in place of a key.
        var reason = notice.DescriptionKey.GetLocalization() is { Length: > 0 } text ? text : notice.DescriptionKey;
        explanationTextLocalization.Text = reason + StartLook.AloneHint;
        timer.SetActive(notice.HasTimer);
        if (notice.HasTimer)
            timerController.CountDownTo(notice.EndDate);
    }
}

[Scene(Name)]
sealed class MaintenancePopupScene : PopupScene<MaintenancePopupSceneController>
{
    public const string Name = "MaintenancePopup";

    protected override PopupShape? Shape => PopupShape.OfHeight(980);

    protected override void SetUp(MaintenancePopupSceneController popup) => popup.backBehaviour = BackBehaviour.Blocked;

    protected override Element Content(MaintenancePopupSceneController popup) =>
        NoticePanel("maintenance", "maintenance_title".GetLocalization(), null,
            Column(18,
                NoticeText("").Layout(height: 200, flexibleHeight: 1).Out<TextLabel>(built => popup.explanationTextLocalization = built),
                Area(TimerPill(280).At(new Vector2(0.5f))
                    .Out<TimerController>(built => (popup.timerController = built).OnEndTimer.AddListener(AppRestart.Now)))
                    .Layout(height: 64).Do(built => popup.timer = built)),
            [
                .. StartLook.AloneButton(),
                CreamButton("loading_error_retry".GetLocalization(), AppRestart.Now, "glyphs/refresh").Named("retry"),
            ]);
}
