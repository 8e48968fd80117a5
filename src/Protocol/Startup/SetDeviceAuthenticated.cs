namespace Zivazo;

/// <summary>Tells the server that the player is on this device now.</summary>
public sealed class SetDeviceAuthenticatedEventDataInput : BaseDataInput
{
    public DeviceData device = new();

    /// <summary>
    /// When the player came to this device. If they have gone to another one since, they stay there. Without a time they come here now.
    /// </summary>
    public DateTime heldSince;

    public override string EventName => "MultiDeviceBlocker_SetDeviceAuthenticated";
}

public sealed class SetDeviceAuthenticatedEventDataOutput : BaseDataOutput
{
    /// <summary>When the player came to the device that has them, by the server's clock.</summary>
    public DateTime since;

    /// <summary>
    /// The player stays on another device, which has taken over after <see cref="SetDeviceAuthenticatedEventDataInput.heldSince"/>.
    /// </summary>
    public bool isElsewhere;
}

public sealed class DeviceData
{
    public string id = "";
    public string platform = "";
    public string model = "";
}

/// <summary>Pushed to a device that has lost its player to another. No other push may have a key "device".</summary>
public sealed class LastPlatform
{
    public string platform = "";

    /// <summary>The id of the new holder.</summary>
    public string device = "";

    /// <summary>When it took over. A server with a restored backup names who had the player then.</summary>
    public DateTime since;
}
