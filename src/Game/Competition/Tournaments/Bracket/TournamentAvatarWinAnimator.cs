namespace Harbinet.Tournament;

/// <summary>The line from a box of the bracket to the next one. It lights up behind the winner, who travels along it.</summary>
public sealed class TournamentAvatarWinAnimator : WindowFollower
{
    /// <summary>For one of the path's steps.</summary>
    const double StepTime = 0.2;

    /// <summary>From a piece's edges to its line.</summary>
    const float Edge = 12;

    /// <summary>Room for the line's glow.</summary>
    const float Margin = 24;

    static readonly Color OffInk = Color.Hex("4F8098"), OnInk = Color.Hex("FFC23C");

    public int teams, phase, index;
    public RectTransform window = null!, strip = null!;

    /// <summary>The two pieces of each line, dark and lit.</summary>
    public RectTransform[] off = [], on = [];

    float revealed;

    /// <summary>The last round's line has no bend.</summary>
    bool IsStraight => phase == BracketLayout.LastPhase(teams) - 1;

    public static Element Build(int teams, int phase, int index) => Driven<TournamentAvatarWinAnimator>(line =>
    {
        (line.teams, line.phase, line.index) = (teams, phase, index);
        line.off = new RectTransform[2];
        line.on = new RectTransform[2];
        return Area(
            Piece("off", OffInk, 7, 0), Piece("off", OffInk, 7, 1),
            Point().With<RectMask>().Do(built => line.window = built.RectTransform!).Containing(
                Point().Do(built => line.strip = built.RectTransform!).Containing(
                    Piece("on", OnInk, 11, 0), Piece("on", OnInk, 11, 1))));

        Element Piece(string state, Color ink, float width, int place) =>
            (line.IsStraight ? Fill(ink).Size(width, width) : Picture($"tournament/line-{state}"))
                .At(new Vector2(0.5f), pivot: new Vector2(0.5f))
                .Do(built => (state == "on" ? line.on : line.off)[place] = built.RectTransform!);
    }).Size(0, 0).At(new Vector2(0.5f));

    public void ResetConnections()
    {
        Tweens.Kill(this);
        Reveal(0);
    }

    /// <summary>Takes the winner to the next box, and tells when it is there.</summary>
    public void Run(TeamEmblem runner, Vector2 from, Vector2 to, Action arrived)
    {
        var (start, end) = Ends(ScreenShape.IsLandscape);
        var middle = (start.X + end.X) / 2;
        var place = runner.RectTransform;
        place.AnchoredPosition = from;
        Tweens.To(() => revealed, Reveal, 1, 4 * StepTime).SetTarget(this);
        var way = new Sequence();
        foreach (var stop in IsStraight ? [to] : new[] { start, new Vector2(middle, start.Y), new Vector2(middle, end.Y), to })
            way.Append(place.TweenAnchorPosition(stop, StepTime).SetEase(Ease.Linear));
        way.SetTarget(this).OnComplete(arrived);
    }

    /// <summary>Lit at once.</summary>
    public void TurnOn() => Reveal(1);

    public override void FindPlace()
    {
        var isWide = ScreenShape.IsLandscape;
        var ((from, to), scale) = (Ends(isWide), BracketLayout.Scale(teams, phase, isWide));
        if (IsStraight)
            foreach (var piece in off.Concat(on))
            {
                var width = (off.Contains(piece) ? 7 : 11) * scale;
                (piece.AnchoredPosition, piece.SizeDelta) = ((from + to) / 2, Vector2.Max(Vector2.Abs(to - from), new Vector2(width)));
            }
        else
            foreach (var line in new[] { off, on })
                Bend(line, from, to, scale);

        var (low, high) = (Vector2.Min(from, to) - new Vector2(Margin), Vector2.Max(from, to) + new Vector2(Margin));
        // The light comes from the side of the earlier round.
        var side = to.X < from.X ? 1 : 0;
        window.Pivot = strip.AnchorMin = strip.AnchorMax = new Vector2(side, 0.5f);
        window.AnchoredPosition = new Vector2(side == 0 ? low.X : high.X, (low.Y + high.Y) / 2);
        strip.AnchoredPosition = -window.AnchoredPosition;
        fullSize = high - low;
        Reveal(revealed);
    }

    Vector2 fullSize;

    /// <summary>Two pieces that meet half way, the second turned round.</summary>
    static void Bend(RectTransform[] line, Vector2 from, Vector2 to, float scale)
    {
        var (middle, edge) = ((from + to) / 2, Edge * scale);
        var (across, down) = (MathF.Sign(to.X - from.X), MathF.Sign(from.Y - to.Y));
        Put(line[0], new(from.X, from.Y + down * edge), new(middle.X + across * edge, middle.Y), across, down);
        Put(line[1], new(middle.X - across * edge, middle.Y), new(to.X, to.Y - down * edge), -across, -down);

        void Put(RectTransform piece, Vector2 corner, Vector2 opposite, int flipX, int flipY)
        {
            (piece.AnchoredPosition, piece.SizeDelta) = ((corner + opposite) / 2, Vector2.Abs(opposite - corner) / scale);
            piece.LocalScale = new Vector3(flipX * scale, flipY * scale, 1);
        }
    }

    /// <summary>From the edge of the earlier box to the later one's slot.</summary>
    (Vector2 From, Vector2 To) Ends(bool isWide)
    {
        var (from, to) = (BracketLayout.Box(teams, phase, index, isWide), BracketLayout.Box(teams, phase + 1, index / 2, isWide));
        var (scale, nextScale) = (BracketLayout.Scale(teams, phase, isWide), BracketLayout.Scale(teams, phase + 1, isWide));
        if (from.X == to.X)
            return (from + new Vector2(0, 120 * scale), to - new Vector2(0, 104 * nextScale));
        var across = MathF.Sign(to.X - from.X);
        var slot = IsStraight ? 0 : (index % 2 == 0 ? 1 : -1) * BracketLayout.Slot * nextScale;
        return (from + new Vector2(across * BracketLayout.HalfWidth * scale, 0),
            to + new Vector2(-across * BracketLayout.HalfWidth * nextScale, slot));
    }

    void Reveal(float share)
    {
        revealed = share;
        window.SceneObject.SetActive(share > 0);
        window.SizeDelta = fullSize with { X = fullSize.X * share };
    }
}
