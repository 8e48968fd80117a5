namespace Harbinet.Server.Analytics;

/// <summary>The notices of popups.json, by their type. They change only with a start of the server.</summary>
sealed class RemotePopups : Feature
{
    /// <summary>Types whose notices don't hold on this server.</summary>
    public HashSet<string> Withheld { get; } = [];

    protected internal override void SetUp(Setup setup)
    {
        var byType = Server.Catalogue.Read<Dictionary<string, object[]>>("popups");
        var modified = Server.Now.ToString("R");
        setup.Web("GET", "/api/v1/client/{key}/{stage}/classes/{type}/popups", visit =>
        {
            visit.CheckProjectAndToken(Server.Settings);
            return visit.Call.Headers.GetValueOrDefault("If-Modified-Since") == modified
                ? new(304, [])
                : WebReply.Json(new
                {
                    data = Withheld.Contains(visit.Values["type"]) ? [] : byType.GetValueOrDefault(visit.Values["type"], [])
                }).With("Last-Modified", modified);
        });
    }
}
