namespace Harbinet.Players;

/// <summary>Asks why a player is reported: at the table for the play, elsewhere for the chat.</summary>
public sealed class ReportPopupController : Component
{
    const float Seconds = 0.15f;
    const float ReasonHeight = 112;
    const float Around = 236;

    readonly Dictionary<ReportType, SceneObject> reasons = [];
    RectTransform panel = null!;
    CanvasGroup group = null!;
    RuzuraDeze userToSignal = new();
    Action? backAction;

    public static Element Build() => Driven<ReportPopupController>(static report => Area(PopupPanel(
            "report_title".GetLocalization(), report.PopDown, false,
            Text("report_question".GetLocalization(), 32, Theme.Muted, FontWeight.SemiBold).Top(50, 104, 60),
            Column(Theme.ButtonGap, [.. Enum.GetValues<ReportType>().Select(report.Reason)])
                .Fill(Theme.PanelPadding, 52, Theme.PanelPadding, 176)))
        .Size(860, 0).With<CanvasGroup>()
        .Do(built => (report.panel, report.group) = (built.RectTransform!, built.GetComponent<CanvasGroup>()!)));

    /// <param name="backAction">Runs when it has closed again.</param>
    public void Init(RuzuraDeze user, Action? backAction, bool fromGame)
    {
        (userToSignal, this.backAction) = (user, backAction);
        foreach (var (reason, button) in reasons)
            button.SetActive(fromGame != (reason == ReportType.private_chat_abuse));
        panel.SetSize(Axis.Vertical, Around + reasons.Values.Count(static button => button.ActiveSelf) * (ReasonHeight + Theme.ButtonGap));
        PopUp();
    }

    public void PopUp()
    {
        SceneObject.SetActive(true);
        (group.Alpha, group.BlocksRaycasts, panel.LocalScale) = (0, true, new Vector3(0.5f, 0.5f, 1));
        group.TweenFade(1, Seconds);
        panel.TweenScale(1, Seconds);
    }

    public void PopDown()
    {
        // The table may have closed the profile before the server's answer came.
        if (!this.IsPresent())
            return;
        group.BlocksRaycasts = false;
        group.TweenFade(0, Seconds);
        panel.TweenScale(0, Seconds).OnComplete(() =>
        {
            SceneObject.SetActive(false);
            backAction?.Invoke();
        });
    }

    /// <param name="signalId">The name of a <see cref="ReportType"/>.</param>
    public void SignalUser(string signalId)
    {
        if (!userToSignal.IsGuest)
        {
            ServiceLocator.UserManager?.ReportUser(userToSignal.UserId, signalId, ShowToast, PopDown).Forget();
            return;
        }

        ShowToast(Support.BanSystemDataModel.ThanksForReport);
        PopDown();
    }

    static void ShowToast(string key) => PlayerToast.Info(key);

    Element Reason(ReportType reason) => CreamButton($"report_{reason}".GetLocalization(), () => SignalUser($"{reason}"), size: 36)
        .Layout(height: ReasonHeight).Named($"{reason}").Do(built => reasons[reason] = built);
}
