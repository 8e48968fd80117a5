using Harbinet.Engine;
using Harbinet.Rankings;
using Harbinet.Ui.Kit;
using static Harbinet.Ui.Kit.Kit;

namespace Harbinet.Club.Gallery;

/// <summary>The ranking of clubs by dishes, as older games showed it. Players meet the clubs' ranking among the leaderboards.</summary>
[Scene("Gallery.ClubRanking")]
sealed class ClubRankingGallery : ScreenScene
{
    protected override Element Content() => Area(
        Backdrop("table/room"),
        PaperPanel(ClubRankingTabController.Build().Inset(40)).Size(980, 980).At(new(0.5f)));
}
