using SkiaSharp;

namespace Harbinet.Engine;

/// <summary>A texture that is drawn into: by a camera, or by code.</summary>
public sealed class RenderTexture(int width, int height) : Texture(width, height)
{
    /// <summary>Draws into the texture, on top of what it holds; the origin is the upper left corner.</summary>
    public void Draw(Action<SKCanvas> draw) => throw new NotImplementedException();

    /// <summary>Softens what the texture holds; the radius is in its pixels.</summary>
    public void Blur(float radius) => throw new NotImplementedException();
}
