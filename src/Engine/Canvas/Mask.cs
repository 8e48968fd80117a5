namespace Harbinet.Engine;

/// <summary>Clips the graphics below it to the shape of the graphic on its own object.</summary>
public sealed class Mask : Component
{
    bool showMaskGraphic = true;

    /// <summary>Whether the graphic that gives the shape is itself seen.</summary>
    public bool ShowMaskGraphic
    {
        get => showMaskGraphic;
        set
        {
            showMaskGraphic = value;
            World.OrderChanged();
        }
    }
}

/// <summary>Clips the graphics below it to its rectangle.</summary>
public sealed class RectMask : Component;
