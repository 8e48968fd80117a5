namespace Zivazo;

/// <summary>Writes a dictionary's entries in their order, and of anything else the fields.</summary>
public sealed class DictionarySerializer : EngineJsonWrapper
{
    public override string ToJson(object obj) =>
        base.ToJson(obj is IDictionary<string, object?> entries ? new Dictionary<string, object?>(entries) : obj);
}
