namespace Harbinet.Events;

/// <summary>How the race works, in the steps that its pack tells.</summary>
public sealed class RaceInfoPopupController : PopupSceneController
{
    public const string SceneName = "RaceInfoPopup";

    public const float TextSize = 32;

    public Transform[] containers = new Transform[3];
    public TextLabel[] texts = new TextLabel[3];

    public override void SetContext(ISceneContext? context)
    {
        base.SetContext(context);
        var steps = ServiceLocator.RaceManager.ConfigOrPackaged.InfoPopupSteps;
        for (var i = 0; i < containers.Length && i < steps.Length; i++)
        {
            containers[i].Clear();
            steps[i].Template?.Build(containers[i]);
            texts[i].Text = steps[i].localizationId.GetLocalization();
            texts[i].RectTransform.AnchoredPosition += new Vector2(0, steps[i].textOffset);
        }

        ShareTextSize();
    }

    /// <summary>Also after the window was turned.</summary>
    public void ShareTextSize() => Kit.ShareTextSize(texts, TextSize);
}

[Scene(RaceInfoPopupController.SceneName)]
sealed class RaceInfoScene : PopupScene<RaceInfoPopupController>
{
    protected override PopupShape? Shape => ScreenShape.IsLandscape ? new(new(1240, 780)) : PopupShape.OfHeight(1290);

    protected override Element Content(RaceInfoPopupController popup) => PopupPanel("race_info_title".GetLocalization(), popup.Close, false,
        Area([.. Enumerable.Range(0, 3).Select(step => Step(popup, step))]).Fill(44, 206, 44, 96),
        SunButton("race_info_start".GetLocalization(), popup.Close).Named("understood").Bottom(126, 48, 48));

    static Element Step(RaceInfoPopupController popup, int step) => Well(
            Area().Do(built => popup.containers[step] = built.Transform)
                .Either(static it => it.LeftColumn(290), static it => it.Top(290, 12)),
            Text("", RaceInfoPopupController.TextSize, Theme.Ink, FontWeight.Bold, wrap: true)
                .Out<TextLabel>(label => popup.texts[step] = label)
                .Either(static it => it.Fill(300, 20, 34, 20), static it => it.Fill(26, 18, 26, 296))
                .Shaped((_, _) => popup.ShareTextSize()))
        .Either(it => it.Part(Axis.Vertical, step, 3, 16), it => it.Part(Axis.Horizontal, step, 3, 16));
}

/// <summary>Says well done when all gifts of the week are collected.</summary>
[Scene(SceneName)]
sealed class RacePersonalGoalsScene : PopupScene<PopupSceneController>
{
    public const string SceneName = "RacePersonalGoalsPopup";

    protected override PopupShape? Shape => PopupShape.OfHeight(900, 170);

    protected override Element Content(PopupSceneController popup) => Area(
        PopupPanel("race_goals_reached_title".GetLocalization(), popup.Close, false,
            Stage("teal",
                Sunburst.Build(760).At(new Vector2(0.5f)),
                Area().Size(10, 10).At(new Vector2(0.5f, 0), 0, 40).With<RaceTemplateInstantiator>(static horse =>
                {
                    (horse.templateSocket, horse.scaleFactor, horse.trigger) = (horse.Transform, 1.05f, RaceConfig.HorseTrigger.Win);
                    horse.animatorInstatiatedEvent.AddListener(animator =>
                        animator.GetComponent<HorseTemplateController>()!.Color = ClubColors.Of(ServiceLocator.ClubManager.clubData?.logo));
                })).Top(430, 96, 44),
            Text("race_goals_reached".GetLocalization(), 34, Theme.Muted, wrap: true).Fill(72, 196, 72, 540),
            SunButton("continue".GetLocalization(), popup.Close).Named("continue").Bottom(126, 48, 48)));
}
