using Harbinet.Home;
using Harbinet.Store.Backend;

namespace Zivazo;

/// <summary>Sells the gold or the ultra pass.</summary>
public sealed class MonthlyPassBuySceneController : PopupSceneController
{
    public const string GoldSceneName = "MonthlyPassBuyPopup", UltraSceneName = "MonthlyPassUltraBuyPopup";

    public PurchaseButtonV2 _purchaseButton = null!;
    public SceneObject boughtText = null!, confirmButtonContainer = null!;
    public TimerController timerController = null!;

    MonthlyPassChestType _type;

    static MonthlyPassDataGetter Pass => ServiceLocator.MonthlyPassDataGetter;

    public override void SetContext(ISceneContext? context)
    {
        base.SetContext(context);
        if (context is not MonthlyPassBuySceneContext sale)
            return;
        _type = sale.Type;
        var isBought = _type == MonthlyPassChestType.Paid ? Pass.PassPurchased : Pass.ExtraPassPurchased;
        boughtText.SetActive(isBought);
        confirmButtonContainer.SetActive(!isBought);
        timerController.CountDownTo(Pass.MonthEndDate);
        timerController.OnEndTimer.RemoveAllListeners();
        timerController.OnEndTimer.AddListener(LeaveOnceOnTop);
        _purchaseButton.PurchasableId = sale.PurchasableId;
    }

    public void OnPassPurchased() => Pass.Reload(() => ServiceLocator.NavigationSystem.EnqueueNavigation(
        MonthlyPassBoughtSceneController.SceneName, new MonthlyPassBoughtSceneContext(_type)), showBlackOverlay: true);

    public void OnInfoPopupClicked() => ServiceLocator.NavigationSystem.EnqueueNavigation(MonthlyPassRulesScene.SceneName);

    public sealed record MonthlyPassBuySceneContext(string PurchasableId, MonthlyPassChestType Type) : ISceneContext;
}

abstract class MonthlyPassBuyScene(string name) : PopupScene<MonthlyPassBuySceneController>
{
    const int Benefits = 3;

    protected override PopupShape? Shape => PopupShape.OfHeight(920, 250);

    protected override Element Content(MonthlyPassBuySceneController popup) => Area(
        PassLook.Ticket(name, 300),
        PaperPanel(
            PassLook.Ribbon(name, $"pass_{name}_title"),
            Column(Theme.ButtonGap, [.. Enumerable.Range(1, Benefits).Select(place => Well(
                    Icon(place switch { 1 => $"pass/ticket-{name}", 2 => "icons/hourglass", _ => "icons/crown" }, 84)
                        .At(new Vector2(0, 0.5f), 84),
                    Text($"pass_{name}_benefit_{place}".GetLocalization(), 34, align: TextAlignment.MiddleLeft, wrap: true)
                        .Fill(160, 8, 24, 8)).Layout(height: 138))])
                .Fill(Theme.PanelPadding, 320, Theme.PanelPadding, 130),
            TimerPill(340, "pass_ends_in").At(new Vector2(0.5f, 0), 0, 262).Out<TimerController>(timer => popup.timerController = timer),
            Area(SunButton("", size: Theme.MainButtonText).Named("buy").Fill().Selling(seller =>
                {
                    (popup._purchaseButton, seller.feature) = (seller, Harbinet.Analytics.Feature.MonthlyPass_Paid);
                    seller.OnPurchaseSuccess += _ => popup.OnPassPurchased();
                }, asked: () => (Sprites.Get($"pass/ticket-{name}"), $"pass_{name}_title".GetLocalization())))
                .Bottom(130, 70, 160).Do(built => popup.confirmButtonContainer = built),
            IconAndText("ui/step-done", 60, null, Text("pass_yours".GetLocalization(), 42))
                .Bottom(130, 70, 60).Do(built => popup.boughtText = built),
            RoundButton("cream", "glyphs/info", popup.OnInfoPopupClicked, 78).Named("rules").At(new Vector2(0, 0), 84, 134),
            RoundButton("coral", "glyphs/close", popup.Close, 92).At(Vector2.One, -20, -12).Named("close")));
}

[Scene(MonthlyPassBuySceneController.GoldSceneName)]
sealed class MonthlyPassGoldBuyScene() : MonthlyPassBuyScene("gold");

