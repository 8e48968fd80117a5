using Harbinet.Sorvel.Purchasing;

namespace Harbinet.Ads;

public static class SkipTicketCall
{
    public const string GetData = "RvSkip_GetData";
    public const string Consume = "RvSkip_Consume";
    public const string SetTutorialDone = "RvSkip_SetTutorialDone";

    public const string Currency = "rvSkipTicket";
}

public enum AttemptConsumeAction { TicketConsumed, TicketNotConsumed, ShowOffer, RequireTutorial }

public class GetDataResponse
{
    public bool isEnabled;
    public bool isTutorialDone;
    public string currencyName = "";
}

public class SetTutorialDoneResponse : GetDataResponse
{
    public TransactionResult? transaction;
}

public sealed class AttemptConsumeTicketResponse : SetTutorialDoneResponse
{
    public string? action;

    /// <summary>When in doubt, the video is shown.</summary>
    public AttemptConsumeAction Action =>
        Enum.TryParse<AttemptConsumeAction>(action, ignoreCase: true, out var known) ? known : AttemptConsumeAction.TicketNotConsumed;
}
