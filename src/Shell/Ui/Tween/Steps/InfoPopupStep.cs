using Harbinet.TweenLibrary;

namespace Zivazo;

/// <summary>One step of an explanation: a block that pops in, and its text after it.</summary>
public sealed class InfoPopupStep : Component
{
    public const float LargestText = 44;

    const float StepTime = 0.3f;

    // Three steps fill an upright screen.
    const float Height = 440;
    const float Distance = 550;
    const float FirstPlace = 490;
    const float TextHeight = 130;
    const float TextMargin = 80;

    public RectTransform? rectTransform;
    public TextLabel text = null!;
    public UITweenScale uiTweenScale = null!;
    public UITweenFade uiTweenFade = null!;

    RectTransform Block => rectTransform.OrNull() ?? RectTransform;

    /// <param name="translated">In the player's language.</param>
    public void SetText(string translated) => text.Text = translated;

    public void Hide()
    {
        Block.LocalScale = Vector3.Zero;
        text.Color = text.Color.WithAlpha(0);
    }

    public void ShowStep()
    {
        uiTweenScale.ForcePlaySequence();
        uiTweenFade.ForcePlaySequence();
    }

    /// <summary>At once.</summary>
    public void ForceShowStep()
    {
        uiTweenScale.ForceKillSequence();
        uiTweenFade.ForceKillSequence();
        Block.LocalScale = Vector3.One;
        text.Color = text.Color.WithAlpha(1);
    }

    /// <summary>Gives the block what it needs to appear. Its text is on the first child that has one.</summary>
    public void Setup(AnimationCurve stepCurve)
    {
        rectTransform = RectTransform;
        text = Transform.Children.Select(static child => child.SceneObject.GetComponent<TextLabel>())
            .First(static label => label is not null)!;
        uiTweenFade = text.SceneObject.GetOrAdd<UITweenFade>();
        uiTweenScale = SceneObject.GetOrAdd<UITweenScale>();
        uiTweenScale.AddTweenSequenceExternal(TweenActivationEvent.Custom, [new UITweenScaleData(StepTime, stepCurve, 0, Vector3.One)]);
        uiTweenFade.AddTweenSequenceExternal(TweenActivationEvent.Custom, [new UITweenFadeData(StepTime, stepCurve, StepTime, 1)]);
    }

    /// <summary>Puts the block in its place among the others.</summary>
    public void Format(int index)
    {
        (Block.AnchorMin, Block.AnchorMax) = (new Vector2(0, 0.5f), new Vector2(1, 0.5f));
        Block.SizeDelta = Block.SizeDelta with { Y = Height };
        Block.AnchoredPosition = new Vector2(0, FirstPlace - Distance * index);

        var label = text.RectTransform;
        (label.AnchorMin, label.AnchorMax, label.Pivot) = (Vector2.Zero, new Vector2(1, 0), new Vector2(0.5f, 0));
        label.AnchoredPosition = Vector2.Zero;
        label.LocalScale = new Vector3(1, 1, 0);
        label.SizeDelta = new Vector2(-2 * TextMargin, TextHeight);
        text.AutoSize = true;
        (text.MinSize, text.MaxSize) = (35, LargestText);
        text.Alignment = TextAlignment.MiddleCenter;
    }
}
