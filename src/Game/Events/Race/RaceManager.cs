using Harbinet.Club;
using Harbinet.Competition;
using Harbinet.Events;

namespace Zivazo;

/// <summary>
/// The weekly horse race of the clubs. It asks the server how the race stands, joins it for the player's club when the server says so,
/// and keeps this week's race, the last one and the player's own goals. The pack with its looks follows the hay event.
/// </summary>
public sealed partial class RaceManager : BaseBundleDownloader<RaceConfig>
{
    public const string DefaultBundleKey = "default", HorseRaceBundlePrefix = "horse_race";

    /// <summary>How often a reload may join a race before it gives up.</summary>
    public const int Tries = 3;

    const int FramesUntilDownload = 300;
    const int StaleHour = 22;

    public Race? currentRace, previousRace;

    /// <summary>The members of the club, with what each has given.</summary>
    public GSData_PlayerLeaderboardEntry[] currentPlayerLeaderboard = [], previousPlayerLeaderboard = [];

    public RaceCloudOps cloudOps = new();
    public string ingredientId = "";
    public string[] allowedIngredients = [];

    /// <summary>The club's leagues in the two races.</summary>
    public int currentLeague, previousLeague;

    /// <summary>From then on the ingredient of the day may be another.</summary>
    public DateTime nextReloadDate;

    public string canDonateRace = "2000-01-01";

    /// <summary>How many races the club has been in.</summary>
    public int raceCount;

    /// <summary>The club's stars before and after the race that was closed last.</summary>
    public int previousClubFirstPlace, currentClubFirstPlace;

    /// <summary>After every answer on how the race stands.</summary>
    public SceneEvent dataReloaded = new();

    string _bundleAssetName = DefaultBundleKey;
    string _lastBundleAssetName = "";
    string? _currentWeek;
    TaskCompletionSource<bool>? _bundleDownloadCompletion;

    public override string BundleAssetName => $"{HorseRaceBundlePrefix}_{_bundleAssetName}";

    public override string DefaultBundleAssetName => $"{HorseRaceBundlePrefix}_{DefaultBundleKey}";

    public PersonalGoalsContainer? PersonalGoalsContainer { get; set; }

    /// <summary>The running or the next event in which hay counts.</summary>
    public SpecialIngredientEventData? IngredientEventData { get; set; }

    public int PreviousClubFirstPlace { get => previousClubFirstPlace; set => previousClubFirstPlace = value; }

    public int CurrentClubFirstPlace { get => currentClubFirstPlace; set => currentClubFirstPlace = value; }

    public Serialization_HRConfig hrConfig => MainConfig.hr_config;

    public bool MatchVanityActive => hrConfig.matchVanityActive;

    public List<ClubVanityItems> AllVanityItems => hrConfig.VanityItems;

    public int LeagueCount => hrConfig.leagues.Length;

    /// <summary>From when the player may donate. Between two races that is the next one's start.</summary>
    public DateTime CanDonateRace => DateTimeUtils.ParseStringToDate(canDonateRace, "O");

    /// <summary>Between two races, the end of the next one.</summary>
    public DateTime? RaceEndDate => currentRace?.raceEndDate;

    /// <summary>The player has fed another club in this race, and has to wait for its end.</summary>
    public bool HasFedAnotherClub => CanDonateRace == RaceEndDate;

    /// <summary>The ingredient by which donations count now, for whoever needs it once. Outside a race it is the day's.</summary>
    public string KnownIngredient => currentRace is { ingredientId.Length: > 0 } race ? race.ingredientId : hrConfig.IngredientForDay;

    /// <summary>While a race of a special kind runs. The weekly one is none.</summary>
    public bool IsRaceSpecialEvent => hrConfig.RaceEventStartDate < Now && Now < hrConfig.RaceEventEndDate;

    /// <inheritdoc cref="IsRaceSpecialEvent"/>
    public bool IsPreviousRaceSpecialEvent => previousRace switch
    {
        null => false,
        { CanRedeem: true } => hrConfig.RaceEventStartDate.AddDays(7) < Now && Now < hrConfig.RaceEventEndDate.AddDays(7),
        _ => IsRaceSpecialEvent,
    };

    public DateTime SpecialRaceEndEvent => hrConfig.RaceEventEndDate;

    static DerivaDezuri MainConfig => ServiceLocator.MainConfig;

    static DateTime Now => ServiceLocator.NowProvider.UtcNow;

    public bool HasActiveRace() => currentRace is not null;

    public bool HasPreviousRace() => previousRace is not null;

    public Race? GetCurrentRace() => currentRace;

    public Race? GetPreviousRace() => previousRace;

