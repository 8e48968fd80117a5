using Harbinet.Foundation;

namespace Zivazo;

/// <summary>Writes properties as well as fields.</summary>
public sealed class BackendSerializer : ISerializer
{
    public string ToJson(object obj) => JsonText.ToJson(obj);

    public T FromJson<T>(string json) => JsonText.FromJson<T>(json)!;
}
