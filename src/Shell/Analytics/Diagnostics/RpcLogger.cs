using Harbinet.Analytics.Events;

namespace Harbinet.Analytics;

/// <summary>Reports what is unusual about server calls.</summary>
public sealed class RpcLogger : IRpcLogger
{
    const int LongestMessage = 150;

    public static string FormatMessage(string message) => message[..Math.Min(message.Length, LongestMessage)];

    public void LogEvent(string format, params object[] args) => Send(string.Format(format, args));

    public void LogException(Exception exception, string format, params object[] args)
    {
        var message = $"Message: {string.Format(format, args)}, {exception.Message}, Stack Trace: {exception.StackTrace}";
        Send(message);
        ExceptionHandler.HandleException(new RpcException(message));
    }

    public void LogRpcEvent(string rpcId, string format, params object[] args)
    {
        if (IsWatched(rpcId))
            LogEvent(format, args);
    }

    public void LogRpcException(string rpcId, Exception exception, string format, params object[] args)
    {
        if (IsWatched(rpcId))
            LogException(exception, format, args);
    }

    static bool IsWatched(string rpcId) => ServiceLocator.Features.Config.analyticsLoggerConfig.RpcsToLog.Contains(rpcId);

    static void Send(string message) => ServiceLocator.Analytics.SendEvent(LogIssue.GetWith(FormatMessage(message), "rpcLog"));
}