    public GSData_PlayerLeaderboardEntry[] GetCurrentPlayerLeaderboard() => currentPlayerLeaderboard;

    public GSData_PlayerLeaderboardEntry[] GetPreviousPlayerLeaderboard() => previousPlayerLeaderboard;

    public int CurrentRacePosition() => PositionIn(currentRace, currentLeague);

    public int PreviousRacePosition() => PositionIn(previousRace, previousLeague);

    /// <summary>The Monday of this week.</summary>
    public string GetCurrentWeek() => string.IsNullOrEmpty(_currentWeek)
        ? _currentWeek = DateTimeUtils.ConvertDateToString(Now.StartOfWeek(DayOfWeek.Monday), "yyyy-MM-dd")
        : _currentWeek;

    /// <summary>The club's banquet doubles what is given this week.</summary>
    public bool IsX2Active() => ServiceLocator.RuzuraDeze?.X2(GetCurrentWeek()) == true;

    public int x2Multiplier() => IsX2Active() ? 2 : 1;

    /// <summary>The start-up's step ends with the pack's download, which the race's first answer begins.</summary>
    public override void Run()
    {
        _bundleAssetName = DefaultBundleKey;
        dataReloaded.RemoveAllListeners();
        dataReloaded.AddListener(() => DownloadBundle(IsIngredientEventActive));
        Start().Forget();
    }

    /// <summary>Asks the server how the race stands.</summary>
    /// <param name="callback">Only after a complete answer.</param>
    /// <param name="finallyAction">In any case, once.</param>
    /// <param name="remainingTries">How often it may still join a race.</param>
    /// <returns>Never fails.</returns>
    public Task Reload(Action? callback, Action<Exception>? errorCallback, Action? finallyAction, int remainingTries = Tries) =>
        Reload(isQuiet: false, callback, errorCallback, finallyAction, remainingTries);

    /// <summary>A reload for which nobody waits, so that an overlay would only be in the way.</summary>
    public Task Refresh(Action? callback = null) => Reload(isQuiet: true, callback, null, null, Tries);

    async Task Reload(bool isQuiet, Action? callback, Action<Exception>? errorCallback, Action? finallyAction, int remainingTries)
    {
        try
        {
            if (remainingTries == 0)
                throw new InvalidOperationException("Looping async function, aborting retry");
            var answer = await Call<XR_ClubLeaderboardEventDataInput, XR_ClubLeaderboardEventDataOutput>(new(), isQuiet);
            IngredientEventData = answer.SpecialIngredientEvent;
            PersonalGoalsContainer =
                (answer.HorseRaceStatus ?? throw new InvalidOperationException("The race was answered without its state.")).PersonalGoals;
            dataReloaded.Invoke();
            if (answer.MatchmakingState == HorseRaceMatchmakingState.ToMatch)
            {
                await Join(answer.Matchmaking!, isQuiet);
                Reload(isQuiet, callback, errorCallback, null, remainingTries - 1).Forget();
            }
            else if (answer.MatchmakingState == HorseRaceMatchmakingState.Matched
                && await Take(answer.RaceError!, answer.HorseRaceStatus, isQuiet))
                callback?.Invoke();
        }
        catch (Exception error)
        {
            errorCallback?.Invoke(error);
        }

        finallyAction?.Invoke();
    }

    /// <summary>
    /// Gives what is known at once, and once more if it was out of date and the server has answered. None outside a race.
    /// </summary>
    public void GetRaceIngredient(Action<string?> callback) => GetUpToDate(callback, static race => race.ingredientId);

    /// <inheritdoc cref="GetRaceIngredient"/>
    public void GetAllowedIngredients(Action<string[]?> callback) => GetUpToDate(callback, static race => race.allowedIngredients);

    /// <param name="failed">The caller looks again what the server has taken.</param>
    public void Feed(string ingredient, int amount, Action? callback, Action<Exception>? failed = null) =>
        cloudOps.Feed(ingredient, amount, () =>
        {
            callback?.Invoke();
            ServiceLocator.AnalyticsWrapper.RaceDonation(ingredient, amount, raceCount);
        }, failed);

    /// <summary>Shows a donation before the next reload does.</summary>
    public void FakeFeed(int qty)
    {
        if (Array.Find(currentPlayerLeaderboard, static entry => entry.id == ServiceLocator.RuzuraDeze?.UserId) is { } own)
            own.score += qty;
    }

    public void UpdateIngredientDate() => nextReloadDate = Now.Date.AddHours(StaleHour);

