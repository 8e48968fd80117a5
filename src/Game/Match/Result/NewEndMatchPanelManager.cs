using System.Collections;
using Harbinet.Events;
using static Zivazo.TagMultiplierExtensions;

namespace ZivazoV2;

/// <summary>
/// The result of the match: both teams, the ways on, and the gains. It unfolds step by step, and whoever is in a hurry goes on meanwhile.
/// </summary>
public sealed class NewEndMatchPanelManager : TablePopup
{
    const float Head = 156;
    const float Foot = 54;
    const float Gap = 24;

    /// <summary>Across, the ribbon stays below the counters that come in to catch the gains.</summary>
    const float WideHeadroom = 156;

    /// <summary>From the paper's left edge to the middle of the trophy and the gains beside it.</summary>
    const float Beside = -310;

    /// <summary>
    /// A part of the paper, and how high it is in an upright and in a wide window. With no height it takes no room there.
    /// </summary>
    sealed record Section(Element Content, float Upright, float Wide);

    EndMatchTeamContainer? ours, theirs;
    EndMatchCurrencyContainer? gains;
    EndMatchOtherCurrencyPanel? furtherRewards;
    EndMatchSliderPanel? bars;
    TextLabel? subtitle;
    EndMatchButtons? buttons;
    EndMatchPanelArgs args = new();
    Confetti? confetti;
    Action? next;
    bool isImpatient;

    /// <summary>All gains have been counted.</summary>
    public bool IsUnfolded { get; private set; }

    public void Show(EndMatchPanelArgs args)
    {
        this.args = args;
        (gains, furtherRewards, bars, confetti, next) = (null, null, null, null, null);
        IsUnfolded = isImpatient = false;
        var sections = Sections().ToArray();
        var upright = PopupShape.OfHeight(PaperHeight(sections.Select(section => section.Upright)), args.win ? 310 : 240);
        var widePaper = new Vector2(1230, PaperHeight(sections.Select(section => section.Wide)));
        var wide = EndMatchCurrencyContainer.HasAny(args)
            ? new PopupShape(widePaper, WideHeadroom, Aside: 300)
            : upright with { Size = widePaper };
        Open("match-end", () => ScreenShape.IsLandscape ? wide : upright, Area(
                args.win ? Cheer() : Area(),
                Trophy(),
                PaperPanel(
                    Text(Subtitle, 30, Theme.Muted).Top(46, 102, Theme.PanelPadding).Named("subtitle").Out<TextLabel>(it => subtitle = it),
                    Area([.. sections.Select((_, i) => Placed(sections, i))])),
                Ribbon(TitleKey.GetLocalization(), !args.win, Theme.ResultText)
                    .Size(786, 162).At(new Vector2(0.5f, 1), 0, -6).Named("result")),
            Hurry, isCalm: true);
        ours!.InitContainer(0.15);
        theirs!.InitContainer(0.25);
        Popup!.StartRoutine(Unfold());
    }

    /// <summary>News from the server while the panel is open.</summary>
    public void UpdateMatch(EndMatchPanelArgsUpdate update)
    {
        if (!IsOpen)
            return;
        furtherRewards?.SetEndMatchParamsUpdate(update);
        subtitle!.Text = Subtitle;
    }

    /// <summary>The seconds left until the next match begins by itself.</summary>
    public void SetCountdown(int seconds)
    {
        if (IsOpen)
            buttons!.SetCountdown(seconds);
    }

    string TitleKey => args.win ? "match_won" : args.tie ? "match_tied" : "match_lost";

    string Subtitle => args.isPrizeLate
        ? (EndMatchCurrencyContainer.HasAny(args) ? "match_prize_late" : "match_result_late").GetLocalization()
        : args.table is { } table
        ? "end_match_subtitle".GetLocalization(table.Look().Title, Table.Score.Target) + LostStake(table)
        : "first_to".GetLocalization(Table.Score.Target);

    /// <summary>Some tables give a part of it back, and a match that counts for nothing all of it.</summary>
    string LostStake(GameTable table) =>
        args.win || args.tie || args.wonCoins + args.wonTokens > 0 || table.CoinCost + table.TokenCost == 0
            ? ""
            : $" · {"end_match_stake_lost".GetLocalization(Price(table))}";

    string Price(GameTable table) => WaitingRoomUI.FormatBet(table, factor: (long)(args.tableMultiplier?.value ?? 1));

    /// <summary>The panel is as high as what the match has brought.</summary>
    IEnumerable<Section> Sections()
    {
        yield return new(Teams(), 356, 240);
        if (EndMatchCurrencyContainer.HasAny(args))
            yield return new(EndMatchCurrencyContainer.Build(args).Out<EndMatchCurrencyContainer>(it => gains = it),
                EndMatchCurrencyContainer.HeightOf(args), Wide: 0);
        if (EndMatchOtherCurrencyPanel.CheckPanelShow(args))
            yield return new(EndMatchOtherCurrencyPanel.Build(args).Out<EndMatchOtherCurrencyPanel>(it => furtherRewards = it), 150, 150);
        if (EndMatchSliderPanel.BarsOf(args) is { Count: > 0 } progress)
            yield return new(EndMatchSliderPanel.Build(progress).Out<EndMatchSliderPanel>(it => bars = it),
                EndMatchSliderPanel.HeightOf(progress, isWide: false), EndMatchSliderPanel.HeightOf(progress, isWide: true));
        if (args.tableHasFireEvent)
            yield return new(FlameLook.Line(), 92, 92);
        var offer = new RematchOffer(args);
        yield return new(
            EndMatchButtons.Build(offer, way => GoOn(args.fireStateChange ? ShowFireStatus : () => Answer(way)))
                .Out<EndMatchButtons>(it => buttons = it),
            EndMatchButtons.HeightOf(offer, isWide: false), EndMatchButtons.HeightOf(offer, isWide: true));
    }

