namespace Harbinet.Home;

/// <summary>Hands a gradient to a shader as twelve colours, "_Colors", so that it needn't evaluate it for every pixel.</summary>
public sealed class SetShaderColorKeys : Component
{
    const int Samples = 11;

    public Gradient? gradient;
    public Material? material;

    protected override void OnStart()
    {
        if (gradient is null || material is null)
            return;
        // The last colour stands twice, so that a shader can always mix with the next one.
        var colors = Enumerable.Range(0, Samples + 1).Select(i => gradient.Evaluate(Math.Min(i, Samples - 1) / (Samples - 1f)));
        material.SetFloatArray("_Colors", [.. colors.SelectMany(static color => new[] { color.R, color.G, color.B, color.A })]);
    }
}
