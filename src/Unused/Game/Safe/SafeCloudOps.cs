namespace Zivazo;

/// <summary>Asks the server to open the safe. No screen does: the safe opens when it is bought.</summary>
public sealed class SafeCloudOps
{
    public void Open(Action? callback) =>
        ServerEventHandler.GetEvent<Harbinet.Events.SafeOpenEventDataInput, Harbinet.Events.SafeOpenEventDataOutput>()
            .Then(_ => callback?.Invoke())
            .Send(new());

    /// <summary>Says who asks, and with which game.</summary>
    public T Fill<T>(T record) where T : ServerCallData
    {
        var call = new Harbinet.Events.SafeOpenEventDataInput();
        (record.userId, record.appVersion, record.bundleID) = (ServiceLocator.UserId, call.appVersion, call.bundleID);
        return record;
    }
}
