using System.Globalization;
using Harbinet.Analytics;
using Harbinet.Analytics.Events;
using Harbinet.Avatars;
using Harbinet.Events;
using Harbinet.Events.Adventure;

namespace Zivazo;

/// <summary>
/// The player's way over the adventure's map. The server keeps all of it; this asks for changes, and remembers what the screens showed
/// last.
/// </summary>
public sealed class AdventureDataGetter() : BaseRunTimeTypedDataGetter<AdventureData>(AdventureData.Module)
{
    const float ToastTime = 3.5f;

    event Action? _missionChanged;

    /// <summary>The data of the last answer, which <see cref="BaseRunTimeTypedDataGetter{T}.Data"/> doesn't hear of.</summary>
    AdventureData? latest;
    int _coinsSegmentationDivision = -1;
    bool _isDataValid;
    bool _isDirty;
    bool _hasPreviouslyRedeemed;

    /// <summary>Another mission, or another step.</summary>
    public event Action OnMissionChanged
    {
        add => _missionChanged += value;
        remove => _missionChanged -= value;
    }

    public AdventureStepData? CurrentStep { get; private set; }

    public IReadOnlyList<AdventureStepData> Steps { get; private set; } = [];

    public TableData? TableData { get; private set; }

    public TutorialData? TutorialData { get; private set; }

    /// <summary>Keeps it up with the calendar.</summary>
    public DataRenewal<AdventureData> Renewal => field ??= new(this, _ => VisibleInterval.To);

    public SerializedDateTimeInterval[] Phases =>
        [.. (latest?.Phases ?? [])
            .Select(static phase => new SerializedDateTimeInterval { id = phase.id, start = phase.start, end = phase.end })];

    public DateTimeInterval VisibleInterval => Phases.Get(TimeWindowPhaseType.Visibility, TimeWindowPhaseType.Play);

    public DateTimeInterval PlayableInterval => Phases.Get(TimeWindowPhaseType.Play);

    public DateTimeInterval RedeemableInterval => Phases.Get(TimeWindowPhaseType.Redeem);

    public string? Skin => (latest ?? Data)?.Skin;

    public string MissionPopupSceneName => Pack?.InfoSceneName ?? "";

    public DateTime NextVideoChangeMissionDate => NextVideoChangeMissionPersistentDate.Value;

    /// <summary>When the mission can be swapped again, on this server: its clock and its pause are its own.</summary>
    static PersistentDateTime NextVideoChangeMissionPersistentDate =>
        new(ChosenServer.PreferenceKey("[AdventureDataGetter]NextWithChangeDate"), "O");

    public bool IsReady => _isDataValid;

    public string EventId => DateTimeUtils.DateToSpecialEventAnalytic("adventure", VisibleInterval.From);

    public PaymentAmount[] PurchaseAttemptCost => Config.PurchaseAttemptCurrencyCost;

    public bool CanBuyCoupon => Config.CanBuyCoupon;

    /// <summary>It has to be fetched again before it is shown: a match was played, or the player has risen to other prizes.</summary>
    public bool IsDirty
    {
        get => _isDirty || (ServiceLocator.RuzuraDeze?.Grade ?? 0) != _coinsSegmentationDivision;
        set
        {
            _isDirty = value;
            if (value)
                CurrentStep?.Mission?.SavePreviousValues();
        }
    }

    /// <summary>The last step's prize has been taken, and the character hasn't moved on yet.</summary>
    public bool HasPreviouslyRedeemed => _hasPreviouslyRedeemed;

    static AdventureConfig Config => ServiceLocator.MainConfig.adventureConfig;

    static StepConfig[] StepConfigs => ServiceLocator.MainConfig.adventureSteps;

    static AdventureBundleConfig? Pack => ServiceLocator.AdventureBundleConfig;

    static string Now => ServiceLocator.NowProvider.UtcNow.ToString("yyyy-MM-dd'T'HH:mm:ss.fff'Z'", CultureInfo.InvariantCulture);

    public void ConsumePreviousRedeem() => _hasPreviouslyRedeemed = false;

    /// <summary>Asks again for as long as the server doesn't answer.</summary>
    /// <param name="failed">The former data stay.</param>
    public void ReloadData(Action callback, Action? failed = null) =>
        ReloadData(_ => callback(), showBlackOverlay: true, error => OnReloadFailed(error, callback, failed));

