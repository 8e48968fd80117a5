using Harbinet.Home;

namespace Harbinet.Tournament;

/// <summary>The tournaments among the home's events.</summary>
public sealed class TournamentSpecialEvent : BaseSpecialEvent
{
    /// <summary>A window that never comes.</summary>
    static readonly DateTimeInterval FarFuture = new(DateTimeInterval.SafeMaxValue.AddDays(-1), DateTimeInterval.SafeMaxValue);

    public Sprite sprite = Sprites.Get("events/tile-tournament");

    bool isLoading;

    static MultiTournamentManager Tournaments => ServiceLocator.MultiTournamentManager;

    /// <summary>Between two weekends the next weekend's tournament, so that the home wakes up in time.</summary>
    static TournamentManager? Shown => Tournaments.CurrentOrNextTournament;

    public override ZivazoEventType EventType => ZivazoEventType.Tournament;
    public override DateTimeInterval VisibilityInterval => Shown?.Config.Visibility ?? FarFuture;
    public override DateTimeInterval PlayableInterval => Shown?.Config.CanPlay ?? FarFuture;

    public override bool IsAvailable
    {
        get
        {
            var (shown, now) = (VisibilityInterval, NowProvider.UtcNow);
            return shown.From <= now && now <= shown.To;
        }
    }

    public override bool CanBuyCouponDuringEvent => Tournaments.CurrentTournament?.Config.CanBuyCoupon == true;

    public override bool ConcludedButRedeemable =>
        Tournaments.CurrentTournament?.Status == TournamentStatus.WON && !PlayableInterval.Contains(NowProvider.UtcNow);

    public override Sprite? ButtonSprite => sprite;
    public override Sprite? EventSectionSprite =>
        Sprites.Get(Shown?.Config.IsTimeMachine() == true ? "events/card-time-machine" : "events/card-tournament");
    public override string[] Screens => [MultiTournamentSceneController.SceneName];
    public override int Notifications => Tournaments.GetTournaments().Count(static it => it.IsWon);
    public override string EventTitleKey => "menu_bar_tournament";
    public override string EventStartInfoPopupDescriptionLocKey => "new_event_popup_tournament";

    public override void OnClick() => OpenIfBegun(() =>
    {
        if (!Tournaments.GetTournaments().Exists(static it => it.HasToReload))
            Open();
        else if (!isLoading)
        {
            // A second answer would come while the tournaments' screen collects what the first has told of.
            isLoading = true;
            Tournaments.LoadData(Open, () => isLoading = false);
        }
    });

    public override void Reload()
    {
        if (Tournaments.IsOutOfDate)
            Tournaments.LoadData(null);
        else
            Tournaments.FetchLook();
    }

    protected override void OnEnable() => Tournaments.OnTournamentDataLoaded += OnChanged;

    protected override void OnDisable() => Tournaments.OnTournamentDataLoaded -= OnChanged;

    static void Open() => ServiceLocator.NavigationSystem.NavigateImmediate(MultiTournamentSceneController.SceneName);
}

sealed class TournamentHome : IHomeFeature
{
    public void AddTo(HomeParts home) => home.AddResident<TournamentSpecialEvent>();
}
