using System.Text.Json;
using Harbinet.Foundation;

namespace Zivazo;

/// <summary>
/// The base of the older family of requests. Only a match's start and end still use it, on their way to the user service.
/// </summary>
public abstract class ServerCallData
{
    static readonly JsonSerializerOptions Indented = new() { WriteIndented = true };

    public string? userId;
    public string? appVersion;
    public string? bundleID;

    public override string ToString() => Describe(this);

    internal static string Describe(object record) =>
        $"[{record.GetType().Name}: {JsonSerializer.Serialize(RecordJson.Parse(RecordJson.WriteSet(record)), Indented)}]";
}

public abstract class ServerCallResponse
{
    public override string ToString() => ServerCallData.Describe(this);
}

/// <summary>A result that brings those of the player's values that have changed.</summary>
public abstract class UserDeltaResponse<TUser> : ServerCallResponse
{
    public TUser? UserDelta;
}
