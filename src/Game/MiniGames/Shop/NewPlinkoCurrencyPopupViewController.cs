using Harbinet.Sorvel.Purchasing;
using Harbinet.Store.Backend;

namespace Harbinet.MiniGames;

/// <summary>
/// Sells what an event is played with. After a purchase it goes back to the event's screen, which hears how much was bought.
/// </summary>
public sealed class NewPlinkoCurrencyPopupViewController : PopupSceneController
{
    public const string SceneName = "NewPlinkoBuyCurrencyPopup";

    public Transform cellSectionContainer = null!, customTemplateSocket = null!;
    public Element cellSectionTemplate = NewPlinkoBallCellSectionController.Build();
    public Element videoCellSectionTemplate = NewPlinkoBallVideoCellSectionController.Build();
    public TextLabel titleText = null!, bodyText = null!, footerText = null!, timerDescriptionText = null!, timerText = null!;
    public TimerController timerController = null!;
    public SceneObject timerContainer = null!;

    static INavigationSystem NavigationSystem => ServiceLocator.NavigationSystem;

    public override void SetContext(ISceneContext? sceneContext)
    {
        base.SetContext(sceneContext);
        if (sceneContext is not CurrencyPopupViewContext context)
        {
            ExceptionHandler.HandleException(new ArgumentException($"Got wrong context of type: {sceneContext?.GetType().FullName}"));
            NavigationSystem.EnqueueNavigationBack();
            return;
        }

        FillPurchasables(context);
        titleText.Text = context.LocalizedTitle ?? "";
        Say(bodyText, context.LocalizedBody, context.BodySpriteAsset);
        Say(footerText, context.LocalizedFooter, context.FooterSpriteAsset);
        CountDown(context);
        customTemplateSocket.Clear();
        context.CustomTemplate?.Invoke(customTemplateSocket);
        GetComponentInChildren<PopupFrame>()?.FindPlace();
    }

    public void FillPurchasables(CurrencyPopupViewContext context)
    {
        cellSectionContainer.Clear();
        var (paid, video) = (context.OverrideCellSectionTemplate ?? cellSectionTemplate,
            context.OverrideVideoCellSectionTemplate ?? videoCellSectionTemplate);
        var offers = context.PurchasableAndSpriteArray;
        foreach (var (place, (purchasable, content)) in offers.Index())
        {
            var template = purchasable.Costs is [var cost, ..] && cost.IsVideo() ? video : paid;
            var card = template.Cell(place, 2, (offers.Length + 1) / 2, Theme.ButtonGap)(cellSectionContainer);
            // Nothing stands beside the last of an odd number, so it takes the whole width.
            if (place % 2 == 0 && place == offers.Length - 1)
                (card.RectTransform!.AnchorMax, card.RectTransform.OffsetMax) =
                    (card.RectTransform.AnchorMax with { X = 1 }, card.RectTransform.OffsetMax with { X = 0 });
            var cell = card
                .GetComponentInChildren<NewPlinkoBallCellSectionController>(includeInactive: true)!;
            cell.InitializeCell(purchasable, content, result =>
            {
                OnPurchaseSuccess(result, context.AfterPurchaseNavigationSceneName);
                context.OnPurchaseSuccess?.Invoke(purchasable, result);
            }, context.Feature);
            cell.IsFeatured = place > 0 && place == offers.Length - 1;
        }
    }

    public void OnPurchaseSuccess(TransactionResult transactionResult, string? sceneName)
    {
        var bought = transactionResult.rewards.AggregateAmounts().FirstOrDefault()?.amount ?? 0;
        Log.Info($"[PLINKO] Purchased ball {bought}");
        if (!string.IsNullOrEmpty(sceneName))
            NavigationSystem.EnqueueNavigation(sceneName, new NewPlinkoPanelSceneContext { PurchasedBall = (int)bought });
    }

    static void Say(TextLabel label, string? text, TextSpriteSheet? icons)
    {
        label.SceneObject.SetActive(!string.IsNullOrEmpty(text));
        label.SpriteAsset = icons ?? label.SpriteAsset;
        label.Text = text ?? "";
    }

    void CountDown(CurrencyPopupViewContext context)
    {
        var isAhead = ServiceLocator.NowProvider.UtcNow < context.EventExpirationDate;
        timerContainer.SetActive(isAhead);
        if (!isAhead)
            return;
        timerDescriptionText.Text = context.CustomExpirationDateLocalization ?? "event_end_in".GetLocalization();
        timerController.OnEndTimer.RemoveAllListeners();
        timerController.OnEndTimer.AddListener(LeaveOnceOnTop);
        timerController.Initialize(context.EventExpirationDate, reset: true);
        timerController.StartTimer(timerText);
    }
}
