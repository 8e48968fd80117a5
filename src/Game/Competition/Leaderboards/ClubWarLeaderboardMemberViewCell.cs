using System.Globalization;
using Harbinet.Club;
using Harbinet.ClubWars.CloudOps;
using Harbinet.Players;

namespace LeaderboardsPanel;

/// <summary>Where a row stands in a ranking of clubs.</summary>
public enum ClubWarLeaderboardMemberViewCellEnum
{
    First = 0,
    Middle = 1,
    Eleven = 2,
}

/// <summary>A club in a leaderboard.</summary>
public class ClubWarLeaderboardMemberViewCell : RecyclingCell
{
    public const float Height = 112;

    const int LastWithBadge = 10;

    public TextLabel rankText = null!, nameText = null!, scoreText = null!;
    public Image rankContainer = null!, clubContainer = null!, outline = null!;
    public SceneObject arrowObject = null!;
    public ClubIconFiller clubIcon = null!;
    public ShineEffect shineEffect = null!;
    public Sprite yourBackground = Sprites.Get("ui/well-chosen"), yourRank = Sprites.Get("ui/pill-sun");

    readonly Sprite background = Sprites.Get("ui/well"), badge = Sprites.Get("ui/pill-dark");

    protected ClubWarGlobalLbEntry data = new();

    public static Element Build<T>(params Element[] above) where T : ClubWarLeaderboardMemberViewCell, new() => Driven<T>(row => Area(
            Picture("ui/glow-key").Fill(-14, -14, -14, -14).Hidden().Out<Image>(image => row.outline = image),
            Picture("ui/well").Fill().Out<Image>(image => row.clubContainer = image)
                .With<ShineEffect>(shine => (row.shineEffect, shine.Enabled) = (shine, false)),
            Area(above),
            Area(
                Picture("ui/pill-dark").Size(84, 58).At(new Vector2(0, 0.5f), 60).Out<Image>(image => row.rankContainer = image),
                WhiteText("", 32, FontWeight.ExtraBold).Size(84, 58).At(new Vector2(0, 0.5f), 60)
                    .Out<TextLabel>(text => row.rankText = text),
                ClubIconFiller.Build(88, isCalm: true).At(new Vector2(0, 0.5f), 158).Out<ClubIconFiller>(crest => row.clubIcon = crest),
                Text("", 34, weight: FontWeight.ExtraBold, align: TextAlignment.CapitalLeft).Verbatim()
                    .Fill(220, 20, 240, 20).Out<TextLabel>(text => row.nameText = text),
                Text("", 40, weight: FontWeight.ExtraBold, align: TextAlignment.CapitalRight).Size(150, 60).At(new Vector2(1, 0.5f), -140)
                    .Out<TextLabel>(text => row.scoreText = text),
                Icon("glyphs/play", 34, Theme.Muted).At(new Vector2(1, 0.5f), -36).Do(built => row.arrowObject = built)
            ).Bottom(Height)))
        .Pressable<T>(static row => row.LoadClubScene()).AsGround().Layout(height: Height);

    /// <param name="isClubWar">Only the first ten have a badge there.</param>
    public virtual void SetData(
        ClubWarGlobalLbEntry entry, LeaderboardData leaderboardData, ClubWarLeaderboardMemberViewCellEnum position, bool isClubWar)
    {
        data = entry;
        var isFar = entry.rank > LastWithBadge;
        clubIcon.FillClub(entry.logo ?? new(), leaderboardData._id == "stars" ? (int)entry.score : entry.xrStars);
        (rankText.Color, rankContainer.Color) = isClubWar && isFar ? (Theme.Muted, Color.Clear) : (Color.White, Color.White);
        rankText.Shadow = isClubWar && isFar ? null : Theme.WhiteTextShadow;
        nameText.Text = entry.name;
        scoreText.Text = entry.score.ToString(CultureInfo.InvariantCulture);
        rankText.Text = entry.rank.ToString(CultureInfo.InvariantCulture) + (isFar ? "." : "");
        ResetCell();
    }

