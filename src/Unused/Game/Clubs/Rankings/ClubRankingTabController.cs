using Harbinet.Club;
using Harbinet.Social;

namespace Harbinet.Rankings;

/// <summary>A page with a ranking that a <see cref="MainRankingLoader"/> brings.</summary>
public abstract class BaseRankTabController : BaseTabController
{
    public MainRankingLoader mainLoader = null!;
}

/// <summary>The clubs by the dishes of their members.</summary>
public sealed class ClubRankingTabController : BaseRankTabController
{
    public SceneObject noClubObject = null!;

    public static Element Build() => Area().With<MainRankingLoader>(static loader => loader.lazyLoad = true).Do(static built =>
    {
        var loader = built.GetComponent<MainRankingLoader>()!;
        Driven<ClubRankingTabController>(tab =>
        {
            tab.mainLoader = loader;
            return Area(
                tab.RowList((typeof(RankingClubData), ClubRankingViewCell.Build()), (typeof(HeaderData), HeaderViewCell.Build())),
                Area(Icon("notices/no-clubs", 280).At(new(0.5f), 0, 60),
                    Text("club_ranking_none".GetLocalization(), 40).Size(800, 60).At(new(0.5f), 0, -120)).Hidden()
                    .Do(notice => tab.noClubObject = notice));
        })(built.Transform);
    });

    public override Task Load()
    {
        var clubs = mainLoader.ClubRankingList ?? [];
        noClubObject.SetActive(clubs.Count == 0);
        scrollDataList = [.. clubs.Select(RowOf)];
        SetupScroll();
        return Task.CompletedTask;
    }

    protected override void OnEnable()
    {
        if (mainLoader.ClubDataLoaded())
            Load();
        else
            BlackOverlayLoadingComponent.ShowUntil(mainLoader.ClubDataLoaded, () =>
            {
                if (this.IsPresent())
                    Load();
            });
    }

    static BaseScrollData RowOf(ClubLBDishesItem club) => club.id.Length == 0
        ? new HeaderData { fallback = "..." }
        : new RankingClubData(club.rank, club, ServiceLocator.ClubManager, club.xrStars, club.id == ServiceLocator.RuzuraDeze?.MyClub.id);
}
