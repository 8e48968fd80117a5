using System.Globalization;
using Harbinet.DataModel.Implementation;
using Harbinet.Economy;
using Harbinet.Players;
using static Harbinet.Players.PlayerParts;

namespace Harbinet.Competition;

/// <summary>A player's row in a championship list: place, person, points, and what the place brings.</summary>
public sealed class ChampionshipPlayerCellView : RecyclingCell
{
    public const float Height = 112;

    const float NameLeft = 196;

    static readonly string[] Medals = ["gold", "silver", "bronze"];

    public Image cellBackground = null!, rankMedal = null!, nextGradeShield = null!, arrow = null!;
    public ProfileFillerV2 portrait = null!;
    public TextLabel rankText = null!, nameText = null!, clubText = null!, scoreText = null!;
    public Button profileButton = null!;
    public RewardIcon rewardIcon = null!;
    public ComputerSign computerSign = null!;

    public ChampionshipLeaderboardPlayerCell? CellData { get; private set; }

    public static Element Build() => Driven<ChampionshipPlayerCellView>(static row => Area(
            Picture("ui/well").Fill().Out<Image>(image => row.cellBackground = image),
            Icon("icons/medal-gold", 76).At(new Vector2(0, 0.5f), 48).Out<Image>(image => row.rankMedal = image),
            Text("", 40, Theme.Muted, FontWeight.ExtraBold).Size(84, 60).At(new Vector2(0, 0.5f), 48)
                .Out<TextLabel>(text => row.rankText = text),
            PlayerPortrait(76).At(new Vector2(0, 0.5f), 128).Out<ProfileFillerV2>(it => row.portrait = it),
            Text("", 32, align: TextAlignment.CapitalLeft).Out<TextLabel>(text => row.nameText = text),
            Text("", Theme.LabelText, Theme.Muted, align: TextAlignment.CapitalLeft).Verbatim().Fill(NameLeft, 16, 392, 60)
                .Out<TextLabel>(text => row.clubText = text),
            ComputerSign.Build().Out<ComputerSign>(sign => row.computerSign = sign),
            Text("", 32, weight: FontWeight.ExtraBold, align: TextAlignment.CapitalRight).Size(230, 60).At(new Vector2(1, 0.5f), -375)
                .Out<TextLabel>(text => row.scoreText = text),
            RewardIcon.Build().Size(110, 96).At(new Vector2(1, 0.5f), -195).Out<RewardIcon>(icon => row.rewardIcon = icon),
            Icon("ranks/grade-novice", 76).At(new Vector2(1, 0.5f), -96).Out<Image>(image => row.nextGradeShield = image),
            Icon("championship/arrow-up", 38).At(new Vector2(1, 0.5f), -32).Out<Image>(image => row.arrow = image)))
        .Pressable<ChampionshipPlayerCellView>(static row => row.OnPlayerProfileClicked()).AsGround().Layout(height: Height)
        .Do(static built => built.GetComponent<ChampionshipPlayerCellView>()!.profileButton = built.GetComponent<Button>()!);

    public void SetData(ChampionshipLeaderboardPlayerCell cellData)
    {
        CellData = cellData;
        var (entry, isOwn) = (cellData.PlayerEntry, cellData.PlayerEntry.UserId == ServiceLocator.UserId);
        var isRival = Rival.Is(entry.UserId);
        profileButton.Interactable = cellData.WithProfileButton && !isRival;
        cellBackground.Sprite = Sprites.Get(isOwn ? "ui/well-chosen" : "ui/well");

        var hasMedal = cellData.PlayerRank <= Medals.Length;
        rankMedal.SceneObject.SetActive(hasMedal);
        rankText.SceneObject.SetActive(!hasMedal);
        if (hasMedal)
            rankMedal.Sprite = Sprites.Get($"icons/medal-{Medals[cellData.PlayerRank - 1]}");
        rankText.Text = cellData.PlayerRank.ToString(CultureInfo.InvariantCulture);
        rankText.Color = isOwn ? Theme.OnSun : Theme.Muted;

        nameText.Text = RuzuraDeze.FormatUserName(entry.DisplayName).EscapeMarkup();
        nameText.SetUserNameColor(entry.MonthlyPassEndDate, entry.ExtraMonthlyPassEndDate, Theme.Ink);
        clubText.Text = entry.Clubname;
        var hasClub = !string.IsNullOrWhiteSpace(entry.Clubname);
        nameText.RectTransform.Stretch(NameLeft, hasClub || isRival ? 50 : 10, cellData.IsGlobalEntry ? 290 : 500, 10);

        portrait.SetGraphic(ServiceLocator.IRankingsConfig.GraphicOf(cellData.PlayerGrade), shouldShowShield: false);
        ShowPicture(entry);
        scoreText.Text = $"<sprite name=\"icons/championship-point\"> {CoreEngineFormatter.FormatNumber(entry.Score)}";
        scoreText.RectTransform.AnchoredPosition =
            scoreText.RectTransform.AnchoredPosition with { X = cellData.IsGlobalEntry ? -150 : -375 };
        computerSign.ShowBelow(isRival, NameLeft);
        SetupPrize(cellData);
    }

