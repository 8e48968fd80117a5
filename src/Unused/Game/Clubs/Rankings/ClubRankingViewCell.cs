using System.Globalization;
using Harbinet.Club;
using Harbinet.Players;
using Harbinet.Social;
using static Harbinet.Engine.TextAlignment;

namespace Harbinet.Rankings;

/// <summary>A club at its place in the ranking.</summary>
public sealed class RankingClubData(int position, ClubLBDishesItem clubData, ClubManager clubManager, int stars, bool myClub)
    : BaseScrollData
{
    /// <summary>Below 0 for a club without one.</summary>
    public int Position => position;

    public ClubLBDishesItem ClubData => clubData;
    public ClubManager ClubManager => clubManager;
    public bool MyClub => myClub;
    public int Stars => stars;
}

public sealed class ClubRankingViewCell : BaseScrollViewCell
{
    public TextLabel positionText = null!, clubNameText = null!, memberCountText = null!, dishesText = null!, starsValue = null!;
    public Color[] positionColors = [Color.Hex("B07A00"), Color.Hex("66727F"), Color.Hex("9A5A2C")];
    public ClubIconFiller clubIconFiller = null!;
    public int bigTextSize = 44, smallTextSize = 32;
    public SceneObject arrowObject = null!, dishesPreparedObject = null!, noDishesPreparedObject = null!, starObject = null!;

    RankingClubData? cachedClubData;

    public static Element Build() => Driven<ClubRankingViewCell>(static cell => Area(
            Picture("ui/well").Fill(),
            Picture("ui/well-chosen").Fill().Do(built => cell.arrowObject = built),
            Text("", 32, weight: FontWeight.ExtraBold).Size(80, 60).At(new Vector2(0, 0.5f), 50)
                .Out<TextLabel>(label => cell.positionText = label),
            ClubIconFiller.Build(96, isCalm: true).At(new Vector2(0, 0.5f), 142).Out<ClubIconFiller>(crest => cell.clubIconFiller = crest),
            Text("", 34, weight: FontWeight.ExtraBold, align: CapitalLeft).Verbatim()
                .Fill(206, 46, 260, 12).Out<TextLabel>(label => cell.clubNameText = label),
            Text("", 26, Theme.Muted, align: CapitalLeft).Fill(206, 14, 260, 64).Out<TextLabel>(label => cell.memberCountText = label),
            Picture("clubs/star-badge").Size(56, 56).At(new Vector2(1, 0.5f), -216).Do(built => cell.starObject = built).Containing(
                Text("", 24, Theme.OnSun, FontWeight.ExtraBold).Fill(6, 0, 6, 4).Out<TextLabel>(label => cell.starsValue = label)),
            Area(Icon("icons/cook-hat", 52).At(new Vector2(0, 0.5f), 30),
                Text("", 34, weight: FontWeight.ExtraBold, align: CapitalRight).Fill(60, 0, 0, 0)
                    .Out<TextLabel>(label => cell.dishesText = label))
                .Size(150, 60).At(new Vector2(1, 0.5f), -98).Do(built => cell.dishesPreparedObject = built),
            Text("–", 34, Theme.Muted).Size(80, 60).At(new Vector2(1, 0.5f), -60).Do(built => cell.noDishesPreparedObject = built)))
        .Pressable<ClubRankingViewCell>(static cell => cell.OnClick()).AsGround().Layout(height: 120);

    public override void SetData(BaseScrollData data)
    {
        if (data is not RankingClubData row)
            return;
        cachedClubData = row;
        var (place, club) = (row.Position, row.ClubData);
        Name = club.name;
        positionText.Text = place < 0 ? "-" : $"{place}.";
        positionText.Color = place - 1 < positionColors.Length && place > 0 ? positionColors[place - 1] : Theme.Ink;
        positionText.FontSize = positionText.MaxSize = place >= 0 && place <= positionColors.Length ? bigTextSize : smallTextSize;
        clubNameText.Text = club.name;
        memberCountText.SceneObject.SetActive(club.members > 0);
        memberCountText.Text = $"{club.members}/{ServiceLocator.MainConfig.clubs.MembersMax}";
        dishesText.Text = club.dishes.ToString(CultureInfo.InvariantCulture);
        dishesPreparedObject.SetActive(club.dishes >= 0);
        noDishesPreparedObject.SetActive(club.dishes < 0);
        clubIconFiller.FillClub(club.logo, 0);
        arrowObject.SetActive(row.MyClub);
        starObject.SetActive(row.Stars > 0);
        starsValue.Text = row.Stars.ToString(CultureInfo.InvariantCulture);
    }

    public void OnClick()
    {
        if (cachedClubData is not { } row)
            return;
        if (row.MyClub && row.ClubManager.MyClubData is { } own)
            NavigateToClubInfo(own, isMyClub: true);
        else
            OpenOther(row.ClubData.id);
    }

    /// <summary>The club may have ended since it was ranked.</summary>
    public static void OpenOther(string clubId) => ServiceLocator.ClubManager.Show(
        clubId, static _ => ToastManager.ShowLocalized("RequestError", ToastType.Error));

    public static void NavigateToClubInfo(ZivazoClubData clubData, bool isMyClub) =>
        ServiceLocator.NavigationSystem.NavigateImmediate(ClubInfoPopup.SceneName, new ClubInfoPopupContext(clubData, isMyClub));
}
