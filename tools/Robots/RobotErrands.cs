using Harbinet.Ads;
using Harbinet.Sorvel.Purchasing;

namespace Harbinet.Robots;

/// <summary>What takes a player two calls.</summary>
public static class RobotErrands
{
    /// <summary>For anything but real money.</summary>
    public static bool Buy(this Robot robot, string purchasableId, int amount = 1) =>
        robot.Call<StartPurchaseResponse>("Purchasing_StartPurchase", new { purchasableId, amount }).transactionId
            is { Length: > 0 } transactionId
        && robot.Call<CompletePurchaseResponse>("Purchasing_CompletePurchase", new { transactionId }).transactionResult?.success == true;

    /// <summary>The server's clock jumps over the clip.</summary>
    public static void WatchVideo(this Robot robot, LocalServer server, string placement) =>
        robot.WatchToTheEnd(server, robot.Call<VideoStartResponse>(VideoCall.Start, new VideoStartRequest(placement)));

    /// <summary>False when there is nothing to be had for such a video now.</summary>
    public static bool WatchAndBuy(this Robot robot, LocalServer server, string placement, string purchasableId)
    {
        var start = robot.Try(VideoCall.Start, new VideoStartRequest(placement));
        if (!start.Succeeded)
            return false;
        robot.WatchToTheEnd(server, start.Answer<VideoStartResponse>());
        return robot.Buy(purchasableId);
    }

    static void WatchToTheEnd(this Robot robot, LocalServer server, VideoStartResponse view)
    {
        server.Advance(TimeSpan.FromSeconds(view.seconds));
        robot.Call(VideoCall.Finish, new VideoFinishRequest(view.viewId));
    }
}
