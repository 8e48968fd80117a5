namespace Harbinet.App;

/// <summary>What a notice of maintenance says.</summary>
public interface IMaintenanceData
{
    string Version { get; }
    bool IsActive { get; }
    string DescriptionKey { get; }
    bool HasTimer { get; }
    DateTime EndDate { get; }
}

public enum ControlType
{
    Recommended = 0,
    Required = 1,
    Maintenance = 2,
}

public sealed class VersionData : IMaintenanceData
{
    public string version = "";
    public bool isActive;
    public string descriptionKey = "";
    public bool hasTimer;
    public string endDate = "";

    public string Version => version;
    public bool IsActive => isActive;
    public string DescriptionKey => descriptionKey;
    public bool HasTimer => hasTimer;
    public DateTime EndDate => endDate.ToDateTime();
}

public sealed class VersionControlData
{
    public VersionData? recommended;
    public VersionData? required;
    public VersionData? maintenance;
}

/// <summary>Which versions of the game the server wants, and whether it is under maintenance.</summary>
public sealed class VersionControlDataGetter() : BaseRunTimeTypedDataGetter<VersionControlData>("VersionControl")
{
    public VersionData GetVersionDataOfType(ControlType type) => type switch
    {
        ControlType.Recommended => Data?.recommended,
        ControlType.Required => Data?.required,
        ControlType.Maintenance => Data?.maintenance,
        _ => throw new ArgumentOutOfRangeException(nameof(type), type, null),
    } ?? new();

    protected override void OnDataReceived(VersionControlData data) { }
}
