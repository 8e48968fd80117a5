namespace Harbinet.Themes;

/// <summary>A button's pictures in all its states; the normal one is the image's own.</summary>
public sealed class FullSpriteState
{
    public Sprite? normalSprite;
    public Sprite? pressedSprite;
    public Sprite? highlightedSprite;
    public Sprite? disabledSprite;

    public SpriteState SpriteState => new(highlightedSprite, pressedSprite, null, disabledSprite);
}
