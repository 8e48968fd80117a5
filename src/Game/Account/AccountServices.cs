namespace Harbinet.Account;

/// <summary>The services of this area that every start makes.</summary>
static class AccountServices
{
    public static object[] Providers() => [new ATTServiceProvider()];
}
