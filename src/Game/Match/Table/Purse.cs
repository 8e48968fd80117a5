using Harbinet.Economy;
using R3;
using static Harbinet.FoundationEngine.CoreEngineFormatter;

namespace ZivazoV2;

/// <summary>Beside the local player while the first cards are dealt: what the entry leaves of each balance.</summary>
public sealed class Purse : WindowFollower
{
    const float Height = 74;
    const float ShownTime = 2.2f;

    IDisposable? payment;

    public TableView Table { get; set; } = null!;

    /// <summary>Shows the payment when it comes; null no longer waits for it.</summary>
    public void Watch(Observable<InventoryService.InventoryUpdate>? payment)
    {
        this.payment?.Dispose();
        this.payment = payment?.Subscribe(Show);
    }

    protected override void OnDestroy() => payment?.Dispose();

    public override void FindPlace() => RectTransform.AnchoredPosition = Table.Layout.Seat(PlayerID.Bottom) + new Vector2(-100, 146);

    void Show(InventoryService.InventoryUpdate paid)
    {
        var pills = paid.currencies.Where(balance => balance.Value < paid.oldCurrencies[balance.Key])
            .SelectMany(balance => Consts.CurrencyIdToCurrencyType.Where(currency => currency.Key == "currency." + balance.Key)
                .Select(currency => Pill(currency.Value.IconKey(), paid.oldCurrencies[balance.Key], balance.Value)))
            .ToArray();
        if (pills.Length == 0)
            return;
        FindPlace();
        var shown = Column(8, pills).Size(250, pills.Length * Height).At(new Vector2(0.5f), pivot: Vector2.Zero).Named("purse")(Transform);
        StartRoutine(Announcer.ShowBriefly(shown, ShownTime));
    }

    static Element Pill(string icon, long before, long after) => CurrencyPill(icon, FormatNumber(before)).Layout(height: Height - 8)
        .Out<TextLabel>(label => label.TweenNumber(before, after, 0.8, FormatNumber).SetDelay(0.7));
}
