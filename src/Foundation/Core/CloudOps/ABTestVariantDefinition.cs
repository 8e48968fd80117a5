using System.Text.Json.Serialization;

namespace Harbinet.CloudOps;

/// <summary>The variant of one A/B test that the server has given this player.</summary>
public sealed class ABTestVariantDefinition
{
    [JsonInclude]
    public string definition = "";

    [JsonInclude]
    public string variant = "";

    [JsonIgnore]
    public string hash => $"{definition} {variant}";

    public override string ToString() => $"[ABTest: {definition} -> {variant}]";
}
