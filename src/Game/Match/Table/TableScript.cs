namespace Zivazo;

/// <summary>The root of the card table, where its looks can be changed from outside.</summary>
public sealed class TableScript : Component
{
    Color _buttonsColor = Color.White;

    /// <summary>Tints the buttons that lie on the table.</summary>
    public Color buttonsColor
    {
        get => _buttonsColor;
        set
        {
            _buttonsColor = value;
            foreach (var button in GetComponentsInChildren<Button>(includeInactive: true))
                if (button.TargetGraphic is { } picture)
                    picture.Color = value;
        }
    }
}
