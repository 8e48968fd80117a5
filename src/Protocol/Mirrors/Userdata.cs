namespace Zivazo;

/// <summary>All of a player's user data, or those that have changed.</summary>
public sealed class UserdataGetDataResponse
{
    public UserdataGetDataResponseData[] userdata = [];
}

/// <summary>A key, and its value as a text that is the same in every culture.</summary>
public sealed record UserdataGetDataResponseData(string type, string value);

[ConfigType("userdata")]
public sealed class UserdataConfig : ConfigObject
{
    public string[] tags = [];

    public string[] Tags => tags;
}
