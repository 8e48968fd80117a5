namespace Harbinet.Support;

/// <summary>What the server tells developers alone. Everybody else has no data here.</summary>
public sealed class DeveloperDataGetter() : BaseRunTimeTypedDataGetter<DeveloperData>(DeveloperData.Module)
{
    /// <summary>The text that opens the panel; nothing for players.</summary>
    public string? AdminPassword => Data?.adminPassword;

    /// <summary>Whether this server can do what a control of the panel asks for.</summary>
    public bool Has(string tool) => Data?.tools.Contains(tool) == true;

    protected override void OnDataReceived(DeveloperData data) { }
}
