using Harbinet.Zivazo.Core.DataModel;

namespace Harbinet.Tournament;

/// <summary>How the tournaments of a weekend look.</summary>
public sealed class TournamentBundleConfig : BaseBundleConfig
{
    /// <summary>The emblems of the teams, by their ids.</summary>
    public Sprite[] teams = [];

    /// <summary>The place where their matches are played.</summary>
    public TableLook? tableTemplate;
}

/// <summary>The tournaments on offer, and the content pack with their look. That is fetched while one of them is visible.</summary>
public class MultiTournamentManager : BaseBundleDownloader<TournamentBundleConfig>
{
    const string DefaultLook = "tournament_default";

    List<TournamentManager> tournaments = [];
    long pointsAtLoad = -1;

    public delegate void TournamentDataLoaded();

    /// <summary>After every successful load.</summary>
    public event TournamentDataLoaded? OnTournamentDataLoaded;

    /// <summary>The list has been loaded once.</summary>
    public bool Initialized { get; set; }

    /// <summary>All that it tells is over, or it is empty and the player has come further since.</summary>
    public bool IsOutOfDate => GetTournaments() is [] && (tournaments is not [] || Points != pointsAtLoad);

    public override string BundleAssetName => tournaments.Find(static it => it.Config.IsVisible())?.Config.BundleName ?? "";

    public override string DefaultBundleAssetName => DefaultLook;

    public override bool IsBundleDownloadNecessary => GetTournaments() is not [] && BundleAssetName.Length > 0;

    /// <summary>The tournament that can be played, or else is announced, or was won and not collected.</summary>
    public TournamentManager? CurrentTournament =>
        GetTournaments().Where(static it => it.Config.IsActive()
            || (it.Config.IsVisible() && (it.Status == TournamentStatus.WON || it.Config.CanPlay.From > ServiceLocator.NowProvider.UtcNow)))
        .MinBy(static it => it.Config.Visibility.From);

    public TournamentManager? CurrentOrNextTournament =>
        CurrentTournament ?? GetTournaments().MinBy(static it => it.Config.Visibility.From);

    static long Points => ServiceLocator.RuzuraDeze?.TableUnlockPoints ?? 0;

    /// <summary>Also for a match to which the player returns without having come by the bracket.</summary>
    protected override void OnConfigLoaded()
    {
        base.OnConfigLoaded();
        foreach (var tournament in tournaments)
            tournament.GameTable?.TableTemplate = BundleConfig?.tableTemplate;
    }

    /// <param name="callback">Follows a success only.</param>
    public void LoadData(Action? callback, Action? finallyCallback = null)
    {
        var points = Points;
        ServiceLocator.UserManager!.GetTournaments(list =>
        {
            tournaments = list.ConvertAll(static data => new TournamentManager(data));
            (Initialized, pointsAtLoad) = (true, points);
            FetchLook();
            OnTournamentDataLoaded?.Invoke();
            callback?.Invoke();
        }, finallyCallback);
    }

    /// <summary>For what the start-up's step didn't find yet: the list wasn't there, or none of its tournaments was announced.</summary>
    public void FetchLook()
    {
        if (!Completed || !IsBundleDownloadNecessary || IsServerBundle)
            return;
        Completed = false;
        Run();
    }

    /// <summary>The tournaments that aren't gone, the next first and then the highest.</summary>
    public List<TournamentManager> GetTournaments(GameMode? mode = null) =>
    [
        .. tournaments.Where(it => it.GameTable is { } table && (mode is null || table.GameMode == mode)
                && it.Config.Visibility.To > ServiceLocator.NowProvider.UtcNow)
            .OrderBy(static it => it.Config.Visibility.From).ThenByDescending(static it => it.Config.Stars),
    ];

    public virtual TournamentManager? GetTournamentById(string id) => tournaments.Find(it => it.TournamentID == id);
}

/// <summary>The step of the start-up that loads the list. It is done when the server has answered, or can't.</summary>
sealed class TournamentsInitializer : AppLoadingOperation
{
    public override void Run() => ServiceLocator.MultiTournamentManager.LoadData(null, () => Completed = true);
}
