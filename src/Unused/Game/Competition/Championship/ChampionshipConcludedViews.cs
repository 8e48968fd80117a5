namespace Harbinet.Competition;

public enum AnimatedShieldState { Animate = 0, Static = 1 }

/// <summary>A division's shield that can glow, or stand in the dark until it is reached.</summary>
public sealed class AnimatedDivisionShield : Component
{
    public Graphic[] darkenGraphics = [];
    public Animator? animator;
    public CanvasGroup? canvasGroup;
    public Color darkenColor = Color.Hex("3C2C74");

    public void SetState(AnimatedShieldState state)
    {
        canvasGroup?.Alpha = 1;
        animator?.Play(state == AnimatedShieldState.Animate ? "Animate" : "Idle");
    }

    public void SetGraphic(bool unlocked)
    {
        foreach (var graphic in darkenGraphics)
            graphic.Color = unlocked ? Color.White : darkenColor;
    }
}
