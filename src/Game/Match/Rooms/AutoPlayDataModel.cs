using Harbinet.Analytics;
using Harbinet.Analytics.Events;
using Harbinet.Foundation;
using Harbinet.Zivazo.Core.DataModel;
using R3;
using ZivazoV2.UI;

namespace ZivazoV2;

/// <summary>
/// Lets the player hand the rest of a deal to the computer. A match grants a number of uses; a deal in which auto-play was
/// switched on spends one when its last card is played.
/// </summary>
public sealed class AutoPlayDataModel
{
    /// <summary>Gestures that follow each other faster than this count as one.</summary>
    static readonly TimeSpan Throttle = TimeSpan.FromMilliseconds(150);

    // It remembers times of the world's clock, so it goes with the world.
    static AutoPlayDataModel() => World.Emptied += static () => Shared = new();

    /// <summary>The one that the match, its loops and the table's control share.</summary>
    public static AutoPlayDataModel Shared { get; private set; } = new();

    readonly Subject<R3.Unit> _lastCardPlayed = new();
    bool _isFeatureEnabled;
    bool _isAutoPlayActive;
    bool _wasAutoPlayActivatedDuringGame;
    int _remainingTimes;
    int _botMoveCounter;
    double _activationTime;
    double _deactivationTime;

    /// <summary>Auto-play was switched on or off.</summary>
    public event EventHandler<SingleEventArgs<bool>>? AutoPlayActivation;

    public static IAnalytics Analytics => ServiceLocator.Analytics;

    public bool IsAutoPlayActive
    {
        get => _isAutoPlayActive;
        set
        {
            if (_isAutoPlayActive == value)
                return;
            _isAutoPlayActive = value;
            AutoPlayActivation?.Invoke(this, value);
        }
    }

    /// <summary>In real seconds since the start of the app.</summary>
    public double LastDeactivationTime => _deactivationTime;

    /// <summary>A new match: 0 uses mean that it has no auto-play.</summary>
    public void Initialize(int timesPerMatch)
    {
        _remainingTimes = timesPerMatch;
        _isFeatureEnabled = timesPerMatch > 0;
        // Whoever left the last match on auto-play plays the new one.
        _wasAutoPlayActivatedDuringGame = false;
        IsAutoPlayActive = false;
    }

    /// <summary>A card of the local seat was played.</summary>
    public void CardPlayed(bool isLastCard)
    {
        if (IsAutoPlayActive)
            _botMoveCounter++;
        // One setting rules both game modes.
        var staysActive = ServiceLocator.MainConfig.gameTimeoutsV2.ConfigForMode(GameMode.Zivazo)?.AutoPlayKeepActiveAfterGameEnds ?? false;
        if (isLastCard && !staysActive)
            _lastCardPlayed.OnNext(R3.Unit.Default);
    }

    /// <summary>The player asked for auto-play with no use left.</summary>
    public void OverlayClick() => Analytics.SendEvent(GameplayAutoplayunavailable.Instance);

    /// <param name="userInput">The control was clicked.</param>
    /// <param name="userTap">The screen was pressed anywhere.</param>
    /// <param name="userFocus">The game is in the foreground again.</param>
    public Observable<AutoPlayState> ObserveAutoPlayState(
        Observable<R3.Unit> userInput, Observable<R3.Unit> userTap, Observable<R3.Unit> userFocus)
    {
        if (!_isFeatureEnabled)
            return Observable.Return(AutoPlayState.Off);
        return Observable.Merge(
                userTap.Where(_ => IsAutoPlayActive).Select(_ => new Change(AutoPlayState.Disabled, GameplayStopautoplay_Reason.screen)),
                userFocus.Where(_ => IsAutoPlayActive)
                    .Select(_ => new Change(AutoPlayState.Disabled, GameplayStopautoplay_Reason.back_to_foreground)),
                userInput.Where(_ => !IsAutoPlayActive).Select(_ => new Change(AutoPlayState.Enabled)),
                _lastCardPlayed.Where(_ => _wasAutoPlayActivatedDuringGame).Select(_ => SpendUse()))
            .ThrottleFirst(Throttle)
            .DistinctUntilChanged()
            .Do(Apply)
            .Select(change => change.State)
            .Prepend(AutoPlayState.Disabled);
    }

    Change SpendUse()
    {
        _wasAutoPlayActivatedDuringGame = false;
        _remainingTimes--;
        return new(_remainingTimes <= 0 ? AutoPlayState.Consumed : AutoPlayState.Disabled, GameplayStopautoplay_Reason.end_game);
    }

    void Apply(Change change)
    {
        if (change.State == AutoPlayState.Enabled)
        {
            _wasAutoPlayActivatedDuringGame = true;
            _activationTime = Time.RealtimeSinceStartup;
            _botMoveCounter = 0;
            Log.Info("[AutoPlayDataModel] bot enabled");
            Analytics.SendEvent(GameplayStartautoplay.Instance);
        }
        else if (IsAutoPlayActive)
        {
            _deactivationTime = Time.RealtimeSinceStartup;
            var duration = (long)Math.Round(_deactivationTime - _activationTime, MidpointRounding.ToEven);
            Log.Info($"[AutoPlayDataModel] bot disbled time: {duration}, moves: {_botMoveCounter}");
            Analytics.SendEvent(GameplayStopautoplay.GetWith(duration, _botMoveCounter, change.Reason));
        }

        IsAutoPlayActive = change.State == AutoPlayState.Enabled;
    }

    readonly record struct Change(AutoPlayState State, GameplayStopautoplay_Reason Reason = default);
}
