using Harbinet.IAP;

namespace Harbinet.Billing;

/// <summary>The last question before a test purchase. It asks for no payment data, and lies above the blocking overlay.</summary>
public static class PurchaseSheet
{
    public const string Name = "PurchaseSheet";

    /// <summary>Between the overlay and the toasts.</summary>
    const int Order = 9050;

    /// <summary>Exactly one of the two is called.</summary>
    public static void Open(ProductMetadata product, Action confirmed, Action cancelled)
    {
        var layer = ScreenScene.BuildCanvas(Name, Order, Area());
        layer.GetComponent<Canvas>()!.SortingLayerName = SharedParts.TopLayer;
        DontDestroyOnLoadManager.DontDestroyOnLoad(layer);

        Popup sheet = null!;
        var content = Sheet(product, () => End(confirmed), () => End(cancelled));
        sheet = Popup.Open(layer.Transform, "Sheet", new Vector2(860, 640), content, () => End(cancelled), isCalm: false);
        // The overlay keeps the keyboard to itself otherwise.
        EventSystem.SetSelected(layer.Find("cancel"));

        void End(Action outcome)
        {
            if (!sheet.IsOpen)
                return;
            sheet.Close();
            layer.GetComponent<Canvas>()!.CheckAndDestroy(layer, delay: 0.3f);
            outcome();
        }
    }

    static Element Sheet(ProductMetadata product, Action confirm, Action cancel) =>
        PopupPanel("billing_title".GetLocalization(), null, defeat: true,
            Well(
                Text(product.LocalizedTitle.GetLocalization(), 44, weight: FontWeight.ExtraBold).Top(70, 26, 24),
                Text(product.FormatProductPrice(), 64, Theme.Teal, FontWeight.ExtraBold).Bottom(90, 24, 24)
            ).Top(220, 108, Theme.PanelPadding),
            Text("billing_no_money".GetLocalization(), 32, Theme.Muted, wrap: true).Top(100, 346, 60),
            WideRow(Theme.ButtonGap,
                CreamButton("billing_cancel".GetLocalization(), cancel).Named("cancel").Layout(flexibleWidth: 2),
                SunButton("billing_confirm".GetLocalization(), confirm).OnlyByClick().Named("confirm").Layout(flexibleWidth: 3)
            ).Bottom(120, 48, Theme.PanelPadding));
}
