namespace Harbinet.Backend;

public sealed class AccountService : IAccountService
{
    readonly IAuthenticationProvider[] providers;

    /// <param name="more">The social networks that can be signed in to on this platform.</param>
    public AccountService(ISorvelClientV2 client, params IAuthenticationProvider[] more) =>
        providers = [new DefaultAuthenticationProvider(this), new DeviceAuthenticationProvider(client), .. more];

    public IAuthenticationProvider? GetProvider(string accountType) =>
        Array.Find(providers, provider => provider.AccountType == accountType);

    public bool IsAvailable(string accountType) => GetProvider(accountType) is not null;

    public async Task<IAuthenticationHandle> Authenticate(string accountType, params string[]? parameters) =>
        await Require(accountType).Authenticate(parameters ?? []);

    public async Task ResetAuthentication(string accountType) => await Require(accountType).ResetAuthentication();

    IAuthenticationProvider Require(string accountType) =>
        GetProvider(accountType) ?? throw new ArgumentException("No authentication provider available for " + accountType);
}
