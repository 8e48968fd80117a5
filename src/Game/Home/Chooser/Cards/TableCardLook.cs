using com.Harbinet.Layout;

namespace Harbinet.Home;

/// <summary>Beside the middle a card is smaller and stands in the shade, and a tap brings it forward instead of sitting down.</summary>
sealed class TableCardLook : ScrollPositionLerpListener
{
    const float AsideScale = 0.78f;

    /// <summary>Lies over the card and takes its taps.</summary>
    public SceneObject cover = null!;

    Graphic[] graphics = [];
    Color[] colors = [];
    float shade;

    public TableCardLook() => onDisable = -1;

    /// <param name="position">1 in the middle of the list, 0 at its edge.</param>
    public override void SetLerp(float position)
    {
        if (GetComponentInParent<ScrollRect>()?.Viewport is not { } list)
            return;
        var away = MathF.Min(1, (1 - position) * MathF.Max(1, list.Width / 2 / TableCard.Pitch));
        var scale = float.Lerp(1, AsideScale, away);
        Transform.LocalScale = new Vector3(scale, scale, 1);
        cover.SetActive(away > 0.3f);
        if (away != shade)
            Darken(away);
    }

    /// <summary>The card was filled after it was first placed.</summary>
    protected override void OnStart()
    {
        graphics = GetComponentsInChildren<Graphic>(includeInactive: true);
        colors = Array.ConvertAll(graphics, static graphic => graphic.Color);
        Darken(shade);
    }

    void Darken(float amount)
    {
        shade = amount;
        var light = Color.Lerp(Color.White, Theme.InShade, amount * 0.75f);
        for (var i = 0; i < graphics.Length; i++)
            graphics[i].Color = colors[i] * light;
    }
}
