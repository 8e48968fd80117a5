namespace Harbinet.Engine;

/// <summary>The gradients that texts can ask for by name: &lt;gradient="…"&gt;.</summary>
public static class TextGradients
{
    static readonly Dictionary<string, TextGradient> Named = new(StringComparer.OrdinalIgnoreCase);

    /// <summary>A second registration replaces the first.</summary>
    public static void Register(string name, TextGradient gradient) => Named[name] = gradient;

    public static TextGradient? Find(string name) => Named.TryGetValue(name, out var gradient) ? gradient : null;
}
