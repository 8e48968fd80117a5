using System.Numerics;

namespace Harbinet.Engine;

/// <summary>
/// A line or a block of text that the player writes. It drives a <see cref="Engine.TextLabel"/>, behind whose rectangle
/// longer texts scroll.
/// </summary>
public class InputField : Selectable, IDragHandler, IKeyHandler, ISubmitHandler, ICancelHandler
{
    readonly TextEdit edit = new();
    TextCursor? cursor;
    Vector2 home;
    string text = "";
    int characterLimit;
    bool multiLine;
    bool isMasked;
    TextLabel? textLabel;
    Graphic? placeholder;

    public InputField() => IsTabStop = true;

    public SceneEvent<string> OnValueChanged { get; set; } = new();

    /// <summary>Enter was pressed. The field keeps the keyboard.</summary>
    public SceneEvent<string> OnSubmit { get; set; } = new();

    /// <summary>The field has lost the keyboard.</summary>
    public SceneEvent<string> OnEndEdit { get; set; } = new();

    public string Text { get => text; set => SetText(value, notify: true); }

    /// <summary>The most characters that can be written; 0 for any number.</summary>
    public int CharacterLimit
    {
        get => characterLimit;
        set
        {
            characterLimit = edit.Limit = value;
            SetText(text, notify: true);
        }
    }

    /// <summary>Enter then begins a new line instead of submitting.</summary>
    public bool MultiLine { get => multiLine; set => multiLine = edit.MultiLine = value; }

    public bool ReadOnly { get; set; }

    /// <summary>For a password: dots stand for its signs, and it can't be copied or cut.</summary>
    public bool IsMasked
    {
        get => isMasked;
        set
        {
            isMasked = value;
            // A password stays secret while the player has it shown.
            edit.IsSecret |= value;
            Show();
        }
    }

    /// <summary>Shows the text. The rectangle that it has at first becomes the window behind which a long text scrolls.</summary>
    public TextLabel? TextLabel
    {
        get => textLabel.OrNull();
        set
        {
            textLabel = value;
            SetUpLabel();
        }
    }

    /// <summary>Shown while there is no text.</summary>
    public Graphic? Placeholder
    {
        get => placeholder.OrNull();
        set
        {
            placeholder = value;
            Show();
        }
    }

    string Shown => isMasked ? new('•', text.Length) : text;

    public Color CaretColor { get; set; } = Color.Hex("3A2A1C");

    public Color SelectionColor { get; set; } = Color.Hex("F2A93B70");

    public bool IsFocused => EventSystem.Selected == SceneObject;

    public void SetTextWithoutNotify(string value) => SetText(value, notify: false);

    /// <summary>
    /// Takes the keyboard to write behind what stands there. After <see cref="Selectable.Select"/> the next letter would replace that.
    /// </summary>
    public void WriteOn()
    {
        Select();
        Do(() => edit.MoveTo(text.Length));
    }

    public override PointerShape PointerShape => IsInteractable ? PointerShape.Text : PointerShape.Arrow;

    protected override void OnWakeUp()
    {
        (edit.Limit, edit.MultiLine) = (characterLimit, multiLine);
        edit.SetText(text);
        SetUpLabel();
    }

    public override void OnSelect()
    {
        base.OnSelect();
        edit.SelectAll();
        Show();
    }

    public override void OnDeselect()
    {
        base.OnDeselect();
        edit.MoveTo(0);
        Show();
        OnEndEdit.Invoke(text);
    }

    public override void OnPointerDown(PointerEvent e)
    {
        base.OnPointerDown(e);
        if (e.Button != PointerButton.Left || !IsInteractable)
            return;
        var wasFocused = IsFocused;
        Select();
        if (e.ClickCount == 2 && !isMasked)
            edit.SelectWord(IndexAt(e));
        else if (e.ClickCount >= 2)
            edit.SelectAll();
        else
            edit.MoveTo(IndexAt(e), extend: wasFocused && Keyboard.Shift);
        Show();
    }

    public virtual void OnDrag(PointerEvent e)
    {
        if (e.Button == PointerButton.Left && IsFocused && e.ClickCount == 1)
            Do(() => edit.MoveTo(IndexAt(e), extend: true));
    }

    void ISubmitHandler.OnSubmit()
    {
        if (IsInteractable)
            OnSubmit.Invoke(text);
    }

    void ICancelHandler.OnCancel() => EventSystem.SetSelected(null);

    public virtual void OnText(string typed)
    {
        if (!ReadOnly && IsInteractable)
            Do(() => edit.Insert(typed));
    }

