using System.Security.Cryptography;
using Harbinet.Server.Accounts;

namespace Harbinet.Server;

/// <summary>The small web services know the game by its project key, and some by a token; both are settings on both sides.</summary>
public static class WebServiceAccess
{
    /// <exception cref="CallFailed">The "{key}" of the address isn't this server's.</exception>
    public static void CheckProject(this WebVisit visit, ServerSettings settings)
    {
        if (visit.Values["key"] != settings.projectKey)
            throw new CallFailed("There is no such project.", CallFailure.NotFound);
    }

    public static void CheckProjectAndToken(this WebVisit visit, ServerSettings settings)
    {
        visit.CheckProject(settings);
        if (settings.webToken.Length > 0
            && !CryptographicOperations.FixedTimeEquals(Sessions.Hash(settings.webToken), Sessions.Hash(visit.Call.BearerToken ?? "")))
            throw new CallFailed("The token is wrong.", CallFailure.Unauthorized);
    }
}
