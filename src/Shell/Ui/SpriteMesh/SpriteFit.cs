namespace Harbinet.Scripts.SpriteRendererUI;

/// <summary>How a sprite of some shape lies in a rectangle of another.</summary>
static class SpriteFit
{
    /// <summary>
    /// The rectangle's scale in the world. One that is squeezed flat, as a popup is before it opens, counts as unscaled:
    /// nothing fits it again once it has grown.
    /// </summary>
    public static Vector2 WorldScale(RectTransform rect) =>
        rect.LossyScale is { X: not 0, Y: not 0 } scale ? new Vector2(scale.X, scale.Y) : Vector2.One;

    public static Vector2 ToWidth(Vector2 own, Vector2 room) => new(room.X, own.Y * room.X / own.X);

    public static Vector2 ToHeight(Vector2 own, Vector2 room) => new(own.X * room.Y / own.Y, room.Y);

    /// <summary>As large as possible without leaving the room.</summary>
    public static Vector2 Inside(Vector2 own, Vector2 room)
    {
        var full = ToWidth(own, room);
        return Math.Abs(full.Y) < Math.Abs(room.Y) ? full : ToHeight(own, room);
    }

    /// <summary>Where in the rectangle, from its own pivot, the sprite's pivot lies when the sprite covers it.</summary>
    public static Vector2 PlaceOfPivot(RectTransform rect, Sprite sprite, bool flipX = false, bool flipY = false)
    {
        var half = new Vector2(0.5f);
        var fromCenter = (sprite.Pivot / sprite.Rect.Size - half) * new Vector2(flipX ? -1 : 1, flipY ? -1 : 1);
        return rect.Size * (fromCenter - rect.Pivot + half);
    }
}
