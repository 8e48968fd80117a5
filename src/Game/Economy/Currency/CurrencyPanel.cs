namespace Harbinet.Economy;

/// <summary>Shows a fixed amount with its icon. The player's own balance is shown by <see cref="UserCurrencyPanel"/>.</summary>
public sealed class CurrencyPanel : Component
{
    public bool HQ;
    public Image? icon;
    public Image[] extraIcons = [];
    public TextLabel? value;
    public TextLabel? valueRichText;

    Currency currency = new();

    public Currency Currency
    {
        get => currency;
        set
        {
            if (currency == value)
                return;
            currency = value;
            if (IsActiveAndEnabled)
                Redraw();
        }
    }

    protected override void OnEnable() => Redraw();

    void Redraw()
    {
        var sprite = ServiceLocator.Graphics.GetCurrencyIcon(currency.type, HQ);
        icon?.Sprite = sprite;
        if (currency.type != CurrencyType.Tickets)
            icon?.Color = Color.White;
        foreach (var extra in extraIcons)
            extra.Sprite = sprite;
        var amount = CoreEngineFormatter.FormatNumber(currency.value);
        value?.Text = amount;
        valueRichText?.Text = amount;
    }
}
