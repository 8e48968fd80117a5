namespace Zivazo;

/// <summary>Reminders that the device shows while the game is away.</summary>
public static class LocalNotificationManager
{
    public static void AddFloorConstructionNotification(string floorId, DateTime localDate) { }

    public static void AddFloorRecipeNotification(string floorId, DateTime localDate) { }
}
