namespace Harbinet.Server.Accounts;

/// <summary>
/// What a system's own sign-in would ask of its maker: a token for a code, and people's pictures, of which there are none.
/// </summary>
sealed class SystemSignIn : Feature
{
    const int SecondsOfToken = 3600;

    protected internal override void SetUp(Setup setup)
    {
        setup.Web("POST", "/oauth2/v4/token", visit =>
        {
            var code = System.Web.HttpUtility.ParseQueryString(visit.Call.Text)["code"] ?? "";
            // The login's token is the code, and stays what it is.
            Server.Feature<Logins>().LoginOf(code);
            return WebReply.Json(new { access_token = code, token_type = "Bearer", expires_in = SecondsOfToken, id_token = "" });
        });
        setup.Web("GET", "/v1/people/{id}", static _ => WebReply.JsonText("""{"photos":[]}"""));
    }
}
