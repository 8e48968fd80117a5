using BalloonSystem;
using Harbinet.Home;
using static Zivazo.TagMultiplierExtensions;

namespace Zivazo;

[Scene(SceneName)]
sealed class ChooseMultiplierPopupScene : PopupScene<ChooseMultiplierPopupSceneController>
{
    public const string SceneName = "ChooseMultiplierPopup";

    protected override PopupShape? Shape => new(new Vector2(ScreenShape.IsLandscape ? 1240 : 972, 800));

    protected override Element Content(ChooseMultiplierPopupSceneController popup) =>
        PopupPanel("multiplier_title".GetLocalization(), popup.Close, false,
            Row(20,
                Area(MultiplierTagController.Build<MultiplierAnimatedTagController>().At(new Vector2(0.5f))
                    .Out<MultiplierAnimatedTagController>(built => popup.multiplierTag = built)).Layout(96, 64).Scaled(0.76f),
                Text("multiplier_hint".GetLocalization(), 32, Theme.Muted),
                Row(8).Do(built => popup.gridTransform = built.Transform)).Top(64, 98, 60),
            WideRow(Theme.ButtonGap,
                [.. Enum.GetValues<MultiplierType>()
                    .Select(type => MultiplierButtonController.Build(type).Out<MultiplierButtonController>(popup.controllers.Add))])
                .Bottom(550, 56, Theme.PanelPadding));
}

/// <summary>Lets the player raise the stake of the next match.</summary>
public sealed class ChooseMultiplierPopupSceneController : PopupSceneController
{
    public readonly List<MultiplierButtonController> controllers = [];
    public MultiplierAnimatedTagController multiplierTag = null!;
    public Transform gridTransform = null!;

    public override void SetContext(ISceneContext? context)
    {
        base.SetContext(context);
        if (context is not ChooseMultiplierSceneContext { CurrentTable: var table } choice
            || !MultiplierFeatureBlocker.IsMultiplierEnabled(table))
        {
            Close();
            return;
        }

        var stakes = table.TableMultipliers;
        multiplierTag.FillAndAnimate(stakes[1], stakes[2], TagSize.Medium, TagPosition.Left, showPrizeText: false, shouldAnimate: true);
        foreach (var (button, multiplier) in controllers.Zip(stakes))
            button.Fill(table, multiplier,
                chosen => choice.OnMultiplierChosen?.Invoke(
                    table, new(isChooseTableMatch: true) { GameTable = table, selectedMultiplier = chosen }));
        gridTransform.Clear();
        foreach (var running in (SceneObject.GetComponentsCrossScene<BaseSpecialEvent>(HomePanelController.SceneName) ?? [])
            .Where(it => it.IsAvailable && it.IsPlayable && it.GetSpecialRewardForTable(table) is not null))
            if (running.GetChooseTableMultiplyIconData() is { Sprite: not null } icon)
                Icon("icons/gift", 64).With<ChooseMultiplierIconPrizeController>(it => it.Initialize(icon))(gridTransform);
    }
}

/// <summary>An event whose reward the stake multiplies too; a tap tells which.</summary>
public sealed class ChooseMultiplierIconPrizeController : Component
{
    ChooseTableMultiplyIconData icon = null!;

    public void Initialize(ChooseTableMultiplyIconData data)
    {
        icon = data;
        var image = GetComponent<Image>()!;
        (image.Sprite, image.RaycastTarget) = (data.Sprite, true);
        SceneObject.AddComponent<Button>().OnClick.AddListener(OnPrizeIconClicked);
        SceneObject.AddComponent<UIAudioButton>();
    }

    public void OnPrizeIconClicked() =>
        BalloonManager.Show(new(Transform, icon.IconNameKey.GetLocalization()) { Offset = icon.Offset, Orientation = icon.Orientation });
}
