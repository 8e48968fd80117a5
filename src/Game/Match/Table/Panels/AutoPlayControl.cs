using Harbinet.Engine;
using Harbinet.Ui.Kit;
using R3;
using Zivazo;
using ZivazoV2.UI;
using static Harbinet.Ui.Kit.Kit;

namespace ZivazoV2;

/// <summary>Lets the computer play for the local player until the screen is pressed. A sign over the hand says so.</summary>
public sealed class AutoPlayControl : TablePanel
{
    readonly Subject<R3.Unit> clicks = new();
    readonly Subject<R3.Unit> presses = new();
    readonly Subject<R3.Unit> returns = new();
    AutoPlayDataModel? model;
    IDisposable? states;

    public AutoPlayState State { get; private set; }

    /// <summary>Each match comes with its own number of uses.</summary>
    public void BeginMatch(AutoPlayDataModel model)
    {
        this.model = model;
        states?.Dispose();
        states = model.ObserveAutoPlayState(clicks, presses, returns).Subscribe(Show);
    }

    /// <summary>The player asks for it.</summary>
    public void Press()
    {
        if (State == AutoPlayState.Consumed)
        {
            model?.OverlayClick();
            ToastManager.ShowLocalized("auto_play_used_up", ToastType.Info, 3.5f);
            return;
        }

        clicks.OnNext(R3.Unit.Default);
    }

    protected override void OnEnable() => EventSystem.PointerPressed += TellOfPress;

    protected override void OnDisable() => EventSystem.PointerPressed -= TellOfPress;

    protected override void OnDestroy() => states?.Dispose();

    protected override void OnFocus(bool focused)
    {
        if (focused)
            returns.OnNext(R3.Unit.Default);
    }

    protected override void OnPause(bool paused) => OnFocus(!paused);

    void TellOfPress(PointerEvent e) => presses.OnNext(R3.Unit.Default);

    void Show(AutoPlayState state)
    {
        State = state;
        Close();
        if (state != AutoPlayState.Enabled)
            return;
        Open(Area(
                Around("ui/shadow-button", 0.5f, 0.7f),
                Picture("ui/pill-dark").Fill(),
                Icon("glyphs/play", 36, Theme.Mint).At(new(0, 0.5f), 48),
                WhiteText("auto_play_on".GetLocalization(), 30, FontWeight.Bold).Fill(80, 0, 30, 0))
            .Size(620, 74).In(new(0.5f, 0, 0, 90), new(0.5f, 0, 0, 60)).Named("auto-play-sign"), Table.Panels);
    }
}
