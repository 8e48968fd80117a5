using Harbinet.Analytics.Events;
using Harbinet.Multiplayer;

namespace Zivazo;

[Scene(MatchRejoinPopupSceneController.SceneName)]
sealed class MatchRejoinPopupScene : PopupScene<MatchRejoinPopupSceneController>
{
    protected override PopupShape? Shape => NoticeShape;

    protected override void SetUp(MatchRejoinPopupSceneController popup) =>
        (popup.backBehaviour, popup.backgroundBackButton) = (BackBehaviour.Custom, false);

    protected override Element Content(MatchRejoinPopupSceneController popup) => Area(
        Step(popup, "rejoin", "match_reconnect_title", "match_reconnect_text", "match_reconnect_no", popup.RefuseMatchRejoinFirstTime)
            .Do(built => popup.mainPanel = built),
        Step(popup, "empty-purse", "match_reconnect_sure_title", "match_reconnect_sure_text", "match_reconnect_give_up",
            popup.RefuseMatchRejoin).With<CanvasGroup>().Hidden().Do(built => popup.confirmationPanel = built),
        TimerPill().At(new Vector2(1, 1), -170, -140).Out<TimerController>(built => popup.timer = built));

    static Element Step(MatchRejoinPopupSceneController popup, string picture, string title, string text, string no, Action refuse) =>
        NoticePanel(picture, title.GetLocalization(), null, NoticeText(text.GetLocalization()),
            CreamButton(no.GetLocalization(), refuse).Named("refuse"),
            SunButton("match_reconnect_yes".GetLocalization(), popup.AcceptMatchRejoin, "glyphs/play").Named("accept"));
}

/// <summary>Offers to return to a running match until its count-down ends; a refusal may have to be confirmed.</summary>
public sealed class MatchRejoinPopupSceneController : PopupSceneController
{
    public const string SceneName = "RecoverMatchPopup";

    const string GenericErrorLocKey = "match_reconnect_popup_error_generic";
    const string MatchNotFoundErrorLocKey = "match_reconnect_popup_error_match_not_found";
    const string FakeSceneNameSecondStep = "RecoverMatch2Popup";
    const double ChangeTime = 0.32;

    /// <summary>In seconds. Whoever presses the back key twice in a row has not read the second question.</summary>
    const double TimeToRead = 1;

    public SceneObject mainPanel = null!, confirmationPanel = null!;
    public TimerController timer = null!;

    MatchSceneContext? context;
    bool isRejoining;
    bool isRefused;
    double askedAt;

    static MatchRejoinConfig Config => MatchRejoinDataModel.Config;

    public override void SetContext(ISceneContext? context)
    {
        base.SetContext(context);
        this.context = context as MatchSceneContext;
    }

    /// <summary>The back key says no, one step at a time.</summary>
    public override BackButtonData GetBackCustomData()
    {
        if (isRefused)
            return new(BackBehaviour.Default, redirectedScene);
        if (mainPanel.ActiveSelf)
            RefuseMatchRejoinFirstTime();
        else if (Time.Now >= askedAt + TimeToRead)
            RefuseMatchRejoin();
        return new(BackBehaviour.Blocked, redirectedScene);
    }

    public void AcceptMatchRejoin()
    {
        if (isRejoining || isRefused)
            return;
        ReportClick(mainPanel.ActiveSelf ? "ReconnectPopup1Yes" : "ReconnectPopup2Yes");
        Rejoin().Forget();
    }

    public void RefuseMatchRejoinFirstTime()
    {
        ReportClick("ReconnectPopup1No");
        if (Config.ClientReconnectionType != ReconnectionBehaviour.TwoSteps)
        {
            RefuseMatchRejoin(sendAnalytics: false);
            return;
        }

        askedAt = Time.Now;
        mainPanel.SetActive(false);
        confirmationPanel.SetActive(true);
        var group = confirmationPanel.GetComponent<CanvasGroup>()!;
        group.Alpha = 0;
        group.TweenFade(1, ChangeTime);
        confirmationPanel.Transform.TweenPunchScale(new Vector3(0.06f), ChangeTime, vibrations: 2);
        ServiceLocator.Analytics.SendEvent(NavigationOpenelement.GetWith(FakeSceneNameSecondStep));
    }

    public void RefuseMatchRejoin() => RefuseMatchRejoin(sendAnalytics: true);

    public void RefuseMatchRejoin(bool sendAnalytics)
    {
        if (isRejoining || isRefused)
            return;
        isRefused = true;
        if (sendAnalytics)
            ReportClick("ReconnectPopup2No");
        PersistentMatchSceneContext.GiveUp(context?.MatchId);
        // The server keeps the round open for as long as its match can be returned to.
        if (context is { matchType: MatchType.TOURNAMENT, tournamentId: { } tournament })
            ServiceLocator.MultiTournamentManager.GetTournamentById(tournament)?.GetTournament();
        // The navigation may be asking for the back key's meaning at this moment.
        Tweens.Call(0, Close).SetTarget(this);
    }

    protected override void OnStart()
    {
        timer.OnEndTimer.AddListener(() => RefuseMatchRejoin(sendAnalytics: false));
        timer.CountDownTo(ServiceLocator.NowProvider.UtcNow + Config.ClientPopupDuration);
    }

    async Task Rejoin()
    {
        isRejoining = true;
        try
        {
            using (BlackOverlayLoadingComponent.Show())
                await MatchRejoinDataModel.ExecuteMatchRejoinAsync(
                    context ?? throw new InvalidOperationException("No match was named to return to."));
        }
        catch (Exception error)
        {
            isRejoining = false;
            if (error is not MatchNotFoundException)
                ExceptionHandler.HandleException(error);
            // The server keeps the seat while a line fails, so that gives nothing up.
            if (CallFailures.MayPass(error))
            {
                ToastManager.ShowLocalized("serverNotRespondingRetry", ToastType.Info);
                return;
            }

            ToastManager.ShowLocalized(error is MatchNotFoundException ? MatchNotFoundErrorLocKey : GenericErrorLocKey, ToastType.Info);
            RefuseMatchRejoin();
        }
    }

    void ReportClick(string code)
    {
        var notice = context?.MatchRejoinData ?? new();
        var today = $"{notice.lastDayUniqueReconnections}-{Config.MaxRejoinMatchPerDay}";
        var thisMatch = $"{notice.reconnectionsToThisMatch}-{Config.MaxReconnectionsToSameMatch}";
        ServiceLocator.Analytics.SendEvent(NavigationClickelement.GetWith($"{code}_{today}_{thisMatch}"));
    }
}
