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