    /// <summary>Another mission for the current step.</summary>
    public void ChangeMission(Action callback)
    {
        if (CurrentStep is not { Mission: { } mission, StepId: var stepId })
        {
            Report($"Current step mission is null! Step: {CurrentStep?.Index}");
            ToastManager.ShowLocalized("data_error", ToastType.Error, ToastTime);
            return;
        }

        if (mission.CurrentAttempts < mission.MaxAttempts && !BeginCoolDown())
            return;
        ServerEventHandler.GetEvent<Adventure_ChangeMissionEventDataInput, Adventure_ChangeMissionEventDataOutput>()
            .Then(answer =>
            {
                ServiceLocator.Analytics.SendEvent(
                    SpecialeventContinue.GetWith(mission.CurrentScore, stepId, "change", EventId), answer.TransactionDelta);
                Apply(answer.Data, callback);
                _missionChanged?.Invoke();
            })
            .Send(new() { Now = Now });
    }

    /// <summary>One more attempt at the mission.</summary>
    public void IncreaseAttempts(Action callback) =>
        ServerEventHandler.GetEvent<Adventure_DecreaseAttemptsEventDataInput, Adventure_DecreaseAttemptsEventDataOutput>()
            .Then(answer =>
            {
                ServiceLocator.Analytics.SendEvent(
                    SpecialeventContinue.GetWith(answer.Data?.Score ?? 0, CurrentStep?.StepId ?? "", "extend", EventId),
                    answer.TransactionDelta);
                Apply(answer.Data, callback);
            })
            .Send(new() { Now = Now });

    /// <summary>Begins the step anew with another mission, when the attempts are used up.</summary>
    public void ResetMission(Action callback)
    {
        var (stepId, score) = (CurrentStep?.StepId ?? "", CurrentStep?.Mission?.CurrentScore ?? 0);
        ServerEventHandler.GetEvent<Adventure_ResetMissionEventDataInput, Adventure_ResetMissionEventDataOutput>()
            .Then(answer =>
            {
                ServiceLocator.Analytics.SendEvent(SpecialeventContinue.GetWith(score, stepId, "restart", EventId));
                Apply(answer.Data, callback);
                _missionChanged?.Invoke();
            })
            .Send(new() { Now = Now });
    }

    public void RedeemStep(Action callback, Action<Exception>? errorCallback)
    {
        var (redeemed, score) = (CurrentStep, CurrentStep?.Mission?.CurrentScore ?? 0);
        ServerEventHandler.GetEvent<Adventure_RedeemStepEventDataInput, Adventure_RedeemStepEventDataOutput>()
            .Then(answer =>
            {
                _hasPreviouslyRedeemed = true;
                var (prizeId, stepId) = (redeemed?.PrizeId ?? "", redeemed?.StepId ?? "");
                ServiceLocator.Analytics.SendEvent(PrizeRedeem.GetWith(prizeId, "adventure"), Feature.Adventure, answer.TransactionDelta);
                ServiceLocator.Analytics.SendEvent(SpecialeventComplete.GetWith(score, stepId, EventId), Feature.Adventure);
                CheckUpdateAvatarAndEmoji(answer.Data, prizeId).Forget();
                SetData(answer.Data);
                if (redeemed is { IsLastStep: true })
                    TutorialData?.ClearStepPrizeShown();
                callback();
                _missionChanged?.Invoke();
            })
            .Catch(errorCallback)
            .Send(new() { Now = Now });
    }

    /// <summary>Tells nobody of a failure.</summary>
    public void ReloadMission(Action callback) => ReloadData(_ =>
    {
        callback();
        if (CurrentStep is not null)
            _missionChanged?.Invoke();
    }, showBlackOverlay: false, static _ => { });

    /// <param name="score">What a match has brought.</param>
    public void SendProgressAnalytics(int score) =>
        ServiceLocator.Analytics.SendEvent(SpecialeventProgress.GetWith(score, CurrentStep?.StepId ?? "", EventId), Feature.Adventure);

    protected override void OnDataReceived(AdventureData data)
    {
        _coinsSegmentationDivision = ServiceLocator.RuzuraDeze?.Grade ?? 0;
        // The pack's name comes with the data, and either may be the later.
        if (Pack is not { } pack)
        {
            var loaded = ServiceLocator.AdventureBundleDownloader.OnBundleLoadEnd;
            loaded.RemoveAllListeners();
            loaded.AddListener(_ =>
            {
                if (Pack is not null && !_isDataValid && Data is { } latest)
                    OnDataReceived(latest);
            });
            return;
        }

        _isDataValid = _isDirty = _hasPreviouslyRedeemed = false;
        if (TableData is null && ServiceLocator.GameTableCollection is var tables
            && tables.Get(Config.ZivazoTableId) is { } zivazo && tables.Get(Config.CoincheTableId) is { } coinche)
            TableData = new(pack.Table, zivazo, coinche);
        TutorialData ??= new(StepConfigs.Length, data.IterationId);
        TutorialData.BeginIteration(data.IterationId);
        SetData(data);
    }