[Scene(MonthlyPassBuySceneController.UltraSceneName)]
sealed class MonthlyPassUltraBuyScene() : MonthlyPassBuyScene("ultra");

/// <summary>Thanks for a pass. It stays for a moment, then leads to the chests that the pass has opened.</summary>
public sealed class MonthlyPassBoughtSceneController : PopupSceneController
{
    public const string SceneName = "MonthlyPassBoughtPopup";

    const double LeastSeconds = 4;

    public SceneObject goldHeader = null!, extraHeader = null!, explanationText = null!, onwards = null!;
    public TextLabel text = null!;

    bool canGoBack;

    public MonthlyPassBoughtSceneController() => backBehaviour = BackBehaviour.Custom;

    public override void SetContext(ISceneContext? context)
    {
        base.SetContext(context);
        if (context is not MonthlyPassBoughtSceneContext bought)
            return;
        goldHeader.SetActive(bought.passChestType == MonthlyPassChestType.Paid);
        extraHeader.SetActive(bought.passChestType == MonthlyPassChestType.Extra);
        explanationText.SetActive(bought.passChestType == MonthlyPassChestType.Extra);
        // Paid over the month's end, it counts for the month that waits behind the old one's chests.
        var pass = ServiceLocator.MonthlyPassDataGetter;
        var isOpen = bought.passChestType == MonthlyPassChestType.Paid ? pass.PassPurchased : pass.ExtraPassPurchased;
        if (pass.MonthHasEnded && !isOpen)
            text.Text = "pass_bought_next_month".GetLocalization();
    }

    public override BackButtonData GetBackCustomData() =>
        canGoBack
            ? new(BackBehaviour.Redirect, MonthlyPassSceneController.SceneName)
            : new(BackBehaviour.Blocked, HomePanelController.SceneName);

    protected override void OnStart() => AllowToLeave().Forget();

    async Task AllowToLeave()
    {
        await Frames.Delay(LeastSeconds, this);
        canGoBack = true;
        onwards.SetActive(true);
    }
}

public sealed record MonthlyPassBoughtSceneContext(MonthlyPassChestType passChestType) : ISceneContext;

[Scene(MonthlyPassBoughtSceneController.SceneName)]
sealed class MonthlyPassBoughtScene : PopupScene<MonthlyPassBoughtSceneController>
{
    protected override PopupShape? Shape => PopupShape.OfHeight(640, 250);

    protected override Element Content(MonthlyPassBoughtSceneController popup) => Area(
        Area(PassLook.Ticket("gold", 330)).Do(built => popup.goldHeader = built),
        Area(PassLook.Ticket("ultra", 330)).Hidden().Do(built => popup.extraHeader = built),
        PaperPanel(
            PassLook.Ribbon("gold", "pass_bought_title"),
            Text("pass_bought_text".GetLocalization(), 40, wrap: true).Top(150, 120, 80).Named("bought")
                .Out<TextLabel>(label => popup.text = label),
            Text("pass_bought_ultra".GetLocalization(), 34, Theme.Muted, wrap: true)
                .Top(110, 270, 80).Do(built => popup.explanationText = built),
            SunButton("pass_to_the_chests".GetLocalization(), popup.Close).Named("to-the-chests")
                .Bottom(126, 60, 160).Hidden().Do(built => popup.onwards = built)),
        Area().With<Confetti>().Out<Confetti>(static confetti => confetti.Burst(40)));
}

/// <summary>What the popups of the pass share.</summary>
static class PassLook
{
    /// <summary>A track's ticket on rays, above the paper.</summary>
    public static Element Ticket(string track, float height) => Area(
        Picture("ui/rays", Color.White.WithAlpha(0.6f)).Size(860, 860).At(new Vector2(0.5f, 1), 0, 130),
        Icon($"pass/ticket-{track}", height).At(new Vector2(0.5f, 1), 0, 130));

    public static Element Ribbon(string track, string titleKey)
    {
        var (ribbon, ink) = track switch
        {
            "gold" => ("ui/ribbon-gold", Theme.OnSun),
            "ultra" => ("ui/ribbon-rainbow", Color.White),
            _ => ("ui/ribbon-coral", Color.White),
        };
        return Picture(ribbon).Size(740, 130).At(new Vector2(0.5f, 1), 0, 4).Named("title")
            .Containing(Text(titleKey.GetLocalization(), 50, ink, FontWeight.ExtraBold).Fill(120, 22, 120, 0));
    }
}
