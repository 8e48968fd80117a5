namespace Harbinet.Server.Packs;

/// <summary>The pages by which a game checks that it is online.</summary>
sealed class InternetProbes : Feature
{
    protected internal override void SetUp(Setup setup)
    {
        foreach (var probe in CheckAddress.All)
            setup.Web("GET", probe.Url, _ => WebReply.Plain(probe.Data).With("Cache-Control", "no-store"));
    }
}
