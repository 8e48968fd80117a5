using Harbinet.Engine;
using Zivazo;

namespace Harbinet.Tests.Ui;

public sealed class AdaptPartTests : IDisposable
{
    readonly HeadlessStage stage = new();

    public void Dispose() => stage.Dispose();

    [Theory]
    [InlineData(1, 1)]
    [InlineData(5, 1)]
    [InlineData(1, 5)]
    [InlineData(4, 4)]
    public void PicturesOfEverySizeCanBeScaled(int width, int height)
    {
        foreach (var scale in new Action<Texture, int, int>[] { TextureScale.Bilinear, TextureScale.Point })
        {
            var texture = Texture.Blank(width, height);
            texture.SetPixels([.. Enumerable.Range(0, width * height).Select(i => i % width == 0 ? Color.White : new Color(0, 0, 0, 1))]);
            scale(texture, 8, 8);
            Assert.Equal((8, 8), (texture.Width, texture.Height));
            Assert.Equal(Color.White, texture.GetPixel(0, 7));
            Assert.Equal(width > 1 ? 0 : 1, texture.GetPixel(7, 0).R, 0.4);
            scale(texture, 1, 3);
            Assert.Equal(Color.White, texture.GetPixel(0, 2));
        }
    }

    [Fact]
    public void RaysStandAllRound()
    {
        var rays = SceneObject.Rect("rays").AddComponent<RayCreator>(it => it.rays = 8);
        Assert.Equal([0, 45, 90, 135, 180, 225, 270, 315], rays.Transform.Children.Select(ray => ray.LocalRotation));
        rays.rays = 2;
        rays.Create();
        Assert.Equal(2, rays.Transform.ChildCount);
        var cards = Enumerable.Range(0, 3).Select(i => SceneObject.Rect($"card {i}").RectTransform!).ToArray();
        rays.CreateRays(0, 90, cards);
        Assert.Equal([-30, 0, 30], cards.Select(card => card.LocalRotation));
    }
}