    public virtual bool OnKey(Key key)
    {
        // These keys leave the field or act on it as a whole, so they are not for its text.
        if (key is Key.Tab or Key.Escape || (key == Key.Enter && !multiLine))
            return false;
        var (extend, shortcut) = (Keyboard.Shift, Keyboard.Shortcut);
        // Where a password's words begin is nobody's business.
        var byWord = shortcut && !isMasked;
        Do(() =>
        {
            switch (key)
            {
                case Key.Left or Key.Right:
                    edit.Step(key == Key.Left ? -1 : 1, word: byWord, extend);
                    break;
                case Key.Home or Key.End when multiLine && !shortcut:
                    edit.MoveTo(IndexInLine(key == Key.Home), extend);
                    break;
                case Key.Home or Key.End:
                    edit.MoveTo(key == Key.Home ? 0 : text.Length, extend);
                    break;
                case Key.Up or Key.Down:
                    edit.MoveTo(IndexInNextLine(key == Key.Up ? 1 : -1), extend);
                    break;
                case Key.A when shortcut:
                    edit.SelectAll();
                    break;
                case Key.C or Key.X when shortcut && edit.HasSelection && !isMasked:
                    Clipboard.Text = edit.Selected;
                    if (key == Key.X && !ReadOnly)
                        edit.Delete(-1, word: false);
                    break;
                case Key.V when shortcut && !ReadOnly:
                    edit.Insert(Clipboard.Text);
                    break;
                case Key.Backspace or Key.Delete when !ReadOnly:
                    edit.Delete(key == Key.Backspace ? -1 : 1, word: byWord);
                    break;
                case Key.Enter when !ReadOnly:
                    edit.Insert("\n");
                    break;
            }
        });
        return true;
    }

    /// <summary>Changes the text or the selection, then shows and tells it.</summary>
    void Do(Action change)
    {
        change();
        var changed = edit.Text != text;
        text = edit.Text;
        Show();
        if (changed)
            OnValueChanged.Invoke(text);
    }

    void SetText(string? value, bool notify)
    {
        var former = text;
        edit.SetText(value ?? "");
        text = edit.Text;
        Show();
        if (notify && text != former)
            OnValueChanged.Invoke(text);
    }

    void SetUpLabel()
    {
        if (TextLabel is not { } label)
            return;
        // What players write is shown as it stands.
        label.RichText = false;
        label.Wrapping = multiLine;
        label.Overflow = TextOverflow.Overflow;
        if (label.Transform.Parent?.SceneObject.GetComponent<RectMask>() is null)
            PutBehindWindow(label.RectTransform);
        home = label.RectTransform.AnchoredPosition;
        if (IsFocused)
            Show();
        else
            label.Text = Shown;
    }

    /// <summary>Cuts the label off at the rectangle that it has now.</summary>
    static void PutBehindWindow(RectTransform label)
    {
        var window = SceneObject.Rect("Text Area", label.Parent).RectTransform!;
        (window.AnchorMin, window.AnchorMax, window.Pivot) = (label.AnchorMin, label.AnchorMax, label.Pivot);
        (window.SizeDelta, window.AnchoredPosition) = (label.SizeDelta, label.AnchoredPosition);
        window.SiblingIndex = label.SiblingIndex;
        window.SceneObject.AddComponent<RectMask>();
        label.SetParent(window, worldPositionStays: false);
        label.Stretch();
    }

    void Show()
    {
        if (Placeholder is { } hint)
            hint.Enabled = text.Length == 0;
        if (TextLabel is not { } label)
            return;
        label.Text = Shown;
        if (!IsFocused)
        {
            label.RectTransform.AnchoredPosition = home;
            cursor.OrNull()?.Hide();
            return;
        }

        cursor = cursor.OrNull() ?? TextCursor.On(label);
        cursor.Show(edit.Start, edit.End, edit.Caret, CaretColor, SelectionColor);
        ScrollToCaret(label);
    }

    /// <summary>Moves the label so that the caret stands within the label's own rectangle at home.</summary>
    void ScrollToCaret(TextLabel label)
    {
        var rect = label.RectTransform;
        var shift = rect.AnchoredPosition - home;
        var window = rect.Rect;
        var (position, height) = label.GetCaret(edit.Caret);
        var (low, high) = (position + shift, position + shift + new Vector2(TextCursor.Width, height));
        shift.X += Inwards(low.X, high.X, window.XMin, window.XMax);
        if (multiLine)
            shift.Y += Inwards(low.Y, high.Y, window.YMin, window.YMax);
        // A text that has become shorter doesn't leave room at its end.
        if (!multiLine && shift.X < 0)
            shift.X = MathF.Min(0, MathF.Max(shift.X, window.XMax - TextCursor.Width - label.GetCaret(text.Length).Position.X));
        rect.AnchoredPosition = home + shift;
    }

    static float Inwards(float low, float high, float min, float max) => low < min ? min - low : high > max ? max - high : 0;

    int IndexAt(PointerEvent e) => TextLabel is { } label ? label.GetIndexAt(e.LocalPosition(label.Transform)) : 0;

    int IndexInLine(bool start)
    {
        if (TextLabel is not { } label)
            return edit.Caret;
        var (position, height) = label.GetCaret(edit.Caret);
        return label.GetIndexAt(new Vector2(start ? -1e6f : 1e6f, position.Y + height / 2));
    }

    int IndexInNextLine(int up)
    {
        if (TextLabel is not { } label || !multiLine)
            return up > 0 ? 0 : text.Length;
        var (position, height) = label.GetCaret(edit.Caret);
        return label.GetIndexAt(position + new Vector2(0, height / 2 + up * height));
    }
}
