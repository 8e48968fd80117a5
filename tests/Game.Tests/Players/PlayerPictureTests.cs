using Harbinet.Engine;
using Harbinet.Foundation.Async;
using Harbinet.FoundationEngine;
using Harbinet.Tests.App;
using Zivazo;

namespace Harbinet.Tests.Players;

public sealed class PlayerPictureTests : IDisposable
{
    sealed class Network(string address) : SocialNetworkManager
    {
        public override Promise<string> GetUserPicUrl(SocialNetwork network, string userId) =>
            userId == "lost" ? base.GetUserPicUrl(network, userId) : Promise<string>.Fulfilled(address + userId);
    }

    readonly HeadlessStage stage = new();
    readonly LocalWeb server;
    readonly List<Texture> shown = [];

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

    static Texture Default => ServiceLocator.AvatarsBundleConfig.defaultData;

    [Fact]
    public void ChosenAvatarNeedsNoDownload()
    {
        TextureFiller.GetTexture(new RuzuraDeze { AvatarId = "curls", SocialNetworks = new() { FB = "5" } }, shown.Add);
        TextureFiller.GetTexture((RuzuraDeze?)null, shown.Add);
        Assert.Equal([Default, Sprites.Get("portraits/curls").Texture, Default], shown);
        Assert.Empty(server.Requests);
    }

    [Theory]
    [InlineData("lost")]
    [InlineData("broken")]
    public void DefaultStaysWhenTheNetworkFails(string id)
    {
        Ask(id, "someone");
        stage.WaitUntil(() => id == "lost" || server.Requests.Count == 1);
        for (var i = 0; i < 20; i++)
        {
            stage.Step();
            Thread.Sleep(5);
        }

        Assert.Equal([Default], shown);
    }

    [Fact]
    public void TheLatestTwelvePicturesAreKept()
    {
        for (var player = 1; player <= 13; player++)
        {
            shown.Clear();
            Ask($"{player}", $"player {player}");
            stage.WaitUntil(() => shown.Count == 2);
            Assert.Equal(player, shown[1].Width);
        }

        var requests = server.Requests.Count;
        for (var player = 13; player >= 2; player--)
            Ask("slow", $"player {player}");
        Assert.Equal(requests, server.Requests.Count);
        Assert.Equal(2, shown[^1].Width);
        Ask("1", "player 1");
        stage.WaitUntil(() => server.Requests.Count == requests + 1);
    }

    void Ask(string id, string userId) => TextureFiller.GetTexture(SocialNetwork.Facebook, id, null, userId, shown.Add);
}
