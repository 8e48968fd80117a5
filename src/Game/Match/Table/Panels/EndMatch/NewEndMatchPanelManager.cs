using System.Collections;
using System.Numerics;
using Harbinet.Engine;
using Harbinet.Ui.Kit;
using Zivazo;
using static Harbinet.Ui.Kit.Kit;
using static Zivazo.TagMultiplierExtensions;

namespace ZivazoV2;

/// <summary>The result of the match: both teams, the prize, and the ways on. It unfolds step by step.</summary>
public sealed class NewEndMatchPanelManager : TablePopup
{
    const float Width = 940;
    const float TeamsTop = 156;
    const float TeamsHeight = 340;
    const float PrizeHeight = 256;
    const float ButtonHeight = 130;

    /// <summary>What else a match may bring, beside coins and tokens.</summary>
    static readonly (string Icon, Func<EndMatchPanelArgs, long> Amount)[] FurtherRewards =
    [
        ("icons/medal-gold", static args => args.MatchPrize.ChampionshipPoints),
        ("icons/ticket", static args => args.MatchPrize.PartialLowTicketGained),
        ("icons/chest-teal", static args => args.MatchPrize.ClubChestPoints),
        ("icons/star", static args => args.MatchPrize.MonthlyPassPoints),
        ("icons/gift", static args => args.raceIngredient),
    ];

    EndMatchTeamContainer ours = null!;
    EndMatchTeamContainer theirs = null!;
    EndMatchCurrencyContainer? gains;
    EndMatchButtons buttons = null!;
    EndMatchPanelArgs args = null!;
    Confetti? confetti;
    bool isImpatient;

    public void Show(EndMatchPanelArgs args)
    {
        this.args = args;
        (gains, confetti) = (null, null);
        isImpatient = false;
        var hasPrize = HasGains || Further.Any();
        var prizeTop = TeamsTop + TeamsHeight + Theme.GroupGap;
        var size = new Vector2(Width, prizeTop + (hasPrize ? PrizeHeight + Theme.GroupGap : 0) + ButtonHeight + 54);
        Open("match-end", () => !args.win ? new PopupShape(size, 240) : ScreenShape.IsLandscape ? new PopupShape(size, 72, Aside: 310) : new PopupShape(size, 310), Area(
                args.win ? Cheer() : Area(),
                Trophy(),
                PaperPanel(
                    Text("first_to".GetLocalization(Table.Score.Target), 30, Theme.Muted).Top(46, 98),
                    WideRow(Theme.GroupGap,
                        EndMatchTeamContainer.Build(true, Seat(PlayerID.Bottom, args.userPic), Seat(PlayerID.Top, args.playerTopPic), it => ours = it),
                        EndMatchTeamContainer.Build(false, Seat(PlayerID.Left, args.playerLeftPic), Seat(PlayerID.Right, args.playerRightPic), it => theirs = it))
                        .Top(TeamsHeight, TeamsTop, Theme.PanelPadding),
                    Picture("ui/score-medal").Size(88, 88).At(new Vector2(0.5f, 1), 0, -TeamsTop - 144).Containing(Text("VS", 30, weight: FontWeight.ExtraBold)),
                    hasPrize ? EndMatchCurrencyContainer.Build(args, it => gains = it).Top(PrizeHeight, prizeTop, Theme.PanelPadding) : Area(),
                    EndMatchButtons.Build(args, Answer, it => buttons = it).Bottom(ButtonHeight, 54, Theme.PanelPadding)),
                Ribbon(TitleKey.GetLocalization(), !args.win, Theme.ResultText).Size(786, 162).At(new Vector2(0.5f, 1), 0, -12).Named("result")),
            Hurry, isCalm: true);
        ours.InitContainer(0.15);
        theirs.InitContainer(0.25);
        gains?.Init();
        buttons.Init();
        Popup!.StartRoutine(Unfold());
    }

    /// <summary>News from the server while the panel is open.</summary>
    public void UpdateMatch(EndMatchPanelArgsUpdate update)
    {
        if (IsOpen)
            args.raceIngredient = update.raceIngredient;
    }

    /// <summary>The seconds left until the next match begins by itself.</summary>
    public void SetCountdown(int seconds)
    {
        if (IsOpen)
            buttons.SetCountdown(seconds);
    }

    string TitleKey => args.win ? "match_won" : args.tie ? "match_tied" : "match_lost";

    bool HasGains => args.wonCoins > 0 || args.wonTokens > 0;

    IEnumerable<(string Icon, long Amount)> Further =>
        FurtherRewards.Select(reward => (reward.Icon, Amount: reward.Amount(args))).Where(static reward => reward.Amount > 0).Take(4);

    IEnumerator Unfold()
    {
        yield return Pause(1.5);
        gains?.ShowCurrencyPanel();
        ours.Fill(args.win, args.team0score, 0);
        yield return theirs.Fill(!args.win && !args.tie, args.team1score, 0.1);
        confetti?.Burst(70);
        yield return Pause(0.2);
        if (HasGains)
            yield return gains!.Fill(args.wonCoins, args.wonTokens);
        yield return Pause(args.tableMultiplier is { type: not MultiplierType.NoMultiplier } ? 1.5 : 1);
        gains?.FillFurther(Further);
        buttons.Fill();
        Popup!.Dismissed = null;
    }

    /// <summary>Whoever clicks beside the panel has seen enough of the show.</summary>
    void Hurry() => isImpatient = true;

    WaitUntil Pause(double seconds)
    {
        var until = Time.Now + seconds;
        return new WaitUntil(() => isImpatient || Time.Now >= until);
    }

    SeatView Seat(PlayerID player, Texture? picture)
    {
        var seat = Table.Seat(player);
        if (picture.IsPresent())
            seat.ShowPicture(new Sprite(picture));
        return seat;
    }

    /// <summary>The winners' cup stands above the panel, or beside it where the window is wide.</summary>
    Element Trophy() => args.win
        ? Icon("icons/trophy", 330).In(new(0.5f, 1, 0, 150), BesidePanel(1.35f))
        : Icon(args.tie ? "icons/medal-gold" : "icons/medal-silver", 250).At(new Vector2(0.5f, 1), 0, 130);

    Element Cheer() => Area(
            Picture("ui/rays", Color.White.WithAlpha(0.72f)).Size(2300, 2300).With<RotateLoop>(rays => rays.speed = 5),
            Picture("ui/glow").Size(1000, 1000),
            Area().With<Confetti>(it => it.Burst(90)).Out<Confetti>(it => confetti = it))
        .Size(100, 100).In(new(0.5f, 1, 0, 140), BesidePanel(1.1f)).Named("cheer");

    static Spot BesidePanel(float scale) => new(0, 0.5f, -400, 20, scale);
}
