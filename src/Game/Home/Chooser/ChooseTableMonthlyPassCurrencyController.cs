namespace Harbinet.Home;

/// <summary>The player's monthly coins and how long they last; it slides in beside a monthly table.</summary>
public sealed class ChooseTableMonthlyPassCurrencyController : Component
{
    public RectTransform currencyContainer = null!;
    public CanvasGroup canvasGroup = null!;
    public TextLabel amountText = null!;
    public TimerController timerController = null!;
    public TextLabel timerText = null!;
    public Ease easing = Ease.OutCubic;
    public float onX;
    public float offX = -320;
    public float animationTime = 0.3f;

    DivisionMaterial _previousMaterial = DivisionMaterial.Default;

    public static Element Build() =>
        Area().Size(250, 110).Named("monthly-coins").With<ChooseTableMonthlyPassCurrencyController>(static it =>
            it.currencyContainer = Area(
                    CurrencyPill("icons/monthly-coin", "").At(new Vector2(0.5f, 1), 0, -34).Out<TextLabel>(label => it.amountText = label),
                    WhiteText("", Theme.LabelText, color: Theme.Sun).Bottom(36).Out<TextLabel>(label => it.timerText = label))
                .With<TimerController>().Out<TimerController>(timer => it.timerController = timer)
                .With<CanvasGroup>(group => (it.canvasGroup, group.Alpha) = (group, 0))(it.Transform).RectTransform!);

    static MonthlyPassDataGetter Pass => ServiceLocator.MonthlyPassDataGetter;

    protected override void OnEnable()
    {
        Pass.DataReceivedEvent += Show;
        ListenWhileEnabled(ServiceLocator.ChooserEvents.ChooseTableCenteredEvent, OnTableCentered);
        ListenWhileEnabled(timerController.OnEndTimer, Renew);
        Renew();
    }

    protected override void OnDisable() => Pass.DataReceivedEvent -= Show;

    /// <summary>The coins of a month that is over pay for nothing any more. The pass's data take them away.</summary>
    void Renew()
    {
        Show();
        Pass.Renewal.FetchIfDue(static () => { });
    }

    void Show()
    {
        var coins = ServiceLocator.RuzuraDeze?.MonthlyCoins ?? 0;
        amountText.Text = CoreEngineFormatter.FormatNumber(coins);
        timerText.SceneObject.SetActive(coins > 0 && Pass.MonthEndDate > ServiceLocator.NowProvider.UtcNow);
        if (timerText.SceneObject.ActiveSelf)
        {
            timerController.Initialize(Pass.MonthEndDate, reset: true);
            timerController.StartTimer(timerText);
        }
    }

    void OnTableCentered(SceneObject card)
    {
        if (card.GetComponent<ChooseTableButtonController>()?.Table.DivisionMaterial is not { } material || material == _previousMaterial)
            return;
        if (material == DivisionMaterial.MonthlyPass)
            Move(offX, onX, 1);
        else if (_previousMaterial == DivisionMaterial.MonthlyPass)
            Move(onX, offX, 0);
        _previousMaterial = material;
    }

    void Move(float from, float to, float alpha)
    {
        Tweens.Kill(currencyContainer);
        currencyContainer.AnchoredPosition = currencyContainer.AnchoredPosition with { X = from };
        currencyContainer.TweenAnchorPositionX(to, animationTime).SetEase(easing);
        canvasGroup.TweenFade(alpha, animationTime).SetTarget(currencyContainer);
    }
}
