using System.Collections;
using R3;
using ZivazoV2.UI;

namespace ZivazoV2;

/// <summary>Lets the computer play for the local player until the screen is pressed. A sign over the hand says so.</summary>
public sealed class AutoPlayControl : TablePanel
{
    /// <summary>In seconds. It often ends while the player looks elsewhere.</summary>
    const float EndShownFor = 5;

    readonly Subject<R3.Unit> clicks = new();
    readonly Subject<R3.Unit> presses = new();
    readonly Subject<R3.Unit> returns = new();
    AutoPlayDataModel? model;
    IDisposable? states;
    bool isMatchOver;

    public AutoPlayState State { get; private set; }

    /// <summary>Each match comes with its own number of uses.</summary>
    public void BeginMatch(AutoPlayDataModel model)
    {
        (this.model, State, isMatchOver) = (model, AutoPlayState.Off, false);
        states?.Dispose();
        states = model.ObserveAutoPlayState(clicks, presses, returns).Subscribe(Show);
    }

    /// <summary>The player asks for it.</summary>
    public void Press()
    {
        if (State == AutoPlayState.Consumed)
        {
            model?.OverlayClick();
            ToastManager.ShowLocalized("auto_play_used_up", ToastType.Info);
            return;
        }

        clicks.OnNext(R3.Unit.Default);
    }

    /// <summary>With the match the sign goes, and nobody is told that it is their turn again.</summary>
    public override void Close() => isMatchOver = true;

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
        var wasOn = State == AutoPlayState.Enabled;
        State = state;
        if (state == AutoPlayState.Enabled)
            Table.Notice.SayWhile("icons/bolt", "auto_play_on".GetLocalization(), () => State == AutoPlayState.Enabled && !isMatchOver);
        else if (wasOn)
            StartRoutine(TellOfEnd());
    }

    /// <summary>The last card of a deal may be that of the match, which is known when the points come.</summary>
    IEnumerator TellOfEnd()
    {
        var points = GetComponent<EndOfDealPanel>()!;
        yield return new WaitUntil(() => Table.Cards.Hand.Count > 0 || points.IsOpen);
        if (State != AutoPlayState.Enabled && !isMatchOver)
            Table.Notice.Say("icons/cards", "auto_play_off".GetLocalization(), EndShownFor);
    }
}
