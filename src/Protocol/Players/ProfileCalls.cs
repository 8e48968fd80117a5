using Harbinet.Sorvel;
using Zivazo;

namespace Harbinet.Players;

public sealed class GetUserProfilesEventDataInput : BaseDataInput
{
    public List<string> userIds = [];

    /// <summary>Asks for medals and trophies, too.</summary>
    public bool withExtraData;

    public override string EventName => "User_GetUsersProfiles";
}

public sealed class GetUserProfilesEventDataOutput : BaseDataOutput
{
    /// <summary>Unknown ids are left out.</summary>
    public List<SearchUserData> users = [];
}

public sealed class SearchPlayerRequest : BaseDataInput
{
    public string searchTerm = "";
    public int limit;
    public string? cursor;

    public override string EventName => "Friends_SearchUsers";
}

public sealed class SearchPlayerResponse : BaseDataOutput
{
    public List<SearchUserData> userIds = [];
    public bool canFetchMore;
    public string cursor = "";
}

/// <summary>What anybody may know of a player.</summary>
public sealed class SearchUserData
{
    public string userId = "";
    public string displayName = "";

    /// <summary>A JSON object inside a text. Its keys are dotted and begin with "acct." or "user.".</summary>
    public string userData = "";

    public Item[] medals = [];
    public PlayerTrophies trophies = new();

    Dictionary<string, object?>? userDataDictionary;

    public Dictionary<string, object?> UserData => userDataDictionary ??= Unfold(userData);

    /// <summary>Public data as nested maps, without the first part of each key.</summary>
    public static Dictionary<string, object?> Unfold(string? userData) =>
        string.IsNullOrEmpty(userData) ? [] : SorvelJsonUtility.ToNestedDictionary(userData, includeFirstLevel: false);

    public object? GetUserData(string key) => UserData.GetValueOrDefault(key);

    public T? GetUserData<T>(string key) => GetUserData(key) is T value ? value : default;
}

public sealed class UserName_ChangeUserNameRequest : BaseDataInput
{
    public string name = "";

    public override string EventName => "UserName_ChangeUserName";
}

public sealed class UserName_ChangeUserNameResponse : BaseDataOutput
{
    public const int SUCCESS = 200;
    public const int Refused = 400;

    public int code;
}

/// <summary>Asks for the accounts that a device has held.</summary>
public sealed class GetHBIDPlayersEventDataInput : BaseDataInput
{
    public string deviceId = "";

    public override string EventName => "GetHBIDPlayers";
}
