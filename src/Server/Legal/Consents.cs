using System.Collections.Specialized;
using System.Web;
using Harbinet.Server.Accounts;

namespace Harbinet.Server.Legal;

/// <summary>The terms and the privacy notice, and which device has accepted which version of them.</summary>
public sealed class Consents : Feature
{
    const int LongestDevice = 128;
    const int LongestForm = 4096;

    readonly Dictionary<string, int> newThisHour = [];
    LegalDocument terms = null!, privacy = null!;

    /// <summary>Every device counts as one that has accepted: for tools and tests whose players are past the first start.</summary>
    public bool AsksNobody { get; set; }

    protected internal override void SetUp(Setup setup)
    {
        var folder = Path.Combine(Server.Catalogue.Folder, "legal");
        terms = new(folder, "terms-conditions", "/legal/terms-conditions/latest");
        privacy = new(folder, "privacy-policy", "/legal/privacy-policy/zivazo/latest");
        setup.Tables("consents", "create table consents(device blob primary key, terms text not null, privacy text not null, at integer not null) without rowid");
        setup.Web("GET", "/legal/terms-conditions/latest/{page}", visit => PageOf(terms, visit));
        setup.Web("GET", "/legal/privacy-policy/zivazo/latest/{page}", visit => PageOf(privacy, visit));
        setup.Web("POST", "/legal/consent-status", visit =>
        {
            var form = Form(visit);
            return StatusOf(DeviceIn(form), form["lang"]);
        });
        setup.Web("POST", "/legal/consents", Accept);
        setup.Hourly(newThisHour.Clear);
        setup.On<AccountErasing>(erasing =>
        {
            foreach (var device in erasing.Player.Record<AccountDevices>().ids)
                Server.Database.Execute($"delete from consents where device = {Sessions.Hash(device)}");
        });
    }

    static WebReply PageOf(LegalDocument document, WebVisit visit) => document.In(visit.Values["page"].Split(".html")[0]) is { } page
        ? WebReply.Bytes(page, "text/html; charset=utf-8")
        : throw new CallFailed("There is no such page.", CallFailure.NotFound);

    static NameValueCollection Form(WebVisit visit) => visit.Call.Text is { Length: <= LongestForm } text
        ? HttpUtility.ParseQueryString(text)
        : throw new CallFailed("The form is too long.");

    static byte[] DeviceIn(NameValueCollection form) => form["id"] is { Length: > 0 and <= LongestDevice } id
        ? Sessions.Hash(id)
        : throw new CallFailed("The device has no id.");

    /// <summary>What counts is the version that was shown, which may be an older one by now.</summary>
    WebReply Accept(WebVisit visit)
    {
        var form = Form(visit);
        var device = DeviceIn(form);
        var acceptedTerms = LegalDocument.VersionIn(form["legal.terms_conditions"] ?? "");
        var acceptedPrivacy = LegalDocument.VersionIn(form["legal.privacy_policy"] ?? "");
        if (acceptedTerms == "" || acceptedPrivacy == "")
            throw new CallFailed("The acceptance names no version.");
        if (visit.Address.Length > 0 && Server.Database.First<long>($"select 1 from consents where device = {device}") == 0)
        {
            var known = newThisHour.GetValueOrDefault(visit.Address);
            if (known >= Server.Settings.newAccountsPerHour)
                throw new CallFailed("Too many new devices have come from this address.", CallFailure.TooMany);
            Server.WhenKept(() => newThisHour[visit.Address] = known + 1);
        }

        Server.Database.Execute($"insert or replace into consents values({device}, {acceptedTerms}, {acceptedPrivacy}, {Server.Now})");
        return StatusOf(device, form["lang"]);
    }

    /// <param name="language">"en" or "English".</param>
    WebReply StatusOf(byte[] device, string? language)
    {
        var code = language is { Length: >= 2 } ? language[..2].ToLowerInvariant() : "";
        var (acceptedTerms, acceptedPrivacy) =
            Server.Database.Query<(string, string)>($"select terms, privacy from consents where device = {device}").FirstOrDefault();
        return WebReply.Json(new
        {
            privacyPolicy = Describe(privacy, acceptedPrivacy, ""),
            termsConditions = Describe(terms, acceptedTerms, Server.Settings.links.termsPage),
        });

        object Describe(LegalDocument document, string? accepted, string page) => new
        {
            lastModified = $"{document.Modified:O}", version = document.Version,
            url = document.AddressIn(code, page), accepted = AsksNobody || accepted == document.Version,
        };
    }
}
