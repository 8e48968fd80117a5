using Harbinet.ApiClient.CloudMessages;

namespace Harbinet.Server.Analytics;

/// <summary>Where push messages would reach a player, and in which language and time zone.</summary>
sealed class PushTargets : Feature
{
    const int MostTokens = 8;
    const int LargestBody = 4096;

    protected internal override void SetUp(Setup setup)
    {
        setup.Web("POST", "/api/v1/{key}/{stage}/targets/{id}/tokens", visit => Change(visit, target =>
            target.tokens = [.. target.tokens.Prepend(visit.Body<SendTokenInput>().token).Distinct().Take(MostTokens)]));
        setup.Web("PUT", "/api/v1/{key}/{stage}/targets/{id}", visit => Change(visit, target => target.player = visit.Body<SendPlayerDataInput>()));
    }

    WebReply Change(WebVisit visit, Action<PushTarget> change)
    {
        visit.CheckProjectAndToken(Server.Settings);
        if (visit.Call.Body?.Length > LargestBody)
            throw new CallFailed($"A target takes at most {LargestBody} bytes at once.", CallFailure.TooLarge);
        change((Server.FindPlayer(visit.Values["id"]) ?? throw new CallFailed("There is no such player.", CallFailure.NotFound)).Record<PushTarget>());
        return WebReply.JsonText("{}");
    }
}

sealed class PushTarget
{
    public string[] tokens = [];
    public SendPlayerDataInput? player;
}
