using Harbinet.Home;
using Harbinet.TowerClubWar.Server;

namespace Harbinet.ClubWarTower;

public sealed class TowerClubWarShieldSceneController : PopupSceneController
{
    public const string SceneName = "TowerClubWarShieldPopup";

    /// <summary>Leads to what explains the shields.</summary>
    public LoadSceneButton loadSceneButton = null!;

    public TowerClubWarShieldPopupController controller = null!;

    public override void SetContext(ISceneContext? context)
    {
        base.SetContext(context);
        if (context is not TowerClubWarShieldSceneContext shields)
            return;
        controller.Init(shields.DataModel);
        LeaveAt(shields.DataModel.WarEndBattlesDate);
        if (shields.ShowInfoPopup)
            loadSceneButton.EnqueueLoadScene();
    }
}

/// <summary>The stack of shields stands above the ribbon, and its price is the button.</summary>
[Scene(TowerClubWarShieldSceneController.SceneName)]
sealed class TowerClubWarShieldScene : PopupScene<TowerClubWarShieldSceneController>
{
    static readonly Vector2 Top = new(0.5f, 1);

    protected override PopupShape? Shape => new(new Vector2(860, 720), 250);

    protected override Element Content(TowerClubWarShieldSceneController popup) => Driven<TowerClubWarShieldPopupController>(offer =>
    {
        // The question lies over the whole window.
        (popup.controller, offer.dialogs) = (offer, popup.Transform);
        return Area(
            Picture("ui/glow").Size(640, 640).At(Top, 0, 110).Do(built => offer.shine = built),
            Icon("war/shields-offer", 330).At(Top, 0, 130),
            PopupPanel("cw_shield_title".GetLocalization(), popup.Close, false,
                RoundButton("cream", "glyphs/info", size: 84).At(new Vector2(0, 1), 68, -126).Named("about shields")
                    .With<LoadSceneButton>(button =>
                        (popup.loadSceneButton, button.sceneName) = (button, TowerClubWarShieldsInfoScene.SceneName)),
                Area(
                    Row(18,
                        Struck(54, text => offer.baseAmountText = text),
                        Icon("icons/war-shield", 96),
                        Text("", 92, weight: FontWeight.ExtraBold).Out<TextLabel>(text => offer.shieldAmountText = text)).Top(120, 92, 60),
                    Text("", 32, Theme.Muted, wrap: true).Top(92, 222, 60).Out<TextLabel>(text => offer.fixedSubtitleText = text),
                    Well(
                        Icon("glyphs/lock", 44, Theme.Muted).At(new Vector2(0, 0.5f), 52).Do(built => offer.lockOverlay = built),
                        Text("", 32, weight: FontWeight.ExtraBold, wrap: true).Fill(84, 8, 84, 8)
                            .Out<TextLabel>(text => offer.subtitleText = text)
                    ).Top(120, 336, 48),
                    Struck(34, text => offer.baseCostText = text).Bottom(44, 184, 60),
                    SunButton("", offer.OnBuyButtonPressed, size: Theme.MainButtonText).Bottom(122, 54, 48).Named("buy shields")
                        .OnlyByClick().Out<Button>(button => offer.buyButton = button).Out<TextLabel>(text => offer.buyButtonText = text)
                ).Do(built => offer.openMarketPanel = built),
                Area(
                    Text("cw_shield_closed".GetLocalization(), 40, weight: FontWeight.ExtraBold, wrap: true).Top(130, 130, 80),
                    Text("cw_shield_next".GetLocalization(), 32, Theme.Muted, wrap: true).Top(90, 290, 80),
                    TimerPill(320).At(Top, 0, -430).Out<TimerController>(timer => offer.nextBuyTimer = timer)
                ).Hidden().Do(built => offer.closedMarketPanel = built)));
    });

    /// <summary>What it was without the special offer.</summary>
    static Element Struck(float size, Action<TextLabel> take) =>
        Text("", size, Theme.Muted).Out(take).Containing(Picture("store/strike").Size(120, 20).Turned(6).At(new Vector2(0.5f)));
}

/// <summary>Comes by itself the first time that shields can be bought.</summary>
[Scene(SceneName)]
sealed class TowerClubWarShieldsInfoScene : DefaultInfoPopupScene
{
    public const string SceneName = "TowerClubWarShieldsInfoPopup";

    protected override Element Content(DefaultInfoPopupController popup) =>
        base.Content(popup).With<SceneBehaviourLifecycleTrigger>(trigger =>
            trigger.start.AddListener(() => popup.Show(new DefaultInfoPopupSceneContext
            {
                Title = "cw_shield_title".GetLocalization(),
                Steps =
                [
                    new(InfoSteps.Illustrated("war/shields-offer"), "cw_shield_info_1".GetLocalization()),
                    new(InfoSteps.Illustrated("war/shield-us"), "cw_shield_info_2".GetLocalization()),
                    new(InfoSteps.Illustrated("war/shield-burst"), "cw_shield_info_3".GetLocalization()),
                ],
            })));
}
