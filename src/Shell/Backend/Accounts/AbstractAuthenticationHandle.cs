using Harbinet.Foundation;
using Harbinet.Protocol;

namespace Harbinet.Backend;

/// <summary>A login that proves itself to the server with its <see cref="Token"/>.</summary>
public abstract class AbstractAuthenticationHandle(ISorvelClientV2 client, IAuthenticationProvider provider) : IAuthenticationHandle
{
    public IAuthenticationProvider Provider => provider;

    public Session? Session { get; set; }

    public bool IsRegistered => Session is not null;

    public AuthenticationUser? User => Session is { } session ? new(session.UserId, session.Username, session.AuthToken) : null;

    public abstract string Token { get; }

    public virtual string SocialId => "";

    public virtual string AuthCode => "";

    public virtual SerializedAuthenticationData SerializedAuthenticationData => new(provider.AccountType, []);

    Identity Identity => new(provider.AccountType, Token);

    Session OwnSession => Session ?? throw new InvalidOperationException($"This {provider.AccountType} login belongs to no player.");

    public void SwitchToUser(bool remember)
    {
        client.SetSession(OwnSession);
        if (remember)
            Remember();
    }

    public async Task ConnectToCurrentUser(bool remember)
    {
        if (!client.CurrentSession.IsCompleted)
            throw new InvalidOperationException("No player is signed in.");
        await ConnectToUser(await client.CurrentSession);
        if (remember)
            Remember();
    }

    public async Task ConnectToUser(Session session)
    {
        await provider.LinkAuthenticationFunction(session, Token, null, default);
        Session = session;
    }

    public async Task ConnectToNewUser(bool switchUser, bool remember)
    {
        if (IsRegistered)
            throw new InvalidOperationException($"This {provider.AccountType} login belongs to a player already.");
        Session = await client.SignIn(Identity, create: true);
        if (switchUser)
            SwitchToUser(remember);
    }

    public async Task DisconnectFromUser()
    {
        await client.CallAs(OwnSession, AccountCall.Unlink, RecordJson.Write(Identity));
        Session = null;
    }

    void Remember() => DefaultAuthenticationProvider.LastAuthenticationData = SerializedAuthenticationData;
}
