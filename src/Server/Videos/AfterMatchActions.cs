using Harbinet.Ads;
using Harbinet.Players;
using Harbinet.Server.Tables;

namespace Harbinet.Server.Videos;

/// <summary>While "monetization" is enabled, says what a player sees after each match. Games don't ask who has paid to be spared.</summary>
sealed class AfterMatchActions : Feature
{
    protected internal override void SetUp(Setup setup) => setup.Check(() =>
    {
        if (Array.Find(VideosFile.Of(Server).afterMatch, action => action.Type is null) is { } wrong)
            throw Catalogue.Fault(VideosFile.Name, "afterMatch", $"\"{wrong.type}\" is neither \"Offer\" nor \"Interstitial\"");
        if (Server.Feature<RemoteConfiguration>().Read<AggressiveMonetizationConfig>("monetization.default").enabled)
            setup.On<MatchEnded>(Tell);
    });

    void Tell(MatchEnded match)
    {
        var isSpared = match.Player.Data.Date(PlayerKeys.NoAdsDate) > Server.Now || match.Table.tags.Contains("HideInterstitials");
        var actions = Array.FindAll(
            VideosFile.Of(Server).afterMatch, action => !isSpared || action.Type != AfterMatchActionType.Interstitial);
        match.Player.Push(NotificationCodeId.AfterMatchRunner, new AfterMatchActionsNotification(actions), afterAnswer: true);
    }
}
