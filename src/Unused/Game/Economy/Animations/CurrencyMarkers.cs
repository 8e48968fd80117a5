namespace Harbinet.Economy;

/// <summary>While it is shown, icons of its currency land here.</summary>
public sealed class UserCurrencyTarget : Component
{
    public CurrencyType currency = CurrencyType.XP;

    protected override void OnEnable() =>
        ServiceLocator.CgaController.AddTarget(currency, new CurrencyGainedAnimationTarget(RectTransform));

    protected override void OnDisable() =>
        ServiceLocator.CgaController.RemoveTarget(currency, new CurrencyGainedAnimationTarget(RectTransform));
}

/// <summary>A source whose currency is only known once it is shown.</summary>
public sealed class DynamicCurrencySource : Component
{
    public CurrencyType? Type
    {
        get;
        set
        {
            OnDisable();
            if (value is not { } currency || !IsActiveAndEnabled)
                return;
            field = currency;
            ServiceLocator.CgaController.AddSource(currency, RectTransform);
        }
    }

    protected override void OnDisable()
    {
        if (Type is { } currency)
            ServiceLocator.CgaController.RemoveSource(currency, RectTransform);
    }
}
