using R3;

namespace Zivazo;

/// <summary>
/// A count-down that several screens can follow. Time stands still for its followers while it is paused. It lives until
/// it is disposed.
/// </summary>
public sealed class ObservableTimer : IDisposable
{
    readonly ReactiveProperty<DateTime> _expiration = new(DateTime.MinValue);
    readonly ReactiveProperty<bool> _paused = new(false);
    readonly ConnectableObservable<Unit> ticks;
    readonly IDisposable pauses;
    readonly ITimeProvider? timeProvider;
    IDisposable? connection;

    /// <param name="ticRate">Seconds between the moments at which the time left is looked at.</param>
    /// <param name="ticEveryFrame">Looks in each frame instead.</param>
    /// <param name="timeProvider">The clock; the device's by default.</param>
    public ObservableTimer(float ticRate = 1, bool ticEveryFrame = false, ITimeProvider? timeProvider = null)
    {
        this.timeProvider = timeProvider;
        ticks = (ticEveryFrame ? Observable.EveryUpdate() : Observable.Interval(TimeSpan.FromSeconds(ticRate))).Publish();
        pauses = _paused.Subscribe(this, static (paused, timer) =>
        {
            timer.connection?.Dispose();
            timer.connection = paused ? null : timer.ticks.Connect();
        });
    }

    /// <summary>The time left, never below zero.</summary>
    public Observable<TimeSpan> Tic => ticks.Prepend(Unit.Default)
        .CombineLatest(ExpirationChanged, _paused, (_, expiration, _) => TimeUntil(expiration))
        .DistinctUntilChanged();

    /// <summary>Each time the time is up.</summary>
    public Observable<Unit> Expired => Tic.Where(static left => left == TimeSpan.Zero).AsUnitObservable();

    public Observable<DateTime> ExpirationChanged => _expiration.Where(static expiration => expiration != DateTime.MinValue);

    public Observable<bool> Running => _expiration.CombineLatest(_paused, (expiration, paused) => expiration > UtcNow && !paused)
        .Merge(Expired.Select(static _ => false))
        .DistinctUntilChanged();

    public ReadOnlyReactiveProperty<bool> Paused => _paused;

    DateTime UtcNow => timeProvider?.GetUtcNow() ?? DateTime.UtcNow;

    public void StartTimer(DateTime expiration, bool paused = false)
    {
        _expiration.Value = expiration.ToUniversalTime();
        _paused.Value = paused;
    }

    public void StartTimer(TimeSpan duration, bool paused = false) => StartTimer(UtcNow + duration, paused);

    public void PauseTimer(bool paused) => _paused.Value = paused;

    public void StopTimer()
    {
        _paused.Value = true;
        _expiration.Value = DateTime.MinValue;
    }

    public void Dispose()
    {
        pauses.Dispose();
        connection?.Dispose();
        _expiration.Dispose();
        _paused.Dispose();
    }

    TimeSpan TimeUntil(DateTime expiration)
    {
        var left = expiration - UtcNow;
        return left > TimeSpan.Zero ? left : TimeSpan.Zero;
    }
}
