using Harbinet.Backend;
using Harbinet.Engine;
using Harbinet.Sorvel.Offers;
using Harbinet.Tools;
using Zivazo;

namespace Harbinet.Tests.App;

/// <summary>What a server that means harm can do to the player, and to the accounts on other servers.</summary>
public sealed class StrangersServerTests
{
    [Theory]
    [InlineData("203.0.113.7", false)]
    [InlineData("home", true)]
    public void NoServerHasTheGameAskThePlayersOwnMachine(string server, bool isAsked)
    {
        using var rig = At(server);
        using var other = new LocalWeb(static _ => LocalWeb.Ok(Texture.Blank(1, 1).ToPng()));
        var picture = Services.Get<IAssetLoader>().LoadAssetAsync<Texture>(other.Address).Task;
        rig.RunUntil(() => picture.IsCompleted);
        Assert.Equal(isAsked ? 1 : 0, other.Requests.Count);
    }

    static GameRig At(string server)
    {
        var rig = new GameRig(new() { Start = false });
        rig.Line.Key = server;
        Preferences.SetInt($"UsageStatistics@{server}", 0);
        rig.Launch();
        return rig;
    }
}
