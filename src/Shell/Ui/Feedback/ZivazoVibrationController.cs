namespace Zivazo;

/// <summary>Shakes the device when something happens in the game.</summary>
public static class ZivazoVibrationController
{
    public static void Vibrate() => Application.Vibrate();
}
