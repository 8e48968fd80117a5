using System.Net.Mail;

namespace Harbinet.Server.Startup;

/// <summary>Tells the games the addresses that stand in the settings.</summary>
sealed class Links : Feature
{
    protected internal override void SetUp(Setup setup)
    {
        var links = Server.Settings.links;
        if (links.supportMail != "" && !(MailAddress.TryCreate(links.supportMail, out var mail) && mail.Address == links.supportMail))
            throw Wrong(links.supportMail, "no mail address");
        foreach (var page in (string[])[links.downloadPage, links.communityPage, links.termsPage])
            if (page != "" && !(Uri.TryCreate(page, UriKind.Absolute, out var address) && address.Scheme is "http" or "https"))
                throw Wrong(page, "no address that begins with https:// or http://");
        setup.Config(ServerLinks.Type, "default", links);
    }

    static ServerStartException Wrong(string link, string problem) =>
        new($"The links in the server's settings are wrong: \"{link}\" is {problem}.");
}
