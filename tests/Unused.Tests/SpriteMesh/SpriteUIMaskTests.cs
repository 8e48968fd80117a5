using System.Numerics;
using Harbinet.Engine;
using Harbinet.Scripts.SpriteRendererUI;
using static Harbinet.Scripts.SpriteRendererUI.SpriteUIMask;

namespace Harbinet.Tests.SpriteMesh;

public sealed class SpriteUIMaskTests : IDisposable
{
    readonly HeadlessStage stage = new(100, 100);

    public void Dispose() => stage.Dispose();

    static Sprite White(int side)
    {
        var texture = Texture.Blank(side, side);
        texture.SetPixels([.. Enumerable.Repeat(Color.White, side * side)]);
        return new Sprite(texture);
    }

    [Theory]
    [InlineData(PreserveAspect.Off, 1, 50, 25)]
    [InlineData(PreserveAspect.On, 1, 25, 25)]
    [InlineData(PreserveAspect.ConstrainToX, 1, 50, 50)]
    [InlineData(PreserveAspect.ConstrainToY, 1, 25, 25)]
    [InlineData(PreserveAspect.Off, -1, -50, 25)]
    [InlineData(PreserveAspect.Off, 0, 50, 25)]
    public void TheMaskFitsItsRectangle(PreserveAspect aspect, float mirror, float x, float y)
    {
        var at = SceneObject.Rect("mask");
        (at.RectTransform!.SizeDelta, at.Transform.LocalScale) = (new Vector2(100, 50), new Vector3(mirror, 1, 1));
        var mask = at.AddComponent<SpriteUIMask>(it => (it.sprite, it.preserveAspect) = (White(200), aspect));
        Assert.Equal(new Vector3(x, y, 0), mask.spriteMask!.Transform.LocalScale);
        Assert.Equal("mask Sprite Mask", mask.spriteMask.Name);
    }

    [Fact]
    public void ItCutsThePicturesThatAskForIt()
    {
        var canvas = SceneObject.Rect("canvas");
        canvas.AddComponent<Canvas>();
        var picture = SceneObject.Rect("picture", canvas.Transform);
        picture.RectTransform!.SizeDelta = new Vector2(80);
        var adapter = picture.AddComponent<SpriteRendererUIAdapter>(static it =>
            (it.sprite, it.material, it.maskInteraction) = (White(4), Material.Default, SpriteMaskInteraction.VisibleInsideMask));
        var cut = SceneObject.Rect("mask", canvas.Transform);
        cut.RectTransform!.SizeDelta = new Vector2(20, 60);
        var mask = cut.AddComponent<SpriteUIMask>(static it => it.sprite = White(4));
        Assert.Equal(("FFFFFF", "000000", "FFFFFF"), (At(50, 50), At(70, 50), At(50, 75)));

        mask.sprite = null;
        Assert.Equal("000000", At(50, 50));
        adapter.maskInteraction = SpriteMaskInteraction.None;
        Assert.Equal("FFFFFF", At(70, 50));

        string At(int x, int y) => stage.Picture().GetPixel(x, y).ToHex()[..6];
    }
}
