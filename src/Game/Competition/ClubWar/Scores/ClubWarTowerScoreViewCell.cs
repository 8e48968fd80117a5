using Harbinet.Competition;
using Harbinet.Players;
using Harbinet.TowerClubWar.Server;
using static Harbinet.Players.PlayerParts;

namespace Harbinet.ClubWarTower;

/// <summary>A member's row: who it is, whether this member bought shields, and the swords thrown.</summary>
public sealed class ClubWarTowerScoreViewCell : RecyclingCell
{
    public const float Height = 115;

    const float NameLeft = 136;

    static readonly Color OwnerColor = Color.Hex("B4530F");

    public ProfileFillerV2 profileFiller = null!;
    public TextLabel nameText = null!, contribution = null!;
    public Image background = null!, shieldFirst = null!;
    public ComputerSign computerSign = null!;

    public static Element Build() => Driven<ClubWarTowerScoreViewCell>(static row => Area(
        Picture("ui/well").Fill().Out<Image>(image => row.background = image),
        PlayerPortrait(80).At(new Vector2(0, 0.5f), 70).Out<ProfileFillerV2>(it => row.profileFiller = it),
        Text("", 32, align: TextAlignment.CapitalLeft).Fill(NameLeft, 8, 270, 8).Out<TextLabel>(text => row.nameText = text),
        Icon("war/shield-us", 62).At(new Vector2(1, 0.5f), -232).Out<Image>(image => row.shieldFirst = image),
        Competition.ComputerSign.Build().Out<ComputerSign>(sign => row.computerSign = sign),
        Row(10,
            Icon("icons/war-sword", 52),
            Text("", 42, weight: FontWeight.ExtraBold).Out<TextLabel>(text => row.contribution = text)
        ).Size(190, 70).At(new Vector2(1, 0.5f), -118).Out<LayoutGroup>(static row => row.ChildAlignment = ChildAlignment.MiddleRight)));

    public void SetData(TowerClubWarLeaderboardData member, bool isOwnClub)
    {
        var (isMe, user) = (member.id == ServiceLocator.UserId, member.User);
        background.Sprite = Sprites.Get(isMe ? "ui/well-chosen" : "ui/well");
        shieldFirst.SceneObject.SetActive(Array.Exists(member.contribution, static tower => tower.shieldsPurchased > 0));
        shieldFirst.Sprite = Sprites.Get(isOwnClub ? "war/shield-us" : "war/shield-them");
        profileFiller.Show(user);
        nameText.ShowName(user, member.isOwner ? OwnerColor : Theme.Ink);
        computerSign.Show(
            Rival.Is(member.id), NameLeft + MathF.Min(nameText.PreferredWidth, nameText.RectTransform.Width), RectTransform.Width - 270);
        contribution.Text = CoreEngineFormatter.FormatNumber(member.SwordsWon);
    }
}

static class WarMemberExtension
{
    extension(TowerClubWarLeaderboardData member)
    {
        /// <summary>All that were thrown, also those that broke shields.</summary>
        public int SwordsWon => member.contribution.Sum(static tower => tower.swordsWon);
    }
}
