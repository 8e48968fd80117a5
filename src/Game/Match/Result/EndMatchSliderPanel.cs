using Harbinet.Economy;
using Harbinet.Events;
using static Zivazo.TagMultiplierExtensions;

namespace ZivazoV2;

/// <summary>The prizes that the match has brought nearer, as bars that fill one after the other.</summary>
public sealed class EndMatchSliderPanel : Component
{
    const float BarHeight = 104;
    const float Padding = 20;
    const int PartsOfTicket = 10;
    const double sliderFillDuration = 0.8;
    const double waitTimeBetweenSlider = 0.2;

    readonly List<(Bar Bar, Transform Row, TextLabel Title, BarFillerV2 Slider, Transform TagSocket)> rows = [];

    /// <param name="Final">The value with the gain.</param>
    /// <param name="Badge">Stands behind the title.</param>
    /// <param name="GrowsWithStake">Whether a raised stake has multiplied the gain.</param>
    /// <param name="FullTitleKey">Takes the title's place once the bar has filled up.</param>
    public sealed record Bar(string Icon, string TitleKey, long Final, long Gain, long Maximum, string Badge = "",
        bool GrowsWithStake = true, string FullTitleKey = "")
    {
        public bool IsFull => FullTitleKey != "" && Final >= Maximum;
    }

    public static List<Bar> BarsOf(EndMatchPanelArgs args)
    {
        var (bars, prize) = (new List<Bar>(), args.MatchPrize);
        if (args.tablePoints is { } points)
            bars.Add(NextTable(points, args.win ? points.forVictory : points.otherwise));
        if (prize.PartialLowTicketGained > 0 && MayShow(RewardKinds.Ticket, "miniGames"))
            bars.Add(Ticket(prize.PartialLowTicketGained, args.isUnpaid));
        if (args.win && prize.ClubChestPoints > 0 && ServiceLocator.RuzuraDeze is { IsInClub: true }
            && MayShow(RewardKinds.ClubChest, "clubs"))
            bars.Add(ClubChest(prize.ClubChestPoints));
        // While a month that is over waits for its chests, the points count for a later one.
        if (prize.MonthlyPassPoints > 0 && ServiceLocator.MonthlyPassDataGetter is { MonthHasEnded: false, CurrentStep: { } step })
            bars.Add(new("icons/pass-point", "end_match_pass", step.PointsSinceStepBefore + (args.isUnpaid ? prize.MonthlyPassPoints : 0),
                prize.MonthlyPassPoints, step.PointsRequired, $"{step.StepIndex + 1}"));
        return bars;

        bool MayShow(RewardKinds kind, string feature) =>
            args.matchType.MayShow(kind) && ServiceLocator.FeatureBlockModel.IsFeatureEnabled(feature);
    }

    public static float HeightOf(List<Bar> bars, bool isWide) => (isWide ? WideLines(bars) : bars.Count) * BarHeight + 2 * Padding;

    public static Element Build(List<Bar> bars) => Area().Named("progress-bars").With<EndMatchSliderPanel>(it => it.Transform.Build(
        Well(Area([.. bars.Select((bar, i) => it.Line(bar).Either(
            line => line.Part(Axis.Vertical, i, bars.Count, 0),
            line => PlacedWide(line, i, bars)))]).Inset(Padding))));

    public Tween Fill(TableMultiplier? stake)
    {
        var show = new Sequence();
        foreach (var (bar, row, title, slider, socket) in rows)
        {
            show.Append(row.TweenPunchScale(new Vector3(0.04f), 0.2))
                .Append(GainCount.Of(bar.Gain, bar.GrowsWithStake ? stake : null, socket, sliderFillDuration,
                    counted => slider.UpdateGraphic(ValueOf(bar, counted), bar.Maximum)))
                .AppendInterval(waitTimeBetweenSlider);
            if (bar.IsFull)
                show.AppendCallback(() => title.Text = bar.FullTitleKey.GetLocalization());
        }

        return show.SetTarget(this);
    }

    /// <summary>
    /// Where the window is wide the bars share a line. Four need two, and so does a bar that fills up, for what it then says.
    /// </summary>
    static int WideLines(List<Bar> bars) => bars.Count > 1 && (bars.Count > 3 || bars.Exists(static bar => bar.IsFull)) ? 2 : 1;

    /// <summary>Of an odd number the first has the upper line for itself: it is the next table.</summary>
    static Element PlacedWide(Element line, int index, List<Bar> bars)
    {
        if (WideLines(bars) == 1)
            return line.Part(Axis.Horizontal, index, bars.Count, 0);
        var (upper, lower) = (bars.Count / 2, (bars.Count + 1) / 2);
        return index < upper ? line.Cell(index, upper, 2, 0) : line.Cell(index - upper + lower, lower, 2, 0);
    }

    static long ValueOf(Bar bar, long counted) => Math.Clamp(bar.Final - bar.Gain + counted, 0, bar.Maximum);

    static Bar NextTable(TablePoints points, long gain) => new("icons/table-unlock", "end_match_next_table",
        points.collected + gain, gain, points.needed, GrowsWithStake: false, FullTitleKey: "end_match_table_open");

    /// <summary>Fewer pieces than were gained: the others have become a ticket, and the bar fills up.</summary>
    static Bar Ticket(long gain, bool isUnpaid)
    {
        var pieces = Balances.Of("currency.partial.ScratchTicketLow") + (isUnpaid ? gain : 0);
        return new("icons/scratch-low", "end_match_ticket", pieces < gain ? pieces + PartsOfTicket : pieces, gain, PartsOfTicket,
            FullTitleKey: "end_match_ticket_won");
    }

    static Bar ClubChest(long gain)
    {
        var club = ServiceLocator.ClubManager.clubData;
        var boost = ServiceLocator.ShortEventDataGetter.GetEvent(ShortEventType.ShortEventClubChest);
        var bonus = boost is { IsPlayable: true } ? $"x{boost.Multiplier + 1}" : "";
        return new("icons/chest-teal", "end_match_club_chest",
            club?.CurrentChestTotalPoints ?? 0, gain, club?.CurrentChestTarget ?? 100, bonus, GrowsWithStake: false);
    }

    Element Line(Bar bar)
    {
        var (title, slider) = ((TextLabel)null!, (BarFillerV2)null!);
        return Area(
            Icon(bar.Icon, 80).At(new Vector2(0, 0.5f), 50),
            Text($"{bar.TitleKey.GetLocalization()} <color=#DB4933>{bar.Badge}</color>", 30, align: TextAlignment.CapitalLeft)
                .Fill(102, 54, 82, 8).Out<TextLabel>(built => title = built),
            Text($"+{bar.Gain}", 30, Theme.Gain, FontWeight.ExtraBold, TextAlignment.CapitalRight)
                .Size(68, 42).At(Vector2.One, -14, -8, Vector2.One),
            ProgressBar(ValueOf(bar, 0), bar.Maximum, format: "{0} / {1}").Fill(102, 12, 12, 56).Out<BarFillerV2>(built => slider = built),
            Point().Scaled(0.65f).At(new Vector2(0, 1), 36, -8)
                .Do(socket => rows.Add((bar, socket.Transform.Parent!, title, slider, socket.Transform))));
    }
}
