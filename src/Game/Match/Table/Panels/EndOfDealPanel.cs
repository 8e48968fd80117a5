using System.Collections;

namespace ZivazoV2;

/// <summary>
/// Explains a finished deal: the contract, why it was made or lost, and the points. It goes on when the player wants
/// to, or by itself when the central timer has run out.
/// </summary>
public sealed class EndOfDealPanel : TablePopup
{
    const float PageWidth = 896;
    const float SideWidth = 500;
    const float Gap = 18;
    const float Foot = 44;
    const float ButtonHeight = 116;
    const float Head = 96;
    const float ReasonHeight = 176;
    const float TeamHeight = 150;

    /// <summary>For how long the points are shown where no timer runs.</summary>
    const float UsualTime = 6;

    /// <summary>However late the table is: the points must be seen.</summary>
    const float LeastTime = 4;

    readonly TextLabel[] totals = new TextLabel[2];
    readonly TextLabel[] matchTotals = new TextLabel[2];
    readonly BarFillerV2[] bars = new BarFillerV2[2];
    TextLabel? buttonText;
    Action? answer;
    double timeLeft = UsualTime;
    double shownFor;
    int shownSeconds;

    int SecondsLeft => (int)Math.Ceiling(Math.Max(timeLeft, LeastTime - shownFor) - 1e-4);

    /// <summary>The player is there and wants to go on.</summary>
    public event Action? Pressed;

    /// <summary>The timer that ends the pause between two deals.</summary>
    public void SetUpTimer(int maximum, int current) => timeLeft = maximum > 0 ? current : UsualTime;

    /// <summary>A second has passed. The count-down to a rematch uses the same clock, so it never gives time back.</summary>
    public void SetTime(int seconds) => timeLeft = Math.Min(timeLeft, seconds);

    public void Show(EndOfDeal deal, Action answer)
    {
        var sheet = new DealSheet(deal);
        var pageHeight = (deal.Played is null ? 0 : ReasonHeight) + sheet.Height;
        var paper = new Vector2(PageWidth + 2 * Theme.PanelPadding, Head + Foot);
        var upright = paper + new Vector2(0, pageHeight + Gap + TeamHeight + Gap + ButtonHeight);
        var wide = paper + new Vector2(Theme.GroupGap + SideWidth, MathF.Max(pageHeight, 2 * (TeamHeight + Gap) + ButtonHeight));
        Open("deal-end", () => new(ScreenShape.IsLandscape ? wide : upright), PopupPanel(
            deal.TitleKey.GetLocalization(), null, !deal.IsGoodForUs,
            Area(
                Area(
                    deal.Played is { } played ? Reason(played.Contract, deal.Reason(played)).Fill(bottom: sheet.Height + 16) : Area(),
                    sheet.Build().Bottom(sheet.Height)
                ).Either(it => it.Top(pageHeight), static it => it.LeftColumn(PageWidth)),
                Area(
                    Area(Team(0, "us"), Team(1, "them")).Fill(bottom: ButtonHeight + Gap),
                    SunButton("table_continue".GetLocalization(), Press, size: Theme.MainButtonText).Named("continue")
                        .Out<TextLabel>(label => buttonText = label).Bottom(ButtonHeight)
                ).Either(it => it.Fill(top: pageHeight + Gap), static it => it.Fill(left: PageWidth + Theme.GroupGap))
            ).Fill(Theme.PanelPadding, Foot, Theme.PanelPadding, Head)), isCalm: true);
        this.answer = answer;
        (shownFor, shownSeconds) = (0, -1);
        Popup!.StartRoutine(CountUp(deal, sheet));
    }

    void Press()
    {
        Pressed?.Invoke();
        Continue();
    }

    void Continue()
    {
        // The next deal's timer may never come.
        timeLeft = UsualTime;
        FXController.Instance?.Hush();
        Answer(answer);
    }

    protected override void OnUpdate()
    {
        if (!IsOpen || !Table.HasClock)
            return;
        timeLeft -= Time.DeltaTime;
        shownFor += Time.DeltaTime;
        if (SecondsLeft <= 0)
        {
            Continue();
            return;
        }

        if (SecondsLeft == shownSeconds)
            return;
        shownSeconds = SecondsLeft;
        buttonText!.Text = $"{"table_continue".GetLocalization()}  <alpha=#99>{shownSeconds}";
    }

    static Element Reason(ShownContract contract, string sentence) => Area(
        ContractPlate.Face(contract).Scaled(0.86f).At(new Vector2(0, 0.5f), 153, contract.Factor > 1 ? 14 : 0),
        Text(sentence, 30, Theme.Ink, FontWeight.SemiBold, TextAlignment.MiddleLeft, wrap: true).Fill(left: 332).Named("deal-reason"));

    /// <summary>The two stand side by side below the sheet, or one above the other beside it.</summary>
    Element Team(int team, string key) => TeamPanel(team == 0, Area(
        WhiteText(key.GetLocalization(), Theme.BodyText, align: TextAlignment.CapitalLeft).Top(40, 14, 30),
        WhiteText("", 30, FontWeight.Bold, TextAlignment.CapitalLeft).Top(40, 52, 30).Out<TextLabel>(label => matchTotals[team] = label),
        WhiteText("", 64, align: TextAlignment.CapitalRight).Top(80, 14, 30).Named($"deal-{key}")
            .Out<TextLabel>(label => totals[team] = label),
        ProgressBar(0, color: "sun", onDark: true).Bottom(26, 24, 28).Out<BarFillerV2>(bar => bars[team] = bar)).Height(TeamHeight))
        .Either(it => it.Part(Axis.Horizontal, team, 2, Gap), it => it.Part(Axis.Vertical, team, 2, Gap));

    IEnumerator CountUp(EndOfDeal deal, DealSheet sheet)
    {
        const double lineTime = 0.16;
        var target = Math.Max(1, Table.Score.Target);
        int[] scores = [deal.OurScore, deal.TheirScore];
        int[] matchScores = [deal.OurPoints.ourTeamTotalScore, deal.TheirPoints.ourTeamTotalScore];
        for (var team = 0; team < 2; team++)
        {
            matchTotals[team].Text = $"{matchScores[team] - scores[team]} / {target}";
            bars[team].CurrentValue = (matchScores[team] - scores[team]) / (float)target;
        }

        yield return new WaitForSeconds(0.3);
        foreach (var row in sheet.Rows)
        {
            FXController.Instance?.PlaySound(SoundId.RouletteTick);
            row.TweenFade(1, 0.12f);
            yield return new WaitForSeconds(lineTime);
        }

        FXController.Instance?.PlaySound(SoundId.rulerSound);
        for (var team = 0; team < 2; team++)
        {
            totals[team].TweenNumber(0, scores[team], 0.6, static value => $"+{value}");
            bars[team].Target = matchScores[team] / (float)target;
            matchTotals[team].TweenNumber(matchScores[team] - scores[team], matchScores[team], 0.6, value => $"{value} / {target}");
        }
    }
}
