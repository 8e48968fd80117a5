using Harbinet.Scripts.SpriteRendererUI;

namespace Harbinet.Graphics.Buttons;

public enum SetType
{
    HomeV2 = 0,
    LegacyHome = 1,
}

public enum ButtonState
{
    Normal = 0,
    Highlighted = 1,
}

public delegate void ButtonStateChanged(ButtonState state);

/// <summary>Says whether a button has something new for the player.</summary>
public interface IButtonStateSource
{
    ButtonState State { get; }

    event ButtonStateChanged? OnButtonStateChanged;
}

public sealed record ButtonGraphicSet(SetType SetType, Sprite Normal, Sprite Highlighted);

public sealed class ButtonGraphicConfig(params ButtonGraphicSet[] buttonGraphicSets)
{
    public ButtonGraphicSet? GetGraphicSet(SetType type) => Array.Find(buttonGraphicSets, set => set.SetType == type);
}

/// <summary>Shows the state that the source on the same object tells.</summary>
public sealed class ButtonStateController : Component
{
    public Image? buttonImage;
    public SpriteRendererUIAdapter? buttonSpriteRenderer;
    public SetType type;
    public ButtonGraphicConfig buttonGraphicConfig = null!;

    IButtonStateSource? source;

    public IButtonStateSource? ButtonStateHolder => source ??= SceneObject.GetInterface<IButtonStateSource>();

    protected override void OnEnable()
    {
        if (ButtonStateHolder is not { } holder)
            return;
        holder.OnButtonStateChanged += Apply;
        Apply(holder.State);
    }

    protected override void OnDisable()
    {
        if (ButtonStateHolder is { } holder)
            holder.OnButtonStateChanged -= Apply;
    }

    void Apply(ButtonState state)
    {
        if (buttonGraphicConfig.GetGraphicSet(type) is not { } set)
            return;
        var sprite = state == ButtonState.Normal ? set.Normal : set.Highlighted;
        if (buttonImage.IsPresent())
            buttonImage.Sprite = sprite;
        if (buttonSpriteRenderer.IsPresent())
            buttonSpriteRenderer.sprite = sprite;
    }
}
