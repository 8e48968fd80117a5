using System.Text.Json.Nodes;

namespace Harbinet.Tests.Legal;

public sealed class ConsentTests : IDisposable
{
    readonly LocalServer server = new();

    public void Dispose() => server.Dispose();

    [Fact]
    public void AnAcceptanceHoldsForItsDeviceAndForTheVersionThatWasShown()
    {
        var (terms, policy) = (AddressOf("termsConditions"), AddressOf("privacyPolicy"));
        Assert.Equal([false, false], Accepted("phone"));
        Assert.Equal([true, false], Accept("phone", terms, policy.Split('#')[0] + "#version-0"));
        Assert.Equal([true, true], Accept("phone", terms, policy));
        Assert.Equal([true, true], Accepted("phone"));
        Assert.Equal([false, false], Accepted("laptop"));
        Assert.Equal(400, Send("/legal/consents", "id=phone&lang=English").Status);
        Assert.Equal(400, Send("/legal/consent-status", "lang=en").Status);

        Assert.Contains("<h1>", Ask(WebCall.Get(terms.Split('#')[0])).Text);
        Assert.Contains("/fr.html", (string)Status("phone", "fr")["privacyPolicy"]!["url"]!);
        Assert.Equal(404, Ask(WebCall.Get("/legal/terms-conditions/latest/..%2Fen.html")).Status);
    }

    string AddressOf(string document) => (string)Status("nobody", "en")[document]!["url"]!;

    JsonNode Status(string device, string language) =>
        JsonNode.Parse(Send("/legal/consent-status", $"id={device}&game=zivazo&lang={language}").Text)!;

    bool[] Accepted(string device) => Flags(Status(device, "en"));

    bool[] Accept(string device, string terms, string policy) => Flags(JsonNode.Parse(Send("/legal/consents",
        $"id={device}&lang=English&legal.terms_conditions={Uri.EscapeDataString(terms)}&legal.privacy_policy={Uri.EscapeDataString(policy)}").Text)!);

    static bool[] Flags(JsonNode status) => [(bool)status["termsConditions"]!["accepted"]!, (bool)status["privacyPolicy"]!["accepted"]!];

    WebReply Send(string address, string form) =>
        Ask(WebCall.Post(address, form).With("Content-Type", "application/x-www-form-urlencoded"));

    WebReply Ask(WebCall call)
    {
        var reply = server.Connect().Request(call);
        server.RunUntil(() => reply.IsCompleted);
        return reply.Result;
    }
}
