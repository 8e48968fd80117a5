using Harbinet.Foundation;

namespace Zivazo;

public sealed class EngineSerializer<T> : IJsonSerializer<T>, IJsonDeserializer<T>, IJsonDeltaDeserializer<T> where T : class
{
    public string ToJson(T obj) => RecordJson.Write(obj);

    public T FromJson(string json) => RecordJson.Read<T>(json);

    public T FromJson(string json, T into)
    {
        RecordJson.ReadInto(json, into);
        return into;
    }
}
