namespace Harbinet.Backend;

public static class BackendServices
{
    /// <summary>The client with its socket, accounts and mirrors, for the registrar on the given object.</summary>
    public static object[] Providers(SceneObject holder) =>
    [
        new DefaultServiceProvider<ISorvelConnectionDatabase>(static () => new SorvelConnectionDatabase()),
        new DefaultServiceProvider<ISorvelClientV2>(NewClient, static client => client.Dispose()),
        new DefaultServiceProvider<ISorvelSocketV2>(static () => Services.Get<ISorvelClientV2>().Socket),
        new ZivazoSorvelClientProvider(),
        new DefaultServiceProvider<IAccountService>(static () => NewAccounts(Services.Get<ISorvelClientV2>())),
        holder.AddComponent<SceneConfigCache>(),
        new SorvelConfigServiceProvider(),
        new SorvelInventoryServiceProvider(),
        new SorvelUserdataServiceProvider(),
        new SorvelRuntimeDataServiceProvider { runTimeDataInfos = [RunTimeDataInfo.Of<RuzuraDeze.TicketPrizes>("tickets", "prizes")] },
    ];

    static AccountService NewAccounts(ISorvelClientV2 client) =>
        new(client, new Account.FacebookLimitedAuthenticationProvider(client), new Account.HarbinetIdAuthenticationProvider(client),
            new Account.GamaserinAuthenticationProvider(client));

    static SorvelClient NewClient()
    {
        var connections = Services.Get<ISorvelConnectionDatabase>();
        return new(ChosenServer.Follow(connections), connections);
    }
}
