using System.Globalization;
using Harbinet.Club;
using Harbinet.Players;
using static Harbinet.Engine.TextAlignment;

namespace Harbinet.Social;

/// <summary>A club in a list.</summary>
public sealed class ClubData(ClubSearchItem club) : BaseScrollData
{
    public readonly string id = club.id, clubName = club.name;
    public readonly int shapeIndex = club.logo?.shape ?? 0, backgroundIndex = club.logo?.background ?? 0,
        symbolIndex = club.logo?.symbol ?? 0;
    public readonly int leagueId = club.logo?.league ?? 0, members = club.members, stars = club.stars;

    public ClubData(Sorvel.Clubs.ClubData club) : this(new ClubSearchItem(club)) { }
}

public sealed class ClubViewCell : BaseScrollViewCell
{
    public ClubIconFiller clubIconFiller = null!;
    public TextLabel clubName = null!, clubMembers = null!, clubStars = null!;
    public SceneObject starBadge = null!;

    string id = "";

    public static Element Build() => Driven<ClubViewCell>(static cell => Area(
            Picture("ui/well").Fill(),
            ClubIconFiller.Build(104, isCalm: true).At(new Vector2(0, 0.5f), 76).Out<ClubIconFiller>(crest => cell.clubIconFiller = crest),
            Text("", 36, weight: FontWeight.ExtraBold, align: CapitalLeft).Verbatim()
                .Fill(148, 8, 250, 8).Out<TextLabel>(label => cell.clubName = label),
            Picture("clubs/star-badge").Size(56, 56).At(new Vector2(1, 0.5f), -206).Do(built => cell.starBadge = built).Containing(
                Text("", 24, Theme.OnSun, FontWeight.ExtraBold).Fill(6, 0, 6, 4).Out<TextLabel>(label => cell.clubStars = label)),
            Icon("glyphs/friends", 32, Theme.Muted).At(new Vector2(1, 0.5f), -150),
            Text("", 30, Theme.Muted, align: CapitalRight).Size(104, 50).At(new Vector2(1, 0.5f), -74)
                .Out<TextLabel>(label => cell.clubMembers = label)))
        .Pressable<ClubViewCell>(static cell => cell.OnClubPressed()).AsGround().Layout(height: 124);

    public override void SetData(BaseScrollData data)
    {
        if (data is not ClubData club)
            return;
        (id, Name) = (club.id, club.clubName);
        clubIconFiller.FillClub(club.shapeIndex, club.backgroundIndex, club.symbolIndex, club.leagueId, 0);
        clubName.Text = club.clubName;
        clubMembers.Text = club.members.ToString(CultureInfo.InvariantCulture) + "/50";
        starBadge.SetActive(club.stars > 0);
        clubStars.Text = club.stars.ToString(CultureInfo.InvariantCulture);
    }

    public void OnClubPressed() => ServiceLocator.ClubManager.Show(
        id,
        static error =>
        {
            PlayerToast.Error("video_reward_button_internet_not_reachable");
            ExceptionHandler.HandleException(error);
        });
}
