using System.Numerics;
using Harbinet.Engine;
using Harbinet.Graphics.MaterialSetters;

namespace Harbinet.Tests.SpriteMesh;

public sealed class MaterialTests : IDisposable
{
    readonly HeadlessStage stage = new(100, 100);

    public void Dispose() => stage.Dispose();

    [Fact]
    public void ATextureModifierCutsTheSpriteOut()
    {
        var texture = Texture.Blank(4, 2);
        texture.SetPixel(2, 1, Color.White);
        var material = new Material("own");
        var modifier = new SceneObject("it")
            .AddComponent<MaterialTextureModifier>(it => (it.materials, it.variableName) = ([material], "_Light"));
        modifier.SetValue(new Sprite(texture, new Rect(2, 0, 2, 2)));
        var cut = material.GetTexture("_Light")!;
        Assert.Equal((2, 2, Color.White), (cut.Width, cut.Height, cut.GetPixel(0, 1)));
    }

    [Theory]
    [InlineData(ImageScroller.ScrollDirection.Top, 0, 0, 0, 32)]
    [InlineData(ImageScroller.ScrollDirection.Right, 0, 0, 64, 0)]
    [InlineData(ImageScroller.ScrollDirection.Bottom, 0, -32, 0, 0)]
    [InlineData(ImageScroller.ScrollDirection.Left, -64, 0, 0, 0)]
    public void TheScrollerMovesOneEdge(ImageScroller.ScrollDirection direction, float left, float bottom, float right, float top)
    {
        var at = SceneObject.Rect("it", SceneObject.Rect("parent").Transform);
        at.RectTransform!.Stretch();
        var scroller = at.AddComponent<ImageScroller>(it => it.Sprite = new Sprite(Texture.Blank(128, 64)));
        scroller.scrollAmount = 0.7f;
        scroller.scrollDirection = direction;
        scroller.scrollAmount = -1.5f;
        Assert.Equal((new Vector2(left, bottom), new Vector2(right, top)), (at.RectTransform.OffsetMin, at.RectTransform.OffsetMax));
        scroller.scrollAmount = 1;
        Assert.Equal((0, Vector2.Zero, Vector2.Zero), (scroller.scrollAmount, at.RectTransform.OffsetMin, at.RectTransform.OffsetMax));
    }

    [Fact]
    public void TheScrollerRunsAsLongAsItsObject()
    {
        var at = SceneObject.Rect("it");
        var scroller = at.AddComponent<ImageScroller>(static it =>
            (it.Sprite, it.auto, it.speed) = (new Sprite(Texture.Blank(8, 8)), true, 2));
        stage.Run(3);
        Assert.Equal(0.5f, scroller.scrollAmount, 1);
        EngineObject.Destroy(at);
        stage.Run(0.1);
        Assert.Equal(0, Tweens.ActiveCount);
    }
}
