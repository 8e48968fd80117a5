using System.Globalization;
using Harbinet.Sorvel.Purchasing;
using Harbinet.Store.Backend;

namespace Harbinet.Restaurant;

/// <summary>Sells the doubled pantry, and shows how much then fits in.</summary>
public sealed class ExpandPantryPopup : Component
{
    const double animationTime = 0.8;
    const string mainTextKey = "fp_pantry_popup_text", subTextKey = "fp_pantry_popup_subtext";

    static readonly PopupShape Shape = new(new Vector2(860, 980));

    TextLabel? pantrySizeText;
    /// <summary>Over the whole window, and not only over the paper from which it opens.</summary>
    public Transform layer = null!;

    Popup? popup;
    Action? OnExpandPurchased;

    public bool IsOpen => popup is { IsOpen: true };

    static FoodPalaceManager Palace => ServiceLocator.FoodPalaceManager;

    static PantryPowerup Powerup => ServiceLocator.MainConfig.foodPalace.PantryPowerup;

    public void Initialize(Action onExpandPurchased)
    {
        OnExpandPurchased = onExpandPurchased;
        var end = ServiceLocator.NowProvider.LocalNow.AddDays(Powerup.days).ToString("dd/MM/yyyy", CultureInfo.InvariantCulture);
        popup = Popup.Open(layer, "double the pantry", () => Shape, PopupPanel(
            "fp_pantry_expansion".GetLocalization(), FakeNavigateBack, false,
            Icon("notices/pantry-double", 360).At(new Vector2(0.5f, 1), 0, -290),
            Text($"{mainTextKey.GetLocalization(Powerup.days)}, {subTextKey.GetLocalization(end)}", 32, Theme.Muted, wrap: true)
                .Top(90, 490, 60),
            Text("", 66, weight: FontWeight.ExtraBold).Top(100, 610, 60).Out<TextLabel>(label => pantrySizeText = label),
            SunButton("", size: Theme.MainButtonText).Named("buy").Bottom(126, 56, 120).Selling(seller =>
            {
                seller.purchasableId = Powerup.vgIAP;
                seller.OnPurchaseSuccess += OnExpansionPurchased;
            })), FakeNavigateBack);
        Show($"{Palace.ConfigPantrySize}");
        StartAnimation();
    }

    public void OnExpansionPurchased(TransactionResult result)
    {
        FakeNavigateBack();
        ServiceLocator.InterFloorStateChanged.RaiseEvent(InterFloorStateChanged.PantryChanged);
        OnExpandPurchased?.Invoke();
    }

    public void FakeNavigateBack() => popup?.Close();

    void StartAnimation()
    {
        var size = Palace.ConfigPantrySize;
        new Sequence().AppendInterval(0.4)
            .Append(
                Tweens.To(static () => 0f, share => Show(CoreEngineFormatter.FormatNumber((long)(size * (1 + share)))), 1f, animationTime))
            .Append(Tweens.To(static () => 0f,
                turn => Show($"<size={100 + MathF.Round(20 * MathF.Sin(turn * MathF.PI))}%>{size * 2}</size>"), 1f, 1))
            .OnComplete(() => Show(CoreEngineFormatter.FormatNumber(size * 2)))
            .SetTarget(pantrySizeText!);
    }

    void Show(string size) => pantrySizeText?.Text = $"{CoreEngineFormatter.FormatNumber(Palace.TotalIngredients())} / {size}";
}
