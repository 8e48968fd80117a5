using Harbinet.ApiClient.CloudMessages;
using Harbinet.Server.Accounts;

namespace Harbinet.Server.Analytics;

/// <summary>
/// Where messages reach a player, and in which language and time zone. They come over the game's own socket, and nothing is kept for
/// whoever is away. A game writes its own player's target only, for which its session speaks.
/// </summary>
sealed class PushTargets : Feature
{
    const int MostTokens = 8;
    const int LargestBody = 4096;

    /// <summary>Shown like a reminder, or as a line at the top while the player is at the game.</summary>
    /// <returns>False when nobody with a registered device is there.</returns>
    public bool Send(Caller player, string title, string text)
    {
        if (player.Record<PushTarget>().tokens is [] || !Server.Connections.IsOnline(player.Id))
            return false;
        player.Push(NotificationCodeId.PlatformMessage, new Dictionary<string, string>
        {
            ["notificationID"] = "OPERATOR", ["campaign"] = "OPERATOR", ["type"] = "OPEN_APP", ["title"] = title, ["alert"] = text,
        });
        return true;
    }

    protected internal override void SetUp(Setup setup)
    {
        setup.Command("notify", "PLAYER TEXT", "shows the player a message, if the game is running", line =>
        {
            var (player, text) = (line.Player(), line.Text());
            return Send(player, "Zivazo", text) ? $"{player.Name.ForTerminal()} has it." : $"{player.Name.ForTerminal()} is not there.";
        });
        setup.Web("POST", "/api/v1/{key}/{stage}/targets/{id}/tokens", visit => Change(visit, target =>
            target.tokens = [.. target.tokens.Prepend(visit.Body<SendTokenInput>().token).Distinct().Take(MostTokens)]));
        setup.Web("PUT", "/api/v1/{key}/{stage}/targets/{id}",
            visit => Change(visit, target => target.player = visit.Body<SendPlayerDataInput>()));
    }

    WebReply Change(WebVisit visit, Action<PushTarget> change)
    {
        visit.CheckProject(Server.Settings);
        if (visit.Call.Body?.Length > LargestBody)
            throw new CallFailed($"A target takes at most {LargestBody} bytes at once.", CallFailure.TooLarge);
        var account = Server.Feature<Sessions>().AccountOf(visit.Call.BearerToken, Server.Now)
            ?? throw new CallFailed("The session is unknown or has expired.", CallFailure.Unauthorized);
        var player = Server.Player(account);
        if (visit.Values["id"] != player.Id && visit.Values["id"] != player.Data.Text(Migration.EarlierId))
            throw new CallFailed("This is somebody else's target.", CallFailure.Forbidden);
        change(player.Record<PushTarget>());
        return WebReply.JsonText("{}");
    }
}

sealed class PushTarget
{
    public string[] tokens = [];
    public SendPlayerDataInput? player;
}
