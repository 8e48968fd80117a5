using System.Globalization;
using Harbinet.Economy;
using R3;

namespace Harbinet.Ads;

/// <summary>The Television's two count-downs: to the end of the cooldown, which the device remembers, and to the day's reset.</summary>
public sealed class TelevisionTimeModel : Component
{
    static readonly DateTime Never = new(2020, 1, 1, 0, 0, 0, DateTimeKind.Utc);

    readonly Subject<Unit> cooldownChanges = new(), resets = new();
    readonly ReactiveProperty<string> cooldownText = new(""), resetText = new("");
    TimerController cooldownTimer = null!, resetTimer = null!;
    IDisposable? followingPauses, followingResets;

    /// <summary>A cooldown has begun or ended.</summary>
    public Observable<Unit> CooldownChanged => cooldownChanges;

    /// <summary>The server has begun a new day.</summary>
    public Observable<Unit> ResetTimerEnded => resets;

    public Observable<string> CooldownTimer => cooldownText;

    public Observable<string> ResetTimer => resetText;

    /// <summary>This device has seen one, or the server tells of those on others.</summary>
    public bool IsCooldownKnown =>
        Preferences.HasKey(cooldownEndDateKey)
        || Services.GetIfExists<ISorvelUserdata>()?.GetData([TelevisionPurchasables.PauseEnd]).Count > 0;

    static string cooldownEndDateKey => ServiceLocator.UserId + " [TELEVISION] CoolDown date";

    public static string Format(TimeSpan time) => time.ToTimerFormat(TimeFormatType.Auto4Letters);

    /// <summary>The end of the latest pause, also of one that began on another device: the server tells of it.</summary>
    public DateTime GetCooldownEndDate() =>
        ((string?[])[Preferences.GetString(cooldownEndDateKey),
            Services.GetIfExists<ISorvelUserdata>()?.GetDataValue(TelevisionPurchasables.PauseEnd)])
            .Max(static date =>
                DateTime.TryParse(date, CultureInfo.InvariantCulture, DateTimeStyles.AdjustToUniversal, out var end) ? end : Never);

    public void SetCooldown(DateTime end)
    {
        Preferences.SetString(cooldownEndDateKey, end.ToIsoString());
        StartCooldownTimer();
    }

    protected override void OnWakeUp()
    {
        (cooldownTimer, resetTimer) = (Timer(cooldownText), Timer(resetText));
        cooldownTimer.OnStartTimer.AddListener(() => cooldownChanges.OnNext(default));
        cooldownTimer.OnEndTimer.AddListener(() => TellWhenOver().Forget());
    }

    protected override void OnEnable()
    {
        StartCooldownTimer();
        // The player may have gone on elsewhere while this device slept.
        followingPauses = ServicesUtility.ObserveGet<ISorvelUserdata>()
            .SelectMany(static data => data.ObserveUserdataValueUpdated(static it => it.GetDataValue(TelevisionPurchasables.PauseEnd)))
            .DistinctUntilChanged().Subscribe(_ => StartCooldownTimer());
        // A date after the first one means that the server has carried the reset out, so what it lists now is the new day's.
        followingResets = ServiceLocator.CurrencyResetHandler.ObserveCurrencyReset(TelevisionPurchasables.Progress)
            .DistinctUntilChanged().Index().Subscribe(reset =>
            {
                resetTimer.Initialize(reset.Item, reset: false);
                resetTimer.StartTimer();
                if (reset.Index > 0)
                    resets.OnNext(default);
            });
    }

    protected override void OnDisable()
    {
        followingPauses?.Dispose();
        followingResets?.Dispose();
    }

    TimerController Timer(ReactiveProperty<string> text) => SceneObject.AddComponent<TimerController>(timer =>
        timer.OnSecondChanged += (_, _) => text.Value = Format(TimeSpan.FromSeconds((int)timer.TotalSeconds)));

    void StartCooldownTimer()
    {
        cooldownTimer.Initialize(GetCooldownEndDate(), reset: false);
        cooldownTimer.StartTimer();
    }

    // The last instant still belongs to the cooldown.
    async Task TellWhenOver()
    {
        var end = GetCooldownEndDate();
        await Frames.Until(() => ServiceLocator.NowProvider.UtcNow > end, this);
        cooldownChanges.OnNext(default);
    }
}