    /// <summary>Ends when the race's looks are there, or when nobody asks for them.</summary>
    public async Task WaitForBundleReady()
    {
        if (HasConfig)
            return;
        for (var frame = 0; _bundleDownloadCompletion is null && frame < FramesUntilDownload; frame++)
            await Frames.Next(this);
        if (_bundleDownloadCompletion is { } download)
            await download.Task;
        else
            Log.Error("[RaceManager_AssetBundle] Bundle download never started!");
    }

    protected override void OnStart() => UpdateIngredientDate();

    protected override void OnConfigLoaded()
    {
        base.OnConfigLoaded();
        _bundleDownloadCompletion?.TrySetResult(true);
    }

    static int PositionOf(Race race) => race.CurrentPosition(ServiceLocator.RuzuraDeze?.MyClub.id);

    int PositionIn(Race? race, int league) => race is null ? hrConfig.GetLeague(league)?.ClubPerSlot ?? int.MaxValue : PositionOf(race);

    async Task Start()
    {
        await Refresh();
        // Without an answer the home opens all the same, with the race as it usually looks.
        if (_bundleDownloadCompletion is null)
            DownloadBundle(isEventActive: false);
    }

    void DownloadBundle(bool isEventActive)
    {
        var name = isEventActive && IngredientEventData is { Skin.Length: > 0 } special ? special.Skin : DefaultBundleKey;
        Log.Info($"[RaceManager_AssetBundle] The race wants '{name}', and had '{_lastBundleAssetName}'.");
        if (_lastBundleAssetName != name)
            (bundleConfig, _lastBundleAssetName) = (null, name);
        _bundleAssetName = name;
        // Another answer may come while the race's screen waits for the pack.
        if (_bundleDownloadCompletion is not { Task.IsCompleted: false })
            _bundleDownloadCompletion = new();
        base.Run();
    }

    static Task<TOutput> Call<TInput, TOutput>(TInput input, bool isQuiet) where TInput : BaseDataInput where TOutput : BaseDataOutput =>
        ServerEventHandler.CallEventAsync<TInput, TOutput>(input, showBlackOverlay: !isQuiet);

    static async Task Join(HorseRace_JoinEventDataInput invitation, bool isQuiet)
    {
        var segment = await Call<HorseRace_JoinEventDataInput, HorseRace_JoinEventDataOutput>(invitation, isQuiet);
        if (string.IsNullOrWhiteSpace(segment.SegmentId))
            throw new InvalidOperationException("Invalid segment returned");
        await Call<XR_RegisterRaceEventDataInput, XR_RegisterRaceEventDataOutput>(new(segment), isQuiet);
    }

    /// <returns>Whether the race has no error of its own.</returns>
    async Task<bool> Take(GSData_Error error, ClubLeaderboardResponse state, bool isQuiet)
    {
        currentRace = null;
        previousRace = null;
        raceCount = 0;
        _currentWeek = null;
        canDonateRace = state.CanDonateRace;
        var (current, previous) = (state.Current!, state.Previous!);
        if (ServiceLocator.RuzuraDeze is { } player)
            player.HorseRaceSlot = current.Id;
        if (error.id != 0)
            return false;

        (ingredientId, allowedIngredients, raceCount) = (state.IngredientId, state.AllowedIngredientsList, state.RaceCount);
        (currentLeague, previousLeague) = (current.League, previous.League);
        currentRace = RaceOf(current, isCurrent: true, redeemed: false);
        if (previous.ClubLeaderboard.Length > 0)
            previousRace = RaceOf(previous, isCurrent: false, state.Redeemed);
        UpdateIngredientDate();
        (currentPlayerLeaderboard, previousPlayerLeaderboard) = (current.PlayersLeaderboard, previous.PlayersLeaderboard);
        ServiceLocator.HorseRaceGoalsDataGetter.Initialize();
        var clubs = ServiceLocator.ClubManager;
        if (clubs.clubData is { logo: { } logo } && logo.league != currentLeague)
            await clubs.ReloadClub(userDetails: true, showOverlay: !isQuiet);
        return true;
    }

    Race RaceOf(HorseRaceLeaderboard race, bool isCurrent, bool redeemed) => new(
        race.ClubLeaderboard, isCurrent, redeemed, ingredientId, allowedIngredients, race.League,
        race.TimeWindow?.End ?? "", PersonalGoalsContainer);

    void GetUpToDate<T>(Action<T?> callback, Func<Race, T> read) where T : class
    {
        if (currentRace is not { } race)
        {
            callback(null);
            return;
        }

        if (race.raceEndDate < Now || nextReloadDate < Now)
            Refresh(() => callback(currentRace is { } renewed ? read(renewed) : null)).Forget();
        callback(read(race));
    }
}
