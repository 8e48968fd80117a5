/// <summary>Hands an array that an animation changes to a material's shader.</summary>
public sealed class SceneArraySet : Component
{
    const string Buttons = "_buttons";

    public Material? mat;
    public float[] buttons = [];

    protected override void OnUpdate()
    {
        if (mat.IsPresent() && !mat.GetFloatArray(Buttons).AsSpan().SequenceEqual(buttons))
            mat.SetFloatArray(Buttons, buttons);
    }
}
