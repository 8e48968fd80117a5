namespace Harbinet.Ui;

/// <summary>
/// Moves what lies on a button along with its face: towards whoever points at it, down while pressed, greyed while disabled.
/// The pictures of the button's states are the button's own business.
/// </summary>
public sealed class ButtonFace : Component
{
    const float PointedScale = 1.05f;

    /// <summary>On every side, whatever the button's size: neighbours must not touch.</summary>
    const float PointedGrowth = 4;

    static readonly Color DisabledText = Color.Hex("7D7566");

    Selectable? button;
    Color[] colors = [];
    TextShadow?[] shadows = [];
    Graphic[] graphics = [];
    Vector2 rest;
    Tween? motion;
    Tween? growth;
    Color? ink;
    bool isGrey;

    /// <summary>Colours the texts; null gives them back their own colours.</summary>
    public void SetInk(Color? ink)
    {
        this.ink = ink;
        if (button is not null)
            Show(button.State, true);
    }

    /// <summary>How far the face sinks.</summary>
    public float Sink { get; set; } = 5;

    /// <summary>The button's picture, which grows with the face.</summary>
    public RectTransform Ground { get; set; } = null!;

    protected override void OnWakeUp()
    {
        rest = RectTransform.AnchoredPosition;
        graphics = GetComponentsInChildren<Graphic>(includeInactive: true);
        colors = Array.ConvertAll(graphics, static graphic => graphic.Color);
        shadows = Array.ConvertAll(graphics, static graphic => (graphic as TextLabel)?.Shadow);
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
        growth?.Kill();
    }

    void Show(SelectionState state, bool instant)
    {
        motion?.Kill();
        var place = state == SelectionState.Pressed ? rest - new Vector2(0, Sink) : rest;
        if (instant)
            RectTransform.AnchoredPosition = place;
        else
            motion = RectTransform.TweenAnchorPosition(place, state == SelectionState.Pressed ? 0.06f : 0.12f).SetEase(Ease.OutQuad);

        growth?.Kill();
        var scale = state is SelectionState.Highlighted or SelectionState.Selected ? PointedScale : 1;
        if (instant)
            Grow(scale);
        else if (Transform.LocalScale.X != scale)
            growth = Tweens.To(() => Transform.LocalScale.X, Grow, scale, 0.1f).SetEase(Ease.OutQuad).SetTarget(this);

        for (var i = 0; i < graphics.Length; i++)
            if (graphics[i].IsPresent())
                Paint(i, state == SelectionState.Disabled);
        isGrey = state == SelectionState.Disabled;
    }

    void Grow(float scale)
    {
        Transform.LocalScale = new Vector3(scale, scale, 1);
        var more = 2 * PointedGrowth * (scale - 1) / (PointedScale - 1);
        Ground.LocalScale = new Vector3(Vector2.One + new Vector2(more) / Vector2.Max(Ground.Size, Vector2.One), 1);
    }

    void Paint(int index, bool isDisabled)
    {
        var graphic = graphics[index];
        if (graphic is not TextLabel label)
        {
            // In between, a picture's colour belongs to whoever shows something by it.
            if (isDisabled == isGrey)
                return;
            if (isDisabled)
                colors[index] = graphic.Color;
            graphic.Color = isDisabled ? graphic.Color.WithAlpha(graphic.Color.A * 0.45f) : colors[index];
            return;
        }

        label.Color = isDisabled ? DisabledText : ink ?? colors[index];
        // The hard shadow in the button's own colour would shine through the grey.
        label.Shadow = isDisabled ? null : shadows[index];
    }
}
