using Harbinet.Foundation;

namespace Harbinet.MVVM;

/// <summary>An object written into scene data, as the name of its type and its JSON.</summary>
public struct JsonEditor
{
    public string? type;
    public string? json;

    public readonly bool HasData() => !string.IsNullOrEmpty(type) && !string.IsNullOrEmpty(json);

    public readonly T GetData<T>() => (T)JsonText.FromJson(json!, FindType(type!))!;

    static Type FindType(string name) =>
        Type.GetType(name)
        ?? AppDomain.CurrentDomain.GetAssemblies().Select(assembly => assembly.GetType(name)).FirstOrDefault(type => type != null)
        ?? throw new InvalidOperationException($"Scene data names the type '{name}', which doesn't exist.");
}