    public void OnPlayerProfileClicked()
    {
        if (CellData is not { WithProfileButton: true } data || Rival.Is(data.PlayerEntry.UserId))
            return;
        var context = new OtherProfileSceneContext();
        if (data.IsGlobalEntry)
        {
            context.previousScene = ChampionshipGlobalLeaderboardSceneController.SceneName;
            context.previousSceneContext = new ChampionshipGlobalLeaderboardContext(
                Array.Find(ServiceLocator.UserGradeChampionshipDataHandler.GradesConfig ?? [], grade => grade.id == data.PlayerGrade));
        }

        PlayerProfiles.Open(data.PlayerEntry.UserId, context);
    }

    /// <summary>What the place brings: a prize, and the grade to which it leads.</summary>
    void SetupPrize(ChampionshipLeaderboardPlayerCell data)
    {
        var grades = ServiceLocator.UserGradeChampionshipDataHandler.GradesConfig ?? [];
        var change = data.PlayerEntry.Change;
        var next = change switch { LeagueChange.Promoted => data.PlayerGrade + 1, LeagueChange.Relegated => data.PlayerGrade - 1, _ => -1 };
        var (showsArrow, showsShield) =
            (!data.IsGlobalEntry && change != LeagueChange.Mainteined, !data.IsGlobalEntry && next >= 0 && next < grades.Length);
        arrow.SceneObject.SetActive(showsArrow);
        arrow.Sprite = Sprites.Get(change == LeagueChange.Promoted ? "championship/arrow-up" : "championship/arrow-down");
        nextGradeShield.SceneObject.SetActive(showsShield);
        if (showsShield)
            nextGradeShield.Sprite = ServiceLocator.IRankingsConfig.GraphicOf(next)?.SmallShield;

        RewardAmount[] rewards = data.IsGlobalEntry || data.PlayerGrade >= grades.Length
            ? []
            : grades[data.PlayerGrade].GetRewardsForPosition(data.PlayerRank - 1);
        rewardIcon.SceneObject.SetActive(rewards.Length > 0);
        if (rewards.Length > 0)
            rewardIcon.Fill(new PrizeContainer(rewards));
    }

    void ShowPicture(LeaderboardEntry entry)
    {
        var ids = entry.ExternalIds;
        portrait.ShowPicture(show => TextureFiller.GetTexture(ids.SocialNetwork, ids.SocialNetworkId, entry.AvatarId, entry.UserId, show));
    }
}

/// <summary>The first prize of several, with its amount below.</summary>
public sealed class RewardIcon : Component
{
    public Image image = null!;
    public TextLabel text = null!;

    public static Element Build() => Driven<RewardIcon>(static icon => Area(
        Icon("icons/coin", 56).At(new Vector2(0.5f, 1), 0, -30).Out<Image>(image => icon.image = image),
        Text("", 26, Theme.Gain, FontWeight.ExtraBold).Bottom(36).Out<TextLabel>(text => icon.text = text)));

    public void Fill(PrizeContainer prizeContainer)
    {
        if (prizeContainer.Prizes is not [var prize, ..])
            return;
        image.Sprite = prize.Sprite;
        text.Text = CoreEngineFormatter.FormatNumber(prize.Amount);
    }
}

/// <summary>Marks a computer rival: with the word below the name or beside a short one, the sign alone beside a long one.</summary>
public sealed class ComputerSign : Component
{
    const float Gap = 10;

    public RectTransform label = null!, sign = null!;
    public TextLabel word = null!;

    float LabelWidth => 46 + word.PreferredWidth + 18;

    public static Element Build() => Driven<ComputerSign>(static it => Area(
        Picture("ui/progress-track").Size(0, 38).At(new Vector2(0, 0.5f), pivot: new Vector2(0, 0.5f)).Containing(
                Icon("glyphs/computer", 28, Theme.Muted).At(new Vector2(0, 0.5f), 26),
                Text("rival_computer".GetLocalization(), 22, Theme.Muted, align: TextAlignment.CapitalLeft)
                    .Fill(46).Out<TextLabel>(text => it.word = text))
            .Do(built => it.label = built.RectTransform!),
        Icon("glyphs/computer", 34, Theme.Muted).At(new Vector2(0, 0.5f)).Do(built => it.sign = built.RectTransform!)));

    /// <summary>On the row's second line, where all rows have room for the word.</summary>
    public void ShowBelow(bool isRival, float left)
    {
        sign.SceneObject.SetActive(false);
        Place(isRival, new Vector2(left, -24));
    }

    /// <param name="nameEnd">
    /// Where the name ends, and <paramref name="roomEnd"/> where what follows begins, both from the row's left edge.
    /// </param>
    public void Show(bool isRival, float nameEnd, float roomEnd)
    {
        var fits = nameEnd + Gap + LabelWidth + Gap < roomEnd;
        Place(isRival && fits, new Vector2(nameEnd + Gap, 0));
        sign.SceneObject.SetActive(isRival && !fits);
        sign.AnchoredPosition = new Vector2(nameEnd + Gap + 17, 0);
    }

    void Place(bool isShown, Vector2 position)
    {
        label.SceneObject.SetActive(isShown);
        (label.SizeDelta, label.AnchoredPosition) = (label.SizeDelta with { X = LabelWidth }, position);
    }
}
