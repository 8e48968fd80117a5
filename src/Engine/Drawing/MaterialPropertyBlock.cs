/*
 * Keeps values of all types boxed in one dictionary, so a name has one value at a time and setting
 * it as another type replaces the former. The typed methods go through Get and Set, while
 * Material.Value reads the boxed objects directly.
 */
using System.Numerics;

namespace Harbinet.Engine;

/// <summary>Named values for one renderer, which go before those of its shared material: numbers, colours, vectors and textures.</summary>
public sealed class MaterialPropertyBlock
{
    readonly Dictionary<string, object> values = [];

    internal IReadOnlyDictionary<string, object> Values => values;

    public float GetFloat(string name) => Get<float>(name);
    public void SetFloat(string name, float value) => Set(name, value);
    public float[] GetFloatArray(string name) => Get<float[]>(name) ?? [];
    /// <summary>
    /// Stores a copy, so the caller may go on changing its array unnoticed.
    /// </summary>
    public void SetFloatArray(string name, float[] value) => Set(name, value.ToArray());
    public Color GetColor(string name) => Get<Color>(name);
    public void SetColor(string name, Color value) => Set(name, value);
    public Vector4 GetVector(string name) => Get<Vector4>(name);
    public void SetVector(string name, Vector4 value) => Set(name, value);
    public Texture? GetTexture(string name) => Get<Texture>(name);
    public void SetTexture(string name, Texture? value) => Set(name, value);

    internal bool Holds(string name) => values.ContainsKey(name);

    public void Clear() => values.Clear();

    /// <summary>
    /// Copies the entries, not what they refer to: both blocks share an array until one sets that
    /// name anew.
    /// </summary>
    internal void Take(MaterialPropertyBlock other)
    {
        values.Clear();
        foreach (var (name, value) in other.values)
            values[name] = value;
    }

    /// <summary>
    /// A missing name and a value of another type both give the default: after SetFloat("a", 2),
    /// GetVector("a") is zero.
    /// </summary>
    T? Get<T>(string name) => values.TryGetValue(name, out var value) && value is T found ? found : default;

    void Set(string name, object? value)
    {
        // Null is never stored, so Holds turns false and Material.Value falls through to the next
        // block.
        if (value is null)
            values.Remove(name);
        else
            values[name] = value;
        World.NeedsDrawing();
    }
}
