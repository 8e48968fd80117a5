using Zivazo;

namespace Harbinet.Players;

/// <summary>Why a player is reported. Travels as its name.</summary>
public enum ReportType
{
    lose_on_purpose = 0,
    game_suspect = 1,
    private_chat_abuse = 2,
}

public sealed class ReportRequest : BaseDataInput
{
    public string reportedId = "";
    public string reason = "";

    public override string EventName => "Ban_ReportUser";

    /// <summary>The type of that name, in any letter case. A number is no name.</summary>
    public static ReportType? TypeOf(string? reason) => Enum.GetValues<ReportType>().Cast<ReportType?>()
        .FirstOrDefault(type => string.Equals(type.ToString(), reason, StringComparison.OrdinalIgnoreCase));
}

public sealed class ReportResponse : BaseDataOutput
{
    public bool result;

    /// <summary>The key of the text that says why a report was refused.</summary>
    public string reasonLocId = "";
}
