using Harbinet.Home;

namespace Harbinet.Events;

/// <summary>The magnet by which victories at the monthly tables donate to the club's horse by themselves.</summary>
public sealed class DonationMagnetBooster : ChooseTableBooster
{
    const string EndDate = "ingredientsAutoDonationEndDate";

    /// <summary>Shown at tables where the magnet does nothing.</summary>
    public SceneObject disabledIcon = null!;

    public SceneObject enabledIcon = null!;
    public TimerController timerController = null!;

    DateTime? endDate;

    public bool IsLastTableMonthlyPass { get; set; }

    /// <summary>Where its balloon stands.</summary>
    public Transform Socket => balloonPosition;

    public bool IsActive =>
        (endDate ??= Services.Get<ISorvelUserdata>().GetDataValue<string>(EndDate).ToDateTime()) > ServiceLocator.NowProvider.UtcNow;

    public static Element Build() => Build<DonationMagnetBooster>("icons/donation-magnet", "booster_donation_magnet", static it =>
    {
        it.enabledIcon = it.boosterImage.SceneObject;
        it.Face.Build(Icon("icons/donation-magnet", 92, Color.White.WithAlpha(0.5f))
            .At(new Vector2(0.5f), 0, 18).Do(built => it.disabledIcon = built));
        var pill = it.Face.SceneObject.Find("pill-dark")!.Transform;
        pill.SetAsLastSibling();
        it.timerController = pill.SceneObject.AddComponent<TimerController>(static timer =>
            timer.timeFormat = TimeFormatType.Adaptive4Numbers);
    });

    public override void UpdateGraphics()
    {
        IsShown = IsActive;
        disabledIcon.SetActive(!IsLastTableMonthlyPass);
        enabledIcon.SetActive(IsLastTableMonthlyPass);
        glow.SetActive(IsLastTableMonthlyPass);
        if (!IsActive)
            return;
        timerController.Initialize(endDate!.Value, reset: true);
        timerController.StartTimer(incrementText);
    }

    protected override void OnEnable() => ListenWhileEnabled(ServiceLocator.ChooserEvents.ChooseTableCenteredEvent, OnTableCentered);

    void OnTableCentered(SceneObject card)
    {
        IsLastTableMonthlyPass =
            card.GetComponent<ChooseTableButtonController>()?.CurrentTable?.DivisionMaterial == DivisionMaterial.MonthlyPass;
        UpdateGraphics();
    }
}
