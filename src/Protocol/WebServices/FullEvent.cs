namespace Harbinet.Analytics;

/// <summary>One line of the event collector. The event and its contexts are JSON texts inside the JSON.</summary>
/// <param name="eid">Names the event, so that the collector can drop a repeat.</param>
/// <param name="sid">Names the run of the game.</param>
public sealed record FullEvent(string data, string[] contexts, string eid, string sid, string tstamp, bool tstamp_is_safe)
{
    /// <summary>Null when the line is unreadable or incomplete.</summary>
    public static FullEvent? Read(string line)
    {
        try
        {
            var read = Foundation.RecordJson.Read<FullEvent>(line);
            return read.contexts.Concat([read.data, read.eid, read.tstamp]).Any(string.IsNullOrWhiteSpace) ? null : read;
        }
        catch (System.Text.Json.JsonException)
        {
            return null;
        }
    }
}