    public void ResetCell()
    {
        arrowObject.SetActive(false);
        outline.SceneObject.SetActive(false);
        Tweens.Kill(shineEffect);
        shineEffect.Enabled = false;
        (rankContainer.Sprite, clubContainer.Sprite) = (badge, background);
    }

    /// <summary>For the row of the player's own club.</summary>
    public void HighlightCell()
    {
        var isOwn = data.id == ServiceLocator.RuzuraDeze?.MyClub.id;
        arrowObject.SetActive(isOwn);
        if (!isOwn)
            return;
        outline.SceneObject.SetActive(true);
        (rankContainer.Sprite, clubContainer.Sprite) = (yourRank, yourBackground);
        if (rankContainer.Color.A > 0)
            (rankText.Color, rankText.Shadow) = (Theme.OnSun, null);
        shineEffect.Enabled = true;
        shineEffect.DOEffectFactor(0.9f);
    }

    public void LoadClubScene()
    {
        var clubs = ServiceLocator.ClubManager;
        Log.Info($"Club {data.id} was chosen; the own one is {clubs.clubData?.id}");
        if (clubs.clubData is { } own && own.id == data.id)
            ServiceLocator.NavigationSystem.NavigateImmediate(ClubInfoPopup.SceneName, new ClubInfoPopupContext(own, isMyClub: true));
        else
            // It may have ended since it was ranked.
            clubs.Show(data.id, static _ => ToastManager.ShowLocalized("RequestError", ToastType.Error));
    }
}

/// <summary>The first of all, under what the ranking counts.</summary>
public sealed class ClubWarLeaderboardMemberWithTopViewCell : ClubWarLeaderboardMemberViewCell
{
    public const float TopHeight = 176;

    public RectTransform top10Panel = null!, otherClubPanel = null!;
    public TextLabel firstText = null!, secondText = null!, thirdText = null!;
    public Image prizeImage = null!;

    public static Element Build()
    {
        TextLabel first = null!, second = null!, third = null!;
        Image prize = null!;
        RectTransform top = null!, others = null!;
        return Build<ClubWarLeaderboardMemberWithTopViewCell>(
                Area(Icon("icons/crown", 60).At(new Vector2(0, 1), 60, -42)).Do(built => top = built.RectTransform!),
                Area().Hidden().Do(built => others = built.RectTransform!),
                Text("", 30, Theme.Muted, FontWeight.ExtraBold, TextAlignment.CapitalLeft)
                    .Top(56, 14, 114).Out<TextLabel>(text => first = text),
                Text("", 26, Theme.Muted).Top(56, 14, 20).Out<TextLabel>(text => second = text),
                Text("", 28, Theme.Muted, align: TextAlignment.CapitalRight).Top(56, 14, 40).Out<TextLabel>(text => third = text),
                Icon("icons/gift", 44).At(new Vector2(1, 1), -40, -42).Hidden().Out<Image>(image => prize = image))
            .Layout(height: TopHeight).Do(built =>
            {
                var row = built.GetComponent<ClubWarLeaderboardMemberWithTopViewCell>()!;
                row.top10Panel = top;
                row.otherClubPanel = others;
                row.firstText = first;
                row.secondText = second;
                row.thirdText = third;
                row.prizeImage = prize;
            });
    }

    public override void SetData(
        ClubWarGlobalLbEntry entry, LeaderboardData leaderboardData, ClubWarLeaderboardMemberViewCellEnum position, bool isClubWar)
    {
        base.SetData(entry, leaderboardData, position, isClubWar);
        top10Panel.SceneObject.SetActive(position == ClubWarLeaderboardMemberViewCellEnum.First);
        otherClubPanel.SceneObject.SetActive(position == ClubWarLeaderboardMemberViewCellEnum.Eleven);
        SetTexts(leaderboardData);
    }

    public void SetTexts(LeaderboardData leaderboardData)
    {
        var keys = leaderboardData.cell_text_keys;
        firstText.Text = keys is [var first, ..] ? first.GetLocalization() : "";
        secondText.Text = keys is [_, var second, _] ? second.GetLocalization() : "";
        if (keys is not ([_, _] or [_, _, _]))
            return;
        thirdText.Text = keys[^1].GetLocalization();
        prizeImage.SceneObject.SetActive(keys.Length == 3);
    }
}
