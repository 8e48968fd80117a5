using Harbinet.Ads;
using Harbinet.Server.Home;

namespace Harbinet.Server.Videos;

/// <summary>A ticket buys the credit of a video for any placement.</summary>
sealed class ExpressTickets : Feature
{
    [Call(SkipTicketCall.GetData)]
    AttemptConsumeTicketResponse Data(Caller player) => new()
    {
        isEnabled = Server.Feature<FeatureSwitches>().IsOn(player, "expressTicket"),
        isTutorialDone = true,
        currencyName = SkipTicketCall.Currency,
    };

    [Call(SkipTicketCall.SetTutorialDone)]
    SetTutorialDoneResponse SetTutorialDone(Caller player)
    {
        var answer = Data(player);
        answer.transaction = new();
        return answer;
    }

    [Call(SkipTicketCall.Consume)]
    AttemptConsumeTicketResponse Consume(Caller player)
    {
        var answer = Data(player);
        answer.action = (answer.isEnabled ? Decide(player) : AttemptConsumeAction.TicketNotConsumed).ToString();
        return answer;
    }

    AttemptConsumeAction Decide(Caller player)
    {
        var credits = VideoCredits.Of(player);
        if (credits.Renew(VideoCredits.Any, Server.Now))
            return AttemptConsumeAction.TicketConsumed;
        if (player.Wallet.Balance(SkipTicketCall.Currency) > 0)
        {
            player.Wallet.Take(SkipTicketCall.Currency, 1, because: "expressTicket");
            credits.Give(VideoCredits.Any, Server.Now);
            return AttemptConsumeAction.TicketConsumed;
        }

        // Closing the offer asks again, and must get the video then.
        if (credits.wasOfferedTicketsToday || credits.watchedToday.Values.Sum() < VideosFile.Of(Server).videosBeforeTicketOffer)
            return AttemptConsumeAction.TicketNotConsumed;
        credits.wasOfferedTicketsToday = true;
        return AttemptConsumeAction.ShowOffer;
    }
}
