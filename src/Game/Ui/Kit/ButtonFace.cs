using System.Numerics;
using Harbinet.Engine;

namespace Harbinet.Ui.Kit;

/// <summary>
/// Moves what lies on a button along with its face: down while pressed, greyed while disabled. The pictures of the
/// button's states are the button's own business.
/// </summary>
public sealed class ButtonFace : Component
{
    static readonly Color DisabledText = Color.Hex("7D7566");

    [NotCopied] Selectable? button;
    [NotCopied] Color[] colors = [];
    [NotCopied] Graphic[] graphics = [];
    [NotCopied] Vector2 rest;
    [NotCopied] Tween? motion;
    Color? ink;

    /// <summary>Colours the texts; null gives them back their own colours.</summary>
    public void SetInk(Color? ink)
    {
        this.ink = ink;
        if (button is not null)
            Show(button.State, true);
    }

    /// <summary>How far the face sinks.</summary>
    public float Sink { get; set; } = 5;

    protected override void OnWakeUp()
    {
        rest = RectTransform.AnchoredPosition;
        graphics = GetComponentsInChildren<Graphic>(includeInactive: true);
        colors = Array.ConvertAll(graphics, graphic => graphic.Color);
    }

    protected override void OnEnable()
    {
        button = GetComponentInParent<Selectable>(includeInactive: true);
        if (button is null)
            return;
        button.StateChanged += Show;
        Show(button.State, true);
    }

    protected override void OnDisable()
    {
        if (button is not null)
            button.StateChanged -= Show;
        motion?.Kill();
    }

    void Show(SelectionState state, bool instant)
    {
        motion?.Kill();
        var place = state == SelectionState.Pressed ? rest - new Vector2(0, Sink) : rest;
        if (instant)
            RectTransform.AnchoredPosition = place;
        else
            motion = RectTransform.TweenAnchorPosition(place, state == SelectionState.Pressed ? 0.06f : 0.12f).SetEase(Ease.OutQuad);

        for (var i = 0; i < graphics.Length; i++)
            if (graphics[i].IsPresent())
                graphics[i].Color = state != SelectionState.Disabled ? (graphics[i] is TextLabel ? ink ?? colors[i] : colors[i])
                    : graphics[i] is TextLabel ? DisabledText
                    : colors[i].WithAlpha(colors[i].A * 0.45f);
    }
}
