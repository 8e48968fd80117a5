using Harbinet.Account;

namespace Harbinet.Server.Accounts;

/// <summary>
/// The addresses under which games read their accounts in the earlier database. Without one there is nothing at any of them.
/// </summary>
sealed class EarlierAccounts : Feature
{
    /// <summary>As much of a secret's hash as names a device without proving anything.</summary>
    public static string DeviceName(string secret) => Convert.ToHexStringLower(Sessions.Hash(secret))[..DeviceNameLength];

    public const int DeviceNameLength = 16;

    Migration Moves => Server.Feature<Migration>();

    protected internal override void SetUp(Setup setup)
    {
        void Add(string method, string route, Func<WebVisit, EarlierDatabase, WebReply> serve) =>
            setup.Web(method, LegacyAddress.Base + route,
                visit => serve(visit, Moves.Earlier ?? throw new CallFailed("There is nothing at this address.", CallFailure.NotFound)));

        Add("POST", LegacyAddress.Device, (visit, earlier) =>
        {
            CheckKey(visit);
            var secret = visit.Body<GTAuthenticationDevice>().deviceId;
            return Enter(earlier.OwnerOfDevice(secret), Identity.Device, DeviceName(secret));
        });
        foreach (var route in (string[])[LegacyAddress.Facebook, LegacyAddress.FacebookLimited])
            Add("POST", route, (visit, earlier) =>
            {
                CheckKey(visit);
                var login = Server.Feature<Logins>().LoginOf(visit.Body<GTAuthenticationFacebook>().token);
                return Enter(earlier.OwnerOfLogin(login), Identity.Login, login);
            });
        Add("GET", LegacyAddress.Status, (visit, earlier) => WebReply.JsonText(RecordJson.Write(Describe(LoginOf(visit), earlier))));
        Add("GET", LegacyAddress.Units + "{unit}", Download);
        Add("PUT", LegacyAddress.Complete, (visit, _) =>
        {
            LoginOf(visit);
            return WebReply.JsonText("{}");
        });
    }

    void CheckKey(WebVisit visit)
    {
        if (visit.Call.Headers.GetValueOrDefault("Authorization") != LegacyAddress.KeyPrefix + Server.Settings.projectKey)
            throw new CallFailed("The key is wrong.", CallFailure.Unauthorized);
    }

    WebReply Enter(string? account, string authType, string socialId) => account is null || Moves.IsGone(account)
        ? throw new CallFailed("Nobody has this login.", CallFailure.NotFound)
        : WebReply.Json(new GTSession { token = Moves.NewLogin(account, authType, socialId) });

    EarlierLogin LoginOf(WebVisit visit) => Moves.Require(visit.Call.BearerToken);

    GSUser Describe(EarlierLogin login, EarlierDatabase earlier)
    {
        var logins = RecordJson.Write(login);
        return new()
        {
            id = login.id, migrated = Moves.IsMoved(login.id),
            authentications = new() { authenticationsJson = logins, signature = Moves.Signer.Sign("logins", logins) },
            customData = [new() { key = GSUser.DisplayName, value = earlier.Account(login.id).Name }],
        };
    }

    WebReply Download(WebVisit visit, EarlierDatabase earlier)
    {
        var (login, name) = (LoginOf(visit), visit.Values["unit"]);
        var unit = new MigratedUnit
        {
            name = name, account = login.id,
            data = MigratedUnits.Read(name, earlier, login.id) ?? throw new CallFailed("There is no such unit.", CallFailure.NotFound),
        };
        unit.signature = Moves.Signer.Sign("unit", unit.Signed);
        return WebReply.JsonText(RecordJson.Write(unit));
    }
}
