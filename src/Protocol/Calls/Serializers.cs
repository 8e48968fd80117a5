using Harbinet.Foundation;

namespace Zivazo;

/// <summary>Turns a request into JSON text.</summary>
public interface ISerializer
{
    string ToJson(object obj);

    T FromJson<T>(string json);
}

/// <summary>Writes a record's fields.</summary>
public class EngineJsonWrapper : ISerializer
{
    public virtual string ToJson(object obj) => RecordJson.Write(obj);

    public T FromJson<T>(string json) => RecordJson.Read<T>(json);
}

/// <summary>Writes a dictionary's entries in their order, and of anything else the fields.</summary>
public sealed class DictionarySerializer : EngineJsonWrapper
{
    public override string ToJson(object obj) =>
        base.ToJson(obj is IDictionary<string, object?> entries ? new Dictionary<string, object?>(entries) : obj);
}

/// <summary>Writes properties as well as fields.</summary>
public sealed class BackendSerializer : ISerializer
{
    public string ToJson(object obj) => JsonText.ToJson(obj);

    public T FromJson<T>(string json) => JsonText.FromJson<T>(json)!;
}
