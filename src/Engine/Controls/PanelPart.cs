using System.Numerics;

namespace Harbinet.Engine;

enum PanelPartKind
{
    Label,
    Box,
    Button,
    TextField,
    Slider,
    Row,
    Area,
    Scroll,
}

/// <summary>The parts of a panel, or of a row in it. Those that the last frame made are used again in their order.</summary>
sealed class PanelGroup
{
    readonly SceneObject target;
    readonly List<PanelPart> parts = [];
    int next;

    public PanelGroup(SceneObject target, bool isRow)
    {
        this.target = target;
        var group = isRow
            ? (HorizontalOrVerticalLayoutGroup)target.AddComponent<HorizontalLayoutGroup>()
            : target.AddComponent<VerticalLayoutGroup>();
        group.ChildForceExpandWidth = group.ChildForceExpandHeight = false;
        group.Spacing = 6;
    }

    public void Begin() => next = 0;

    public PanelPart Next(PanelPartKind kind)
    {
        if (next < parts.Count && parts[next].Kind != kind)
        {
            for (var i = next; i < parts.Count; i++)
                EngineObject.DestroyImmediate(parts[i].Target);
            parts.RemoveRange(next, parts.Count - next);
        }

        if (next == parts.Count)
            parts.Add(new PanelPart(kind, target.Transform));
        parts[next].Target.SetActive(true);
        return parts[next++];
    }

    public void Finish()
    {
        for (var i = next; i < parts.Count; i++)
            parts[i].Target.SetActive(false);
    }
}

/// <summary>One control of the developer panel, kept from frame to frame.</summary>
sealed class PanelPart
{
    const float HandleWidth = 16;

    static readonly Color Plate = Color.Hex("0C2438E0");
    static readonly Color Pressable = Color.Hex("1F6F78F2");
    static readonly Color Handle = Color.Hex("BFE0E4");

    readonly LayoutElement element;
    readonly TextLabel? label;
    readonly Button? button;
    readonly InputField? field;
    readonly ScrollRect? scroll;
    readonly Slider? slider;
    string lastText = "";
    float lastScroll;
    float lastSlide = -1;
    bool clicked;

    public PanelPart(PanelPartKind kind, Transform parent)
    {
        Kind = kind;
        Target = SceneObject.Rect(kind.ToString(), parent);
        element = Target.AddComponent<LayoutElement>(own => own.IgnoreLayout = kind == PanelPartKind.Area);
        if (kind is PanelPartKind.Row or PanelPartKind.Area)
        {
            Inner = new PanelGroup(Target, kind == PanelPartKind.Row);
            return;
        }

        Target.AddComponent<Image>(image => image.Color = kind is PanelPartKind.Button or PanelPartKind.TextField ? Pressable : Plate);
        if (kind == PanelPartKind.Scroll)
        {
            var content = SceneObject.Rect("Content", Target.Transform);
            var rect = content.RectTransform!;
            rect.AnchorMin = new Vector2(0, 1);
            rect.AnchorMax = Vector2.One;
            rect.Pivot = new Vector2(0.5f, 1);
            rect.SizeDelta = Vector2.Zero;
            Inner = new PanelGroup(content, isRow: false);
            content.AddComponent<ContentSizeFitter>(fitter => fitter.VerticalFit = FitMode.PreferredSize);
            Target.AddComponent<RectMask>();
            scroll = Target.AddComponent<ScrollRect>(own => (own.Content, own.Horizontal) = (rect, false));
            return;
        }

        if (kind == PanelPartKind.Slider)
        {
            var (fill, handle) = (SceneObject.Rect("Fill", Target.Transform), SceneObject.Rect("Handle", Target.Transform));
            fill.RectTransform!.Stretch();
            fill.AddComponent<Image>(image => image.Color = Pressable);
            handle.RectTransform!.SizeDelta = new Vector2(HandleWidth, 0);
            handle.AddComponent<Image>(image => image.Color = Handle);
            slider = Target.AddComponent<Slider>(own => (own.FillRect, own.HandleRect) = (fill.RectTransform, handle.RectTransform));
            return;
        }

        var text = SceneObject.Rect("Text", Target.Transform);
        text.RectTransform!.Stretch(8, 2, 8, 2);
        label = text.AddComponent<TextLabel>(own =>
        {
            own.FontSize = FontSize;
            own.Color = Color.White;
            own.Alignment = TextAlignment.MiddleLeft;
            own.RaycastTarget = false;
        });
        if (kind == PanelPartKind.Button)
        {
            button = Target.AddComponent<Button>();
            button.OnClick.AddListener(() => clicked = true);
        }
        else if (kind == PanelPartKind.TextField)
        {
            field = Target.AddComponent<InputField>(own => (own.TextLabel, own.CaretColor) = (label, Color.White));
        }
    }

    public PanelPartKind Kind { get; }

    public SceneObject Target { get; }

    public PanelGroup? Inner { get; }

    static float FontSize => MathF.Max(14, Screen.Height * 0.016f) * DeveloperPanel.Zoom;

    public void Resize(float width, float height)
    {
        element.MinWidth = element.PreferredWidth = width > 0 ? width : -1;
        element.FlexibleWidth = width > 0 ? 0 : 1;
        if (label is not null)
            label.FontSize = FontSize;
        // Long lines wrap at the width that the last frame gave.
        element.MinHeight = height > 0 ? height
            : label is not null ? MathF.Max(FontSize * 1.4f, label.PreferredHeight) + FontSize * 0.5f
            : slider is not null ? FontSize * 1.6f
            : -1;
    }

    public void SetEnabled(bool enabled)
    {
        if (button is not null)
            button.Interactable = enabled;
        if (field is not null)
            field.Interactable = enabled;
        if (label is not null)
            label.Color = Color.White.WithAlpha(enabled ? 1 : 0.4f);
    }

    public void Show(string text, TextAlignment alignment)
    {
        // Tools press a button by what it says.
        if (text != lastText)
            Target.Name = lastText = text;
        label!.Text = text;
        label.Alignment = alignment;
    }

    public bool TakeClick(bool isSwitch)
    {
        button!.IsSwitch = isSwitch;
        var was = clicked;
        clicked = false;
        return was;
    }

    /// <summary>The caller's text counts until the player changes it.</summary>
    public string Edit(string text)
    {
        if (text != lastText)
            field!.SetTextWithoutNotify(text);
        return lastText = field!.Text;
    }

    public float Slide(float value)
    {
        if (value != lastSlide)
            slider!.Value = value;
        return lastSlide = slider!.Value;
    }

    public void Place(Rect area)
    {
        var rect = Target.RectTransform!;
        (rect.AnchorMin, rect.AnchorMax, rect.Pivot) = (Vector2.Zero, Vector2.Zero, Vector2.Zero);
        (rect.AnchoredPosition, rect.SizeDelta) = (area.Min, area.Size);
    }

    public void ScrollTo(ref float position)
    {
        var content = scroll!.Content!;
        if (position != lastScroll)
            content.AnchoredPosition = new Vector2(0, position);
        position = lastScroll = content.AnchoredPosition.Y;
    }
}
