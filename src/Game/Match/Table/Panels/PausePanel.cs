using Harbinet.Zivazo.Core.DataModel;
using ZivazoV2.UI;

namespace ZivazoV2;

/// <summary>
/// The menu at the table: sound and music, auto-play, how to play, and leaving. The others play on until it is the player's turn.
/// </summary>
public sealed class PausePanel : TablePopup
{
    const float WellTop = 96;

    Action? leave;
    GameMode mode;
    bool isLesson;

    public AutoPlayControl AutoPlay { get; set; } = null!;

    public void Setup(Action leave, GameMode mode, bool isLesson) => (this.leave, this.mode, this.isLesson) = (leave, mode, isLesson);

    public void Open()
    {
        if (IsOpen)
            return;
        const float rowTop = WellTop + SoundSwitches.Height + 26;
        Open("pause", static () => new PopupShape(new Vector2(900, rowTop + 108 + 18 + 120 + 50)), PopupPanel(
            "pause_title".GetLocalization(), Close, false,
            SoundSwitches.Build(inMatch: true).Top(SoundSwitches.Height, WellTop, Theme.PanelPadding),
            WideRow(Theme.ButtonGap, [.. Helps()]).Top(108, rowTop, Theme.PanelPadding),
            WideRow(Theme.ButtonGap,
                CoralButton("pause_leave".GetLocalization(), AskToLeave, "glyphs/exit").Named("leave").Layout(flexibleWidth: 2),
                SunButton("pause_back".GetLocalization(), Close).Named("back").Layout(flexibleWidth: 3))
                .Bottom(120, 50, Theme.PanelPadding)), Close);
    }

    IEnumerable<Element> Helps()
    {
        yield return CreamButton("pause_rules".GetLocalization(), () => RulesPopup.Open(Table.Popups, mode, Table.Score.Target),
            "glyphs/info", 36).Named("rules");
        if (AutoPlay.State != AutoPlayState.Off)
            yield return CreamButton("pause_auto_play".GetLocalization(), () => Answer(AutoPlay.Press), "glyphs/play", 36)
                .Named("auto-play");
    }

    public void AskToLeave()
    {
        var loss = GameLoop.Instance.OrNull() is { KeepsSeat: true } ? "leave_text_live" : "leave_text";
        var (title, text, yes) =
            isLesson ? ("lesson_leave_title", "lesson_leave_text", "lesson_leave_yes") : ("leave_title", loss, "leave_yes");
        GiveUpQuestion.Open(Table.Popups, title, text, yes, () =>
        {
            // The lesson asks without the menu.
            Close();
            leave?.Invoke();
        }, stay: Close);
    }
}
