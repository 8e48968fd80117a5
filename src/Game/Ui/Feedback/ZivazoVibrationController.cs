namespace Zivazo;

/// <summary>Shakes the device when something happens in the game.</summary>
public static class ZivazoVibrationController
{
    /// <summary>A desktop computer has nothing that shakes, so nothing happens here whatever the player's setting.</summary>
    public static void Vibrate() { }
}
