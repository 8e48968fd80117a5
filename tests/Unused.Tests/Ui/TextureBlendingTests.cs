using Harbinet.Engine;
using Harbinet.FoodPalace.Extension;

namespace Harbinet.Tests.Ui;

public sealed class TextureBlendingTests
{
    [Fact]
    public void TexturesAreBlendedPixelByPixel()
    {
        var under = Texture.Blank(2, 1);
        under.SetPixels([Color.White, Color.White]);
        var over = Texture.Blank(2, 1);
        over.SetPixels([new Color(1, 0, 0, 1), new Color(1, 0, 0, 0)]);
        Assert.Equal([new Color(1, 0, 0, 1), Color.White], under.Merge(over).GetPixels());
        Assert.Same(under, under.Merge(null));
        Assert.Same(under, under.Merge(Texture.Blank(1, 1)));
    }
}
