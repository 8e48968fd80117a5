namespace Zivazo;

/// <summary>Every chest of a track is taken.</summary>
public sealed class MonthlyPassCompletedSceneController : PopupSceneController
{
    public const string SceneName = "MonthlyPassCompletedPopup";

    public Transform head = null!;
    public TextLabel passCompletedText = null!;

    public override void SetContext(ISceneContext? context)
    {
        base.SetContext(context);
        if (context is not MonthlyPassCompletedSceneContext completed)
            return;
        var track = MonthlyPassChest.NameOf(completed.passType);
        head.Clear();
        head.Build(PassLook.Ticket(track, 300));
        passCompletedText.Text =
            (completed.passType == MonthlyPassChestType.Free ? "free_pass_completed" : "gold_pass_completed").GetLocalization();
        passCompletedText.Transform.Parent!.Build(PassLook.Ribbon(track, $"pass_{track}_completed_title"));
    }
}

public sealed record MonthlyPassCompletedSceneContext(MonthlyPassChestType passType) : ISceneContext;

[Scene(MonthlyPassCompletedSceneController.SceneName)]
sealed class MonthlyPassCompletedScene : PopupScene<MonthlyPassCompletedSceneController>
{
    protected override PopupShape? Shape => PopupShape.OfHeight(560, 250);

    protected override Element Content(MonthlyPassCompletedSceneController popup) => Area(
        Area().Do(built => popup.head = built.Transform),
        PaperPanel(
            Area(Text("", 40, wrap: true).Fill(70, 210, 70, 110).Out<TextLabel>(text => popup.passCompletedText = text)),
            SunButton("notice_understood".GetLocalization(), popup.Close).Named("ok").Bottom(126, 60, 200)),
        Area().With<Confetti>().Out<Confetti>(static confetti => confetti.Burst(40)));
}

/// <summary>The month is over, and some of its chests are still open.</summary>
public sealed class MonthlyPassFinalRedeemSceneController : PopupSceneController
{
    public const string SceneName = "MonthlyPassFinalRedeemPopup";

    static MonthlyPassDataGetter Pass => ServiceLocator.MonthlyPassDataGetter;

    public void OnRedeemPressed()
    {
        var hadGold = Pass.PassPurchased;
        // Its second half would begin from the front in the new month.
        if (!Pass.HasDoneTutorial && Pass.Steps[0].FreeStepIs(MonthlyPassChestStatus.Redeemed))
            Pass.SetTutorialDone();
        PrizeClaim.Run(this, Pass.RedeemAll, rewards => MonthlyPassStep.NavigateToClubChest(rewards, hadGold ? 3 : 0));
    }
}

[Scene(MonthlyPassFinalRedeemSceneController.SceneName)]
sealed class MonthlyPassFinalRedeemScene : PopupScene<MonthlyPassFinalRedeemSceneController>
{
    protected override PopupShape? Shape => NoticeShape;

    protected override Element Content(MonthlyPassFinalRedeemSceneController popup) => NoticePanel(
        "pass-over", "pass_over_title".GetLocalization(), popup.Close, NoticeText("pass_over_text".GetLocalization()),
        SunButton("pass_collect_all".GetLocalization(), popup.OnRedeemPressed).OnlyByClick().Named("collect-all"));
}

/// <summary>Explains the pass: its points, tracks, locks and stars.</summary>
[Scene(SceneName)]
sealed class MonthlyPassRulesScene : PopupScene<PopupSceneController>
{
    public const string SceneName = "MonthlyPassRulesV2Popup";

    protected override PopupShape? Shape => PopupShape.OfHeight(1000);

    protected override Element Content(PopupSceneController popup)
    {
        var points = ServiceLocator.MonthlyPassDataGetter.MonthlyPointsForMatches;
        return PopupPanel("pass_title".GetLocalization(), popup.Close, false,
            Column(Theme.ButtonGap,
                Rule("icons/pass-point", "pass_points_explanation".GetLocalization(points.victory, points.draw, points.loss)),
                Rule("pass/ticket-gold", "pass_rules_tracks".GetLocalization()),
                Rule("icons/hourglass", "pass_rules_time".GetLocalization()),
                Rule("icons/monthly-coin", "pass_rules_stars".GetLocalization())
            ).Fill(Theme.PanelPadding, 200, Theme.PanelPadding, 96),
            SunButton("notice_understood".GetLocalization(), popup.Close).Named("ok").Bottom(126, 48, 260));
    }

    static Element Rule(string icon, string text) => Well(
        Icon(icon, 110).At(new Vector2(0, 0.5f), 100),
        Text(text, 32, align: TextAlignment.MiddleLeft, wrap: true).Fill(200, 10, 28, 10)).Layout(height: 158);
}