    static float Below(IEnumerable<float> heights) => Head + heights.Where(height => height > 0).Sum(height => height + Gap);

    static float PaperHeight(IEnumerable<float> heights) => Below(heights) - Gap + Foot;

    /// <summary>Across, the gains leave the paper and stand below the trophy.</summary>
    Element Placed(Section[] sections, int index) => sections[index].Content.Either(
        part => part.Top(sections[index].Upright, Below(sections[..index].Select(above => above.Upright)), Theme.PanelPadding),
        part => sections[index].Wide > 0
            ? part.Top(sections[index].Wide, Below(sections[..index].Select(above => above.Wide)), Theme.PanelPadding)
            : part.Size(540, EndMatchCurrencyContainer.PlateHeightOf(args)).At(new Vector2(0, 0.5f), Beside, 30, new Vector2(0.5f, 1)));

    Element Teams() => Area(
        WideRow(Theme.GroupGap,
            EndMatchTeamContainer.Build(true, Seat(PlayerID.Bottom), Seat(PlayerID.Top)).Out<EndMatchTeamContainer>(it => ours = it),
            EndMatchTeamContainer.Build(false, Seat(PlayerID.Left), Seat(PlayerID.Right)).Out<EndMatchTeamContainer>(it => theirs = it)),
        Picture("ui/score-medal").Size(88, 88).In(new(0.5f, 1, 0, -144), new(0.5f, 0.5f))
            .Containing(Text("VS", 30, weight: FontWeight.ExtraBold)));

    IEnumerator Unfold()
    {
        var isMultiplied = MultiplierFeatureBlocker.Shows(args.tableMultiplier);
        yield return Pause(0.5);
        gains?.ShowCurrencyPanel();
        ours!.Fill(args.win, args.team0score, 0);
        yield return Watch(theirs!.Fill(!args.win && !args.tie, args.team1score, 0.1));
        confetti?.Burst(40);
        buttons!.Fill();
        yield return Pause(0.2);
        yield return Watch(gains?.Fill());
        yield return Pause(gains is null ? 0 : isMultiplied ? 1 : 0.5);
        yield return Watch(furtherRewards?.Fill());
        yield return Watch(bars?.Fill(args.tableMultiplier));
        // By now the server has counted the match.
        Popup!.GetComponentInChildren<ShortEventButton>()?.Reload();
        (Popup!.Dismissed, IsUnfolded) = (null, true);
        next?.Invoke();
    }

    /// <summary>The counters wait until all gains have been shown, so that is brought to its end first.</summary>
    void GoOn(Action way)
    {
        if (IsUnfolded)
            way();
        else
            (next, isImpatient) = (next ?? way, true);
    }

    /// <summary>The fire was lit or has gone out, which is told before the player goes on.</summary>
    void ShowFireStatus()
    {
        var (offer, stake) = (new RematchOffer(args), args.tableMultiplier?.type ?? MultiplierType.NoMultiplier);
        var canRepeat = offer.IsOffered && offer.CanAfford(stake);
        var price = args.table is { } table ? Price(table) : "";
        Open("fire-status", static () => PopupShape.OfHeight(520, 360),
            CoinsEventStatusGainedEndMatch.Build(args.win, price, status =>
                status.Init(() => Answer(offer.Back), canRepeat ? () => Answer(() => args.newGameAction?.Invoke(stake)) : null, args.win)),
            isCalm: true);
    }

    /// <summary>Whoever clicks beside the panel has seen enough of the show.</summary>
    void Hurry() => isImpatient = true;

    WaitUntil Pause(double seconds)
    {
        var until = Time.Now + seconds;
        return new WaitUntil(() => isImpatient || Time.Now >= until);
    }

    WaitUntil Watch(Tween? show) => new(() =>
    {
        if (isImpatient)
            show?.Complete();
        return show is not { IsActive: true };
    });

    EndMatchTeamContainer.Member Seat(PlayerID player)
    {
        var (picture, grade) = player switch
        {
            PlayerID.Bottom => (args.userPic, ServiceLocator.RuzuraDeze?.Grade),
            PlayerID.Left => (args.playerLeftPic, args.playerLeftRankInfo?.Grade),
            PlayerID.Top => (args.playerTopPic, args.playerTopRankInfo?.Grade),
            _ => (args.playerRightPic, args.playerRightRankInfo?.Grade),
        };
        var seat = Table.Seat(player);
        return new(seat.PlayerName, picture.IsPresent() ? new Sprite(picture) : seat.Portrait, grade, seat.IsPlayedByComputer);
    }

    /// <summary>The winners' cup stands above the panel, or beside it where the window is wide.</summary>
    Element Trophy() => args.win
        ? Icon("icons/trophy", 330).In(new(0.5f, 1, 0, 150), BesidePanel(1.25f))
        : Icon(args.tie ? "icons/medal-gold" : "icons/medal-silver", 250).In(new(0.5f, 1, 0, 130), BesidePanel(1.5f));

    Element Cheer() => Area(
            Sunburst.Build(1800).Out<Sunburst>(static rays => rays.Swing()),
            Picture("ui/glow").Size(1000, 1000),
            Area().With<Confetti>(it => it.Burst(64)).Out<Confetti>(it => confetti = it))
        .Size(100, 100).In(new(0.5f, 1, 0, 140), BesidePanel(1.1f)).Named("cheer");

    /// <summary>Without gains below it, it would stand there alone and push the paper aside for nothing.</summary>
    Spot BesidePanel(float scale) => EndMatchCurrencyContainer.HasAny(args) ? new(0, 0.5f, Beside, 290, scale) : new(0.5f, 1, 0, 140);
}
