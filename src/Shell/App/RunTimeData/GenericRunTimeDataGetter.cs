namespace Harbinet.App;

/// <summary>The start-up step that fetches the data of all features in one call.</summary>
public sealed class GenericRunTimeDataGetter : AppLoadingOperation
{
    /// <summary>Unless they are named here, all that the <see cref="ServiceLocator"/> has.</summary>
    public BaseRunTimeDataGetter[]? dataGetters;

    public event Action<PlayerData_GetModulesDataEventDataOutput>? OnDataReceived;

    public static BaseRunTimeDataGetter[] GettersOfTheGame() =>
    [
        .. LocatorMembers.All
            .Where(static member => member.Getter.ReturnType.IsAssignableTo(typeof(BaseRunTimeDataGetter)))
            .Select(static member => member.Getter.Invoke(null, null))
            .OfType<BaseRunTimeDataGetter>()
            .Distinct(),
    ];

    public override void Run()
    {
        var getters = dataGetters ?? GettersOfTheGame();
        foreach (var getter in getters)
            getter.Initialize(this);
        ServerEventHandler.GetEvent<PlayerData_GetModulesDataEventDataInput, PlayerData_GetModulesDataEventDataOutput>(this)
            .Then(answer => Listeners.Tell(OnDataReceived, answer, "A feature's data"))
            .Finally(() => Completed = true)
            .ShowBlackOverlay(false)
            .Send(new()
            {
                moduleInfos = [.. getters.Select(static getter => getter.ModuleInfo).Where(static module => module.moduleName != "")]
            });
    }
}
