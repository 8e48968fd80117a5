using System.Globalization;
using Harbinet.Home;

namespace Zivazo;

/// <summary>The home's way to the safe: what is in it, whether it is nearly full, and in its last week how long it lasts.</summary>
public sealed class HomeSafeButtonController : Component
{
    /// <summary>The game's clock may run a moment ahead of the server's, which then still has the former safe.</summary>
    const double PauseBeforeReload = 2;

    /// <summary>Days in which the safe shows how long it lasts.</summary>
    const int LastDays = 7;

    /// <summary>The message that the safe is full rests for so long.</summary>
    public int fullMessageDays = 2;

    public float warningThreeshold = 0.9f;
    public TextLabel fullText = null!, tokensText = null!, buttonText = null!;
    public SceneObject notificationIcon = null!, tokenIcon = null!, balloon = null!, caption = null!, timerContainer = null!;

    readonly PersistentString lastFullShow = new("[HomeSafeButtonController]lastFullShow", "");

    TimerController? timer;

    static SafeDataModel Safe => ServiceLocator.SafeDataModel;

    TimerController Timer => timer ??= GetComponent<TimerController>()!;

    public void LoadData()
    {
        GetComponent<HomeSlot>()!.IsShown = Safe.HasSafe;
        if (!Safe.HasSafe)
            return;
        var now = ServiceLocator.NowProvider.UtcNow;
        var isFull = Safe.AccumulatedCoins == Safe.MaxCoins || Safe.AccumulatedTokens == Safe.MaxTokens;
        var isWarning = (float)Safe.AccumulatedCoins / Safe.MaxCoins > warningThreeshold
            || (float)Safe.AccumulatedTokens / Safe.MaxTokens > warningThreeshold;
        var lastDay = DateTimeUtils.ParseStringToDate(lastFullShow.Value, "O");
        ConfigureData((Safe.ResetSafeDate - now).TotalDays < LastDays, isWarning, isFull && (now - lastDay).TotalDays > fullMessageDays);
    }

    public void LoadDataFromTimerEnded() => Reload().Forget();

    public void ConfigureData(bool isLessThanSevenDaysMissing, bool isWarning, bool showFullText)
    {
        notificationIcon.SetActive(isWarning);
        balloon.SetActive(Safe.AccumulatedTokens > 0);
        fullText.SceneObject.SetActive(showFullText);
        tokensText.SceneObject.SetActive(!showFullText);
        tokenIcon.SetActive(!showFullText);
        tokensText.Text = CoreEngineFormatter.FormatNumber(Safe.AccumulatedTokens);
        if (showFullText)
            lastFullShow.Value = ServiceLocator.NowProvider.UtcNow.ToString("yyyy-MM-dd", CultureInfo.InvariantCulture);
        timerContainer.SetActive(isLessThanSevenDaysMissing);
        caption.SetActive(!isLessThanSevenDaysMissing);
        // Before that it counts, unseen, to the moment at which it shows.
        Timer.Initialize(Safe.ResetSafeDate.AddDays(isLessThanSevenDaysMissing ? 0 : -LastDays), reset: true);
        Timer.StartTimer(buttonText);
    }

    protected override void OnWakeUp() => Timer.OnEndTimer.AddListener(LoadDataFromTimerEnded);

    protected override void OnEnable() => LoadData();

    async Task Reload()
    {
        await Frames.Delay(PauseBeforeReload, this);
        await Safe.ReloadDataAsync(showBlackOverlay: false);
        if (!IsDestroyed)
            LoadData();
    }
}

sealed class SafeHome : IHomeFeature
{
    public void AddTo(HomeParts home) => home.AddSideButton(HomeSide.Left, 30,
        HomeLook.SideButton("home/side-safe", "safe".GetLocalization(), Open).Named("safe")
            .With<TimerController>(static timer => timer.timeFormat = TimeFormatType.Adaptive4Numbers)
            .Do(static built => built.AddComponent<HomeSafeButtonController>(button =>
            {
                button.caption = built.Find("Caption")!;
                built.Transform.GetChild(0).Build(
                    Picture("ui/pill-dark").Size(146, 42).At(new Vector2(0.5f, 0), 0, 24).Named("timer")
                        .Do(pill => button.timerContainer = pill)
                        .Containing(
                            Text("", Theme.SmallestText + 1, Theme.Sun).Fill(8, 2, 8, 0).Out<TextLabel>(text => button.buttonText = text)),
                    Picture("ui/pill-sun").Size(92, 40).At(new Vector2(0.5f, 1), -38, -6).Named("content")
                        .Do(pill => button.balloon = pill).Containing(
                            Icon("icons/token", 34).At(new Vector2(0, 0.5f), 22).Do(icon => button.tokenIcon = icon),
                            Text("", 24, Theme.OnSun, FontWeight.ExtraBold).Fill(38, 2, 8, 0)
                                .Out<TextLabel>(text => button.tokensText = text),
                            Text("safe_full".GetLocalization(), Theme.SmallestText, Theme.OnSun, FontWeight.ExtraBold).Fill(6, 2, 6, 0)
                                .Out<TextLabel>(text => button.fullText = text)),
                    Badge("!").At(Vector2.One, -24, -16).Do(badge => button.notificationIcon = badge));
            })));

    static void Open() => ServiceLocator.NavigationSystem.NavigateImmediate(SafePanelControllerV2.SceneName);
}
