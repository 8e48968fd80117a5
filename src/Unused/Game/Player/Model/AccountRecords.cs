using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Serialization;
using Harbinet.Foundation;

namespace Harbinet.DataModel.Implementation;

/// <summary>What a match was played for.</summary>
public class MatchData
{
    public uint Bet;
    public int GameType;
}

public sealed class FullMatchData : MatchData
{
    public int[] Scores = [];
}

/// <summary>Leaves out what is null, and writes a choice by its name.</summary>
public sealed class StandardJsonSerializer<T> : IJsonSerializer<T>
{
    public string ToJson(T obj) => JsonSerializer.Serialize(obj, Standard.Options);
}

file static class Standard
{
    public static readonly JsonSerializerOptions Options = new()
    {
        IncludeFields = true, DefaultIgnoreCondition = JsonIgnoreCondition.WhenWritingNull, Converters = { new JsonStringEnumConverter() },
        Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
    };
}
