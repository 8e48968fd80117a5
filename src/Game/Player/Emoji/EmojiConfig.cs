namespace Harbinet.Emoji;

/// <summary>The content pack of the emoji. Each template is named with the id of the emoji that it shows.</summary>
public sealed class EmojiConfig : BaseBundleConfig
{
    public EmojiTemplate[] staticEmojiSprite = [];
    public EmojiTemplate[] emojiTemplates = [];

    /// <summary>For every emoji that lacks a view of its own.</summary>
    public EmojiTemplate defaultStaticEmoji = new("defaultStaticEmoji", null);

    public Sprite? emojiBackground;
}

/// <summary>The pictures are stills; this is how one is moved.</summary>
public enum EmojiMotion
{
    None,
    Bounce,
    Throb,
    Shiver,
    Sway,
    Tilt,
}

/// <summary>How to show one emoji.</summary>
public sealed record EmojiTemplate(string name, Sprite? picture, EmojiMotion motion = EmojiMotion.None)
{
    const float Seconds = 1.1f;

    /// <summary>A view that fills its parent, as far as its shape allows, and plays its motion once.</summary>
    /// <param name="ended">Not called when the view is destroyed first.</param>
    public SceneObject Instantiate(Transform parent, bool isGrey = false, Action? ended = null)
    {
        var view = Kit.Area().Named(name).With<Image>(image =>
        {
            (image.Sprite, image.PreserveAspect, image.RaycastTarget) = (picture, true, false);
            if (isGrey)
                (image.Material, image.Color) = (Material.Grey, Color.White.WithAlpha(0.6f));
        })(parent);
        var move = Move(view.Transform);
        if (ended is not null)
            (move ?? Tweens.Call(Seconds, static () => { }).SetTarget(view.Transform)).OnComplete(ended);
        return view;
    }

    Tween? Move(Transform view) => motion switch
    {
        EmojiMotion.Bounce => view.TweenPunchPosition(new Vector3(0, 18, 0), Seconds, vibrations: 6, elasticity: 0.2f),
        EmojiMotion.Throb => view.TweenPunchScale(new Vector3(0.22f, 0.22f, 0), Seconds, vibrations: 5, elasticity: 0.3f),
        EmojiMotion.Shiver => view.TweenPunchRotation(new Vector3(0, 0, 9), Seconds, vibrations: 12),
        EmojiMotion.Sway => view.TweenPunchRotation(new Vector3(0, 0, 14), Seconds, vibrations: 4),
        EmojiMotion.Tilt => view.TweenPunchRotation(new Vector3(0, 0, -20), Seconds, vibrations: 2, elasticity: 0.2f),
        _ => null,
    };
}
