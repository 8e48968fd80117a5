using Harbinet.Tests.App;
using Harbinet.Engine;
using Harbinet.FoodPalace.Extension;
using Harbinet.Foundation.Async;
using Zivazo;

namespace Harbinet.Tests.Foundation;

public sealed class PlayerPictureTests : IDisposable
{
    sealed class Network(string address) : SocialNetworkManager
    {
        public override Promise<string> GetUserPicUrl(SocialNetwork network, string userId) =>
            userId == "lost" ? base.GetUserPicUrl(network, userId) : Promise<string>.Fulfilled(address + userId);
    }

    readonly HeadlessStage stage = new();
    readonly LocalWeb server;

    public PlayerPictureTests()
    {
        Log.Echo = false;
        // Each picture is as wide as the number in its address.
        server = new LocalWeb(request => request.Split(' ')[1].TrimStart('/') switch
        {
            "slow" => null,
            "broken" => LocalWeb.Ok("<html>"u8.ToArray()),
            var width => LocalWeb.Ok(Texture.Blank(int.Parse(width), 1).ToPng()),
        });
        ServiceLocator.SocialManager = new Network(server.Address);
    }

    public void Dispose()
    {
        ServiceLocator.SocialManager = new SocialNetworkManager();
        server.Dispose();
        stage.Dispose();
    }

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
