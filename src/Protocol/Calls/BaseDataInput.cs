namespace Zivazo;

/// <summary>What every request carries. A record's public fields are its JSON keys, these two first.</summary>
public abstract class BaseDataInput
{
    static readonly string Version = typeof(BaseDataInput).Assembly.GetName().Version!.ToString(3);

    public string appVersion = Version;
    public string bundleID = "com.harbinet.zivazo";

    /// <summary>The game's name of the call.</summary>
    public abstract string EventName { get; }

    public virtual string BackendEventName => EventName;

    public virtual ISerializer Serializer => new EngineJsonWrapper();

    public string Json => Serializer.ToJson(this);
}
