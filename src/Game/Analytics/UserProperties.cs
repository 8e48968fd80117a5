/*
 * Describes the current player to crash reports and cloud analytics during start-up.
 * CrashReportPropertiesSend takes the user from ServiceLocator and passes it to two static
 * senders, each of which writes to its own service.
 */
using Harbinet.Foundation;

namespace Zivazo.Analytics;

/// <summary>The start-up step that tells the outside services who plays.</summary>
public sealed class CrashReportPropertiesSend : AppLoadingOperation
{
    public override void Run()
    {
        if (ServiceLocator.RuzuraDeze is { } user)
        {
            CrashReportUserPropertiesSendImpl.Send(user);
            CloudUserPropertiesSendImpl.Send(user, ServiceLocator.NowProvider);
        }

        // Set outside the check, so the step also ends when there is no user and nothing was sent.
        Completed = true;
    }
}

public static class CrashReportUserPropertiesSendImpl
{
    public static void Send(RuzuraDeze user)
    {
        ServiceLocator.CrashReports.SetCustomKey("email", user.Email);
        ServiceLocator.CrashReports.SetUserId(user.UserId);
        ServiceLocator.CrashReports.SetCustomKey("name", user.Username);
    }
}

public static class CloudUserPropertiesSendImpl
{
    public static void Send(RuzuraDeze user, INowProvider nowProvider)
    {
        var service = ServiceLocator.MobileAnalytics;
        service.SetUserProperty("LastOpen", $"{nowProvider.UtcNow}");
        service.SetUserProperty("ClusterID", $"{user.ClusterId}");
        var (coinche, zivazo) = (user.Statistics.Total.PlayCoinche, user.Statistics.Total.PlayZivazo);
        // Needs at least 11 matches and a lead of at least 3. With 8 and 3 the property becomes
        // "Coinche User"; with 6 and 5 the lead is 1, so no call is made and a value set earlier
        // is not overwritten here.
        if (coinche + zivazo > 10 && Math.Abs(coinche - zivazo) > 2)
            service.SetUserProperty("GameMode", coinche > zivazo ? "Coinche User" : "Zivazo User");
    }
}
