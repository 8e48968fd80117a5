using Harbinet.Foundation;

namespace Harbinet.Players;

/// <summary>Why a player is reported. Travels as its name.</summary>
public enum ReportType
{
    lose_on_purpose = 0,
    game_suspect = 1,
    private_chat_abuse = 2,
}

public sealed class ReportRequest
{
    [Stored("reportedId")] public string ReportedId { get; set; } = "";

    /// <summary>A <see cref="ReportType"/>'s name.</summary>
    [Stored("reason")] public string Reason { get; set; } = "";

    /// <summary>The type of that name, in any letter case. A number is no name.</summary>
    public static ReportType? TypeOf(string? reason) => Enum.GetValues<ReportType>().Cast<ReportType?>()
        .FirstOrDefault(type => string.Equals(type.ToString(), reason, StringComparison.OrdinalIgnoreCase));
}

public sealed class ReportResponse
{
    [Stored("result")] public bool Success { get; set; }

    /// <summary>The key of the text that says why a report was refused.</summary>
    [Stored("reasonLocId")] public string ReasonLocId { get; set; } = "";
}
