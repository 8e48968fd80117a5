using Harbinet.Protocol;

namespace Harbinet.Account;

/// <summary>
/// Finds the player who holds an earlier account. The earlier backend's own token proves it: the account's id alone travels in analytics.
/// It ends within the hour, so no later start can repeat this, and the device's login is remembered in its place.
/// </summary>
public sealed class GamaserinAuthenticationProvider(ISorvelClientV2 client) : IAuthenticationProvider
{
    public string AccountType => Identity.Earlier;

    public bool MustDisconnectDevice => false;

    public Func<Session, string, RetryConfiguration?, CancellationToken, Task> LinkAuthenticationFunction =>
        (session, token, retry, cancellation) =>
            client.CallAs(
                session, AccountCall.Link, Foundation.RecordJson.Write(new Identity(Identity.Earlier, token)), null, retry, cancellation);

    public async Task<IAuthenticationHandle> Authenticate(params string[] parameters)
    {
        var token = (Services.Get<IGamaSerinMigrationClient>() as AfterGSMigrationClient)?.Token
            ?? throw new InvalidOperationException("Need authentication before moving forward...");
        return new Handle(client, this, token, parameters.FirstOrDefault() ?? "")
        {
            Session = await client.SignIn(new(Identity.Earlier, token), create: false)
        };
    }

    sealed class Handle(ISorvelClientV2 client, IAuthenticationProvider provider, string token, string id)
        : AbstractAuthenticationHandle(client, provider)
    {
        public override string Token => token;

        public override string SocialId => id;

        public override SerializedAuthenticationData SerializedAuthenticationData => new(DeviceAuthenticationProvider.Name, []);
    }
}
