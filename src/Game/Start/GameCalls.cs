using Harbinet.Analytics;

namespace Harbinet.App;

/// <summary>The calls that differ from the rest on their way to the server.</summary>
static class GameCalls
{
    /// <summary>The server has another name for these. One that isn't here is sent as it is.</summary>
    public static readonly Dictionary<string, string> GsToBackendEventNameMap = new()
    {
        ["OpenApp2"] = "openapp",
        ["ScratchTicket"] = "ScratchTicket_Consume",
        ["ResultBlackOrRed"] = "BlackOrRed_Result",
        ["Club_Create"] = "Test_ClubCreate",
        ["StartMatch"] = "Match_Start",
        ["EndMatch"] = "Match_End",
    };

    public static readonly Type[] UseSocketMap = [typeof(OpenApp2EventDataInput)];

    /// <summary>A match's end was once lost on its way, so its steps can be reported.</summary>
    public static void Trace(string eventName, CallStep step)
    {
        if (eventName != "EndMatch")
            return;
        if (step == CallStep.Prepared)
            AnaLog.Log("end_match_5", "end_match", "preparing task");
        else
            AnaLog.Log("end_match_3", "end_match", "calling client.RpcAsync");
    }
}
