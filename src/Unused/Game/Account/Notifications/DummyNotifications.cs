using Harbinet.Foundation.Async;

namespace Harbinet.Account;

/// <summary>Registers with nobody, for a build without messages.</summary>
public sealed class DummyNotificationService : INotificationService
{
    public Promise<string> RegisterDevice() => Promise<string>.Fulfilled("DummyNotificationService register done");

    public bool UnregisterDevice() => true;
}

/// <summary>Writes down what it is asked.</summary>
public sealed class DummyNotificationPlugin : IPushNotificationPlugin
{
    public void Register(string token) => Log.Info($"DummyNotificationPlugin Register {token}");

    public void Unregister() => Log.Info("DummyNotificationPlugin Unregister");

    public Promise<string> Subscribe(string topic)
    {
        Log.Info($"DummyNotificationPlugin Subscribe {topic}");
        return Promise<string>.Fulfilled(topic);
    }

    public void Unsubscribe(string topic) => Log.Info($"DummyNotificationPlugin Unsubscribe {topic}");
}
