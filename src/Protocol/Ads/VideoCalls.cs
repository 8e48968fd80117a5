using Zivazo;

namespace Harbinet.Ads;

/// <summary>A view that has run its time on the server's clock leaves a credit, with which one call can pay a "video." cost.</summary>
public static class VideoCall
{
    public const string Start = "Video_Start";
    public const string Finish = "Video_Finish";

    /// <summary>The refusal of a placement that has been watched often enough today.</summary>
    public const string Capped = "videoCapped";
}

public sealed record VideoStartRequest(string placement);

/// <param name="seconds">0 while a credit is unused: nothing needs watching.</param>
public sealed record VideoStartResponse(string viewId, string clipId, int seconds, ServerError? error = null);

public sealed record VideoFinishRequest(string viewId);

public sealed record VideoFinishResponse(bool granted);

public enum AfterMatchActionType { Offer, Interstitial }

public sealed record AfterMatchActionsNotification(AfterMatchActionData[] actions);

public sealed record AfterMatchActionData(string containerId, string type)
{
    public AfterMatchActionType? Type =>
        Enum.TryParse<AfterMatchActionType>(type, ignoreCase: true, out var known) && Enum.IsDefined(known) ? known : null;
}
