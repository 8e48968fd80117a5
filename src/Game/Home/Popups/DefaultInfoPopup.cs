namespace Harbinet.Home;

/// <summary>Explains something in up to three steps that appear one after the other.</summary>
public sealed class DefaultInfoPopupController : PopupSceneController
{
    public const string SceneName = "DefaultInfoPopup";

    public Transform content = null!;
    public TextLabel titleText = null!;
    public InfoPopupAnimationController infoPopupAnimationController = null!;

    Action? _onNavigateBackCallback;

    public DefaultInfoPopupController() => backBehaviour = BackBehaviour.Custom;

    public override void SetContext(ISceneContext? context)
    {
        base.SetContext(context);
        if (context is DefaultInfoPopupSceneContext info)
            Show(info);
    }

    public override BackButtonData GetBackCustomData()
    {
        _onNavigateBackCallback?.Invoke();
        return new BackButtonData(BackBehaviour.Default, HomePanelController.SceneName);
    }

    internal void Show(DefaultInfoPopupSceneContext info)
    {
        var steps = infoPopupAnimationController.InfoPopupSteps;
        steps.Clear();
        content.Clear();
        (titleText.Text, _onNavigateBackCallback) = (info.Title, info.OnNavigateBackCallback);
        foreach (var (template, text) in info.Steps)
        {
            var step = template(content).GetComponent<InfoPopupStep>()!;
            step.Format(steps.Count);
            step.SetText(text);
            step.text.MinSize = Theme.BodyText;
            steps.Add(step);
        }

        // Across, the steps stand side by side.
        foreach (var (index, step) in steps.Index())
            step.SceneObject.Adjust(it => it.Shaped((block, isWide) =>
            {
                Place(block, index - (steps.Count - 1) / 2f, isWide);
                ShareTextSize([.. steps.Select(static it => it.text)], InfoPopupStep.LargestText);
            }));
        infoPopupAnimationController.Initialize();
    }

    static void Place(RectTransform block, float fromMiddle, bool isWide)
    {
        block.AnchorMin = block.AnchorMax = new Vector2(0.5f);
        block.SizeDelta = block.SizeDelta with { X = isWide ? 720 : 1040 };
        block.AnchoredPosition = isWide ? new Vector2(600 * fromMiddle, 0) : new Vector2(0, -480 * fromMiddle);
    }
}

public static class InfoSteps
{
    /// <summary>A picture in its light, with the text below.</summary>
    public static Element Illustrated(string picture) => Area(
        Picture("ui/glow").Size(420, 420).At(new Vector2(0.5f), 0, 70),
        Icon(picture, 230).At(new Vector2(0.5f), 0, 70),
        WhiteText("").Out<TextLabel>(static label => label.Wrapping = true)
    ).With<InfoPopupStep>(static step => step.Setup(InfoPopupAnimationParameters.Default.StepCurve));
}

[Scene(DefaultInfoPopupController.SceneName)]
class DefaultInfoPopupScene : PopupScene<DefaultInfoPopupController>
{
    protected override Element Content(DefaultInfoPopupController popup) => Area(
            Ribbon("", size: 50).Size(760, 130).In(new(0.5f, 0.5f, 0, 810), new(0.5f, 0.5f, 0, 400))
                .Out<TextLabel>(label => popup.titleText = label),
            Area().Do(built => popup.content = built.Transform),
            WhiteText("tap_to_continue".GetLocalization(), 32, FontWeight.Bold, color: Theme.Mist)
                .Size(900, 50).In(new(0.5f, 0.5f, 0, -830), new(0.5f, 0.5f, 0, -420)))
        .Named("continue").With<InfoPopupAnimationController>(steps => popup.infoPopupAnimationController = steps)
        .Pressable(() => popup.infoPopupAnimationController.OnClick()).AsGround().OnEnter();
}

/// <summary>Where the news about Coinche leads; a news item can name a scene but give it no context.</summary>
[Scene("CoincheRulesPopup")]
sealed class CoincheRulesPopupScene : DefaultInfoPopupScene
{
    protected override Element Content(DefaultInfoPopupController popup) =>
        base.Content(popup).With<SceneBehaviourLifecycleTrigger>(trigger =>
            trigger.start.AddListener(() => popup.Show(new DefaultInfoPopupSceneContext
            {
                Title = "coinche_rules_title".GetLocalization(),
                Steps =
                [
                    new(InfoSteps.Illustrated("icons/cards"), "coinche_rules_bid".GetLocalization()),
                    new(InfoSteps.Illustrated("icons/swords"), "coinche_rules_double".GetLocalization()),
                    new(InfoSteps.Illustrated("icons/trophy"), "coinche_rules_score".GetLocalization()),
                ],
            })));
}
