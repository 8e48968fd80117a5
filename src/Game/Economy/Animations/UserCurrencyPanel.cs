namespace Harbinet.Economy;

/// <summary>A counter of the player's balance: icons land on it, and it counts along. <see cref="Counter"/> builds one.</summary>
public sealed class UserCurrencyPanel : Component
{
    const float CountingStretch = 1.5f;

    public CurrencyType currency;
    public bool buttonEnabled = true;

    /// <summary>The way to the store.</summary>
    public Button? button;

    public TextLabel value = null!;

    /// <summary>Where the icons land.</summary>
    public RectTransform icon = null!;

    CurrencyGainedAnimationsController? controller;
    long shown;

    /// <summary>A dark pill with the currency's icon and the balance, and a plus when it can be topped up.</summary>
    public static Element Counter(CurrencyType currency, Action? topUp = null) =>
        Kit.CurrencyPill(currency.IconKey(), "", topUp).Named($"{currency} counter").Do(pill => pill.AddComponent<UserCurrencyPanel>(it =>
        {
            it.currency = currency;
            it.value = pill.Find("Amount")!.GetComponent<TextLabel>()!;
            it.icon = pill.Find(Path.GetFileName(currency.IconKey()))!.RectTransform!;
            it.button = pill.GetComponentInChildren<Button>(includeInactive: true);
        }));

    /// <summary>Shows the balance, less what is still waiting to fly in. A count that is under way goes on.</summary>
    public void FillCurrency()
    {
        if (!Tweens.IsTweening(value))
            SetValue(ServiceLocator.CgaController.HeldBalance(currency) ?? GetCurrencyValue());
    }

    public long GetCurrencyValue() => Balances.Of(currency);

    public void SetValue(long amount)
    {
        shown = amount;
        value.Text = CoreEngineFormatter.FormatNumber(amount);
    }

    public void AddValue(long amount)
    {
        Log.Info($"[UserCurrencyPanel] {Name} Value: {shown} Add: {amount} New Value: {shown + amount}");
        SetValue(shown + amount);
        UpdateRegisteredPosition();
    }

    /// <summary>Makes this the counter that the next icons fly to.</summary>
    public void UpdateRegisteredPosition()
    {
        DeregisterTarget();
        if (IsActiveAndEnabled)
            RegisterTarget();
    }

    public void SetButton(bool enabled)
    {
        button?.Interactable = enabled;
        button?.SceneObject.SetActive(enabled);
    }

    protected override void OnEnable()
    {
        SetButton(buttonEnabled);
        RegisterTarget();
        FillWhenSignedIn().Forget();
    }

    protected override void OnDisable()
    {
        Tweens.Kill(value);
        DeregisterTarget();
    }

    async Task FillWhenSignedIn()
    {
        await Frames.Until(static () => Balances.Inventory is not { Initialized.IsCompleted: false }, this);
        FillCurrency();
    }

    void RegisterTarget()
    {
        controller = ServiceLocator.CgaController;
        controller.CounterEvent.Subscribe(Count);
        controller.AddTarget(currency, new CurrencyGainedAnimationTarget(icon));
    }

    void DeregisterTarget()
    {
        controller?.CounterEvent.Unsubscribe(Count);
        controller?.RemoveTarget(currency, new CurrencyGainedAnimationTarget(icon));
        controller = null;
    }

    void Count(DeltaCurrencyChangedGameEventArgs change)
    {
        if (change.CurrencyType != currency)
            return;
        Tweens.Kill(value);
        SetValue(change.OldValue);
        Tweens.To(() => shown, SetValue, change.NewValue, change.Duration * CountingStretch)
            .SetEase(Ease.OutCubic).SetDelay(change.Delay).SetTarget(value);
    }
}
