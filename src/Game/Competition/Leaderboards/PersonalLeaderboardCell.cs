using System.Globalization;
using Harbinet.Competition;
using Harbinet.DataModel.Implementation;
using Harbinet.Players;
using static Harbinet.Players.PlayerParts;

namespace LeaderboardsPanel;

/// <summary>A player in a leaderboard.</summary>
public class PersonalLeaderboardCell : RecyclingCell
{
    public const float Height = 112;

    const int LastWithBadge = 10;

    public ProfileFillerV2 profileFillerV2 = null!;
    public TextLabel rankText = null!, nameText = null!, scoreText = null!, clubNameText = null!;
    public Image rankContainer = null!, outline = null!;
    public SceneObject arrowObject = null!;
    public Sprite yourRank = Sprites.Get("ui/pill-sun");

    protected PersonalLbEntry data = new();

    public static Element Build<T>(params Element[] above) where T : PersonalLeaderboardCell, new() => Driven<T>(row => Area(
            Picture("ui/well").Fill().Out<Image>(image => row.outline = image),
            Area(above),
            Area(
                Picture("ui/pill-dark").Size(76, 54).At(new Vector2(0, 0.5f), 50).Out<Image>(image => row.rankContainer = image),
                WhiteText("", 32, FontWeight.ExtraBold).Size(76, 54).At(new Vector2(0, 0.5f), 50)
                    .Out<TextLabel>(text => row.rankText = text),
                PlayerPortrait(76).At(new Vector2(0, 0.5f), 150).Out<ProfileFillerV2>(it => row.profileFillerV2 = it),
                Text("", 32, align: TextAlignment.CapitalLeft).Fill(216, 48, 270, 12).Out<TextLabel>(text => row.nameText = text),
                Text("", Theme.LabelText, Theme.Muted, align: TextAlignment.CapitalLeft).Verbatim()
                    .Fill(216, 16, 270, 60).Out<TextLabel>(text => row.clubNameText = text),
                Text("", 40, weight: FontWeight.ExtraBold, align: TextAlignment.CapitalRight).Size(200, 60).At(new Vector2(1, 0.5f), -165)
                    .Out<TextLabel>(text => row.scoreText = text),
                Icon("glyphs/play", 34, Theme.Muted).At(new Vector2(1, 0.5f), -36).Do(built => row.arrowObject = built)
            ).Bottom(Height)))
        .Pressable<T>(static row => row.LoadPlayerPopup()).AsGround().Layout(height: Height);

    public virtual void SetData(PersonalLbEntry entry, LeaderboardData leaderboardData, ClubWarLeaderboardMemberViewCellEnum position)
    {
        data = entry;
        SetUserData();
        SetPic();
        ResetCell();
        if (entry.id == ServiceLocator.UserId)
            HighlightCell();
    }

    public void ResetCell()
    {
        arrowObject.SetActive(false);
        (rankContainer.Sprite, outline.Sprite) = (Sprites.Get("ui/pill-dark"), Sprites.Get("ui/well"));
        outline.StopShining();
    }

    public void HighlightCell()
    {
        arrowObject.SetActive(true);
        (rankContainer.Sprite, outline.Sprite) = (yourRank, Sprites.Get("ui/well-chosen"));
        if (rankContainer.Color.A > 0)
            (rankText.Color, rankText.Shadow) = (Theme.OnSun, null);
        outline.ShineOnce(delay: 0.4);
    }

    public void LoadPlayerPopup() => PlayerProfiles.Open(data.id);

    void SetUserData()
    {
        scoreText.Text = CoreEngineFormatter.FormatNumber(data.score);
        var isFar = data.rank > LastWithBadge;
        rankText.Text = data.rank.ToString(CultureInfo.InvariantCulture) + (isFar ? "." : "");
        (rankText.Color, rankContainer.Color) = isFar ? (Theme.Muted, Color.Clear) : (Color.White, Color.White);
        rankText.Shadow = isFar ? null : Theme.WhiteTextShadow;
        nameText.Text = RuzuraDeze.FormatUserName(data.userName).EscapeMarkup();
        nameText.SetUserNameColor(data.monthlyPassEndDate, data.extraMonthlyPassEndDate, Theme.Ink);
        clubNameText.Text = data.clubName == PersonalLbEntry.NotInClub ? PersonalLbEntry.NotInClub.GetLocalization() : data.clubName;
        profileFillerV2.SetGraphic(ServiceLocator.IRankingsConfig.GraphicOf(data.league), shouldShowShield: false);
    }

    void SetPic()
    {
        var ids = data.social;
        var linked = ExternalIdsExtension.Link(SocialNetwork.Facebook, ids.FB)
            ?? ExternalIdsExtension.Link(SocialNetwork.GooglePlus, ids.GP)
            ?? ExternalIdsExtension.Link(SocialNetwork.FacebookLimited, ids.FBL);
        profileFillerV2.ShowPicture(show => TextureFiller.GetTexture(linked?.Network, linked?.Id, data.avatarId, data.id, show));
    }
}

/// <summary>The first of all, under a crown and a line that says what is counted; or the first after the best ten.</summary>
public sealed class PersonalLeaderboardCellWithTop : PersonalLeaderboardCell
{
    public const float TopHeight = 176;

    public TextLabel firstText = null!, secondText = null!, othersText = null!;
    public SceneObject crown = null!;

    public static Element Build()
    {
        TextLabel first = null!, second = null!, others = null!;
        SceneObject crown = null!;
        return Build<PersonalLeaderboardCellWithTop>(
            Icon("icons/crown", 60).At(new Vector2(0, 1), 56, -42).Do(built => crown = built),
            Text("", 30, Theme.Muted, FontWeight.ExtraBold, TextAlignment.CapitalLeft)
                .Top(56, 14, 108).Out<TextLabel>(text => first = text),
            Text("", 30, Theme.Muted, align: TextAlignment.CapitalRight).Size(240, 56)
                .At(Vector2.One, -185, -42).Out<TextLabel>(text => second = text),
            Text("leaderboard_others".GetLocalization(), 30, Theme.Muted, FontWeight.ExtraBold)
                .Top(56, 14, 40).Out<TextLabel>(text => others = text))
            .Layout(height: TopHeight).Out<PersonalLeaderboardCellWithTop>(row =>
                (row.firstText, row.secondText, row.othersText, row.crown) = (first, second, others, crown));
    }

    public override void SetData(PersonalLbEntry entry, LeaderboardData leaderboardData, ClubWarLeaderboardMemberViewCellEnum position)
    {
        base.SetData(entry, leaderboardData, position);
        var isFirst = position == ClubWarLeaderboardMemberViewCellEnum.First;
        foreach (var shown in (SceneObject[])[crown, firstText.SceneObject, secondText.SceneObject])
            shown.SetActive(isFirst);
        othersText.SceneObject.SetActive(position == ClubWarLeaderboardMemberViewCellEnum.Eleven);
        if (!isFirst)
            return;
        firstText.Text = leaderboardData.cell_text_keys is [var first, ..] ? first.GetLocalization() : "";
        secondText.Text = leaderboardData.cell_text_keys is [_, var second, ..] ? second.GetLocalization() : "";
    }
}
