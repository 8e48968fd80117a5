using Harbinet.Foundation;
using Zivazo;

namespace Harbinet.Events;

public sealed class ResultBlackOrRedEventDataInput : BaseDataInput
{
    /// <summary>The right guesses.</summary>
    [Stored("successes")] public int Successes { get; set; }

    public override string EventName => "ResultBlackOrRed";
}

public sealed class ResultBlackOrRedEventDataOutput : BaseDataOutput
{
    [Stored("newDivision")] public int NewDivision { get; set; }
}

public sealed class ScratchTicketEventDataInput : BaseDataInput
{
    /// <summary>"ScratchTicketLow", "ScratchTicketMedium" or "ScratchTicketHigh".</summary>
    [Stored("vgoodShortCode")] public string VgoodShortCode { get; set; } = "";

    public override string EventName => "ScratchTicket";
}

public sealed class ScratchTicketEventDataOutput : BaseDataOutput;
