namespace Harbinet.FoodPalace.Extension;

public static class TextureExtension
{
    /// <summary>A new texture with the second one blended over the first, or the first itself where that is impossible.</summary>
    public static Texture Merge(this Texture t1, Texture? t2)
    {
        if (!t2.IsPresent())
            return t1;
        if (t1.Width != t2.Width || t1.Height != t2.Height)
        {
            ExceptionHandler.HandleException(new ArgumentException(
                "Can't merge texture with different width/height. Source: " + t1.Name + ", merge: " + t2.Name));
            return t1;
        }

        var pixels = t1.GetPixels();
        var over = t2.GetPixels();
        for (var i = 0; i < pixels.Length; i++)
            pixels[i] = Color.Lerp(pixels[i], over[i], Math.Clamp(over[i].A, 0, 1));
        return Filled(t1, pixels);
    }

    /// <summary>A copy that can be written to without changing the original.</summary>
    public static Texture SetReadable(this Texture texture) => Filled(texture, texture.GetPixels());

    public static Sprite ToSprite(this Texture texture) => new(texture);

    static Texture Filled(Texture like, Color[] pixels)
    {
        var texture = Texture.Blank(like.Width, like.Height);
        texture.SetPixels(pixels);
        texture.Apply();
        return texture;
    }
}
