using static Zivazo.TagMultiplierExtensions;

namespace ZivazoV2;

/// <summary>The next match at a table with three stakes: a button for each with its price, the last one played in the sun.</summary>
static class EndMatchRematchButtonsController
{
    const float StakesHeight = 146;
    const float ExitWidth = 270;

    public static float HeightIn(bool isWide) => isWide ? 226 : 364;

    /// <param name="wire">Makes a button start the match at its stake.</param>
    public static Element Build(EndMatchPanelArgs args, Func<Element, MultiplierType, Element> wire, Element exitButton) => Area(
        Text("end_match_play_again".GetLocalization(), 44, weight: FontWeight.ExtraBold, align: TextAlignment.CapitalLeft).Top(56, 0, 6),
        WideRow(Theme.ButtonGap, [.. args.table!.TableMultipliers.Select(stake => wire(Stake(args, stake), stake.type))])
            .Either(static stakes => stakes.Top(StakesHeight, 90), static stakes => stakes.Fill(ExitWidth + Theme.GroupGap, 0, 0, 80)),
        exitButton.Either(static exit => exit.Bottom(112),
            static exit => exit.Size(ExitWidth, StakesHeight).At(Vector2.Zero, pivot: Vector2.Zero)));

    static Element Stake(EndMatchPanelArgs args, TableMultiplier stake)
    {
        var isLast = stake.type == (args.tableMultiplier?.type ?? MultiplierType.NoMultiplier);
        var cost = WaitingRoomUI.FormatBet(args.table!, factor: (long)stake.value);
        return (isLast ? SunButton(cost) : TealButton(cost)).Named($"rematch-{stake.type}").Layout(width: 0, flexibleWidth: 1)
            .WithSmallLine(MultiplierButtonController.NameOf(stake), isLast ? Theme.OnSun : Color.White)
            .Containing(Point().At(Vector2.One, -24, 8).Scaled(0.76f).Do(socket =>
            {
                if (stake.IsRaised)
                    MultiplierTagController.Put(socket.Transform, stake, enters: false);
            }));
    }
}
