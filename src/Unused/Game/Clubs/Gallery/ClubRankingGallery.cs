using Harbinet.Rankings;

namespace Harbinet.Club.Gallery;

/// <summary>The ranking of clubs by dishes, as older games showed it. Players meet the clubs' ranking among the leaderboards.</summary>
[Scene("Gallery.ClubRanking")]
sealed class ClubRankingGallery : ScreenScene
{
    protected override Element Content()
    {
        SceneObject ranking = null!;
        return Area(
            Backdrop("table/room"),
            PaperPanel(
                ClubRankingTabController.Build().Fill(40, 180, 40, 40).Hidden().Do(built => ranking = built),
                TealButton("Rank the clubs", () => ranking.SetActive(true)).Named("rank").Bottom(110, 44, 44))
                .Size(980, 980).At(new(0.5f)));
    }
}