    static void Report(string problem) => ExceptionHandler.HandleException(new NullReferenceException(problem));

    static bool IsDataValid([System.Diagnostics.CodeAnalysis.NotNullWhen(true)] AdventureData? data)
    {
        if (data is null || string.IsNullOrEmpty(data.StepId))
            return false;
        var problem = !Array.Exists(StepConfigs, step => step.ConfigName == data.StepId) ? $"Step: {data.StepId}, not found in config"
            : string.IsNullOrEmpty(data.MissionId) ? "Mission id can't be null or empty"
            : ServiceLocator.MainConfig.missionsNormal.GetByID(data.MissionId) is null ? $"Mission: {data.MissionId}, not found in config"
            : null;
        if (problem is not null)
            Report(problem);
        return problem is null;
    }

    /// <summary>Without attempts left the mission can be swapped at any time.</summary>
    bool BeginCoolDown()
    {
        var now = ServiceLocator.NowProvider.UtcNow;
        if (now < NextVideoChangeMissionDate)
        {
            Report($"Not enough time passed! Missing seconds: {(NextVideoChangeMissionDate - now).TotalSeconds}");
            ToastManager.ShowLocalized("banquet_srv_msg_generic", ToastType.Error, ToastTime);
            return false;
        }

        NextVideoChangeMissionPersistentDate.Value = now.AddSeconds(Config.MissionChangeWithVideoSecondsDelay);
        return true;
    }

    void OnReloadFailed(Exception error, Action callback, Action? failed)
    {
        if (error is TimeoutException)
            ReloadData(callback, failed);
        else
            failed?.Invoke();
    }

    void Apply(AdventureData? data, Action callback)
    {
        SetData(data);
        callback();
    }

    void SetData(AdventureData? data)
    {
        _isDataValid = IsDataValid(data);
        if (!_isDataValid)
            return;
        latest = data!;
        SetUpData(latest);
        _isDirty = false;
    }

    void SetUpData(AdventureData data)
    {
        var definition = ServiceLocator.MainConfig.missionsNormal.GetByID(data.MissionId!)!;
        var current = Array.Find(StepConfigs, step => step.ConfigName == data.StepId)!;
        var former = CurrentStep?.Mission;
        var mission = new MissionData(definition.Id, definition.Target, data.Score, definition.Attempts, data.Attempts, definition.LocKey,
            former?.PreviousScore, former?.PreviousAttempts);
        Steps = [.. StepConfigs.OrderBy(static step => step.Index).Select(StepOf)];
        CurrentStep = Steps.First(static step => step.State == State.Current);
        if (data.SendJoinAnalytics)
            ServiceLocator.Analytics.SendEvent(SpecialeventJoin.GetWith(CurrentStep.StepId, EventId));

        AdventureStepData StepOf(StepConfig step)
        {
            var isCurrent = step == current;
            return new(step.ConfigName, step.PrizeId, Array.Find(data.StepPrizes, prize => prize.PrizeId == step.PrizeId)?.Prizes ?? [],
                isCurrent ? State.Current : step.Index < current.Index ? State.Previous : State.Next,
                isCurrent ? mission : null, step.Index,
                isCurrent && data.IsMissionChangableWithVideo, isCurrent ? data.ChangeMissionCost : null,
                Pack?.NumberSpriteConfig[step.Index], step.Index + 1 == StepConfigs.Length);
        }
    }

    /// <summary>A prize may hold an emoji or an avatar, which the player model doesn't hear of otherwise.</summary>
    static async Task CheckUpdateAvatarAndEmoji(AdventureData? answer, string prizeId)
    {
        var prizes = answer!.StepPrizes.First(prize => prize.PrizeId == prizeId).Prizes;
        if (prizes.Any(static reward => reward.id.Contains("emoji", StringComparison.Ordinal)))
        {
            var loaded = new TaskCompletionSource();
            ServiceLocator.EmojiManager.GetEmojiCollection(loaded.SetResult, loaded.SetException);
            await loaded.Task;
        }

        if (prizes.Any(static reward => reward.id.Contains("avatar", StringComparison.Ordinal)) && ServiceLocator.RuzuraDeze is { } player)
            await AvatarAppLoadingOperation.LoadOwnedAvatars(player);
    }
}
