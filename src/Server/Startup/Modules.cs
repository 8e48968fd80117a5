namespace Harbinet.Server.Startup;

/// <summary>The data that a game fetches for all its features in one call at the start. What no feature offers is left out.</summary>
sealed class Modules : Feature
{
    public Dictionary<string, Func<Caller, object?>> ByName { get; } = [];

    /// <summary>By "collection.key".</summary>
    public Dictionary<string, Func<Caller, object?>> PlayerData { get; } = [];

    static Dictionary<string, object> Gather(Dictionary<string, Func<Caller, object?>> offered, IEnumerable<string> names, Caller player)
    {
        var answer = new Dictionary<string, object>();
        foreach (var name in names.Distinct())
            if (offered.GetValueOrDefault(name)?.Invoke(player) is { } data)
                answer[name] = data;
        return answer;
    }

    [Call("PlayerData_GetModulesData")]
    object GetModules(Caller player, PlayerData_GetModulesDataEventDataInput request) =>
        Gather(ByName, request.moduleInfos.Select(module => module.moduleName), player);

    [Call("PlayerData_Read")]
    object Read(Caller player, PlayerData_ReadDataInput request) =>
        Gather(PlayerData, request.playerData.Select(entry => $"{entry.collection}.{entry.key}"), player);
}

public static class StartupSetup
{
    /// <summary>A feature's share of "PlayerData_GetModulesData". The name holds no point.</summary>
    public static void Module(this Setup setup, string name, Func<Caller, object?> data) => setup.Feature<Modules>().ByName.Add(name, data);

    public static void PlayerData(this Setup setup, string collection, string key, Func<Caller, object?> data) =>
        setup.Feature<Modules>().PlayerData.Add($"{collection}.{key}", data);

    /// <summary>A key of the answer to "openapp"; "user.progression" adds a key to another feature's "user".</summary>
    public static void OpenAppPart(this Setup setup, string path, Func<Caller, object?> part) =>
        setup.Feature<OpenApp>().Parts.Add(path, part);
}
