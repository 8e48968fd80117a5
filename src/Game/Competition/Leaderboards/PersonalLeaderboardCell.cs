using System.Globalization;
using System.Numerics;
using Harbinet.Competition;
using Harbinet.DataModel.Implementation;
using Harbinet.Engine;
using Harbinet.FoundationEngine;
using Harbinet.Players;
using Harbinet.Ui.Kit;
using Zivazo;
using static Harbinet.Players.PlayerParts;
using static Harbinet.Ui.Kit.Kit;

namespace LeaderboardsPanel;

/// <summary>A player in a leaderboard.</summary>
public class PersonalLeaderboardCell : RecyclingCell
{
    public const float Height = 112;

    public ProfileFillerV2 profileFillerV2 = null!;
    public TextLabel rankText = null!, nameText = null!, scoreText = null!, clubNameText = null!;
    public Image outline = null!;

    [NotCopied] protected PersonalLbEntry data = new();

    public static Element Build<T>(params Element[] above) where T : PersonalLeaderboardCell, new() => Driven<T>(row => Area(
            Picture("ui/well").Fill().Out<Image>(image => row.outline = image),
            Area(above),
            Area(
                Text("", 40, Theme.Muted, FontWeight.ExtraBold).Size(96, 60).At(new Vector2(0, 0.5f), 54).Out<TextLabel>(text => row.rankText = text),
                PlayerPortrait(76).At(new Vector2(0, 0.5f), 148).Out<ProfileFillerV2>(it => row.profileFillerV2 = it),
                Text("", 32, align: TextAlignment.CapitalLeft).Fill(216, 48, 240, 12).Out<TextLabel>(text => row.nameText = text),
                Text("", Theme.LabelText, Theme.Muted, align: TextAlignment.CapitalLeft).Verbatim().Fill(216, 16, 240, 60).Out<TextLabel>(text => row.clubNameText = text),
                Text("", 40, weight: FontWeight.ExtraBold, align: TextAlignment.CapitalRight).Size(200, 60).At(new Vector2(1, 0.5f), -138)
                    .Out<TextLabel>(text => row.scoreText = text)
            ).Bottom(Height)))
        .Pressable<T>(static row => row.LoadPlayerPopup()).AsGround().Layout(height: Height);

    public virtual void SetData(PersonalLbEntry entry, LeaderboardData leaderboard)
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
        outline.Sprite = Sprites.Get("ui/well");
        outline.StopShining();
    }

    public void HighlightCell()
    {
        outline.Sprite = Sprites.Get("ui/well-chosen");
        outline.ShineOnce(delay: 0.4);
    }

    public void LoadPlayerPopup() => PlayerProfiles.Open(data.id);

    void SetUserData()
    {
        scoreText.Text = CoreEngineFormatter.FormatNumber(data.score);
        rankText.Text = data.rank.ToString(CultureInfo.InvariantCulture) + (data.rank > 10 ? "." : "");
        nameText.Text = RuzuraDeze.FormatUserName(data.userName).EscapeMarkup();
        nameText.SetUserNameColor(data.monthlyPassEndDate, data.extraMonthlyPassEndDate, Theme.Ink);
        clubNameText.Text = data.clubName == PersonalLbEntry.NotInClub ? PersonalLbEntry.NotInClub.GetLocalization() : data.clubName;
        profileFillerV2.SetGraphic(ServiceLocator.IRankingsConfig.GraphicOf(data.league), shouldShowShield: false);
    }

    void SetPic() => profileFillerV2.ShowPicture(show =>
        TextureFiller.GetTexture(data.social.SocialNetwork, data.social.SocialNetworkId, data.avatarId, data.id, show));
}

/// <summary>The first of all, under a crown and a line that says what is counted.</summary>
public sealed class PersonalLeaderboardCellWithTop : PersonalLeaderboardCell
{
    public const float TopHeight = 176;

    public TextLabel firstText = null!, secondText = null!;

    public static Element Build()
    {
        TextLabel first = null!, second = null!;
        return Build<PersonalLeaderboardCellWithTop>(
            Icon("icons/crown", 60).At(new Vector2(0, 1), 54, -42),
            Text("", 30, Theme.Muted, FontWeight.ExtraBold, TextAlignment.CapitalLeft).Top(56, 14, 108).Out<TextLabel>(text => first = text),
            Text("", 30, Theme.Muted, align: TextAlignment.CapitalRight).Size(240, 56).At(Vector2.One, -158, -42).Out<TextLabel>(text => second = text))
            .Layout(height: TopHeight).Out<PersonalLeaderboardCellWithTop>(row => (row.firstText, row.secondText) = (first, second));
    }

    public override void SetData(PersonalLbEntry entry, LeaderboardData leaderboard)
    {
        base.SetData(entry, leaderboard);
        firstText.Text = leaderboard.cell_text_keys is [var first, ..] ? first.GetLocalization() : "";
        secondText.Text = leaderboard.cell_text_keys is [_, var second, ..] ? second.GetLocalization() : "";
    }
}
