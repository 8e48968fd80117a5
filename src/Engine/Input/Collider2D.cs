using System.Numerics;

namespace Harbinet.Engine;

/// <summary>
/// A shape that the pointer hits outside the canvases. It lies in the draw order where the pictures of its object do.
/// </summary>
public abstract class Collider2D : Component, IHitArea
{
    /// <summary>Nothing collides here, so this only keeps what was set.</summary>
    public bool IsTrigger { get; set; }

    public abstract bool Contains(Vector2 local);

    public bool ContainsWorldPoint(Vector2 world) =>
        Matrix3x2.Invert(Transform.LocalToWorld, out var inverse) && Contains(Vector2.Transform(world, inverse));
}

public class BoxCollider2D : Collider2D
{
    /// <summary>A box without an area in one direction can't be hit.</summary>
    public Vector2 Size { get; set; } = Vector2.One;

    /// <summary>The box's centre, from the object's pivot.</summary>
    public Vector2 Offset { get; set; }

    public override bool Contains(Vector2 local)
    {
        var away = Vector2.Abs(local - Offset);
        return away.X < Size.X / 2 && away.Y < Size.Y / 2;
    }
}

/// <summary>A closed outline. Without points of its own it takes the shape of the sprite on its object.</summary>
public class PolygonCollider2D : Collider2D
{
    public IReadOnlyList<Vector2> Points { get; set; } = [];

    public override bool Contains(Vector2 local)
    {
        if (Points.Count == 0)
            return GetComponent<SpriteRenderer>() is { } picture && Shows(picture, local);

        // Inside, a line to the far left crosses the outline an odd number of times.
        var inside = false;
        for (int i = 0, j = Points.Count - 1; i < Points.Count; j = i++)
        {
            var (a, b) = (Points[i], Points[j]);
            if ((a.Y > local.Y) != (b.Y > local.Y) && local.X < (b.X - a.X) * (local.Y - a.Y) / (b.Y - a.Y) + a.X)
                inside = !inside;
        }

        return inside;
    }

    /// <summary>Whether there is more than a shadow of the picture at that point.</summary>
    static bool Shows(SpriteRenderer picture, Vector2 local)
    {
        const float faint = 0.1f;
        var bounds = picture.LocalBounds;
        if (!bounds.Contains(local))
            return false;
        var share = (local - bounds.Min) / bounds.Size;
        share = new Vector2(picture.FlipX ? 1 - share.X : share.X, picture.FlipY ? 1 - share.Y : share.Y);
        var (sprite, texture) = (picture.Sprite!, picture.Sprite!.Texture);
        var pixel = sprite.Rect.Min + share * sprite.Rect.Size;
        return texture.GetPixel(Math.Clamp((int)pixel.X, 0, texture.Width - 1), Math.Clamp((int)pixel.Y, 0, texture.Height - 1)).A > faint;
    }
}
