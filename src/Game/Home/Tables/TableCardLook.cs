using Harbinet.Engine;
using Harbinet.Ui.Kit;

namespace Harbinet.NewHome;

/// <summary>
/// How a table looks beside the one in front. Upright it stands in the shade, half out of the window, and a click brings it
/// forward. Across there is room for all tables: one can sit down at any of them.
/// </summary>
sealed class TableCardLook : Component
{
    [NotCopied] Graphic[] graphics = [];
    [NotCopied] Color[] colors = [];
    float shade;

    /// <summary>The way in while the table is in front.</summary>
    public SceneObject First { get; set; } = null!;

    /// <summary>The way in while it isn't.</summary>
    public SceneObject Second { get; set; } = null!;

    /// <summary>Lies over the table and takes its clicks.</summary>
    public SceneObject Cover { get; set; } = null!;

    /// <param name="away">0 for the table in front, 1 for its neighbours.</param>
    public void Show(float away)
    {
        var isAside = ScreenShape.IsLandscape && away > 0.5f;
        First.SetActive(!isAside);
        Second.SetActive(isAside);
        Cover.SetActive(!ScreenShape.IsLandscape && away > 0.02f);
        Darken(ScreenShape.IsLandscape ? 0 : away);
    }

    protected override void OnWakeUp()
    {
        graphics = GetComponentsInChildren<Graphic>(includeInactive: true);
        colors = Array.ConvertAll(graphics, static graphic => graphic.Color);
    }

    void Darken(float amount)
    {
        if (shade == amount)
            return;
        shade = amount;
        var light = Color.Lerp(Color.White, Theme.InShade, amount);
        for (var i = 0; i < graphics.Length; i++)
            graphics[i].Color = colors[i] * light;
    }
}
