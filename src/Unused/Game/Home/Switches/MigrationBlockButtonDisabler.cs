namespace Harbinet.Home;

/// <summary>Greys a button of a closed group. The button still answers, and asks the blocker itself.</summary>
public sealed class MigrationBlockButtonDisabler : Component
{
    public BlockType blockType = BlockType.General;
    public List<Graphic> buttonGraphics = [];
    public Color disabledColor = new(0.5f, 0.5f, 0.5f);

    protected override void OnEnable()
    {
        if (!MigrationBlocker.IsFeatureBlocked(blockType))
            return;
        foreach (var graphic in buttonGraphics)
            graphic.Color = disabledColor;
    }
}
