namespace Zivazo;

/// <summary>The base of everything that a feature keeps on the server for one player.</summary>
public class RunTimeData;

public class BaseRunTimeData : RunTimeData
{
    public string _id = "";

    public string Id => _id;
}

/// <summary>Names a feature's data on the server. The name holds no point.</summary>
public sealed class ModuleInfo
{
    public string moduleName = "";
    public string storageKey = "default";
}

public sealed class PlayerData_GetModulesDataEventDataInput : BaseDataInput
{
    public List<ModuleInfo> moduleInfos = [];

    public List<ModuleInfo> ModuleNames { get => moduleInfos; set => moduleInfos = value; }

    public override string EventName => "PlayerData_GetModulesData";
}

/// <summary>Each module's data lie in the dictionary under the module's name.</summary>
public sealed class PlayerData_GetModulesDataEventDataOutput : BaseDataOutput;

/// <summary>The address of a stored record.</summary>
public class CollectionDataInfo
{
    public string collection = "";
    public string key = "";

    /// <summary>The full name of the client's class; the server takes no notice.</summary>
    public string type = "";
}

public sealed class PlayerData_ReadDataInput : BaseDataInput
{
    public List<CollectionDataInfo> playerData = [];

    public override string EventName => "PlayerData_Read";
}

/// <summary>Each record lies in the dictionary under "collection.key", which <c>Get</c> would split.</summary>
public sealed class PlayerData_ReadDataOutput : BaseDataOutput;
