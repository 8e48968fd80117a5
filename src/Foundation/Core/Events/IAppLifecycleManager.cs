namespace Harbinet.Foundation;

/// <summary>Tells objects that are no components when the app pauses or loses the focus. An owner has one callback of each kind.</summary>
public interface IAppLifecycleManager
{
    void OnApplicationPause(object owner, Action<bool> callback);

    void OnApplicationFocus(object owner, Action<bool> callback);

    void Remove(object owner);
}
