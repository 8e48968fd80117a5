using Harbinet.Zivazo.Core.DataModel;

namespace ZivazoV2;

/// <summary>
/// Both teams' scores beside the trump. The match totals stand large; the points of the running deal hang below them and add
/// to the bars.
/// </summary>
public sealed class ScoreBoard : Component
{
    /// <summary>Like a print on the medallion's paper.</summary>
    static readonly Color PaleInk = Color.Hex("D3BE94");

    readonly TextLabel[] totals = new TextLabel[2];
    readonly TextLabel[] targets = new TextLabel[2];
    readonly TextLabel[] deals = new TextLabel[2];
    readonly SceneObject[] dealPlates = new SceneObject[2];
    readonly BarFillerV2[] bars = new BarFillerV2[2];
    SceneObject noTrumpYet = null!;
    Image trump = null!;
    SceneObject trumpPill = null!;

    /// <summary>The points that end the match.</summary>
    public int Target { get; private set; } = 1;

    readonly int[] before = new int[2];
    readonly int[] inCards = new int[2];
    readonly int[] announced = new int[2];
    readonly int[] inDeal = new int[2];

    public static Element Build(Action<ScoreBoard> take) => parent =>
    {
        var board = SceneObject.Rect("score", parent);
        board.RectTransform!.SizeDelta = new Vector2(636, 134);
        take(board.AddComponent<ScoreBoard>(it => board.Transform.Build(
            it.Deal(0, -138),
            it.Deal(1, 138),
            Around("ui/shadow-button", 0.7f, 0.7f),
            Picture("ui/score-plate").Fill(),
            it.Team(0, "us".GetLocalization(), "score-us", left: true),
            it.Team(1, "them".GetLocalization(), "score-them", left: false),
            Picture("ui/score-medal").At(new Vector2(0.5f, 0.5f), 0, 0).Containing(
                SuitsToChoose().Do(built => it.noTrumpYet = built),
                Picture("suits/hearts").Size(84, 84).Hidden().Out<Image>(suit => it.trump = suit)),
            Picture("ui/pill-sun").Size(132, 36).At(new Vector2(0.5f, 0), 0, -4).Hidden().Do(built => it.trumpPill = built).Containing(
                Text("table_trump".GetLocalization(), Theme.SmallestText, Theme.OnSun, FontWeight.ExtraBold).Fill(8, 3, 8, 0)))));
        return board;
    };

    Element Team(int team, string name, string picture, bool left)
    {
        var side = left ? 0f : 1f;
        var inwards = left ? 1 : -1;
        var align = left ? TextAlignment.CapitalLeft : TextAlignment.CapitalRight;
        Element At(Element element, float x, float y, float width, float height) =>
            element.Size(width, height).At(new Vector2(side, 1), x * inwards, -y, new Vector2(side, 0.5f));
        return Area(
            Picture($"ui/{picture}").Fill(),
            At(WhiteText(name, Theme.LabelText, align: align), 24, 26, 100, 34),
            At(
                Text("", Theme.SmallestText, Color.White.WithAlpha(0.8f), FontWeight.SemiBold, align)
                    .Out<TextLabel>(label => targets[team] = label),
                24, 56, 96, 30),
            At(WhiteText("0", 60, align: left ? TextAlignment.CapitalRight : TextAlignment.CapitalLeft)
                .Named(left ? "our-score" : "their-score").Out<TextLabel>(label => totals[team] = label), 96, 44, 124, 66),
            At(ProgressBar(0, color: "sun", onDark: true).Out<BarFillerV2>(bar => bars[team] = bar), 24, 90, 202, 20))
            .Do(built =>
            {
                var rect = built.RectTransform!;
                rect.AnchorMin = new Vector2(left ? 0 : 0.5f, 0);
                rect.AnchorMax = new Vector2(left ? 0.5f : 1, 1);
                rect.OffsetMin = new Vector2(left ? 9 : 0, 12);
                rect.OffsetMax = new Vector2(left ? 0 : -9, -9);
            });
    }

    /// <summary>A tag below the board with the points of the running deal.</summary>
    Element Deal(int team, float x) =>
        Picture("ui/pill-dark").Size(116, 60).At(new Vector2(0.5f, 0), x, -12).Hidden().Do(built => dealPlates[team] = built)
            .Containing(WhiteText("", 29).Fill(12, 0, 12, 16).Named(team == 0 ? "our-deal" : "their-deal")
                .Out<TextLabel>(label => deals[team] = label));

    /// <summary>The four suits in pale print: none of them is trump yet.</summary>
    static Element SuitsToChoose()
    {
        return Area(Pale("hearts", -1, 1), Pale("spades", 1, 1), Pale("clubs", -1, -1), Pale("diamonds", 1, -1)).Named("no-trump-yet");

        static Element Pale(string suit, int x, int y) =>
            Picture($"suits/{suit}-white", PaleInk).Size(40, 40).At(new Vector2(0.5f), x * 23, y * 23);
    }

    /// <summary>A new match: the points of the former one are gone before its players sit down.</summary>
    public void Clear()
    {
        (before[0], before[1]) = (announced[0], announced[1]) = (0, 0);
        Update(0, 0);
    }

    /// <summary>The totals with which the deal begins.</summary>
    public void Start(int targetScore, int ours, int theirs)
    {
        Target = Math.Max(1, targetScore);
        (before[0], before[1]) = (ours, theirs);
        targets[0].Text = targets[1].Text = $"/ {Target}";
        (announced[0], announced[1]) = (0, 0);
        Update(0, 0);
    }

    /// <summary>The points of the tricks taken in the running deal.</summary>
    public void Update(int ours, int theirs)
    {
        (inCards[0], inCards[1]) = (ours, theirs);
        Show(0);
        Show(1);
    }

    /// <summary>Points that a team gets in the running deal beside those of its tricks.</summary>
    public void Add(bool isOurs, int points)
    {
        var team = isOurs ? 0 : 1;
        announced[team] += points;
        Show(team);
    }

    void Show(int team)
    {
        var points = inCards[team] + announced[team];
        totals[team].Text = before[team].ToString();
        dealPlates[team].SetActive(points > 0);
        if (points > inDeal[team])
        {
            Tweens.Kill(deals[team]);
            deals[team].TweenNumber(inDeal[team], points, 0.35, static value => $"+{value}");
            Tweens.Kill(dealPlates[team].Transform);
            dealPlates[team].Transform.TweenPunchScale(new Vector3(0.16f, 0.16f, 0), 0.35f);
        }

        inDeal[team] = points;
        bars[team].Target = (before[team] + points) / (float)Target;
    }

    /// <summary>The sign in the medallion; none before a contract.</summary>
    public void ShowTrump(string? picture)
    {
        trump.SceneObject.SetActive(picture is not null);
        noTrumpYet.SetActive(picture is null);
        trumpPill.SetActive(picture is not null && picture != ContractPictures.Of(ContractSuit.NoTrump));
        if (picture is null)
            return;
        trump.Sprite = Sprites.Get(picture);
        trump.Transform.TweenPunchScale(new Vector3(0.3f, 0.3f, 0), 0.4f);
    }
}
