using System.Numerics;

namespace Harbinet.Engine;

/// <summary>Draws an input field's selection and blinking caret over its label.</summary>
sealed class TextCursor : Graphic
{
    public const float Width = 3;
    const double BlinkSeconds = 0.53;

    TextLabel label = null!;
    int start, end, caret;
    Color caretColor, selectionColor;
    double shownAt;
    bool isLit;

    public static TextCursor On(TextLabel label)
    {
        var target = SceneObject.Rect("Caret", label.Transform);
        target.RectTransform!.Pivot = label.RectTransform.Pivot;
        target.RectTransform.Stretch();
        return target.AddComponent<TextCursor>(cursor =>
        {
            cursor.label = label;
            cursor.RaycastTarget = false;
        });
    }

    public void Show(int start, int end, int caret, Color caretColor, Color selectionColor)
    {
        (this.start, this.end, this.caret) = (start, end, caret);
        (this.caretColor, this.selectionColor) = (caretColor, selectionColor);
        shownAt = Time.RealtimeSinceStartup;
        isLit = true;
        Enabled = true;
        World.NeedsDrawing();
    }

    public void Hide() => Enabled = false;

    protected internal override void OnUpdate()
    {
        var lit = (Time.RealtimeSinceStartup - shownAt) % (2 * BlinkSeconds) < BlinkSeconds;
        if (lit == isLit)
            return;
        isLit = lit;
        World.NeedsDrawing();
    }

    public override void Draw(DrawContext context)
    {
        if (start != end)
            DrawSelection(context);
        else if (isLit)
        {
            var (position, height) = label.GetCaret(caret);
            context.FillRect(new Rect(position.X, position.Y, Width, height), caretColor);
        }
    }

    /// <summary>One bar for each line that the selection touches.</summary>
    void DrawSelection(DrawContext context)
    {
        var (from, height) = label.GetCaret(start);
        var last = from;
        for (var i = start + 1; i <= end; i++)
        {
            var (position, nextHeight) = label.GetCaret(i);
            if (position.Y != from.Y)
            {
                Fill(from, last, height);
                (from, height) = (position, nextHeight);
            }

            last = position;
        }

        Fill(from, last, height);

        void Fill(Vector2 left, Vector2 right, float lineHeight) =>
            context.FillRect(new Rect(left.X, left.Y, MathF.Max(Width, right.X - left.X), lineHeight), selectionColor);
    }
}
