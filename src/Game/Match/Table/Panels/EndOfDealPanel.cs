using System.Collections;
using System.Numerics;
using Harbinet.Engine;
using Harbinet.Ui.Kit;
using Zivazo;
using static Harbinet.Ui.Kit.Kit;

namespace ZivazoV2;

/// <summary>
/// Explains the points of a finished deal line by line. It goes on when the player wants to, or by itself when the
/// central timer has run out.
/// </summary>
public sealed class EndOfDealPanel : TablePopup
{
    const float Width = 940;
    const float TeamHeight = 236;
    const float LineHeight = 54;

    /// <summary>Without a timer.</summary>
    const float UsualTime = 6;

    /// <summary>However late the table is: the points must be seen.</summary>
    const float LeastTime = 4;

    readonly TextLabel[] totals = new TextLabel[2];
    readonly TextLabel[] matchTotals = new TextLabel[2];
    readonly BarFillerV2[] bars = new BarFillerV2[2];
    readonly List<(SceneObject Row, TextLabel Ours, TextLabel Theirs)> rows = [];
    TextLabel buttonText = null!;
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
        var lines = deal.Lines().ToArray();
        var wellHeight = lines.Length * LineHeight + 36;
        const float wellTop = 92 + TeamHeight + 22;
        var height = wellTop + wellHeight + 26 + 124 + 48;
        rows.Clear();
        Open("deal-end", () => new PopupShape(new Vector2(Width, height)), PopupPanel(deal.TitleKey.GetLocalization(), null, !deal.IsGoodForUs,
            WideRow(28, Team(0, "us"), Team(1, "them")).Top(TeamHeight, 92, Theme.PanelPadding),
            Well([.. lines.Select(Line)]).Top(wellHeight, wellTop, Theme.PanelPadding),
            SunButton("table_continue".GetLocalization(), Press, size: Theme.MainButtonText).Named("continue")
                .Out<TextLabel>(label => buttonText = label).Bottom(124, 48, Theme.PanelPadding)), isCalm: true);
        this.answer = answer;
        (shownFor, shownSeconds) = (0, -1);
        Popup!.StartRoutine(CountUp(deal, lines));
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
        buttonText.Text = $"{"table_continue".GetLocalization()}  <alpha=#99>{shownSeconds}";
    }

    Element Team(int team, string key) => TeamPanel(team == 0,
        WhiteText(key.GetLocalization(), Theme.BodyText).Top(40, 16),
        WhiteText("0", 84).Top(96, 52).Named($"deal-{key}").Out<TextLabel>(label => totals[team] = label),
        ProgressBar(0, color: "sun", onDark: true).Bottom(26, 28, 30).Out<BarFillerV2>(bar => bars[team] = bar),
        WhiteText("", Theme.LabelText, FontWeight.Bold).Bottom(30, 56).Out<TextLabel>(label => matchTotals[team] = label));

    Element Line(EndOfDeal.Line line, int index)
    {
        TextLabel ours = null!, theirs = null!;
        return Area(
                Points(line.Counts ? Theme.Teal : Theme.Muted, left: true).Out<TextLabel>(label => ours = label),
                Text(line.Key.GetLocalization(), Theme.BodyText, Theme.Muted).Fill(210, 0, 210, 0),
                Points(line.Counts ? Theme.Coral : Theme.Muted, left: false).Out<TextLabel>(label => theirs = label))
            .Top(LineHeight, 18 + index * LineHeight, 24).Named(line.Key)
            .With<CanvasGroup>(group => group.Alpha = 0)
            .Do(row => rows.Add((row, ours, theirs)));
    }

    static Element Points(Color color, bool left) => Text("", 38, color, FontWeight.ExtraBold)
        .Do(built =>
        {
            var rect = built.RectTransform!;
            (rect.AnchorMin, rect.AnchorMax) = (new Vector2(left ? 0 : 1, 0), new Vector2(left ? 0 : 1, 1));
            rect.Pivot = new Vector2(left ? 0 : 1, 0.5f);
            rect.SizeDelta = new Vector2(200, 0);
        });

    IEnumerator CountUp(EndOfDeal deal, EndOfDeal.Line[] lines)
    {
        const double lineTime = 0.24;
        var target = Math.Max(1, Table.Score.Target);
        int[] scores = [deal.OurScore, deal.TheirScore];
        int[] matchScores = [deal.OurPoints.ourTeamTotalScore, deal.TheirPoints.ourTeamTotalScore];
        int[] sums = [0, 0];
        for (var team = 0; team < 2; team++)
        {
            matchTotals[team].Text = $"{matchScores[team] - scores[team]} / {target}";
            bars[team].CurrentValue = (matchScores[team] - scores[team]) / (float)target;
        }

        yield return new WaitForSeconds(0.3);
        for (var i = 0; i < lines.Length; i++)
        {
            var (row, ours, theirs) = rows[i];
            FXController.Instance?.PlaySound(SoundId.RouletteTick);
            row.GetComponent<CanvasGroup>()!.TweenFade(1, 0.12f);
            Count(ours, lines[i].Ours);
            Count(theirs, lines[i].Theirs);
            if (lines[i].Counts)
            {
                Add(0, lines[i].Ours);
                Add(1, lines[i].Theirs);
            }

            yield return new WaitForSeconds(lineTime + 0.04);
        }

        FXController.Instance?.PlaySound(SoundId.rulerSound);
        for (var team = 0; team < 2; team++)
        {
            // Declarations are shown rounded, so the lines may miss the score by a little.
            totals[team].Text = scores[team].ToString();
            bars[team].Target = matchScores[team] / (float)target;
            matchTotals[team].TweenNumber(matchScores[team] - scores[team], matchScores[team], 0.6, value => $"{value} / {target}");
        }

        void Add(int team, int points)
        {
            if (points != 0)
                totals[team].TweenNumber(sums[team], sums[team] + points, lineTime);
            sums[team] += points;
        }

        static void Count(TextLabel label, int points)
        {
            if (points == 0)
                (label.Text, label.Color) = ("–", label.Color.WithAlpha(0.4f));
            else
                label.TweenNumber(0, points, lineTime);
        }
    }
}
